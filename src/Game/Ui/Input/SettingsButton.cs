namespace Quendrix;

/// <summary>
/// Five seconds of pressing anywhere switch the developer mode, and this picture shows which is on.
/// Nothing in the game makes one.
/// </summary>
public class SettingsButton : Behaviour
{
    const double Seconds = 5;

    double? pressed;

    protected override void OnFrame()
    {
        if (DeviceInput.WentDown()) pressed = Clock.Time;
        else if (DeviceInput.WentUp()) pressed = null;
        if (!(Clock.Time - pressed > Seconds)) return;
        pressed = null;
        LongClick();
    }

    void LongClick()
    {
        if (Object.Get<Sprite>() is not { } sprite)
        {
            Log.Warning("Settings button sprite not found, doing nothing.");
            return;
        }
        Settings.DeveloperMode = !Settings.DeveloperMode;
        sprite.Picture = Assets.Picture(Settings.DeveloperMode ? "Textures/settingsDev" : "Textures/settings");
    }
}
