namespace Quendrix.Tests;

public class NotifySceneTests : PlayedOffer
{
    [Theory]
    [InlineData(-1, "Cancel", -2, 0, "notify nothanks")]
    [InlineData(451, "Cancel", 451, 5, "notify cancel")]
    [InlineData(451, "Remind me", 480, 5, "notify timeSet 8.00")]
    [InlineData(391, "Remind me", 420, 5, "notify timeSet 7.00")]
    [InlineData(-2, "Don’t remind me", -2, 0, "notify timeSet NEVER")]
    public void Each_button_stores_and_reports_its_answer(int before, string button, int after, int reminders, string answer)
    {
        var shown = new ReminderTests.Shown();
        PlatformAPIs.Reminders = shown;
        Start();
        Settings.UserNotifyMinute = before;
        Main.ScheduleNotification();
        Show(QuendrixController.LoadNotifyScene);
        Seconds(1.6);
        Shot($"notify-{before}");
        Tap(button, then: 20);
        if (button == "Remind me") PassGate();
        Shot($"notify-{before}-tapped");
        AssertHomeAfter(answer);
        Assert.Equal((after, reminders), (Settings.UserNotifyMinute, shown.Coming.Count));
    }

    [Fact]
    public void A_finger_turns_the_wheel_to_an_hour_and_reminders_are_planned()
    {
        Start();
        OpenMenu("Settings");
        Show(() => Tap("Notifications"));
        Seconds(1.2);
        Drag(At("At "), At("At ") + new Vec2(0, 90), frames: 30, rest: 20, then: 60);
        Tap("Confirm");
        PassGate();
        Assert.InRange(Settings.UserNotifyMinute, 7 * 60, 9 * 60);
        Assert.Contains(Lines, line => line.Text.StartsWith("Reminder in"));
        AssertHomeAfter($"notify timeSet {Settings.UserNotifyHour}.00");
    }

    [Fact]
    public void Where_the_desktop_refuses_reminders_the_settings_say_so_and_offer_none()
    {
        Start();
        PlatformAPIs.RequestNotifications = () => false;
        OpenMenu("Settings");
        Shot("reminders-offered");
        Tap("Notifications", then: 60);
        Assert.True(Sees("This device shows no reminders"));
        Shot("reminders-refused");
        Tap("OK", then: 60);
        Assert.Null(Scene.Find("Notifications"));
        Shot("reminders-gone");
    }

    [Fact]
    public void What_the_hand_shows_is_not_chosen()
    {
        Start();
        Settings.UserNotifyMinute = -1;
        Show(QuendrixController.LoadNotifyScene);
        Until(() => InputS.IsSimulationMode);
        Seconds(1.8);
        int now = (int)Clock.UtcNow().ToLocalTime().TimeOfDay.TotalMinutes;
        Tap("Confirm");
        PassGate();
        Assert.InRange(Settings.UserNotifyMinute, now - 1, now);
    }

    [Fact]
    public void Hours_outside_the_wheel_show_as_the_present_time()
    {
        Assert.Equal([16, 16, 15, 0, 16], new[] { 0, 6, 7, 22, 23 }.Select(ReminderWheel.ItemFor));
        Assert.Equal((545, "9.05"), ReminderWheel.Choose(ReminderWheel.AnyTime, new(2030, 1, 1, 9, 5, 0)));
        Assert.Equal(("10:00 PM", "22:00"), (ReminderWheel.Labels("gb", "", "", default)[0], ReminderWheel.Labels("de", "", "", default)[0]));
        Assert.Equal("At 9:05 AM", ReminderWheel.Labels("gb", "At {0}", "", new(2030, 1, 1, 9, 5, 0))[ReminderWheel.AnyTime]);
    }
}
