/*
 * Tests how the game finds a host that answers and how it posts to it. DetectReachableHost asks
 * the hosts in the settings, hands the feature file or an empty text to its callback, and leaves
 * its findings in static fields of DownloadScript and in Storage.apiHostIdx. Evaluate, which draws
 * the conclusions from the times, is also tested alone with given numbers. Because those fields
 * are static, some tests set them back at their end.
 */
using Quendrix.Testing;

namespace Quendrix.Tests;

/// <summary>Finding a server, and speaking to it.</summary>
public sealed class ServerTests : DownloadTest
{
    /// <summary>
    /// Hides the class of the same name within these tests, which is why the last one writes
    /// Quendrix.Features.
    /// </summary>
    const string Features = """{"data":{"taps_to_share_coloring":0}}""";

    /// <summary>
    /// Joins the hosts with quotes and commas into one JSON list, so a and b become ["a", "b"].
    /// </summary>
    void OpenWith(params string[] hosts) => Open($$"""{ "hosts": { "production": ["{{string.Join("\", \"", hosts)}}"] } }""");

    [Fact]
    public void The_probe_takes_the_feature_file_of_the_first_host_that_has_one()
    {
        using var second = new ContentServer(Storage.directory);
        OpenWith(second.Host, Server.Host);
        Offer(Storage.GetAddDataJsonPath(), Features);
        // The first host does answer, but with a web page, as a network with a login does. That
        // must not pass for a feature file.
        second.Reply(Storage.GetAddDataJsonPath() + ".zip", _ => "<html>Please log in</html>");
        var answers = new List<string>();
        DownloadScript.DetectReachableHost(answers.Add, onlyFastest: true);
        DownloadScript.DetectReachableHost(answers.Add, onlyFastest: true);
        // Two calls were made, and one of them has been answered with an empty text at once; the
        // other gets the features when the probe is done.
        Assert.Equal([""], answers);
        UntilReally(() => answers.Count == 2 && Events.Exists(e => e.Name == "netStats"), 2);
        Assert.Equal(Features, answers[1]);
        Assert.Equal(Server.Host, Storage.ApiHost);
        Assert.Equal((true, true, true), (DownloadScript.IsServerReachable, DownloadScript.IsCFNotReachable, DownloadScript.IsRuServerReachable));
        Storage.apiHostIdx = 0;
    }

    [Theory]
    [InlineData(Trouble.NotFound, 0, 1)]
    [InlineData(Trouble.Silence, 6.9, 7.5)]
    public void The_probe_ends_when_all_requests_have_ended(Trouble trouble, double earliest, double latest)
    {
        Server.Fail("*", trouble);
        double start = Clock.RealTime;
        string? answer = null;
        DownloadScript.DetectReachableHost(text => answer = text, onlyFastest: false);
        // The silent case lasts about seven seconds of game time, so it is crossed in larger
        // steps.
        UntilReally(() => answer != null, step: trouble == Trouble.Silence ? 0.1f : 1 / 60f);
        Assert.Equal("", answer);
        Assert.InRange(Clock.RealTime - start, earliest, latest);
        Assert.False(DownloadScript.IsServerReachable);
        UntilReally(() => Events.Exists(e => e.Name == "netStats"));
        // A host that never answered is reported as -1, one that answered without having the file
        // as 0.
        Assert.Equal(trouble == Trouble.Silence ? "-1" : "0", Events[^1].Properties[$"http:{Server.Host}"]);
        DownloadScript.isNeedLowRes = false;
    }

