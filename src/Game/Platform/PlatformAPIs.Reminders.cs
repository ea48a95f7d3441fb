namespace Quendrix;

/// <summary>Reminders, and the news that a language is ready which a family waits for.</summary>
public static partial class PlatformAPIs
{
    const string WishesKey = "lang_notif";

    public static IReminders Reminders = new DesktopReminders();

    /// <summary>Asks the desktop whether it shows notifications. Tests replace it.</summary>
    internal static Func<bool> RequestNotifications = () => Host.Current?.RequestNotifications() ?? true;

    static string announcedLanguage = "";
    static bool areRemindersRefused;

    /// <summary>
    /// False where a parent need not be asked for a time: the desktop refused reminders in this run, or this version of the game
    /// failed to show one.
    /// </summary>
    public static bool HasReminders =>
        AppConfig.EnableLocalNotification && !areRemindersRefused && Settings.VersionWithoutReminders != Settings.APP_VERSION;

    /// <summary>To be called before the reminder screen opens, which needs the answer true.</summary>
    public static bool RequestReminders()
    {
        areRemindersRefused = !RequestNotifications();
        if (areRemindersRefused) Dbg.Log("The desktop shows no notifications, so no reminders are offered");
        return HasReminders;
    }

    /// <param name="time">Local. One that has passed is left out.</param>
    /// <param name="repeat">Zero: once.</param>
    /// <param name="isNews">False: the notification reminds of the game, and is left out while the game is played.</param>
    public static void ScheduleNotification(string text, DateTime time, TimeSpan repeat, Color color = default, bool isNews = false)
    {
        // Between two local times the clocks may be changed.
        var delay = time.ToUniversalTime() - Clock.UtcNow();
        Dbg.Log(FormattableString.Invariant($"Reminder in {delay.TotalHours:f1} hours: {text}"));
        if (delay.TotalMilliseconds >= 1) Reminders.Send(delay, text, repeat, color, isNews);
    }

    /// <summary>Somebody clicked a notification.</summary>
    public static void OnNotificationTap()
    {
        if (QuendrixController.mainScript is { } main && main) main.OnNotificationTap();
    }

    public static void ClearAllNotifications()
    {
        ClearAllDeliveredNotifications();
        Reminders.Cancel();
    }

    public static void ClearAllDeliveredNotifications() => Reminders.ClearShown();

    /// <summary>The reminders on display. Above 0 at the start, one of them has probably opened the game.</summary>
    public static int localNotificationsCount() => Reminders.ShownCount;

    public static void CheckNotifications()
    {
        if (localNotificationsCount() is > 0 and var count) Dbg.LogGreen($"Notifications count = {count}");
    }

    /// <summary>Tells of the first language that a family waited for, until they choose it.</summary>
    public static void CheckLangNotifications()
    {
        string wishes = Installation.Preferences.GetText(WishesKey);
        if (wishes == "") return;
        int at = Array.FindIndex(Localization.GetAvailableLangShortCodes(), code => wishes.Contains(code + ";", StringComparison.Ordinal));
        if (at < 0) return;
        announcedLanguage = Localization.GetAvailableLangShortCodes()[at];
        string text = $"{Localization.GetAvailableTranslatedLangNames()[at]} {Localization.Translate("NotificationAboutNewLang")}";
        ScheduleNotification(text, Clock.UtcNow().ToLocalTime().AddSeconds(5), TimeSpan.Zero, new(0, 1, 0), isNews: true);
    }

    /// <summary>Notes whether the family waits for a language that is still being made.</summary>
    public static void WishLanguage(string code, bool isWished) =>
        Installation.Preferences.SetText(WishesKey,
            Installation.Preferences.GetText(WishesKey).Replace(code + ";", "") + (isWished ? code + ";" : ""));

    /// <param name="chosen">Empty: whatever was announced.</param>
    public static void ResetLangNotifIfNeed(string chosen)
    {
        if (announcedLanguage == "" || chosen != "" && chosen != announcedLanguage) return;
        WishLanguage(announcedLanguage, isWished: false);
    }
}
