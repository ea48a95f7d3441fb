/*
 * Drags a strip of swatches sideways and checks where it stops and when a press becomes a drag.
 * The constructor builds the chosen swatch and the strip, then Init and one frame put the strip in
 * its place. The tests work through the pointer, so a pull takes hold of whatever lies in the
 * middle of the screen.
 */
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>Ten swatches of 100 units to the right of the chosen one, on a screen that is 540 wide.</summary>
public class AreaDragTests : WidgetTest
{
    readonly SceneObject strip;
    readonly AreaDrag drag;

    public AreaDragTests()
    {
        var chosen = Sprite.Create("chosen", null, new Texture(100, 100));
        chosen.Object.LocalPosition = new(-220, 0);
        var body = Sprite.Create("strip", null, new Texture(1000, 100));
        strip = body.Object;
        strip.Add<BoxCollider>().Size = new(1000, 100, 1);
        for (int i = 0; i < 10; i++)
        {
            var swatch = new SceneObject($"color_{i}", strip) { LocalPosition = new(50 + i * 100, 0, -1) };
            swatch.Add<BoxCollider>().Size = new(90, 90, 1);
        }
        drag = strip.Add<AreaDrag>();
        drag.Init(chosen.Object, autoWidth: false, bLeftLayout: false);
        Frames(1);
    }

    void Pull(float by, bool release = true)
    {
        Press(ScreenMiddle);
        MoveTo(ScreenMiddle + new Vec2(by, 0));
        if (!release) return;
        Release();
        Frames(1);
    }

    [Fact]
    public void ItIsPulledByItsSwatchesAndLeavesNoGap()
    {
        float start = strip.Position.X;
        Assert.Equal(-120, start);
        Pull(-200);
        Assert.Equal(start - 200, strip.Position.X);
        // Five pulls of 250 would go far beyond, but the strip stops with its right end at the
        // screen's edge, 270 - 1000 = -730. On the way back it stops at the -120 it started from.
        for (int i = 0; i < 5; i++) Pull(-250);
        Assert.Equal(ScreenWidth / 2 - 1000, strip.Position.X);
        for (int i = 0; i < 5; i++) Pull(250);
        Assert.Equal(start, strip.Position.X);
    }

    [Fact]
    public void ATapIsMeantForTheSwatch()
    {
        // 3 units are too few for a drag. The pointer stays down, so the longer move below belongs
        // to the same press.
        Pull(3, release: false);
        Assert.False(drag.isDrag);
        DeviceInput.PointerMoved(new(250, 480));
        Frames(1);
        Assert.True(drag.isDrag);
    }
}
