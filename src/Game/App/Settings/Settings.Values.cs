/*
 * Gives typed access to what is remembered between runs: the child, the account, sound, reminders,
 * the server and one-time steps. The properties go straight to Store and keep no copy, so a
 * written value is seen by the next read, and another Installation.Preferences takes effect at
 * once. The key texts are part of the saved data: a property whose key is changed no longer finds
 * the old value. Helpers do the conversions: HasFlag for yes or no, Secret for texts that may be
 * missing, IsOn for what starts switched on, Seconds for times. ApiServer also decides which
 * session SessionKey reads and writes.
 */
namespace Quendrix;

public static partial class Settings
{
    /// <summary>
    /// Saved by number through ApiServer, so the order of the members is part of the saved data:
    /// Staging is 1, and a member put in before it would take over every saved Staging. New ones
    /// belong at the end.
    /// </summary>
    public enum ApiServerEnum { Production, Staging, Testing, Temp, Local }
    /// <summary>
    /// Saved by number as well: Published is 0, Development is 1.
    /// </summary>
    public enum ApiModeEnum { Published, Development }

    // The child and its family.
    public static string Avatar { get => Store.GetText("Avatar"); set => Store.SetText("Avatar", value); }
    public static string AvatarDef { get => Store.GetText("AvatarDef"); set => Store.SetText("AvatarDef", value); }
    /// <summary>The code of the class that the child or the teacher belongs to.</summary>
    public static string UserCode { get => Store.GetText("user_code"); set => Store.SetText("user_code", value); }
    public static string PushUserId { get => Store.GetText("pushUserId"); set => Store.SetText("pushUserId", value); }
    /// <summary>A parent allowed to send pictures to the makers.</summary>
    public static bool isPictureSendUsAllowed { get => HasFlag("is_pic_sharing_allowed"); set => SetFlag("is_pic_sharing_allowed", value); }

    // The account at the server. Never to be logged or shown.
    public static int BackendAccountId { get => Store.GetInt("backend-account-id"); set => Store.SetInt("backend-account-id", value); }
    public static string? BackendEmailToken { get => Secret("backend-email-token"); set => SetSecret("backend-email-token", value); }
    public static int BackendEmailReceived { get => Store.GetInt("backend-email-rxd"); set => Store.SetInt("backend-email-rxd", value); }
    /// <summary>Each kind of server has a session of its own.</summary>
    public static string? SessionKey { get => Secret(SessionKeyKey); set => SetSecret(SessionKeyKey, value); }

    /// <summary>
    /// Worked out at each use from ApiServer: Production has "session-key", the four others share
    /// "session-key-s". ApiServer has to be switched before SessionKey is written, or the session
    /// lands under the key of the server that was left.
    /// </summary>
    static string SessionKeyKey => ProductionServer ? "session-key" : "session-key-s";
    /// <summary>
    /// Tells a missing key from a stored empty text: the first gives null, the second comes back as
    /// it is.
    /// </summary>
    static string? Secret(string key) => Store.Exists(key) ? Store.GetText(key) : null;

    static void SetSecret(string key, string? value)
    {
        // Null can't be kept as a text, so a removed key stands for it, and Secret answers null
        // again.
        if (value == null) Store.Delete(key);
        else Store.SetText(key, value);
    }

    // Sound and music.
    public static bool MusicOn { get => IsOn("music"); set => SetOn("music", value); }
    /// <summary>
    /// Kept as a text and not as a flag: a missing key reads as "1", so sound is on until "0" is
    /// stored. With HasFlag a new installation would start silent.
    /// </summary>
    public static bool SoundOn { get => IsOn("sound"); set => SetOn("sound", value); }
    /// <summary>The game, not the child, switched the music off.</summary>
    public static bool isMusicForceOff { get => HasFlag("musicL"); set => SetFlag("musicL", value); }
    public static string BackgroundAudioPath { get => Store.GetText("bgAudioPath"); set => Store.SetText("bgAudioPath", value); }
    public static int BackgroundAudioTs { get => Store.GetInt("bgAudioTs"); set => Store.SetInt("bgAudioTs", value); }
    public static string BackgroundDefAudioForUpdate { get => Store.GetText("bgAudioUpd"); set => Store.SetText("bgAudioUpd", value); }
    public static int BackgroundAudioListMode { get => Store.GetInt("bgAudioListMode"); set => Store.SetInt("bgAudioListMode", value); }
    /// <summary>Joined by ";".</summary>
    public static string BackgroundAudioPlayList { get => Store.GetText("bgAudioPlayList"); set => Store.SetText("bgAudioPlayList", value); }
    public static float BackgroundAudioTime { get => Store.GetFloat("bgAudioTime"); set => Store.SetFloat("bgAudioTime", value); }

