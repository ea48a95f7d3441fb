using Quendrix.Models;

namespace Quendrix;

/// <summary>What happens when a family turns to the game again, or leaves it.</summary>
public partial class Main
{
    const float ShortAbsence = 3;
    const int ManyTasks = 3;

    int taskFinishedAtScheduleNotification, lessonsStartedAtScheduleNotification;

    /// <param name="seconds">Spent in the background.</param>
    void EngagementFlow_OnForeground(float seconds)
    {
        bool isFirst = isFirstForeground;
        isFirstForeground = false;
        if (!isFirst)
        {
            TryToUpdateLessonsJson();
            Account.Current.RefreshEmailToken(forceRefresh: false);
            if (!HomeScene.IsHidden) DownloadLessonAssetsController.SendDnldAnalytics();
            WelcomeBack(isDelay: true);
        }
        if (seconds <= ShortAbsence && !isFirst) return;
        timeOfLastForegroundEvent = Clock.RealTime;
        Settings.TimeCameToForeground = TimeUtils.EpochSeconds;
        if (!AppConfig.EnableLocalNotification) return;
        ScheduleNotification();
        NoteProgress();
    }

    /// <summary>A new day may have come meanwhile.</summary>
    void WelcomeBack(bool isDelay)
    {
        GamesServiceScript.CheckDaysAndStars();
        ShowWelcomeIfNeeded(isNotificationTap(), forceShow: false, isDelay, null);
    }

    /// <param name="seconds">Spent in the foreground.</param>
    void EngagementFlow_OnBackground(float seconds)
    {
        if (AppConfig.EnableLocalNotification)
        {
            bool isNews = totalTasksFinished > taskFinishedAtScheduleNotification + ManyTasks
                || totalLessonsStarted > lessonsStartedAtScheduleNotification;
            if (seconds > ShortAbsence && isNews) ScheduleNotification();
            else PlatformAPIs.CheckLangNotifications();
        }
        Settings.TimePutToBackground = TimeUtils.EpochSeconds;
        LessonIconController.SaveIconsToFetch();
    }

    void NoteProgress() => (taskFinishedAtScheduleNotification, lessonsStartedAtScheduleNotification) = (totalTasksFinished, totalLessonsStarted);
}
