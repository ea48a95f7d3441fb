using System.Globalization;
using System.Net.NetworkInformation;

namespace Quendrix;

/// <summary>
/// Fetches the feature file from every host at the same time. Candidates are numbered two to each host, plain and secure;
/// only a test server on this machine is asked without encryption.
/// </summary>
sealed class ReachabilityProbe : Behaviour
{
    /// <summary>All in seconds.</summary>
    const double Longest = 7, LongestPing = 2, Rest = 60, ShortRest = 5;

    /// <summary>Stands in every feature file, but not in the page of a hotel that wants a login.</summary>
    const string Watermark = "taps_to_share_coloring";

    /// <summary>Above so many milliseconds icons are fetched small.</summary>
    const int SlowAnswer = 1000;

    readonly Dictionary<int, WebRequest> requests = [];
    double start;

    /// <summary>Milliseconds until a good answer, by candidate; 0 without one.</summary>
    readonly int[] answers = new int[6];

    /// <summary>The candidates that answered, with a feature file or without.</summary>
    readonly HashSet<int> heardOf = [];

    /// <summary>Milliseconds; -1 without an answer.</summary>
    int[] pings = [];

    /// <summary>The probe has its results. Its object stays for a while, so that no other probe starts.</summary>
    public bool IsOver { get; private set; }

    static string HostOf(int candidate) => DownloadScript.allApiHosts[candidate / 2];

    public void Begin(Action<string>? callback, bool onlyFastest) => StartSequence(Run(callback, onlyFastest));

    IEnumerator<Wait> Run(Action<string>? callback, bool onlyFastest)
    {
        start = Clock.RealTime;
        SendPings();
        var hosts = DownloadScript.allApiHosts;
        for (int i = 0; i < Math.Min(hosts.Length, answers.Length / 2); i++)
        {
            string proto = Storage.ProtoOf(hosts[i]);
            string path = $"{Storage.GetAddDataJsonPath()}.zip{Storage.GetUrlSuffixForTimestamp(0, true)}";
            requests[2 * i + (proto == "https" ? 1 : 0)] = WebRequest.Get(Storage.GetUrlFromPath(path, proto, hosts[i]));
        }

        while (requests.Count > 0 && Clock.RealTime - start < Longest)
        {
            yield return Wait.Frame;
            foreach (int candidate in requests.Keys.Order().ToArray())
            {
                if (!requests[candidate].IsDone || TakeAnswer(candidate) is not { } features) continue;
                if (answers.Count(time => time > 0) > 1) continue;
                Choose(candidate);
                Tell(features);
            }
        }
        foreach (var late in requests.Values) late.Dispose();
        if (answers.All(time => time == 0)) Tell("");
        yield return Wait.Until(() => Clock.RealTime - start >= LongestPing || pings.All(time => time >= 0));
        Evaluate(answers, pings);
        IsOver = true;
        Report();
        yield return Wait.RealSeconds(onlyFastest ? ShortRest : Rest);
        Object.Destroy();

        void Tell(string features)
        {
            var told = callback;
            callback = null;
            told?.Invoke(features);
        }
    }

    /// <summary>The feature file, if that is what came.</summary>
    string? TakeAnswer(int candidate)
    {
        requests.Remove(candidate, out var request);
        heardOf.Add(candidate);
        using (request)
        {
            var text = request!.Error == null ? Unzipper.UnzipOneFile(request.Bytes) : null;
            if (text?.Contains(Watermark) == true)
            {
                // The answer came at some time since the last frame.
                answers[candidate] = Math.Max(1, (int)Math.Round((Clock.RealTime - start - Clock.RealDelta / 2) * 1000));
                return text;
            }
            Dbg.Log($"{HostOf(candidate)} has no feature file for us: {request.Error ?? $"{request.BytesReceived} bytes of something else"}");
            return null;
        }
    }

