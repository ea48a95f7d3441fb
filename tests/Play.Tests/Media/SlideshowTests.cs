using Quendrix.Models.Results;
using Quendrix.TaskScripts;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

public class SlideshowTests : PlayedTask
{
    const int Spoken = 65, WithFigure = 651;

    static TaskSlideshowScript Show => (TaskSlideshowScript)TaskScreen;

    static void Swipe(float by) => Drag(ScreenMiddle - new Vec2(by / 2, 0), ScreenMiddle + new Vec2(by / 2, 0), then: 30);

    [Fact]
    public void The_slides_follow_the_voice_to_the_end_and_a_later_short_visit_keeps_it_done()
    {
        OpenTask(Spoken);
        Shot("slides-start");
        Until(() => Show.CurrentIdx == 2);
        Assert.InRange(voiceOverAudio.audioSource!.time - ((Models.Tasks.TaskSlideshow)TaskModel).slides[1].timestamp, -0.1f, 0.1f);
        AssertNotSolved();
        Until(() => Stored?.status == TaskResult.Status.Done);
        Assert.Equal(1, Earned.Stars);

        OpenTask(Spoken);
        LeaveLesson();
        Assert.Equal((TaskResult.Status.Done, 0), (Stored?.status, Earned.Stars));
    }

    [Fact]
    public void Short_swipes_and_those_beyond_the_ends_spring_back_and_a_long_one_takes_the_voice_along()
    {
        OpenTask(Spoken);
        Swipe(-60);
        Swipe(300);
        Assert.Equal((0, 0f), (Show.CurrentIdx, Show.Object.Find("Slides")!.LocalPosition.X));
        Swipe(-300);
        Assert.Equal(1, Show.CurrentIdx);
        Assert.InRange(voiceOverAudio.audioSource!.time - ((Models.Tasks.TaskSlideshow)TaskModel).slides[0].timestamp, 0, 1);
        Tap(Show.Object.GetAllBelow<CrystalScrt>().Last().Object, then: 40);
        Assert.Equal(3, Show.CurrentIdx);
    }

    [Fact]
    public void A_double_tap_on_the_arrow_turns_one_slide()
    {
        OpenTask(Spoken);
        Show.NextSlide();
        Frames(5);
        Show.NextSlide();
        Seconds(1);
        Assert.Equal(1, Show.CurrentIdx);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Slides_that_have_no_voice_or_no_times_to_follow_show_the_hand(bool hasVoice)
    {
        ChangeTask(Spoken, task =>
        {
            if (hasVoice) task["data"]["slides"][1].Remove("timestamp");
            else task["data"].Remove("audio");
        });
        OpenTask(Spoken);
        Until(() => HandHelper.isAnimation, atMost: 30);
        Assert.False(voiceOverAudio.IsPlaying());
    }

    [Fact]
    public void The_hand_swipes_over_the_card_wherever_it_lies()
    {
        ChangeTask(WithFigure, task => task["data"].Remove("areas"));
        OpenTask(WithFigure);
        Show.ShowHelper(isHint: true);
        Until(() => InputS.GetMouseButton(0));
        Frames(20);
        Shot("slides-hand");
        // It shows the swipe, and leaves it to be made.
        Until(() => Show.Object.Find("Slides")!.LocalPosition.X < -200, atMost: 3);
    }

    [Fact]
    public void A_part_of_the_figure_plays_when_it_is_touched_and_a_silent_show_is_done_at_its_last_slide()
    {
        OpenTask(WithFigure);
        Seconds(1.5);
        Shot("slides-figure");
        var figure = Show.Object.GetBelow<SkelAnimControl>()!;
        Assert.False(figure.IsPlaying("hop"));
        Tap(At(figure.Object) + new Vec2(-40, 90), then: 5);
        Assert.True(figure.IsPlaying("hop"));
        AssertNotSolved();
        Swipe(-300);
        Assert.Equal((TaskResult.Status.Done, 1), (Stored?.status, Earned.Stars));
    }

    [Fact]
    public void A_figure_that_is_missing_is_left_out()
    {
        ChangeTask(WithFigure, task => task["data"]["skel"]["json"] = "nothing.json");
        OpenTask(WithFigure);
        Assert.False(Show.isSomethingWrong);
        Swipe(-300);
        Assert.Equal(1, Show.CurrentIdx);
    }
}
