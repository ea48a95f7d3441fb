namespace Quendrix.Tests;

public class ReminderTests : PlayedGame
{
    internal sealed class Shown : IReminders
    {
        public List<(double Hours, string Text)> Coming { get; } = [];
        public int ShownCount => 0;
        public void Send(TimeSpan delay, string text, TimeSpan repeat, Color color, bool isNews) => Coming.Add((Math.Round(delay.TotalHours, 2), text));
        public void Cancel() => Coming.Clear();
        public void ClearShown() { }
    }

    const int NotChosen = Settings.UserNotifyTimeNotYetSet, Never = Settings.UserNotifyTimeSetToNever;

    [Theory]
    [InlineData("18:40", 19 * 60, "24 19:00", 24, 5)]
    [InlineData("18:50", 19 * 60, "25 19:00", 24, 5)]
    [InlineData("20:00", 19 * 60, "25 19:00", 24, 5)]
    [InlineData("20:00", NotChosen, "26 20:00", 48, 3)]
    [InlineData("20:00", Never, "24 20:00", 0, 0)]
    public void The_family_chooses_the_time(string now, int minute, string first, int hours, int count)
    {
        var plan = ReminderPlan.For(DateTime.Parse("2026-12-24 " + now), minute);
        Assert.Equal((DateTime.Parse("2026-12-" + first), TimeSpan.FromHours(hours), count), (plan.First, plan.Between, plan.Count));
    }

    [Theory]
    [InlineData(0, 0, 0, 0, "lsn0_letsBegin_")]
    [InlineData(1, 0, 0, 3, "lsn0_less3task_")]
    [InlineData(1, 0, 0, 4, "lsn0_more3task_")]
    [InlineData(1, 1, 0, 9, "lsn0_stuck_")]
    [InlineData(1, 1, 1, 9, "lsn0_goAhead_")]
    [InlineData(4, 3, 0, 9, "lsn2_stuck_")]
    [InlineData(4, 2, 0, 9, "lsn2_moreStuck_")]
    [InlineData(4, 4, 2, 9, "lsn2_goAheadLess70_")]
    [InlineData(4, 4, 3, 9, "lsn2_goAheadMore70_")]
    [InlineData(4, 4, 4, 9, "lsn2_goAhead_")]
    [InlineData(8, 8, 8, 9, "lsn2_moreOthers_")]
    [InlineData(10, 10, 10, 9, "lsn2_allFinished_")]
    [InlineData(1, 2, 0, 9, "universal_")]
    public void It_speaks_of_what_the_child_did(int started, int finished, int done, int tasks, string key)
    {
        ReminderTexts.Progress progress = new(started, finished, done, tasks, Published: 10, Downloaded: 1, CanBuySong: false);
        Assert.Equal("pn_" + key, ReminderTexts.PrefixFor(progress));
        Assert.True(Localization.GetKeyCount("pn_" + key) > 0);
    }

    [Theory]
    [InlineData(0, new int[0], 1, "Your lesson In the beginning is waiting for you.")]
    [InlineData(0, new[] { 1 }, 1, "You finished your first lesson! Here comes the next one. Noah’s ark")]
    [InlineData(1, new[] { 1 }, 1, "You finished your first lesson! Here comes the next one. Noah’s ark")]
    [InlineData(800, new[] { 1 }, 1, "You finished your first lesson! Here comes the next one. Noah’s ark")]
    [InlineData(800, new[] { 1 }, 2, "Your lesson Noah’s ark is waiting for you.")]
    [InlineData(4, new[] { 1, 2, 4 }, 3, "Well done! The next story is ready. David and Goliath")]
    public void It_names_a_lesson_that_waits_and_no_album(int last, int[] done, int started, string text)
    {
        StartGame();
        Main.lastActiveLesson = last;
        foreach (int lesson in done)
            Scores.currLangScores.SaveScoresAndIsDoneByLevel(lesson, [.. Enumerable.Repeat(new Scores.ScoreAndIsDone { isDone = true }, 5)]);
        var progress = new ReminderTexts.Progress(started, done.Length, done.Length, TasksFinished: 0, Published: 10, Downloaded: 1, CanBuySong: false);
        Assert.Contains(text, Enumerable.Range(0, 30).Select(_ => ReminderTexts.Write(0, progress)).Distinct());
    }

    [Fact]
    public void A_new_batch_takes_the_place_of_the_old_one()
    {
        var shown = new Shown();
        PlatformAPIs.Reminders = shown;
        StartGame();
        Main.ScheduleNotification();
        Main.ScheduleNotification();
        Assert.Equal([48, 96, 144], shown.Coming.Select(reminder => reminder.Hours));
        Assert.Equal(3, shown.Coming.Select(reminder => reminder.Text).Distinct().Count());
        Assert.DoesNotContain(shown.Coming, reminder => reminder.Text.Contains('<') || reminder.Text.StartsWith("pn_"));

        Settings.UserNotifyMinute = Never;
        Main.ScheduleNotification();
        Assert.Empty(shown.Coming);
    }

    [Fact]
    public void After_a_new_language_they_speak_it()
    {
        Open("""{"edition":"main"}""");
        var shown = new Shown();
        PlatformAPIs.Reminders = shown;
        StartGame();
        Main.ScheduleNotification();
        Until(() => shown.Coming.Count > 0);
        Seconds(1);
        string[] english = [.. shown.Coming.Select(reminder => reminder.Text)];
        foreach (string button in (string[])["Settings", "Language"]) Tap(button, then: 60);
        Tap("Español");
        UntilReally(() => Sees("Ajustes"));
        Until(() => shown.Coming.Count == english.Length && !shown.Coming.Any(reminder => english.Contains(reminder.Text)));
        Assert.Contains(shown.Coming[0].Text, new[] { "pn_lsn0_letsBegin_0", "pn_lsn0_letsBegin_1" }.Select(Localization.Translate));
    }

