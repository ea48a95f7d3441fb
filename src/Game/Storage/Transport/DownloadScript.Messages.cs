using System.Text.RegularExpressions;

namespace Quendrix;

/// <summary>Messages to the family about downloads that failed.</summary>
public sealed partial class DownloadScript
{
    // What any network does now and then is no news.
    static readonly string[] ordinaryTrouble = ["resolve destination host", "Request timeout", "Gateway Timeout"];

    /// <summary>Asks the family to look after the network: once, however many downloads fail.</summary>
    /// <param name="subhint">A short reason, for whoever helps them.</param>
    /// <param name="force">Before the home screen was shown, too.</param>
    public static void DownloadFailedCheckNetworkMessage(string subhint, bool force)
    {
        if (HomeScene.isSceneObject || force) TellOfFailure("CheckNetworkHint", subhint);
    }

    /// <summary>Only one such message is open at a time.</summary>
    public static void TellOfFailure(string textKey, string subhint = "")
    {
        const string tag = "net_fail";
        if (!MessageBox.instances.Exists(box => box.tagN == tag))
            MessageBox.Show(Localization.Translate(textKey), Localization.Translate("DownloadFailedTitle"), subhint: subhint, tag: tag);
        DialogM.Destroy();
    }

    /// <summary>Tells analytics, unless nothing went wrong or it was only the network.</summary>
    public static void ReportWebErrorIfNeeded(string url, string? errStr, string type)
    {
        if (string.IsNullOrEmpty(errStr) || ordinaryTrouble.Any(errStr.Contains)) return;
        Dbg.SendEventOnWarning(errStr, Storage.GetFileName(url), type, addText: Masked(url));
    }

    /// <summary>An address as it may stand in a log: without the keys and codes that open a child's results to whoever reads them.</summary>
    public static string Masked(string url) => Secrets().Replace(url, "/$1/…");

    [GeneratedRegex("/(sessions|codes|users|results)/[^/?]+")]
    private static partial Regex Secrets();
}
