namespace Quendrix;

/// <summary>Links that somebody opened outside of the game: in a message, on a page, or on the command line.</summary>
public partial class Main
{
    /// <summary>In seconds: a link that is opened twice counts once.</summary>
    const double BetweenLinks = 5;

    /// <summary>No welcome comes in between.</summary>
    public bool isWaitingForDeeplink { get; private set; }

    /// <summary>Nothing happens for a text without a link into the game.</summary>
    public void CheckDeepLinkActivated(string deepLinkStr)
    {
        if (isWaitingForDeeplink || LinkIn(deepLinkStr) is not { Length: > 1 } link) return;
        isWaitingForDeeplink = true;
        StartSequence(Arrive(link));
    }

    /// <summary>Behind the "/#" of an address, if it isn't the link itself. Empty when there is none.</summary>
    public static string LinkIn(string text)
    {
        if (text.StartsWith('#')) return text;
        int at = text.IndexOf("/#", StringComparison.Ordinal);
        return at < 0 ? "" : text[(at + 1)..];
    }

    IEnumerator<Wait> Arrive(string link)
    {
        yield return Wait.Until(() => didMainStartCompletedWithHome && !deepLinkCtrl.IsBusy);
        deepLinkCtrl.Goto(link, isExDeepLink: true);
        yield return Wait.RealSeconds(BetweenLinks);
        isWaitingForDeeplink = false;
    }

    /// <summary>The command "link" of play scripts. Nobody is asked, and a link that leads nowhere ends the run.</summary>
    public static IEnumerable<int> FollowLink(string[] words)
    {
        while (mainScript.deepLinkCtrl is not { IsBusy: false }) yield return 0;
        while (!mainScript.didMainStartCompletedWithHome) yield return 0;
        if (mainScript.isShowingWizard) mainScript.EndWizard();
        var links = mainScript.deepLinkCtrl;
        links.Goto(words[0], withoutDialogs: true);
        do yield return 0;
        while (links.IsBusy);
        if (links.Problem != "") throw new PlayException(links.Problem);
    }
}