    /// <param name="away">Minutes since the game was seen; the others since the last welcome and the last present.</param>
    [Theory]
    [InlineData(0, 600, 600, false, false)]
    [InlineData(5, 61, 421, false, true)]
    [InlineData(5, 61, 60, false, false)]
    [InlineData(5, 61, 60, true, true)]
    [InlineData(5, 59, 600, true, false)]
    public void Who_was_away_for_a_while_is_welcomed(int away, int welcome, int present, bool afterTap, bool expected)
    {
        StartGame();
        long now = TimeUtils.EpochSeconds;
        Settings.LastTimeRunningInForeground = now - away * 60;
        Settings.WelcomeShownTimeSecUtc = now - welcome * 60;
        Settings.WelcomeRewardAcceptedTimeSecUtc = now - present * 60;
        Assert.Equal(expected, Game.TestIfShouldShowWelcome(afterTap));
    }

    [Fact]
    public void The_second_day_brings_a_present_also_when_the_first_was_one_long_visit()
    {
        StartGame();
        Seconds(30);
        var now = Clock.UtcNow();
        Clock.UtcNow = () => now.AddHours(20);
        Assert.True(Game.TestIfShouldShowWelcome(afterTap: false));
    }

    /// <summary>Minimised, or asleep with the game in front: then no message tells that somebody is back.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_never_closes_the_game_gets_badge_and_present_on_the_second_day(bool isMinimised)
    {
        Open("""{"edition":"main"}""");
        StartGame();
        Seconds(30);
        ComeBackTomorrow(isMinimised);
        Until("Gift");
        Assert.True(QuendrixController.achievementHandler![QuendrixController.AchievementsIds.TwoInRow].IsUnlocked);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void While_a_lesson_is_open_the_present_waits(bool afterTap)
    {
        StartGame();
        Game.StartSpecificLesson(1, 0, isDirectToTask: false);
        Until("LessonInfo");
        Seconds(30);
        ComeBackTomorrow(isMinimised: true);
        if (afterTap) PlatformAPIs.OnNotificationTap();
        Seconds(20);
        Assert.Equal(1, OpenLesson);
        Key("Escape");
        Until("Gift");
        Seconds(1);
        Key("Escape");
        Until(() => !HomeScene.IsHidden && OpenLesson is null);
    }

    static void ComeBackTomorrow(bool isMinimised)
    {
        var now = Clock.UtcNow();
        if (isMinimised) GameLoop.TellFocus(false);
        Seconds(2);
        Clock.UtcNow = () => now.AddDays(1);
        if (isMinimised) GameLoop.TellFocus(true);
    }

    [Fact]
    public void They_keep_their_hour_when_the_clocks_change()
    {
        string? zone = Environment.GetEnvironmentVariable("TZ");
        try
        {
            Environment.SetEnvironmentVariable("TZ", "Europe/Berlin");
            TimeZoneInfo.ClearCachedData();
            Clock.UtcNow = () => new(2026, 3, 28, 12, 0, 0, DateTimeKind.Utc);
            Assert.SkipUnless(Clock.UtcNow().ToLocalTime().Hour == 13, "This system has no such time zone.");
            var shown = new Shown();
            PlatformAPIs.Reminders = shown;
            PlatformAPIs.ScheduleNotification("today", new(2026, 3, 28, 19, 0, 0, DateTimeKind.Local), TimeSpan.Zero);
            PlatformAPIs.ScheduleNotification("tomorrow", new(2026, 3, 29, 19, 0, 0, DateTimeKind.Local), TimeSpan.Zero);
            Assert.Equal([6, 29], shown.Coming.Select(reminder => reminder.Hours));
        }
        finally
        {
            Environment.SetEnvironmentVariable("TZ", zone);
            TimeZoneInfo.ClearCachedData();
        }
    }

    [Fact]
    public void The_present_comes_also_on_a_computer_that_starts_slowly()
    {
        StartGame();
        Seconds(30);
        var now = Clock.UtcNow();
        Scene.Reset();
        Clock.UtcNow = () => now.AddHours(20);
        Frames(6, seconds: 2.5f);
        StartGame();
        Until("Gift");
    }

    [Fact]
    public void When_the_clock_was_set_back_the_next_present_is_not_far_away()
    {
        StartGame();
        var now = Clock.UtcNow();
        Settings.LastTimeRunningInForeground = TimeUtils.EpochSeconds;
        Settings.WelcomeShownTimeSecUtc = Settings.WelcomeRewardAcceptedTimeSecUtc = TimeUtils.EpochSecondsFromTime(now.AddYears(1));
        Assert.False(Game.TestIfShouldShowWelcome(false));
        Clock.UtcNow = () => now.AddHours(8);
        Assert.True(Game.TestIfShouldShowWelcome(false));
    }

    [Fact]
    public void Lessons_that_came_with_the_game_are_no_failed_download()
    {
        StartGame();
        Assert.Contains(Main.PnPersonalizedMessage(0), new[] { "pn_lsn0_letsBegin_0", "pn_lsn0_letsBegin_1" }.Select(Localization.Translate));
    }
}
