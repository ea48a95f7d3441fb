using Quendrix.Painting;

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
        var (title, question) = IsAllSaved() ? ("ExitFromApp", "DoYouWantQuit") : ("SaveFailedTitle", "DoYouWantQuitUnsaved");
        DialogM.Show("warning", Localization.Translate(title), Localization.Translate(question),
            [Localization.Translate("OK"), Localization.Translate("Cancel")]);
        DialogM.SubscribeToButtonClick(answer =>
        {
            DialogM.Destroy();
            if (answer == 0) GameLoop.Quit();
        });
    }

    /// <summary>Tries once more to write what the disk refused. False when there is still something that closing the game would lose.</summary>
    static bool IsAllSaved()
    {
        ResultFolder.RetryFailedSaves();
        if (PaintingFiles.IsAnyUnsaved) PaintingFiles.Flush();
        return !ResultFolder.IsAnyUnsaved && !PaintingFiles.IsAnyUnsaved;
    }
}
