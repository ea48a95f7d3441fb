namespace Quendrix;

/// <summary>Reminds a family of the game: <see cref="ReminderPlan"/> says when, <see cref="ReminderTexts"/> what.</summary>
public partial class Main
{
    const int DiamondsForSong = 200;

    /// <summary>Music was listened to in this run.</summary>
    public static bool userListeningMusic;

    static bool IsTestingReminders => Settings.isDeveloperMode && !Settings.ProductionServer;

    public static void ScheduleNotification()
    {
        if (mainScript) mainScript.StartSequence(mainScript.ScheduleNotificationIe());
    }

    /// <summary>New reminders take the place of all that were to come.</summary>
    public IEnumerator<Wait> ScheduleNotificationIe()
    {
        yield return Wait.Until(() => didMainStartCompleted);
        var plan = ReminderPlan.For(Clock.UtcNow().ToLocalTime(), Settings.UserNotifyMinute, IsTestingReminders);
        PlatformAPIs.CheckNotifications();
        PlatformAPIs.ClearAllNotifications();
        var repeat = IsTestingReminders ? TimeSpan.FromHours(1) : TimeSpan.FromDays(21);
        for (int i = 0; i < plan.Count; i++) PlatformAPIs.ScheduleNotification(PnPersonalizedMessage(i), plan.First + i * plan.Between, repeat);
        if (plan.Count > 0)
        {
            Settings.NotifyCount = plan.Count;
            Settings.UserNotifyTimeActuallySetSecUtc = TimeUtils.EpochSecondsFromTime(plan.First);
        }
        PlatformAPIs.CheckLangNotifications();
    }

    /// <param name="daysOffset">Its number in the batch, from 0.</param>
    public static string PnPersonalizedMessage(int daysOffset) => ReminderTexts.Write(daysOffset, new(
        totalLessonsStarted, totalLessonsFinished, totalLessonsDone, totalTasksFinished, Lesson.CountedLessons.Count(),
        Downloaded: totalDownloadsDone + Lesson.DownloadedCount,
        CanBuySong: !userListeningMusic && !MayOwnAllSongs && Scores.TotalAdditionalScores + Features.welcomeback_reward >= DiamondsForSong));

    /// <summary>Whoever was on the music screen before the game noted this may have all.</summary>
    static bool MayOwnAllSongs => Installation.Preferences.Exists(Settings.OwnsAllSongs) ? Settings.HasFlag(Settings.OwnsAllSongs)
        : Lesson.systemScene2LessonsMap.TryGetValue(SystemLesson.MusicScene, out var music) && LessonResult.ReadStored(music) is not null;

    /// <summary>As on the first day.</summary>
    public static void InitNotifications()
    {
        PlatformAPIs.ClearAllNotifications();
        Settings.UserNotifyMinute = Settings.UserNotifyTimeNotYetSet;
        Settings.UserNotifyTimeActuallySetSecUtc = Settings.WelcomeShownTimeSecUtc = Settings.WelcomeRewardAcceptedTimeSecUtc = -1;
    }
}