    // Reminders and the daily welcome.
    public const int UserNotifyTimeNotYetSet = -1, UserNotifyTimeSetToNever = -2;

    /// <summary>The minute of the day, or one of the two values above.</summary>
    public static int UserNotifyMinute
    {
        // The fallback keeps a time that was never chosen apart from 0, which is midnight.
        get => Store.GetInt("notifyMinute", UserNotifyTimeNotYetSet);
        set => Store.SetInt("notifyMinute", value);
    }

    /// <summary>The nearest hour; a half hour goes down.</summary>
    public static int UserNotifyHour
    {
        // Adding 29 before the whole division rounds to the nearest hour: 510 (8:30) gives 539 /
        // 60 = 8, and 511 gives 540 / 60 = 9. Negative values are no minutes and come back
        // unchanged, so -1 and -2 keep their meaning.
        get => UserNotifyMinute is >= 0 and var minute ? (minute + 29) / 60 : UserNotifyMinute;
        // A negative value is passed on as it is: -2 times 60 would be -120, which is no longer
        // UserNotifyTimeSetToNever. Setting 8 stores 480 and so replaces minutes that were set
        // through UserNotifyMinute.
        set => UserNotifyMinute = value < 0 ? value : value * 60;
    }

    /// <summary>
    /// Large times survive the 32 bits of the store: 3,000,000,000 is kept as -1,294,967,296, and
    /// Seconds turns it back. -1 is left alone, so it still says that there is no time.
    /// </summary>
    public static long UserNotifyTimeActuallySetSecUtc
    {
        get => Seconds("notifyTimeActuallySetSecUtc", -1);
        set => SetSeconds("notifyTimeActuallySetSecUtc", value);
    }

    /// <summary>The version of the game whose last reminder the desktop did not show. Empty: it was shown, or none was due yet.</summary>
    public static string VersionWithoutReminders
    {
        get => Store.GetText("versionWithoutReminders");
        set => Store.SetText("versionWithoutReminders", value);
    }

    public static int NotifyCount { get => Store.GetInt("notifyCount"); set => Store.SetInt("notifyCount", value); }
    public static int UniversalNotifyNum { get => Store.GetInt("universalNotifyNum"); set => Store.SetInt("universalNotifyNum", value); }
    /// <summary>
    /// Reads -1 before the first write, which has to be ruled out before a difference of times is
    /// taken.
    /// </summary>
    public static long WelcomeShownTimeSecUtc { get => Seconds("welcomeShownTimeSecUtc", -1); set => SetSeconds("welcomeShownTimeSecUtc", value); }

    public static long WelcomeRewardAcceptedTimeSecUtc
    {
        get => Seconds("welcomeRewardAcceptedTimeSecUtc", -1);
        set => SetSeconds("welcomeRewardAcceptedTimeSecUtc", value);
    }

    /// <summary>
    /// This and the two times below fall back to 0, unlike the ones above, so a test for -1 does
    /// not tell that they were never written.
    /// </summary>
    public static long LastTimeRunningInForeground { get => Seconds("time-running-in-fg", 0); set => SetSeconds("time-running-in-fg", value); }
    public static long TimeCameToForeground { get => Seconds("time-came-to-fg", 0); set => SetSeconds("time-came-to-fg", value); }
    public static long TimePutToBackground { get => Seconds("time-put-to-bg", 0); set => SetSeconds("time-put-to-bg", value); }

    // Where the child was.
    public static int LastLessonId { get => Store.GetInt("last-lesson-id"); set => Store.SetInt("last-lesson-id", value); }
    public static int LastTaskId { get => Store.GetInt("last-task-id"); set => Store.SetInt("last-task-id", value); }
    public static float LessonIconScrollPosY { get => Store.GetFloat("icons_scroll_pos"); set => Store.SetFloat("icons_scroll_pos", value); }
    public static int HintHelperShownCount { get => Store.GetInt("hint_helper_shown_count"); set => Store.SetInt("hint_helper_shown_count", value); }

