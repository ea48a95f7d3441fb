using Quendrix.Models;
using Quendrix.Models.Tasks;
using Quendrix.TaskScripts;
using Report = System.Collections.Generic.OrderedDictionary<string, object>;

namespace Quendrix;

// Reports go to the server under the account's session; without one nothing is posted.
public partial class AutoTest
{
    public enum TestReportType { final, screenshot, part }

    public static void SendCurrentAutoTestReport(bool isFinal)
    {
        if (testNumber > 0) Account.Current.SendAutoTestReport(CreateReportData(isFinal ? TestReportType.final : TestReportType.part), "", null);
    }

    /// <summary>Sends a report with a picture of the screen.</summary>
    /// <param name="callback">Hears whether the server accepted it.</param>
    public void DoTaskScreenshot(string prefix, Task? currentTask, float delay = 0, Action<bool>? callback = null)
    {
        if (currentTask is not { lesson: var lesson }) return;
        string fileName = $"{DeviceInfo.Model}_L{lesson.number}_T{lesson.currentTaskIdx}-{currentTask.taskId}_{prefix}.png";
        StartSequence(DoScreenshot(fileName, CreateReportData(TestReportType.screenshot), delay, callback));
    }

    static IEnumerator<Wait> DoScreenshot(string fileName, Report reportData, float delay, Action<bool>? callback)
    {
        yield return Wait.Seconds(delay);
        yield return Wait.EndOfFrame;
        if (string.IsNullOrEmpty(Settings.SessionKey))
        {
            callback?.Invoke(false);
            yield break;
        }
        var picture = Capture.Screen();
        reportData["screenshot"] = picture.ToPng();
        Account.Current.SendAutoTestReport(reportData, fileName, callback);
        picture.Free();
    }

    static Report CreateReportData(TestReportType reportType)
    {
        var report = new Report
        {
            ["device_uid"] = PlatformAPIs.DeviceId,
            ["platform"] = PlatformAPIs.PlatformName(),
            ["device_os"] = DeviceInfo.OperatingSystem,
            ["device_name"] = DeviceInfo.Name,
            ["system_info"] = LogConsole.GetSystemInfoStr(),
            ["app_version"] = Settings.APP_VERSION,
            ["bundle_version"] = Settings.BUILD_VERSION,
            ["bundle_id"] = PlatformAPIs.PackageId,
            ["local_time"] = TimeUtils.EpochSeconds,
            ["level"] = Settings.LevelOfDifficulty,
            ["user_age"] = Settings.UserAge,
            ["language"] = Settings.Language,
            ["assets_resolution"] = Settings.BestResolution,
            ["test_start_time"] = testStartTimeUnix,
            ["sec_since_test_start"] = (float)TestDuration,
            ["test_no"] = testNumber,
            ["test_event_no"] = ++testEventNumber,
        };
        if (instance && instance.currentTaskScrpt && _LessonScene?.lesson is { } lesson) instance.AddTask(report, lesson, instance.currentTaskScrpt);
        report["message"] = "";
        if (reportType == TestReportType.screenshot && console) report["log"] = console!.GetLastLogLines(LogKind.Log);
        report["failed_tasks_total"] = failedTasksList.Count;
        report["failed_lessons_total"] = failedLessonsList.Count;
        report["failed_languages_total"] = failedLanguagesList.Count;
        report["test_successful"] = failedLessonsList.Count == 0;
        report["final"] = reportType == TestReportType.final;
        report["send_email_for_this_event"] = false;
        report["send_email_for_this_test"] = true;
        Dbg.LogDebug($"failedLessonsTotal = {failedLessonsList.Count}  failedTasksTotal = {failedTasksList.Count} reportType = {reportType}");
        return report;
    }

    void AddTask(Report report, Lesson lesson, TaskScript screen)
    {
        report["lesson_id"] = lesson.number;
        report["lesson_name"] = lesson.title;
        report["lesson_tag"] = lesson.CurrentTag;
        if (screen.currentTask is { } task)
        {
            report["task_id"] = task.taskId;
            report["task_type"] = task.type;
            if (LessonResult.GetTaskResult(task)?.originalJsonString is { } json) report["task_result"] = json;
            report["task_status"] = screen.currStatus;
        }
        report["lesson_successful"] = !notDoneLessonAutoTestList.ContainsKey(lesson.number);
        report["task_successful"] = screen.currStatus == TaskResult.Status.Done;
        report["user_interrupted"] = isInterupt;
        report["task_test_duration"] = (float)SecondsOnTask;
    }

    /// <summary>The statistics of a language in which every published lesson was played.</summary>
    static void SendAnalytics()
    {
        if (lessonsList.Count != Lesson.PublishedCount) return;
        var properties = new Dictionary<string, object>
        {
            ["testDuration"] = Main.Fixed(TestDuration, 1),
            ["testedLessonsTotal"] = $"{lessonsList.Count}",
            ["testedTasksTotal"] = $"{tasksList.Count}",
            ["status"] = notDoneLessonAutoTestList.Count == 0 ? "success" : "fail",
        };
        if (notDoneLessonAutoTestList.Count > 0)
        {
            var tasks = notDoneLessonAutoTestList.Values.SelectMany(table => table).ToList();
            properties["failedLessonsSeq"] = string.Join(';', notDoneLessonAutoTestList.Keys);
            properties["failedTasksSeq"] = string.Join(';', tasks.Select(task => task.Key));
            properties["failedTaskTypesSeq"] = string.Join(';', tasks.Select(task => task.Value).Distinct());
            properties["failedLessonsTotal"] = $"{notDoneLessonAutoTestList.Count}";
            properties["failedTasksTotal"] = $"{tasks.Count}";
        }
        Main.SendEvent("AutoTestStat", properties);
        Logs.SendExtendedLog(notDoneLessonAutoTestList.Count == 0 ? "TestSuccess" : "TestFailure",
            $"Status: {properties["status"]}" + string.Concat(properties.Select(entry => $"\n{entry.Key}: {entry.Value}")));
    }
}
