using Quendrix.Painting;
using Quendrix.TaskScripts;

namespace Quendrix.Tests;

public sealed class DrawByDotsTests : PlayedTask
{
    static DotBoard Board => ((TaskDrawByDotsScript)TaskScreen).Board;

    static Vec2 At(int path, int index) => At(Board.PositionOf(new(path, index)));

    static void DrawNextRun()
    {
        Vec2[] run = [.. Board.Progress.NextRun().Select(dot => At(Board.PositionOf(dot)))];
        Press(run[0]);
        foreach (var dot in run) MoveTo(dot);
        Release();
    }

    [Fact]
    public void Dots_join_only_in_their_order_and_the_last_line_solves_the_task()
    {
        OpenTask(141);
        Drag(At(0, 0), At(0, 9));
        Assert.Equal("00000000000;", Board.Progress.Text);
        Drag(At(0, 0), At(0, 1));
        Assert.Equal("10000000000;", Board.Progress.Text);
        DrawNextRun();
        Seconds(0.5);
        Assert.True(Sees("Sprite"));
        Shot("dots-praise");
        AssertNotSolved();

        // After the praise the next page comes by itself; a press on Forward that comes too late doesn't leave it.
        Until(() => !Board.Progress.IsComplete);
        TapForward();
        Seconds(2);
        DrawNextRun();
        Shot("dots-half");
        Reopen();
        Assert.Equal("11111111111;\n11;000;000;0000;\n", ((TaskColorizeImageResult)Stored!).paintColors);
        Until(() => !Board.Progress.IsComplete);
        Seconds(1);
        for (int path = 1; path < 4; path++) DrawNextRun();
        AssertSolvedAndPaid(diamonds: 10);
    }

    [Fact]
    public void Two_quick_taps_on_the_arrow_dont_leave_the_picture_that_the_first_brought()
    {
        OpenTask(10, lesson: 2);
        var (screen, first) = (TaskScreen, Board);
        while (!Board.Progress.IsComplete) DrawNextRun();
        TapForward();
        Assert.NotEqual(first, Board);
        Tap("btn4", then: 60);
        Assert.Equal(screen, TaskScreen);
        Seconds(1);
        TapForward();
        Seconds(2);
        Assert.False(screen);
    }

    [Theory]
    [InlineData(5, 6)]
    [InlineData(6, 8)]
    public void A_shape_is_closed_at_the_dot_where_it_began_also_after_the_finger_was_lifted(int task, int lesson)
    {
        OpenTask(task, lesson);
        while (TaskScreen.CurrStatus != TaskResult.Status.Done)
        {
            var before = Board;
            Vec2[] run = [.. Board.Progress.NextRun().Select(dot => At(Board.PositionOf(dot)))];
            bool isClosed = run[^1] == run[0];
            Press(run[0]);
            foreach (var dot in isClosed ? run[..^1] : run) MoveTo(dot);
            Release();
            Seconds(0.4);
            if (isClosed)
            {
                Shot($"dots-close-{lesson}-{Board.Progress.Text.Replace(';', '-').Length}");
                Tap(run[0]);
            }
            if (before.Progress.IsComplete) Until(() => Board != before || TaskScreen.CurrStatus == TaskResult.Status.Done);
            Seconds(1);
        }
        AssertSolvedAndPaid(diamonds: 10);
    }

    [Fact]
    public void Dots_that_are_tapped_in_their_order_are_joined_too()
    {
        OpenTask(141);
        for (int i = 0; i < 3; i++) Tap(At(0, i));
        Tap(At(0, 9));
        Assert.Equal("11000000000;", Board.Progress.Text);
        Drag(At(0, 2), At(0, 3));
        Assert.Equal("11100000000;", Board.Progress.Text);
    }

    [Fact]
    public void Dot_by_dot_shows_the_next_dot_while_the_finger_is_down_anywhere_on_the_picture()
    {
        OpenTask(70);
        int Shown() => Board.Object.GetAllBelow<DrawingDot>().Count(dot => dot.IsShown);
        Assert.Equal(1, Shown());
        Press(ScreenMiddle);
        Assert.Equal(2, Shown());
        Release();
        Assert.Equal(1, Shown());
    }
}
