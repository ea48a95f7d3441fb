namespace Quendrix;

/// <summary>The round button that shows and flips the music setting, and tells its owner.</summary>
public class MusicButtonController : QuendrixController
{
    ButtonS_UI buttonScpt = null!;
    Action<bool>? OnSwitchOn;

    /// <summary>Where it is set, a press of more than three seconds calls it and leaves the music alone.</summary>
    public Action? OnVeryLongPress;

    public static MusicButtonController CreateInstance(SceneObject? parentTrf, Vec2 Size, Vec3 lpos, bool isContour = false)
    {
        var button = ButtonS_UI.CreateButtonS(parentTrf, lpos, ButtonTypes.Music, Size, ButtonColors.Red);
        var controller = button.Object.Add<MusicButtonController>();
        controller.buttonScpt = button.Named("Music", controller.Flip);
        controller.ShowState();
        return controller;
    }

    public void SubscribeOnSwitchState(Action<bool>? callback) => OnSwitchOn = callback;

    /// <summary>The owner is not told.</summary>
    public void SetState(bool isOn)
    {
        Settings.MusicOn = isOn;
        ShowState();
    }

    void Flip()
    {
        if (buttonScpt.isVeryLongPress && OnVeryLongPress is not null)
        {
            OnVeryLongPress();
            return;
        }
        Settings.MusicOn = !Settings.MusicOn;
        OnSwitchOn?.Invoke(Settings.MusicOn);
        ShowState();
    }

    void ShowState()
    {
        if (!buttonScpt) return;
        if (Settings.MusicOn) buttonScpt.SetButtonOn();
        else buttonScpt.SetButtonOff();
    }
}
