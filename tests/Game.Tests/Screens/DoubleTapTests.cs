using Quendrix.Scenes;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>Outside the games a child that taps on gets only what it saw.</summary>
public sealed class DoubleTapTests : SchoolTest
{
    const int Diamonds = 500;

    static void TapTwice(Vec2 at, double pause)
    {
        TapAtOnce(at);
        Seconds(pause);
        TapAtOnce(at);
    }

    void Start(string edition)
    {
        Open($$"""{ "edition": "{{edition}}" }""");
        Main.SkipWizard(age: 7);
        StartGame();
        Scores.currLangScores.CurrentLangTotalAdditionalScore = Diamonds;
        Seconds(1);
    }

    [Theory]
    [InlineData("partner")]
    [InlineData("main")]
    public void Nothing_is_bought_that_was_only_touched(string edition)
    {
        Start(edition);
        foreach (double pause in (double[])[0.4, 0.6, 1.2])
        {
            LoadAudioStory();
            Until("icon_1");
            Seconds(1);
            // The box with the price rises over the lower part of this card.
            TapTwice(At("icon_1") - new Vec2(0, 30), pause);
            Seconds(3);
            Assert.Equal(Diamonds, Scores.TotalAdditionalScores);
            LoadHome(forceNotLoadSysScene: true);
            Seconds(2);
        }
    }

    [Theory]
    [InlineData(0.2)]
    [InlineData(0.5)]
    public void The_next_screen_stays(double pause)
    {
        Start("partner");
        TapTwice(At("Lesson 1"), pause);
        Seconds(2);
        Assert.True(_LessonScene?.ShowingLessonInfo());
        LoadStore();
        Until("GoHome");
        Seconds(1);
        TapTwice(At("GoHome"), pause);
        Seconds(2);
        Assert.Equal("HomeScene", Main.lastActiveScene);
    }

    [Fact]
    public void Calm_taps_count_also_where_the_next_screen_has_another_button()
    {
        Start("main");
        TapTwice(At("Shop"), pause: 0.9);
        Seconds(2);
        Assert.Equal("HomeScene", Main.lastActiveScene);
    }

    [Fact]
    public void Who_taps_a_class_four_times_is_still_asked_for_the_pupil()
    {
        StartOn("school");
        User.SetUserActivCode("DEMO");
        User.IsPasswordConfirmed = true;
        UsersScreen.Open("DEMO");
        Until("Lambs");
        Seconds(2);
        var place = At("Lambs");
        for (int i = 0; i < 4; i++)
        {
            TapAtOnce(place);
            Seconds(0.25);
        }
        Seconds(2);
        Assert.True(UsersScreen.IsInstance && Sees("Ann"));
    }
}
