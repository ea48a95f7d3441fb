namespace Quendrix;

public static partial class PlatformAPIs
{
    public static IOutside Outside = new DesktopOutside();

    /// <summary>Nothing but a web address ever opens: others may start any program.</summary>
    public static void OpenAddress(string address)
    {
        if (!IsWebAddress(address) || !Outside.Open(address)) Dbg.LogWarning("This address can't be opened: " + TextUtils.Truncate4Log(address, 200));
    }

    /// <summary>All of it: what merely contains an address may do anything.</summary>
    public static bool IsWebAddress(string text) =>
        !text.Any(char.IsWhiteSpace) && Uri.TryCreate(text, UriKind.Absolute, out var address) && address.Scheme is "http" or "https";

    /// <summary>What the family wants its friends to read.</summary>
    public static void Share(string text)
    {
        Outside.Share(text, QuendrixController.mainScript.ShowShareDialogue_ActionCallback);
        if (QuendrixController.achievementHandler) QuendrixController.achievementHandler!.UnlockAchievement(QuendrixController.AchievementsIds.ShareApp);
    }

    /// <summary>The page where people rate the game, if the installation names one.</summary>
    /// <param name="inAppReview">Without leaving the game, where the store can do that.</param>
    public static void GoToRateApp(bool inAppReview)
    {
        if (Installation.Settings["storePage"].AsText() is not "" and var page) OpenAddress(page);
    }
}
