namespace Quendrix;

/// <summary>Which of our servers can be reached from here, as the last probe found it.</summary>
public sealed partial class DownloadScript
{
    public static bool IsInternetReachable, IsServerReachable;

    /// <summary>The first host, which sits behind a content-delivery network, answers a secure request.</summary>
    public static bool IsCFHttpsReachable;

    /// <summary>The content network can't be reached, but another of our hosts can.</summary>
    public static bool IsCFNotReachable;

    /// <summary>The second host answers.</summary>
    public static bool IsRuServerReachable;

    /// <summary>What the last probe measured. Reports on lessons carry it too.</summary>
    public static Dictionary<string, object> netStatsReportDict = [];

    public static string[] allApiHosts => Storage.productionHosts;

    /// <summary>
    /// Asks all hosts at once and takes the first that answers. For a while after a probe no other one starts.
    /// </summary>
    /// <param name="callback">Gets the feature file, or an empty text when there is none to be had or no probe was started.</param>
    /// <param name="onlyFastest">The next probe may follow soon.</param>
    public static void DetectReachableHost(Action<string>? callback, bool onlyFastest)
    {
        if (Place.GetBelow<ReachabilityProbe>() || allApiHosts.Length == 0 || Settings.IsOffline) callback?.Invoke("");
        else new SceneObject("DetectReachableHost", Place).Add<ReachabilityProbe>().Begin(callback, onlyFastest);
    }

    /// <summary>Waits for a probe: a new one, unless one has asked a moment ago.</summary>
    public static IEnumerator<Wait> AwaitProbe()
    {
        DetectReachableHost(null, onlyFastest: true);
        yield return Wait.Until(() => Place.GetBelow<ReachabilityProbe>() is not { IsOver: false });
    }

    /// <summary>A probe has just asked the production hosts, and neither they nor a ping were answered.</summary>
    public static bool HasFoundNoHost => Place.GetBelow<ReachabilityProbe>() is { IsOver: true } && !IsInternetReachable;
}
