using System.Threading;

namespace Quendrix.Tests;

public sealed class PlayTimeTests : PlayedGame
{
    [Fact]
    public void Time_and_the_first_day_are_kept_without_analytics_and_pauses_do_not_count()
    {
        Main.Analytics = null;
        StartGame();
        Assert.True(Installation.Preferences.Exists("app_installed_day"));
        double before = Main.AppTimeSinceInstall();
        Frames(20, 1);
        Frames(5, 3);
        GameLoop.TellPause(true);
        Frames(10, 1);
        GameLoop.TellPause(false);
        Restart();
        Assert.InRange(Main.AppTimeSinceInstall() - Main.AppTimeActive() - before, 19, 21);
    }

    [Fact]
    public void A_second_game_on_the_same_folder_declines_and_says_so_once_the_first_has_a_window_or_when_it_has_a_script_to_play()
    {
        using var road = new Road();
        using (var first = Installation.Claim(road.Folder)!)
        {
            Assert.Equal("", road.Play(null));
            Assert.Contains("just starting", Record.Exception(() => road.Play("first-start"))?.Message);
            first.TellOfWindow();
            Assert.Contains("already running", Record.Exception(() => road.Play("first-start"))?.Message);
        }
        Installation.Claim(road.Folder)!.Dispose();
    }

    [Fact]
    public void A_game_that_is_started_while_another_one_closes_waits_for_it()
    {
        using var road = new Road();
        var closing = Installation.Claim(road.Folder)!;
        closing.TellOfClosing();
        using var end = new Timer(_ => closing.Dispose(), null, 1000, Timeout.Infinite);
        road.Play("first-start");
    }
}
