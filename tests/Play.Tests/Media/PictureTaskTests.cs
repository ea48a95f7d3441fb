using Quendrix.Models.Results;

namespace Quendrix.Tests;

public class PictureTaskTests : PlayedTask
{
    const int Image = 671, Bubble = 75;

    [Theory, InlineData("1", 3), InlineData("2", 5), InlineData("3", 4)]
    public void Each_figure_of_a_built_in_scene_plays_its_animations_in_turn(string title, int count)
    {
        ChangeTask(Image, task => task["data"]["title"] = title);
        OpenTask(Image);
        Shot("image-" + title);
        var figures = TaskScreen.Object.GetAllBelow<SkelAnimControl>();
        Assert.Equal(count, figures.Count);
        foreach (var figure in figures)
            foreach (string animation in figure.GetAllAnims().Skip(1))
            {
                Tap(At(figure.Object.Find("touch")!.Get<Collider2D>()!.Bounds.Center), then: 3);
                Assert.True(figure.IsPlaying(animation), animation);
                Seconds(2.5);
            }
    }

    [Fact]
    public void A_picture_counts_as_viewed_after_fifteen_seconds()
    {
        OpenTask(Image);
        Seconds(1);
        Shot("picture");
        Assert.True(Sees("bgImageArea"));
        Assert.Equal(TaskResult.Status.Opened, TaskScreen.CurrStatus);
        Seconds(15);
        LeaveLesson();
        Assert.Equal(TaskResult.Status.FullyViewed, Stored?.status);
    }

    [Fact]
    public void A_picture_fills_the_screen_also_without_areas_of_its_own()
    {
        ChangeTask(67, task => task["data"].Remove("areas"));
        OpenTask(67);
        Seconds(1);
        Shot("picture-without-areas");
        Assert.InRange(Scene.Find("bgImageArea")!.Get<MeshVisual>()!.Size.X, 0.9f * QuendrixController.ScreenWidth, QuendrixController.ScreenWidth);
    }

    [Theory, InlineData(true, 15.5), InlineData(false, 24)]
    public void The_hand_shows_the_lit_arrow_when_all_figures_were_touched_or_after_a_rest(bool touchesAll, double notBefore)
    {
        ChangeTask(Image, task => task["data"]["title"] = "1, 2, 3");
        OpenTask(Image);
        double start = Clock.Time;
        foreach (var figure in TaskScreen.Object.GetAllBelow<SkelAnimControl>().Skip(touchesAll ? 0 : 1))
            Tap(At(figure.Object.Find("touch")!.Get<Collider2D>()!.Bounds.Center), then: 60);
        Until(() => HandHelper.isAnimation, atMost: 30);
        Assert.InRange(Clock.Time - start, notBefore, notBefore + 3);
        Seconds(1.2);
        Shot("picture-hand-" + touchesAll);
    }

    [Fact]
    public void A_bubble_lets_the_child_go_on_at_once()
    {
        OpenTask(Bubble);
        Seconds(1);
        Shot("bubble");
        Assert.True(Sees("Come in! There is room for everybody."));
        Tap("btn4", then: 120);
        Assert.NotEqual(Bubble, TaskModel.taskId);
        Assert.Equal(TaskResult.Status.FullyViewed, Stored?.status);
    }
}
