namespace Quendrix;

public static partial class PlatformAPIs
{
    /// <summary>Asks before quitting, since the back key is easily pressed by mistake.</summary>
    public static void ExitFromApp(bool isExitFromFullScreen)
    {
        if (isExitFromFullScreen && Host.Current is { IsFullscreen: true } host)
        {
            host.IsFullscreen = false;
            return;
        }
        DialogM.Show("warning", Localization.Translate("ExitFromApp"), Localization.Translate("DoYouWantQuit"),
            [Localization.Translate("OK"), Localization.Translate("Cancel")]);
        DialogM.SubscribeToButtonClick(answer =>
        {
            DialogM.Destroy();
            if (answer == 0) GameLoop.Quit();
        });
    }
}
