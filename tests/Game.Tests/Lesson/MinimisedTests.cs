using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>A minimised window: time and sounds rest, wherever the child was, and a task waits under the pause menu.</summary>
public class MinimisedTests : PlayedTask
{
    const int Noah = 2, NoahsStory = 20;

    static AudioSource[] Sounding => [.. Scene.Roots.SelectMany(root => root.GetAllBelow<AudioSource>()).Where(source => source.IsPlaying)];

    /// <returns>Whether anything was to be heard.</returns>
    static bool StayAway(double seconds)
    {
        GameLoop.TellFocus(false);
        GameLoop.TellPause(true);
        Frames(2);
        var sounding = Sounding;
        float[] times = [.. sounding.Select(source => source.Time)];
        double time = Clock.Time;
        Seconds(seconds);
        Assert.Equal(times, sounding.Select(source => source.Time));
        Assert.Equal(time, Clock.Time);
        GameLoop.TellPause(false);
        GameLoop.TellFocus(true);
        Frames(20);
        Assert.All(sounding.Zip(times), one => Assert.NotEqual(one.Second, one.First.Time));
        return sounding.Length > 0;
    }

    [Fact]
    public void A_story_waits_under_the_pause_menu_and_goes_on()
    {
        UseMainEdition();
        OpenTask(NoahsStory, Noah);
        Seconds(3);
        float heard = voiceOverAudio.audioSource!.time;
        StayAway(seconds: 60);
        Assert.True(NaviPanel.IsOpen);
        Shot("minimised-story");
        Seconds(1);
        Assert.Equal(heard, voiceOverAudio.audioSource!.time, tolerance: 0.2f);
        Tap("btn2", then: 60);
        Assert.False(NaviPanel.IsOpen);
        Seconds(1);
        Assert.InRange(voiceOverAudio.audioSource!.time, heard + 0.5f, heard + 3);
        Assert.Empty(Exceptions);
    }
    [Theory]
    [InlineData("home")]
    [InlineData("cover")]
    [InlineData("dialog")]
    [InlineData("loading")]
    [InlineData("reward")]
    [InlineData("mini-world")]
    [InlineData("song")]
    public void Where_no_pause_menu_can_open_time_and_sounds_rest_all_the_same(string place)
    {
        StartGame();
        GoTo(place);
        Seconds(0.2);
        bool isHeard = StayAway(seconds: 30);
        Shot("minimised-" + place);
        Assert.False(NaviPanel.IsOpen);
        Assert.True(isHeard || place is "home" or "loading" or "mini-world" or "dialog", "nothing was to be heard");
        Seconds(1);
        Assert.Empty(Exceptions);
    }

    void GoTo(string place)
    {
        switch (place)
        {
            case "cover":
                foreach (int _ in Main.FollowLink([$"#///{Noah}"])) Frames(1);
                Until(() => voiceOverAudio.IsPlaying());
                break;
            case "dialog":
                OpenTask(NoahsStory, Noah);
                _LessonNavigation!.ShowTaskSettings();
                break;
            case "loading":
                foreach (int _ in Main.FollowLink([$"#///{Noah}/{NoahsStory}"])) Frames(1);
                Until(() => _LessonScene);
                break;
            case "reward":
                OpenTask(1);
                PlayToTheEnd();
                Until(() => _LessonNavigation!.IsShowingReward);
                break;
            case "mini-world":
                OpenTask(50, lesson: 3);
                Tap("Start", then: 1);
                Until(() => Brivo2d.MCtrl.playerChSet);
                Seconds(1);
                break;
            case "song":
                OpenTask(1, lesson: 901);
                break;
        }
    }
}
