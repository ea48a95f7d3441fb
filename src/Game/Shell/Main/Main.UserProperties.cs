namespace Quendrix;

/// <summary>What analytics knows of a child: what it set and how far it is, never who it is.</summary>
public partial class Main
{
    static string lastReported = "";

    /// <summary>A change of one of these is worth a report of all.</summary>
    static string Tracked => string.Join('\n',
        Settings.isDeveloperMode, Settings.Language, Settings.UserAgeString, Settings.LevelOfDifficulty,
        ABTesting.abExpBucket, ABTesting.abExpExposure, sequenceOfLessonsStarted, sequenceOfLessonsFinished,
        sequenceOfLessonsDone, totalDownloadsFinished, Settings.PushUserId);

    /// <param name="all">Even when nothing changed.</param>
    public static void UpdateUserProps(bool all)
    {
        if (Analytics is not { } client) return;
        string now = Tracked;
        if (!all && now == lastReported) return;
        lastReported = now;
        client.SetUserProperties(UserProperties());
    }

    static Dictionary<string, object> UserProperties()
    {
        float density = Screen.Density, width = MathF.Round(Screen.Width * density), height = MathF.Round(Screen.Height * density);
        var properties = new Dictionary<string, object>
        {
            ["appVersion"] = Settings.APP_VERSION,
            ["bundleVersion"] = Settings.BUILD_VERSION,
            ["devMode"] = YesOrNo(Settings.isDeveloperMode),
            ["devModeOrDebugApp"] = YesOrNo(Settings.isDevApp || Settings.isDeveloperMode || Settings.isAutoTest),
            ["bundleId"] = PlatformAPIs.PackageId,
            ["deviceUniqueId"] = PlatformAPIs.DeviceId,
            ["setLanguage"] = Settings.Language,
            ["osLanguage"] = PlatformAPIs.getLocale(),
            ["syslanguage"] = Localization.GetSystemLanguage(),
            ["userAge"] = Settings.UserAgeString,
            ["level"] = Settings.LevelOfDifficulty,
            ["assetsRes"] = Settings.BestResolution,
            ["gpuSpeed"] = Fixed(Settings.minGpuSetPixelsDelay, 0),
            ["gpuSpeedRead"] = Fixed(Settings.minGpuReadPixelsDelay, 0),
            ["screenWidth"] = Fixed(width, 0),
            ["screenHeight"] = Fixed(height, 0),
            ["screenAspectR"] = Fixed(width / height, 4),
            ["screenDpi"] = 96 * density,
            ["totalLessonsStarted"] = totalLessonsStarted,
            ["totalLessonsFinished"] = totalLessonsFinished,
            ["totalLessonsDone"] = totalLessonsDone,
            ["totalLessonsDoneMost"] = totalLessonsDoneMost,
            ["totalTasksStarted"] = totalTasksStarted,
            ["totalTasksFinished"] = totalTasksFinished,
            ["totalTasksDone"] = totalTasksDone,
            ["totalDnldStarted"] = totalDownloadsStarted,
            ["totalDnldFinished"] = totalDownloadsFinished,
            ["totalDnldSucceeded"] = totalDownloadsDone,
            ["sequenceOfLessonsStarted"] = sequenceOfLessonsStarted,
            ["sequenceOfLessonsFinished"] = sequenceOfLessonsFinished,
            ["sequenceOfLessonsDone"] = sequenceOfLessonsDone,
            ["totalStars"] = Scores.TotalScores,
            ["totalDiamonds"] = Scores.TotalAdditionalScores,
        };
        if (ABTesting.abExpBucket != "")
        {
            properties["abExp_bucket"] = ABTesting.abExpBucket;
            properties["abExp_exposure"] = ABTesting.abExpExposure;
        }
        if (Settings.PushUserId != "") properties["pushUserId"] = Settings.PushUserId;
        return properties;
    }
}
