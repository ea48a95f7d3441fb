namespace Quendrix.Brivo2d;

public partial class MobileJoystick
{
    const float DeveloperWalkCoef = 3;

    /// <summary>The direction that the keys ask for.</summary>
    Vec2 ReadKeys()
    {
        if (isDeveloperMode) ReadDeveloperKeys();
        if (playerChSet && (DeviceInput.KeyWentDown("Return") || DeviceInput.KeyWentDown("Right Ctrl"))) Act();
        return new(IsHeld("Left", "A") ? -1 : IsHeld("Right", "D") ? 1 : 0, IsHeld("Down", "S") ? -1 : IsHeld("Up", "W") ? 1 : 0);
    }

    static bool IsHeld(string key, string other) => DeviceInput.KeyIsHeld(key) || DeviceInput.KeyIsHeld(other);

    /// <summary>
    /// Does what the bubble offers, which is to say yes or to pick up an item in place of the carried one. Without an offer it throws what is
    /// carried, or picks up what is touched. After the goal it asks to leave.
    /// </summary>
    static void Act()
    {
        if (bubbleText && (bubbleText.TryAnswerYes() || bubbleText.TryPickUp())) return;
        if (playerChSet!.key) playerChSet.key.Get<FriendsCharacterController>()?.Throw(FriendsCharacterController.ThrowStrength);
        else if (EnteredKey) EnteredKey.Get<FriendsCharacterController>()?.PickUpToInventory(false);
        else if (MainController.isGameFinished) followCamera!.ShowExitMenu();
    }

    /// <summary>Shift runs, Z loses all health, D switches speed and debug mode.</summary>
    void ReadDeveloperKeys()
    {
        walkCoef = IsHeld("Left Shift", "Right Shift") ? DeveloperWalkCoef : UsualWalkCoef;
        if (!playerChSet) return;
        if (DeviceInput.KeyWentDown("Z")) HealthHandler.AddPoints(-(HealthHandler.points + 1));
        if (!DeviceInput.KeyWentDown("D")) return;
        isDebugMode = mainController!.accelWizard == mainController.accelWizardDef;
        mainController.accelWizard = isDebugMode ? mainController.accelWizardExt : mainController.accelWizardDef;
    }
}
