namespace Quendrix.Tests;

public sealed class DesktopReminderTests : GameTest
{
    [Fact]
    public void A_reminder_is_shown_at_its_time_and_repeats_until_it_is_cancelled()
    {
        var shown = new List<string>();
        bool isPlaying = false;
        PlatformAPIs.Reminders = new DesktopReminders
        {
            Notify = text =>
            {
                shown.Add(text);
                return 1;
            },
            IsPlaying = () => isPlaying,
        };
        var start = DateTime.UtcNow;
        Clock.UtcNow = () => start.AddSeconds(Clock.RealTime);
        var now = Clock.UtcNow().ToLocalTime();
        PlatformAPIs.ScheduleNotification("past", now.AddSeconds(-1), TimeSpan.Zero);
        PlatformAPIs.ScheduleNotification("once", now.AddSeconds(3), TimeSpan.Zero);
        PlatformAPIs.ScheduleNotification("again", now.AddSeconds(6), TimeSpan.FromSeconds(5));
        Seconds(2.5);
        Assert.Empty(shown);
        Seconds(10);
        Assert.Equal(["once", "again", "again"], shown);

        isPlaying = true;
        PlatformAPIs.ScheduleNotification("news", now.AddSeconds(14), TimeSpan.Zero, isNews: true);
        Seconds(5);
        isPlaying = false;
        Assert.Equal("news", shown[^1]);
        Assert.Equal(4, PlatformAPIs.localNotificationsCount());
        PlatformAPIs.ClearAllNotifications();
        Seconds(10);
        Assert.Equal((4, 0), (shown.Count, PlatformAPIs.localNotificationsCount()));
    }

    [Fact]
    public void After_a_reminder_that_the_desktop_did_not_show_none_are_offered_until_the_next_version()
    {
        Open("""{"edition":"main"}""");
        var start = DateTime.UtcNow;
        Clock.UtcNow = () => start.AddSeconds(Clock.RealTime);
        uint number = 0;
        PlatformAPIs.Reminders = new DesktopReminders { Notify = _ => number, IsPlaying = () => false };
        Assert.True(PlatformAPIs.HasReminders);
        Remind();
        Assert.False(PlatformAPIs.RequestReminders());

        Settings.VersionWithoutReminders = "1.0.0";
        Assert.True(PlatformAPIs.RequestReminders());

        Remind();
        number = 1;
        Remind();
        Assert.True(PlatformAPIs.HasReminders);

        static void Remind()
        {
            PlatformAPIs.ScheduleNotification("now", Clock.UtcNow().ToLocalTime().AddSeconds(0.5), TimeSpan.Zero);
            Seconds(3);
        }
    }
}
