using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>The modes for showing the game to others: as a film, and to one visitor after another.</summary>
public class LessonModeTests : PlayedLesson
{
    const int Noah = 2;

    /// <summary>A story waits at each of its crystals, in a film too.</summary>
    const string Crystal = "pausealmaz";

    [Theory]
    [InlineData("main")]
    [InlineData("partner")]
    public void In_movie_mode_a_lesson_plays_only_its_stories_and_goes_on_without_the_done_panel(string edition)
    {
        Settings.SetFlag(Settings.MovieMode, true);
        Begin(edition, [Quiz(1)]);
        Game.deepLinkCtrl.Goto($"#///{Noah}", withoutDialogs: true);
        Until(() => OpenLesson == Noah);
        Settle();
        EachFrame = () => Assert.False(DonePanel.IsOpen);
        Push(Forward);
        var story = TaskModel;
        for (int second = 0; second < 180 && !_LessonScene!.ShowingResult(); second++)
        {
            if (Sees(Crystal)) Tap(Crystal, then: 0);
            Seconds(1);
        }
        Assert.True(_LessonScene!.ShowingResult());

        Assert.True(LessonResult.GetTaskResult(story)!.IsDone());
        Assert.DoesNotContain(Events, e => e.Name == "taskStart" && e.Properties["taskType"] is not ("animated_story" or "slideshow"));
        Assert.Empty(Exceptions);
    }

    [Theory]
    [InlineData("main")]
    [InlineData("partner")]
    public void In_demo_mode_the_next_visitor_finds_the_lesson_new(string edition)
    {
        Settings.SetFlag(Settings.DemoMode, true);
        Begin(edition, [Quiz(1), Quiz(2)], """ "additional_data": { "quiz": true, "timer": 100 } """);
        Push(Forward);
        Solve();
        Lesson.timer = 0;
        Push(Pause);
        Push(Home);
        Assert.Equal(("AccountScene", null), (Main.lastActiveScene, OpenLesson));

        OpenAt("");
        Assert.Equal((0, Played.timerDefault), (LessonResult.currentLessonResult!.GetTasksProgress(), Lesson.timer));
        Assert.Empty(Exceptions);
    }
}