    /// <summary>
    /// Places 0 and 1 belong to the first host, 2 and 3 to the second, 4 and 5 to the third; 0
    /// means no answer. With 120 against 110 the first host is taken although it is a little
    /// slower, with 140 against 110 it is not. When nobody answers, the choice made before stays.
    /// </summary>
    [Theory]
    // The answers of three hosts, each plain and secure, and the pings 3 and 8; then the host that is taken.
    [InlineData(new[] { 120, 130, 0, 0, 110, 0 }, 5, 5, 4, 0, "first")]
    [InlineData(new[] { 140, 150, 0, 0, 110, 0 }, 5, 5, 4, 4, "first")]
    [InlineData(new[] { 0, 0, 0, 90, 0, 0 }, -1, 8, 3, 3, "second, not first")]
    [InlineData(new[] { 0, 0, 90, 0, 0, 0 }, -1, -1, 2, 2, "second, not first")]
    [InlineData(new[] { 0, 0, 0, 0, 0, 90 }, 5, -1, 5, 5, "not first")]
    [InlineData(new[] { 0, 0, 0, 0, 0, 0 }, 5, -1, 2, 2, "none")]
    public void All_answers_together_tell_what_can_be_reached(int[] answers, int ping3, int ping8, int chosen, int taken, string expected)
    {
        Storage.apiHostIdx = chosen;
        ReachabilityProbe.Evaluate(answers, [-1, -1, ping3, -1, -1, -1, -1, ping8]);
        // Whether any server answered is asked first, since the other two flags tell the cases
        // apart only then.
        var found = !DownloadScript.IsServerReachable ? "none" : (DownloadScript.IsRuServerReachable, DownloadScript.IsCFNotReachable) switch
        {
            (true, true) => "second, not first",
            (false, true) => "not first",
            _ => "first",
        };
        Assert.Equal((taken, expected), (Storage.apiHostIdx, found));
    }

    [Theory]
    [InlineData("""{"success":true}""", true)]
    [InlineData("""{"success":false}""", false)]
    [InlineData("""{"success":true,"error_message":"too old"}""", false)]
    [InlineData("<html>", false)]
    [InlineData(null, false)]
    public void A_result_counts_as_sent_when_the_server_says_so(string? reply, bool expected)
    {
        // For null no reply is set up, and the server's own answer must not count as sent.
        if (reply != null) Server.Reply("/api/results/a", _ => reply);
        bool? isSent = null;
        Backend.SendResultJson("""{"score":3}""", "/api/results/a", null, sent => isSent = sent);
        UntilReally(() => isSent != null);
        Assert.Equal(expected, isSent);
        // The JSON travels as the form field result, percent-encoded: %7B is the opening brace,
        // %22 a quote and %3A the colon.
        Assert.Equal("result=%7B%22score%22%3A3%7D", Server.Requests.Single().Text);
    }

    [Fact]
    public void Without_a_server_probes_and_posts_end_at_once()
    {
        Open("{}");
        var answers = new List<string?>();
        DownloadScript.DetectReachableHost(answers.Add, onlyFastest: false);
        Backend.SendPostRequest("/api/session/start", new Dictionary<string, string> { ["a"] = "1" }, answers.Add);
        // Both callbacks have run before the calls returned. A probe without hosts answers with an
        // empty text, a post with null.
        Assert.Equal(["", null], answers);
        Assert.Empty(Lines);
    }

    [Fact]
    public void Pings_are_sent_and_one_that_cannot_be_sent_is_unanswered()
    {
        Open($$"""{ "hosts": { "production": ["{{Server.Host}}"], "pings": ["127.0.0.1", "0.0.0.0", ""] } }""");
        DownloadScript.DetectReachableHost(null, onlyFastest: true);
        UntilReally(() => DownloadScript.netStatsReportDict.Count > 0);
        Assert.Equal("-1", DownloadScript.netStatsReportDict["0.0.0.0"]);
        // Some systems don't let an ordinary process send pings, so the expected value is found
        // out by trying one here.
        Assert.Equal(MayPing(), DownloadScript.IsInternetReachable);

        static bool MayPing()
        {
            using var ping = new System.Net.NetworkInformation.Ping();
            return Record.Exception(() => ping.Send("127.0.0.1")) is null;
        }
    }

    [Fact]
    public void A_partners_picture_is_fetched_again_when_its_time_stamp_changes()
    {
        (Settings.PartnerSplash, Settings.PartnerSplashTs) = ("ABCD", "10");
        string path = LoadingProgress.GetPartnerSplashPath("ABCD");
        // The old picture is there, so only the stamp, 11 against the stored 10, can be the reason
        // for the request.
        Storage.WriteString(path, "old");
        Quendrix.Features.Init("""{"splash_timestamps":{"ABCD":"11"}}""");
        UntilReally(() => Server.Requests.Any(request => request.Path == path));
    }
}
