namespace Quendrix;

public static partial class PlatformAPIs
{
    public static IOutside Outside = new DesktopOutside();

    /// <summary>Opens only web addresses: other kinds could start any program.</summary>
    public static void OpenAddress(string address)
    {
        if (IsWebAddress(address)) Outside.Open(address);
        else Dbg.LogWarning("This address can't be opened: " + TextUtils.Truncate4Log(address, 200));
    }

    /// <summary>True only when the whole text is one http or https address.</summary>
    public static bool IsWebAddress(string text) =>
        !text.Any(char.IsWhiteSpace) && Uri.TryCreate(text, UriKind.Absolute, out var address) && address.Scheme is "http" or "https";

    /// <summary>Shares a text that recommends the game, and unlocks the achievement for it.</summary>
    public static void Share(string text)
    {
        ShareFile(text, Localization.Translate("AppName"), "", "", ShareFileType.Text);
        if (QuendrixController.achievementHandler)
            QuendrixController.achievementHandler!.UnlockAchievement(QuendrixController.AchievementsIds.ShareApp);
    }

    /// <summary>Passes a file on, or writes an e-mail when there is no file.</summary>
    /// <param name="filePath">An absolute path, or empty.</param>
    public static void ShareFile(string text, string subject, string filePath, string toEmail, ShareFileType shareFileType) =>
        ShareFile(new(shareFileType, text, subject, filePath, toEmail));

    public static void ShareFile(ShareRequest request, Action<ShareOutcome>? onEnd = null) => Outside.Share(request, outcome =>
    {
        ReportShare(request.Type, outcome);
        onEnd?.Invoke(outcome);
    });

    static void ReportShare(ShareFileType type, ShareOutcome outcome)
    {
        bool isPicture = type == ShareFileType.Picture;
        if (type == ShareFileType.Text)
            QuendrixController.mainScript?.ShowShareDialogue_ActionCallback(outcome.IsShared, outcome.Action, outcome.Destination);
        else Main.SendEvent(isPicture ? "shareResults" : "shareFromShop", new()
        {
            ["request"] = isPicture ? "shareColoring" : "sharePurchases",
            ["action"] = outcome.Action,
            ["destination"] = outcome.Destination,
        });
    }

    /// <summary>Where a newer version of this build is to be had; empty when the installation names no such page.</summary>
    public static string AppUpdatePage => Installation.Settings[Settings.isDevApp ? "testBuildsPage" : "storePage"].AsText();

    /// <summary>The page where people rate the game, if the installation names one.</summary>
    /// <param name="inAppReview">Without leaving the game, where the store can do that.</param>
    public static void GoToRateApp(bool inAppReview)
    {
        if (Installation.Settings["storePage"].AsText() is not "" and var page) OpenAddress(page);
    }
}
