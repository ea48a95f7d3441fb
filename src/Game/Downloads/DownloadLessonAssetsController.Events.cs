
namespace Quendrix;

/// <summary>What analytics hears of a download: its beginning, its end, and now and then how far it is.</summary>
public sealed partial class DownloadLessonAssetsController
{
    const double Megabyte = 1 << 20;

    long totalDownloadedBytes, totalDownloadedImagesBytes, totalDownloadedAudioLocBytes, totalDownloadedFilesBytes;
    int filesStartedCount, filesFinishedCount, individualFiles_Missing, individualFiles_Downloaded, lastModTimeIncorrect;
    readonly List<string> individualFiles_List = [];
    double loadStart, loadStartInFocus;
    float timeSpentInPause, longestFrame;
    int frames;
    bool isSpaceShort;

    // A system lesson that holds the voices of praise is large, and tells the speed as well as any.
    bool IsEncouragement =>
        Lesson.systemScene2LessonsMap.TryGetValue(QuendrixController.SystemLesson.EncourageScene, out var praise) && praise.number == lesson.number;

    void BeginReports()
    {
        (loadStart, loadStartInFocus) = (Clock.RealTime, Main.AppTimeActive());
        untilReport = reportAfter = FirstReport;
        SendAnEvent("assetsStartedDownload", "start", false, "");
    }

    void CountFrame()
    {
        frames++;
        longestFrame = Math.Max(longestFrame, Clock.RealDelta);
        if (pauseLevel > 0) timeSpentInPause += Clock.RealDelta;
        if (reportAfter == 0 || (untilReport -= Clock.RealDelta) > 0) return;
        untilReport = reportAfter *= 2;
        SendAnEvent("assetsDownloadProgress", "progress", true, "");
    }

    void ReportEnd(State state, string reason) => SendAnEvent("assetsFinishedDownload", state switch
    {
        State.Succeeded => "success",
        State.Cancelled => "cancelled",
        _ => "failed",
    }, true, reason);

    void SendAnEvent(string name, string status, bool sendStats, string reason)
    {
        double seconds = loadStart == 0 ? 0 : Clock.RealTime - loadStart;
        var properties = new Dictionary<string, object>
        {
            ["lessonID"] = $"{lesson.number}",
            ["setLanguage"] = lesson.language,
            ["isSystem"] = Main.YesOrNo(lesson.isSystem),
            ["status"] = status,
            ["isBackground"] = Main.YesOrNo(HomeScene.IsHidden || lesson.isSystem),
            ["isUpdate"] = Main.YesOrNo(isUpdate),
            ["waitTime"] = Main.Fixed(seconds, 1),
            ["waitTimeInFocus"] = Main.Fixed(loadStart == 0 ? 0 : Math.Max(0, Main.AppTimeActive() - loadStartInFocus - timeSpentInPause), 1),
            ["waitTimeForL1"] = Main.Fixed(loadStart == 0 ? 0 : loadStart - startTime, 1),
            ["diskFreeSpace"] = Main.Fixed(Storage.FreeSpace / Megabyte, 2),
        };
        lesson.AddPartnerTo(properties);
        AddUnlessEmpty("reason", reason);
        AddUnlessEmpty("httpErr", httpError);
        if (isSpaceShort) properties["lowDiskWarn"] = "true";
        if (sendStats) AddStatistics(properties, seconds);
        Main.SendEvent(name, properties);

        void AddUnlessEmpty(string key, string value)
        {
            if (value != "") properties[key] = value;
        }
    }

    void AddStatistics(Dictionary<string, object> properties, double seconds)
    {
        properties["progress"] = Main.Fixed(Progress, 2);
        properties["downloaded_MB"] = Main.Fixed(totalDownloadedBytes / Megabyte, 3);
        properties["downloadedImages_MB"] = Main.Fixed(totalDownloadedImagesBytes / Megabyte, 3);
        properties["downloadedAudioLoc_MB"] = Main.Fixed(totalDownloadedAudioLocBytes / Megabyte, 3);
        properties["downloadedFiles_MB"] = Main.Fixed(totalDownloadedFilesBytes / Megabyte, 3);
        properties["fps"] = seconds < 0.1 ? "" : Main.Fixed(frames / seconds, 1);
        properties["maxFrameTime_ms"] = Main.Fixed(longestFrame * 1000, 0);
        properties["rate_mbps"] = seconds < 0.1 ? "" : Main.Fixed(totalDownloadedBytes * 8e-6 / seconds, 3);
        properties["retries"] = attempt;
        properties["filesStarted"] = filesStartedCount;
        properties["filesFinished"] = filesFinishedCount;
        if (lastModTimeIncorrect > 0) properties["badLastModTime"] = lastModTimeIncorrect;
        if (individualFiles_Missing > 0 && !Settings.isDeveloperMode)
        {
            properties["indvFilesMissing"] = individualFiles_Missing;
            properties["indivFilesDnld"] = individualFiles_Downloaded;
            for (int i = 0; i < Math.Min(5, individualFiles_List.Count); i++) properties[$"indvFile{i + 1}"] = individualFiles_List[i];
        }
        frames = 0;
        foreach (var (key, value) in DownloadScript.netStatsReportDict) properties.TryAdd(key, value);
    }
}
