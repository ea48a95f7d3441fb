using Quendrix.TaskScripts;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

public class JigsawTests : PlayedTask
{
    const int Jigsaw = 38, Stickers = 138;

    static List<JigsawItem> Items => TaskScreen.Object.GetAllBelow<JigsawItem>();
    static JigsawItem[] InTray => [.. Items.Where(item => item.Object.Path.Contains("ScrollerObj")).OrderBy(item => item.Object.Position.X)];
    static JigsawItem InSight => InTray.MinBy(item => Math.Abs(item.Object.Position.X))!;

    /// <summary>The finger goes up first, so that the tray doesn't scroll.</summary>
    static void Carry(JigsawItem item, Vec2 to)
    {
        Press(At(item.Object));
        MoveTo(At(item.Object) + new Vec2(0, 30), frames: 2);
        MoveTo(At(to), frames: 4);
        Release();
        Frames(30);
    }

    [Theory]
    [InlineData(Jigsaw)]
    [InlineData(Stickers)]
    public void A_finger_scrolls_the_tray_takes_pieces_and_puts_them_back_and_joins_all(int taskId)
    {
        OpenTask(taskId);
        var item = InSight;
        Drag(At(item.Object), At(item.Object) - new Vec2(200, 0), rest: 5, then: 30);
        Assert.Equal((12, true), (InTray.Length, item.Object.Position.X < -100));

        item = InSight;
        Vec2 slot = item.Object.Position;
        Carry(item, Vec2.Zero);
        Assert.Equal(11, InTray.Length);
        Carry(item, slot);
        Assert.Equal(12, InTray.Length);
        AssertNotSolved();

        for (int i = 0; i < 12; i++)
        {
            Carry(InSight, InSight.Piece.HomePos + new Vec2(Chance.Range(-8f, 8), -20));
            if (i == 7) Shot($"jigsaw-{taskId}");
        }
        AssertSolvedAndPaid(diamonds: 5);
    }

    [Theory]
    [InlineData(10)]
    [InlineData(2)]
    [InlineData(0)]
    public void A_slanting_drag_from_the_tray_brings_its_piece_to_the_board(int frames)
    {
        OpenTask(Jigsaw);
        var (item, goal) = (InTray[0], new Vec2(200, -100));
        Drag(At(item.Object), At(goal), frames, then: 30);
        Assert.DoesNotContain(item, InTray);
        Assert.InRange(Vec2.Distance(item.Object.Position, goal), 0, 60);
    }

    [Fact]
    public void A_drag_that_began_as_a_scroll_may_reach_the_board_in_the_frame_of_its_release()
    {
        OpenTask(Jigsaw);
        var (item, goal) = (InTray[0], new Vec2(200, -100));
        Press(At(item.Object));
        MoveTo(At(item.Object) + new Vec2(40, 10));
        Release(At(goal));
        Frames(30);
        Assert.DoesNotContain(item, InTray);
    }

    [Fact]
    public void A_hint_that_comes_due_does_not_take_a_piece_out_of_the_childs_hand()
    {
        OpenTask(Jigsaw);
        var item = InSight;
        Press(At(item.Object));
        MoveTo(At(Vec2.Zero), frames: 10);
        Seconds(40);
        MoveTo(At(new Vec2(100, 100)), frames: 5);
        Assert.InRange(Vec2.Distance(item.Object.Position, new(100, 100)), 0, 60);
    }

    [Fact]
    public void With_the_settings_on_a_tap_turns_a_piece_and_an_upright_one_snaps_home_and_stays()
    {
        UseMainEdition();
        OpenTask(Jigsaw);
        LookAtBar();
        Tap(_NavigationBar!.HintButtonScrt.Object, then: 60);
        foreach (string box in (string[])["Show the picture", "Snap into place", "Turn the pieces"]) Tap(box);
        Shot("jigsaw-settings");
        Tap("OK");
        Reopen();
        Assert.Contains(Items, item => item.Piece.Turns != 0);

        var item = InSight;
        var home = item.Piece.HomePos;
        Carry(item, home + new Vec2(0, 70));
        for (int i = 0; i < 4 && item.Piece.Turns != 1; i++) Tap(item.Object, then: 15);
        Carry(item, home + new Vec2(20, 20));
        Assert.InRange(Vec2.Distance(item.Object.Position, home), 20, 40);
        Shot("jigsaw-turned");

        // Fingers slip.
        for (int i = 0; i < 3; i++) Drag(At(item.Object), At(item.Object) - new Vec2(14, 0), frames: 2, then: 15);
        Carry(item, home + new Vec2(100, 0));
        Assert.InRange(Vec2.Distance(item.Object.Position, home), 0, 0.1f);
    }
}