    // Until all have answered, the first one is all we know.
    void Choose(int candidate)
    {
        DownloadScript.IsInternetReachable = DownloadScript.IsServerReachable = true;
        DownloadScript.IsCFHttpsReachable = candidate == 1;
        DownloadScript.IsCFNotReachable |= candidate > 1;
        DownloadScript.IsRuServerReachable |= candidate is 2 or 3;
        if (answers[candidate] > SlowAnswer) DownloadScript.isNeedLowRes = true;
        // The results of a class lie behind the first host.
        Storage.apiHostIdx = Settings.UserCode == "" || DownloadScript.IsCFNotReachable ? candidate : 0;
        Dbg.Log($"{HostOf(candidate)} answered first, in {answers[candidate]} ms.");
    }

    /// <summary>
    /// Sets the flags, and goes back to the first host unless it was clearly slower. Pings 3 and 4 go to servers of ours
    /// that stand alone, the eighth to one near the second host; where none is answered, somebody blocks them all.
    /// </summary>
    internal static void Evaluate(int[] answers, int[] pings)
    {
        bool isAnswered = answers.Any(time => time > 0), isPinged = pings.Any(time => time >= 0);
        bool isFirst = Answered(0), isSecond = Answered(1), isThird = Answered(2);
        DownloadScript.IsInternetReachable = isPinged || isAnswered;
        DownloadScript.IsServerReachable = isAnswered;
        DownloadScript.IsCFHttpsReachable = answers[1] > 0;
        DownloadScript.IsRuServerReachable = isSecond && (Pinged(8) || !isPinged);
        DownloadScript.IsCFNotReachable = !isFirst && (DownloadScript.IsRuServerReachable || isThird && (Pinged(3) || Pinged(4) || !isPinged));
        if (!isAnswered) DownloadScript.isNeedLowRes = true;

        double enough = 1.1 * answers[Storage.apiHostIdx];
        if (!DownloadScript.IsCFNotReachable && Storage.apiHostIdx > 1 && answers[..2].Any(time => time > 0 && time <= enough))
            Storage.apiHostIdx = 0;

        bool Answered(int host) => answers[2 * host] > 0 || answers[2 * host + 1] > 0;
        bool Pinged(int number) => number <= pings.Length && pings[number - 1] >= 0;
    }

    static string[] PingTargets => Installation.Settings["hosts.pings"].EachText();

    void SendPings()
    {
        var targets = PingTargets;
        pings = new int[targets.Length];
        Array.Fill(pings, -1);
        for (int i = 0; i < targets.Length; i++)
        {
            int place = i;
            var ping = new Ping();
            ping.PingCompleted += (_, e) =>
            {
                if (e is { Error: null, Cancelled: false, Reply.Status: IPStatus.Success }) pings[place] = (int)e.Reply.RoundtripTime;
                ping.Dispose();
            };
            try
            {
                ping.SendAsync(targets[i], (int)(LongestPing * 1000), null);
            }
            catch (Exception e) when (e is PingException or ArgumentException or InvalidOperationException or PlatformNotSupportedException)
            {
                ping.Dispose();
                Dbg.Log($"Can't ping {targets[i]}: {e.Message}");
            }
        }
    }

    void Report()
    {
        var report = new Dictionary<string, object>
        {
            ["inetReachable"] = Main.YesOrNo(DownloadScript.IsInternetReachable),
            ["srvReachable"] = Main.YesOrNo(DownloadScript.IsServerReachable),
            ["cfNotReachable"] = Main.YesOrNo(DownloadScript.IsCFNotReachable),
            ["onlyHttps"] =
                Main.YesOrNo(answers.Where((_, candidate) => candidate % 2 == 0).All(time => time == 0) && DownloadScript.IsServerReachable),
        };
        var targets = PingTargets;
        for (int i = 0; i < pings.Length; i++) report[targets[i]] = pings[i].ToString(CultureInfo.InvariantCulture);
        for (int i = 0; i < answers.Length && i / 2 < DownloadScript.allApiHosts.Length; i++)
            report[$"{(i % 2 == 0 ? "http" : "https")}:{HostOf(i)}"] =
                (heardOf.Contains(i) ? answers[i] : -1).ToString(CultureInfo.InvariantCulture);
        DownloadScript.netStatsReportDict = report;
        Dbg.Log("Reachable: " + string.Join(", ", report.Select(entry => $"{entry.Key}={entry.Value}")));
        Main.SendEvent("netStats", report);
    }

    protected override void OnDestroy()
    {
        foreach (var request in requests.Values) request.Dispose();
    }
}