    // The partner's picture while the game loads.
    public static string PartnerSplash { get => Store.GetText("partnerSplashId"); set => Store.SetText("partnerSplashId", value); }
    public static string PartnerSplashTs { get => Store.GetText("partnerSplashTs"); set => Store.SetText("partnerSplashTs", value); }
    /// <summary>There is a newer picture to fetch.</summary>
    public static bool IsSplashTsNew { get => HasFlag("newSplashTs"); set => SetFlag("newSplashTs", value); }

    // The server.
    public static ApiServerEnum ApiServer { get => (ApiServerEnum)Store.GetInt("api-server"); set => Store.SetInt("api-server", (int)value); }
    public static bool ProductionServer => ApiServer == ApiServerEnum.Production;
    public static ApiModeEnum ApiMode { get => (ApiModeEnum)Store.GetInt("api-mode"); set => Store.SetInt("api-mode", (int)value); }
    public static bool IsOffline { get => HasFlag("offline-mode"); set => SetFlag("offline-mode", value); }
    public static bool LoadAllFromWeb { get => HasFlag("load-all-from-web"); set => SetFlag("load-all-from-web", value); }
    /// <summary>
    /// Has no key of its own and changes only with LoadAllFromWeb.
    /// </summary>
    public static bool LoadAllFromWebOnly => LoadAllFromWeb;
    public static bool DisableCache { get => HasFlag("disable_cache"); set => SetFlag("disable_cache", value); }
    public static bool DisableCloudFlare { get => HasFlag("disable_cf"); set => SetFlag("disable_cf", value); }

    // The automatic test and other tools of developers.
    public static bool AutoTestSysScenes { get => HasFlag("auto_test_welcome"); set => SetFlag("auto_test_welcome", value); }
    /// <summary>
    /// Read from the store each time, so a flag that was set by its key shows at once, whereas
    /// AutoTest and DeveloperMode wait for UpdateCachedFlags.
    /// </summary>
    public static bool CameraCountdown { get => HasFlag(CameraCountdownFlag); set => SetFlag(CameraCountdownFlag, value); }
    public static bool AccelerateTest { get => HasFlag(AccelerateTestFlag); set => SetFlag(AccelerateTestFlag, value); }
    public static bool AutoTestOnlyOneLesson { get => HasFlag(AutoTestOnlyOneLessonFlag); set => SetFlag(AutoTestOnlyOneLessonFlag, value); }
    public static bool SendFailedTasksScreens { get => HasFlag(SendFailedTasksScreensFlag); set => SetFlag(SendFailedTasksScreensFlag, value); }
    public static bool SendAllTaskScreens { get => HasFlag(SendAllTaskScreensFlag); set => SetFlag(SendAllTaskScreensFlag, value); }
    public static bool RestartAutotest { get => HasFlag(RestartAutotestFlag); set => SetFlag(RestartAutotestFlag, value); }
    /// <summary>
    /// The setter stores the flag in any mode, but it reads as true only in developer mode. Written
    /// as true outside that mode it still reads false, and takes effect once DeveloperMode is
    /// switched on.
    /// </summary>
    public static bool ShowSyntheticLessons { get => HasFlag(ShowSyntheticFlag) && isDeveloperMode; set => SetFlag(ShowSyntheticFlag, value); }

    // What was done once on this device.
    public const string PRELOADED_KEY = "preloaded-assets-unpacked-19";
    /// <summary>
    /// A new text in PRELOADED_KEY makes this false again on a device where it was true, because
    /// the 1 stays behind under the old key.
    /// </summary>
    public static bool PreloadedAssetsUnpacked { get => HasFlag(PRELOADED_KEY); set => SetFlag(PRELOADED_KEY, value); }
    public static bool IconsDownloaded { get => HasFlag("lesson-icons-downloaded"); set => SetFlag("lesson-icons-downloaded", value); }
    /// <summary>
    /// Only a stored 1 counts as done, so an installation without the key reads as not yet
    /// migrated.
    /// </summary>
    public static bool IsScoresMigrated { get => HasFlag("scores_migrated"); set => SetFlag("scores_migrated", value); }
    public static bool IsLvlBugMigrated { get => HasFlag("lvlbug_migrated"); set => SetFlag("lvlbug_migrated", value); }
    /// <summary>The languages whose scores are to be reset.</summary>
    public static string LangStrToResetScores { get => Store.GetText("forScoreReset"); set => Store.SetText("forScoreReset", value); }
}
