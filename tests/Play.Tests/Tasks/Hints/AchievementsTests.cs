using static Quendrix.QuendrixController;
using static Quendrix.QuendrixController.AchievementsIds;

namespace Quendrix.Tests;

public sealed class AchievementsTests : PlayedGame
{
    static AchievementsHandler Handler => achievementHandler!;

    void Start(string edition = "main")
    {
        Open($$"""{"edition":"{{edition}}"}""");
        Main.SkipWizard(8);
        StartGame();
    }

    [Fact]
    public void Popups_come_in_turn_and_each_reward_is_paid_once_also_across_a_restart()
    {
        Start();
        Handler.UnlockAchievement(ReadBible);
        Handler.UnlockAchievement(ReadBible);
        Handler.UnlockAchievement(Painter);
        Seconds(1);
        Assert.Equal((true, false, 0), (Sees("Bookworm"), Sees("Artist"), Scores.RewardScores));
        Tap("AchievementPopup", then: 50);
        Assert.Equal((false, true, 20), (Sees("Bookworm"), Sees("Artist"), Scores.RewardScores));

        // Closed while the second popup shows.
        var date = Handler[Painter].UnlockDate;
        Restart();
        Handler.UnlockAchievement(Painter);
        Seconds(5);
        Assert.Equal(30, Scores.RewardScores);
        Assert.Equal(date, Handler[Painter].UnlockDate, TimeSpan.FromSeconds(1));
    }

    [Theory]
    [InlineData("main", new[] { 60f, 40 }, 60, 0)]
    [InlineData("main", new[] { 60f, float.NaN, 120, 100 }, 100, 20)]
    [InlineData("partner", new[] { 100f }, 0, 0)]
    public void Progress_only_grows(string edition, float[] steps, float progress, int stars)
    {
        Start(edition);
        foreach (float step in steps) Handler.SetAchievementProgress(MusicLover, step, quiet: true);
        Assert.Equal((progress, stars), (Handler[MusicLover].Progress, Scores.RewardScores));
    }

    [Fact]
    public void The_stars_of_a_badge_and_a_longer_row_of_days_count_too()
    {
        Start();
        Scores.currLangScores.CurrentLangTotalScore = 470;
        var start = Clock.UtcNow();
        for (int day = 1; day <= 8; day++)
        {
            Clock.UtcNow = () => start.AddDays(day);
            Main.DaysInARowAppLaunched();
        }
        Assert.False(Handler[WeekInRow].IsUnlocked || Handler[Stars500].IsUnlocked);
        GamesServiceScript.CheckDaysInARow();
        Seconds(15);
        Assert.True(Handler[WeekInRow].IsUnlocked && Handler[Stars500].IsUnlocked);
    }

    [Fact]
    public void The_table_sorts_scrolls_shows_details_and_closes()
    {
        Start();
        Handler.UnlockAchievement(WeekInRow, quiet: true);
        Handler.SetAchievementProgress(MusicLover, 40);
        Handler.ShowAchievements();
        Seconds(1);
        Assert.True(Sees("1 of 25"));
        Assert.True(At("A whole week").Y > At("40%").Y && At("40%").Y > At("Good question").Y);

        Tap("A whole week");
        Assert.True(Sees("Earned on"));
        Drag(new(270, 400), new(270, 300), then: 40);
        Assert.True(Sees("Earned on"));
        Drag(new(270, 400), new(270, 100), then: 40);
        Drag(new(270, 100), new(270, 500), then: 120);
        Assert.False(Scene.Find("InfoDlg"));

        // Above the table lie rows that scrolled out of sight.
        Tap(new Vec2(270, 900), then: 40);
        Assert.False(Handler.IsShown || Scene.Find("InfoDlg") || Scene.Find("AchievementTableOverlay"));
        Handler.ShowAchievements();
        Seconds(1);
        Key("Escape");
        Seconds(1);
        Assert.False(Handler.IsShown);
    }

    [Theory]
    [InlineData(75, 75)]
    [InlineData(100, 98)]
    public void The_default_music_earns_the_first_song_only_on_the_music_screen(int threshold, int counted)
    {
        void HearTheTrack()
        {
            Until(backgroundAudio.IsPlaying);
            backgroundAudio.audioSource!.time = (counted - 3) / 100f * backgroundAudio.FixedDur;
            // The song plays on from screen to screen, so it may have been further already.
            Until(() => backgroundAudio.playProgress < counted);
            Until(() => backgroundAudio.playProgress > counted);
        }

        Storage.WriteString("/api//v6/additional_data.json", $$"""{ "data": { "numbers": { "audioContentListenedThreshold": {{threshold}} } } }""");
        Start();
        HearTheTrack();
        Assert.False(Handler[AnotherSong].IsUnlocked);

        Game.deepLinkCtrl.Goto("#///901/1", withoutDialogs: true);
        Until("Jesus loves me");
        Seconds(1);
        if (!backgroundAudio.IsPlaying()) Tap("Jesus loves me");
        HearTheTrack();
        Assert.True(Handler[AnotherSong].IsUnlocked);
    }
}
