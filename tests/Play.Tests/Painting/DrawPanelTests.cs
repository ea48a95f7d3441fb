using Quendrix.Painting;
using Quendrix.TaskScripts.Common;
using static Quendrix.ColorUtils;
using static Quendrix.TaskScripts.Common.DrawPanel;

namespace Quendrix.Tests;

public sealed class DrawPanelTests : GameTest
{
    static readonly Color red = new(1, 0, 0), green = new(0, 1, 0);

    public DrawPanelTests()
    {
        Camera.CreateMain();
        QuendrixController.InitBaseObjs();
    }

    static DrawPanel Open(PanelMode mode = PanelMode.basic, string palette = "")
    {
        var panel = DrawPanel.Create(QuendrixController.objectsTrf, mode, palette);
        Frames(1);
        return panel;
    }

    [Theory]
    [InlineData(PanelMode.basic, DrawMode.Paint, 32, true, DrawMode.Fill)]
    [InlineData(PanelMode.pencilFirst, DrawMode.Paint, 8, true, DrawMode.Fill)]
    [InlineData(PanelMode.bucketFirst, DrawMode.Fill, 32, true, DrawMode.Fill)]
    [InlineData(PanelMode.drawingOnly, DrawMode.Paint, 32, true, DrawMode.Paint)]
    [InlineData(PanelMode.markWords, DrawMode.None, 32, false, DrawMode.None)]
    public void The_mode_gives_the_first_tool_and_those_that_can_be_taken(PanelMode mode, DrawMode first,
        int size, bool hasMenu, DrawMode afterBucket)
    {
        var panel = Open(mode);
        Assert.Equal((first, size, true), (panel.eDrawMode, panel.BrushSize, panel.isMagicColor));
        Tap("MenuButton");
        Assert.Equal(hasMenu, Sees("tool_bucket"));
        // The menu follows a finger that slips.
        if (hasMenu) Drag(At("tool_bucket"), At("tool_bucket") - new Vec2(0, 14), frames: 3, then: 40);
        Assert.Equal(afterBucket, panel.eDrawMode);
    }

    [Theory]
    [InlineData(true, "enableColoringUndo")]
    [InlineData(false, "enableColoringUndo", "disableColoringUndo")]
    [InlineData(false)]
    public void The_undo_button_is_there_while_painting_can_be_undone(bool isThere, params string[] flags)
    {
        Features.flags = [.. flags];
        Open();
        Tap("MenuButton");
        Assert.Equal(isThere, Sees("tool_undo"));
    }

    [Fact]
    public void A_drag_scrolls_the_paints_and_a_tap_takes_one()
    {
        var panel = Open(palette: "#FF0000;;" + string.Concat(Enumerable.Repeat("00FF00;", 40)));
        Assert.Equal(29, panel.PaletteColors.Count);
        Drag(At("paint_4"), At("paint_magic"), frames: 2, then: 300);
        Assert.True(panel.isMagicColor);
        // Pulled away and back, they show more, but none is taken.
        Vec2 place = At("paint_30"), slip = new(14, 0);
        Press(place);
        MoveTo(place + new Vec2(100, 0), frames: 10);
        MoveTo(place + slip, frames: 10);
        Release();
        Frames(60);
        Assert.True(panel.isMagicColor);
        // A finger that slips takes one, and doesn't fling them.
        place = At("paint_30");
        Drag(place, place + slip, frames: 1, then: 60);
        Assert.Equal((green, false, place + slip), (panel.selectedColor, panel.isMagicColor, At("paint_30")));
    }

    [Fact]
    public void A_double_tap_opens_the_chooser_only_on_the_paint_in_hand()
    {
        Open();
        foreach (bool opens in new[] { false, true })
        {
            Tap("paint_2", then: 3);
            Tap("paint_2");
            Assert.Equal(opens, ColorPicker.IsShown);
        }
    }

    [Fact]
    public void A_colour_picked_from_the_picture_becomes_a_new_paint()
    {
        var panel = Open(PanelMode.bucketFirst, "#FF0000");
        CanvasView.Create("goPic_0", QuendrixController.objectsTrf, Texture.Solid(green, 100, 100));
        Tap("MenuButton");
        Tap("tool_pick");
        Assert.Equal(DrawMode.None, panel.eDrawMode);
        Tap("goPic_0");
        Assert.Equal([green, red], panel.PaletteColors);
        Assert.Equal((green, DrawMode.Fill, false), (panel.selectedColor, panel.eDrawMode, panel.MenuShown));
    }

    [Theory]
    [InlineData(50, true)]
    [InlineData(90, false)]
    public void Pulling_the_menu_down_closes_it(int way, bool staysOpen)
    {
        Open();
        Tap("MenuButton");
        var place = At("tool_undo");
        Drag(place, place - new Vec2(0, way), then: 40);
        Assert.Equal(staysOpen ? place : null, PlayTarget.Look("tool_undo"));
    }
}
