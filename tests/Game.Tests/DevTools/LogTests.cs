using System.Web;
using Quendrix.Testing;

namespace Quendrix.Tests;

public sealed class LogTests : DownloadTest
{
    const string Endpoint = "/admin/console/vexel_exceptions";

    public LogTests()
    {
        Camera.CreateMain();
        QuendrixController.console = new SceneObject("Main").Add<LogConsole>();
    }

    List<System.Collections.Specialized.NameValueCollection> Reports =>
        [.. Server.Requests.Where(request => request.Path == Endpoint).Select(request => HttpUtility.ParseQueryString(request.Text))];

    [Fact]
    public void A_problem_is_posted_once_a_minute_with_the_lines_before_it()
    {
        Log.Info("before");
        Log.Error("broken");
        Log.Error("broken");
        UntilReally(() => !BackgroundWork.IsPending);
        var report = Assert.Single(Reports);
        Assert.Equal(("Error", "broken"), (report["exception_type"], report["message"]));
        Assert.EndsWith(": before\n", report["log"]);
        Assert.Equal(2, Events.Count(e => e.Name == "warning"));

        QuendrixController.console!.Clear();
        Frames(61, 1);
        Log.Info("after clearing");
        Log.Error("broken");
        UntilReally(() => Reports.Count == 2);
        Assert.EndsWith(": after clearing\n", Reports[1]["log"]);
    }

    [Fact]
    public void A_flood_of_problems_and_a_failing_server_stay_within_bounds()
    {
        Server.Fail("*", Trouble.GatewayTimeout);
        for (int i = 0; i < 10_000; i++) Log.Write(LogKind.Warning, $"{i} {new string('x', 1000)}", "");
        UntilReally(() => !BackgroundWork.IsPending);
        Frames(5);
        Assert.InRange(Reports.Count, 1, 20);
        Assert.Equal(10_000, Warnings.Count());
        Assert.Equal(LogConsole.MostLines, QuendrixController.console!.Lines.Count);
        Assert.InRange(Installation.Data.Size(Logs.Folder), 1 << 20, 9 << 20);
    }

    [Fact]
    public void A_line_outlives_a_crash_a_second_later()
    {
        Log.Info("the last words");
        Frames(1, 1.1f);
        string file = Assert.Single(Installation.Data.List(Logs.Folder, deep: false));
        using var open = new FileStream(Installation.Data.FileOf(file)!, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        Assert.Contains("the last words", new StreamReader(open).ReadToEnd());
    }

    [Fact]
    public void Half_an_emoji_does_not_end_the_log()
    {
        Log.Info("a name cut short: \ud83d");
        Log.Info("the next line");
        Logs.CloseLogFile();
        Assert.Contains("the next line", Storage.ReadString(Assert.Single(Installation.Data.List(Logs.Folder, deep: false))));
    }

    [Fact]
    public void The_three_newest_files_are_uploaded_and_the_log_goes_on()
    {
        for (int day = 1; day <= 4; day++) Storage.WriteString($"{Logs.Folder}/20-01-0{day}__10_00_00.log", $"day {day}");
        Log.Info("today");
        Logs.UploadLogFiles();
        UntilReally(() => Reports.Count == 3);
        var sent = Reports.OrderBy(report => report["message"], StringComparer.Ordinal).ToList();
        Assert.Equal(("Log File #1 of 3(oldest) 20-01-03__10_00_00.log", "day 3"), (sent[0]["message"], sent[0]["log"]));
        Assert.Contains(": today", sent[2]["log"]);
        Log.Error("later");
        Logs.CloseLogFile();
        Assert.Contains("later", Storage.ReadString(Installation.Data.List(Logs.Folder).Order().Last()));
    }

    [Theory]
    [InlineData(12, 1_000, 1 << 30, -1, 2)]
    [InlineData(12, 1_000, 99 << 20, -1, 9)]
    [InlineData(12, 300_000, 1 << 30, -1, 9)]
    [InlineData(12, 1_000, 1 << 30, 7, 8)]
    [InlineData(4, 1_000, Storage.NO_INFORMATION_AVAILABLE, -1, 0)]
    public void Old_files_go_by_number_size_space_and_age(int count, long size, long freeSpace, int expired, int deleted) =>
        Assert.Equal(deleted, Logs.CountToDelete(
            [.. Enumerable.Range(0, count).Select(i => (size, TimeSpan.FromDays(i == expired ? 8 : 1)))], freeSpace));
}
