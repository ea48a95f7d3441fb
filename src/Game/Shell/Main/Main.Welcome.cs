using Quendrix.Scenes;

namespace Quendrix;

/// <summary>Welcomes a child that comes back after a while, with a present.</summary>
public partial class Main
{
    /// <summary>In seconds: away from the game, since the last welcome, since the last present.</summary>
    const int LeastAbsence = 60, BetweenWelcomes = 3600, BetweenPresents = 25200;

    const double TapSeconds = 3;

    /// <summary>The game was opened through a reminder.</summary>
    static bool didGetNotificationTap;

    /// <summary>A welcome became due while a lesson was open.</summary>
    bool isWelcomeWaiting;

    public static bool isNotificationTap() => didGetNotificationTap || PlatformAPIs.localNotificationsCount() > 0;

    public void OnNotificationTap()
    {
        didGetNotificationTap = true;
        if (didMainStartCompleted && Clock.RealTime - timeOfLastForegroundEvent < TapSeconds)
            ShowWelcomeIfNeeded(afterTap: true, forceShow: false, isDelay: false, null);
    }

    public void ShowWelcomeIfNeeded(bool afterTap, bool forceShow, bool isDelay, Action<bool>? callback) =>
        StartSequence(ShowWelcomeIfNeededIe(afterTap, forceShow, isDelay, callback));

    /// <summary>While a lesson is open it waits until the child comes home.</summary>
    /// <param name="callback">Hears whether it was shown.</param>
    public IEnumerator<Wait> ShowWelcomeIfNeededIe(bool afterTap, bool forceShow, bool isDelay, Action<bool>? callback)
    {
        if (isDelay) yield return Wait.Seconds(0.1);
        bool isPossible = !isWaitingForDeeplink && lastActiveScene != "WelcomeScene" && Settings.UserAge > 0 && !isShowingWizard
            && !UsersScreen.IsInstance && !Features.HasFlag("hideWelcome");
        // Asked in any case: the first time it begins to count.
        bool isDue = isPossible && (TestIfShouldShowWelcome(afterTap) || forceShow);
        isWelcomeWaiting |= isDue;
        bool isShown = (!_LessonScene || forceShow && !isMiniGameMode) && ShowWaitingWelcome();
        callback?.Invoke(isShown);
    }

    /// <summary>False when none is due.</summary>
    public bool ShowWaitingWelcome()
    {
        if (!isWelcomeWaiting || !Lesson.IsSystemSceneReady(SystemLesson.WelcomeScene)) return false;
        isWelcomeWaiting = false;
        LoadWelcomeScene();
        Settings.WelcomeShownTimeSecUtc = TimeUtils.EpochSeconds;
        return true;
    }

    public bool TestIfShouldShowWelcome(bool afterTap)
    {
        long now = TimeUtils.EpochSeconds, lastSeen = Settings.LastTimeRunningInForeground, reminder = Settings.UserNotifyTimeActuallySetSecUtc;
        bool isTest = Settings.AutoTestSysScenes && Settings.isDeveloperMode;
        int leastAbsence = Features.GetInt("welcomeMinBg", LeastAbsence);
        // A time to come is from before the clock was set back.
        if (Settings.WelcomeShownTimeSecUtc <= 0 || Settings.WelcomeShownTimeSecUtc > now) Settings.WelcomeShownTimeSecUtc = now;
        if (Settings.WelcomeRewardAcceptedTimeSecUtc > now) Settings.WelcomeRewardAcceptedTimeSecUtc = now;

        bool isWelcomeLongAgo = now - Settings.WelcomeShownTimeSecUtc > (isTest ? 120 : Features.GetInt("welcomeTimeSinceLast", BetweenWelcomes));
        bool isPresentLongAgo =
            now - Settings.WelcomeRewardAcceptedTimeSecUtc > (isTest ? 420 : Features.GetInt("rewardTimeSinceLast", BetweenPresents));
        // The child left before the first reminder was due, and comes back after it.
        bool isReminded = lastSeen >= 1 && reminder >= 0 && now >= reminder && lastSeen + leastAbsence < reminder;

        bool wasAway = lastSeen > 0 && now - lastSeen > leastAbsence;
        return wasAway && (isReminded || isWelcomeLongAgo && (isPresentLongAgo || afterTap));
    }
}
