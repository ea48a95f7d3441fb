using System.Globalization;

namespace Quendrix;

/// <summary>Reports what happens to the analytics service, if there is one.</summary>
public partial class Main
{
    /// <summary>Null: nothing is kept and nothing leaves the device.</summary>
    public static IAnalyticsClient? Analytics
    {
        get;
        set
        {
            field = value;
            lastReported = "";
        }
    }

    /// <summary>Adds who plays and for how long; what the caller says of that counts more.</summary>
    public static void SendEvent(string eventName, Dictionary<string, object> properties)
    {
        // Both calls also store their value, which the offers and the clearing of lessons need without analytics, too.
        double secondsPlayed = AppTimeSinceInstall();
        int daysInstalled = DaysSinceInstall();
        if (Analytics is not { } client) return;
        UpdateUserProps(false);
        var all = new Dictionary<string, object>(properties);
        all.TryAdd("setLanguage", Settings.Language);
        all.TryAdd("level", Settings.LevelOfDifficulty);
        all.TryAdd("testMode", Settings.isAutoTest ? "autoTest" : "no");
        all.TryAdd("appTimeActive", Fixed(Clock.RealTime, 1));
        all.TryAdd("appTimeInFocus", Fixed(AppTimeActive(), 1));
        all.TryAdd("appTimeSinceInstall", Fixed(secondsPlayed, 0));
        all.TryAdd("daysSinceInstall", daysInstalled);
        if (AppConfig.EnableAnalytics) client.LogEvent(eventName, all);
    }

    /// <summary>What somebody answered on one of the game's own screens.</summary>
    public static void SendEngagementResponceEvent(string engagementType, string response, string param) => SendEvent("engagementResponse", new()
    {
        ["request"] = engagementType,
        ["response"] = response,
        ["param"] = param,
        ["destination"] = "unknown",
        ["timesShown"] = timesQuestionAboutShareAsked,
        ["timesShared"] = timesShareWithFriendsPressed,
        ["timesAutoShown"] = timesSysSceneAutoShown,
    });

    /// <summary>From here on events are heard of.</summary>
    void ReportStart()
    {
        // A probe that ended earlier could not report.
        bool isProbeUnheard = Analytics is null && DownloadScript.netStatsReportDict.Count > 0;
        Analytics ??= AnalyticsS.Create();
        UpdateUserProps(true);
        SendEvent("AppStart", WhatRuns());
        if (isProbeUnheard) SendEvent("netStats", DownloadScript.netStatsReportDict);
        if (isFreshAppUpdate) SendEvent("AppUpdated", new(WhatRuns()) { ["oldVersion"] = oldVersion });
        ReportInstallation();
    }

    static Dictionary<string, object> WhatRuns() => new()
    {
        ["appVersion"] = Settings.APP_VERSION,
        ["devMode"] = YesOrNo(Settings.isDeveloperMode),
        ["bundleId"] = PlatformAPIs.PackageId,
        ["deviceUniqueId"] = PlatformAPIs.DeviceId,
    };

    internal static string YesOrNo(bool value) => value ? "true" : "false";
    internal static string Fixed(double value, int decimals) => value.ToString("f" + decimals, CultureInfo.InvariantCulture);
}
