/*
 * Turns captured log lines into posts to the log server and "warning" events for analytics.
 * HandleLog asks MayGoToServer about each problem, and LogToQuendrixServer then posts an accepted
 * one with the recent lines from GetLastLogLines and the device facts from GetSystemInfoStr.
 * Uploads of whole log files call LogToQuendrixServer directly, so the limit doesn't apply to
 * them. SendWarningEvent isn't limited either. The methods share the queue of lines and
 * CapturedCount with the capturing half of the class.
 */
using System.Globalization;

namespace Quendrix;

/// <summary>Reports of problems for analytics and the log server. Nothing is posted where no host is set up.</summary>
public partial class LogConsole
{
    const string ExceptionPath = "/admin/console/vexel_exceptions";
    const int LinesForWarning = 200, LinesForError = 300, LongestLine = 1012;

    /// <summary>Within this many seconds a problem is posted once, and at most <see cref="MostReports"/> different ones are.</summary>
    const double ReportSeconds = 60;
    const int MostReports = 20;

    /// <summary>
    /// When each kind and message was last accepted. A repeat that is refused doesn't renew the
    /// time, so a problem that never stops is still posted about once a minute.
    /// </summary>
    readonly Dictionary<(LogKind, string), double> reportTimes = [];
    /// <summary>
    /// The value of CapturedCount when a report last took lines; the next report starts after it.
    /// </summary>
    long handedOutCount;

    /// <summary>
    /// Also records the line when it accepts it, so call it once for each problem. The same warning
    /// at 10, 40 and 70 seconds is accepted, refused and accepted again, as 70 - 10 reaches the
    /// limit.
    /// </summary>
    bool MayGoToServer(LogLine line)
    {
        // Removing entries inside the loop is allowed for a Dictionary in current .NET; adding one
        // here would throw.
        foreach (var (key, time) in reportTimes)
            if (line.Seconds - time >= ReportSeconds) reportTimes.Remove(key);
        return reportTimes.Count < MostReports && reportTimes.TryAdd((line.Kind, line.Message), line.Seconds);
    }

    /// <param name="fullLog">Sent in place of the latest lines.</param>
    /// <param name="exLogType">Sent in place of the line's kind.</param>
    public void LogToQuendrixServer(LogLine log, string? fullLog = null, string exLogType = "")
    {
        // Leaving before the form is built keeps handedOutCount as it is, so no lines count as
        // sent.
        if (Storage.LeadsNowhere(Storage.GetUrlFromPath(ExceptionPath))) return;
        var form = new WebForm()
            .Add("time", Clock.UtcNow().ToLocalTime().ToString("MM/dd/yyyy HH:mm:ss", CultureInfo.InvariantCulture))
            .Add("device_id", PlatformAPIs.DeviceId)
            .Add("device_os", DeviceInfo.OperatingSystem)
            .Add("device_system_info", GetSystemInfoStr())
            .Add("exception_type", exLogType == "" ? $"{log.Kind}" : exLogType)
            .Add("time_since_startup", Main.Fixed(Clock.RealTime, 3))
            .Add("message", log.Message)
            .Add("flavor", $"{AppConfig.flavor}".ToLowerInvariant());
        if (log.Kind != LogKind.Log) form.Add("stack_trace", log.NamedStackTrace);
        // With a text given, even an empty one, GetLastLogLines isn't called, and the next problem
        // report still gets its lines.
        form.Add("log", fullLog ?? GetLastLogLines(log.Kind))
            .Add("email", Installation.Settings["logEmail"].AsText())
            .Add("developer_mode", Main.YesOrNo(Settings.isDeveloperMode));
        Backend.SendPostRequest(ExceptionPath, form, _ => { });
    }

    /// <summary>The lines that no report has carried yet, without the newest one, which is the one being reported.</summary>
    public string GetLastLogLines(LogKind kind)
    {
        // With 500 lines captured and 450 at the last report, 500 - 1 - 450 gives 49 lines. A
        // problem right after that gets 501 - 1 - 500 = 0. After Clear the queue may hold fewer
        // than the count, and TakeLast then gives what there is.
        int count = (int)Math.Clamp(CapturedCount - 1 - handedOutCount, 0, kind == LogKind.Warning ? LinesForWarning : LinesForError);
        handedOutCount = CapturedCount;
        return string.Concat(logs.SkipLast(1).TakeLast(count).Select(line => TextUtils.Truncate4Log(line.WithTime, LongestLine) + "\n"));
    }

    public static string GetSystemInfoStr() =>
        string.Concat(DeviceInfo.Facts.Select(fact => $"{fact.Name} = {fact.Value}\n")) + FormattableString.Invariant($"""
            systemFreeDisk = {Storage.FreeSpace}

            setLanguage = {Settings.Language}
            scene = {Main.lastActiveScene}
            lessonID = {Main.lastActiveLesson}
            taskID = {Main.lastActiveTask}
            taskType = {Main.lastActiveTaskType}
            appVersion = {Settings.APP_VERSION}({Settings.BUILD_VERSION})
            devMode = {Main.YesOrNo(Settings.isDeveloperMode)}
            debugApp = {Main.YesOrNo(Settings.isDevApp)}

            """);

    static void SendWarningEvent(LogLine line) => Main.SendEvent("warning", new()
    {
        ["text"] = TextUtils.Truncate4Log(line.Message, 100),
        ["errMin"] = TextUtils.MinifyText(line.Message),
        ["ts"] = Main.Fixed(line.Seconds, 3),
        ["setLanguage"] = Settings.Language,
        ["lessonId"] = $"{Main.lastActiveLesson}",
        ["taskId"] = $"{Main.lastActiveTask}",
        ["stack"] = TextUtils.Truncate4Log(line.NamedStackTrace, 700),
    });
}
