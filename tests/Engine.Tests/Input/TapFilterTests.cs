using Xunit;

namespace Quendrix.Engine.Tests;

public class TapFilterTests : SceneTest
{
    sealed class Button : Behaviour
    {
        public int Clicks;

        protected override void OnPointerClick() => Clicks++;
    }

    readonly Button first;

    public TapFilterTests()
    {
        Camera.CreateMain();
        first = Make(0);
    }

    static Button Make(float x, float depth = 0)
    {
        var o = new SceneObject("button") { LocalPosition = new(x, 0, depth) };
        o.Add<BoxCollider>().Size = new(50, 50, 1);
        return o.Add<Button>();
    }

    static void Tap(float x = 0, float to = 0)
    {
        DeviceInput.PointerMoved(Camera.Main.ToScreen(new(x, 0)));
        DeviceInput.PointerPressed();
        Frames(1);
        DeviceInput.PointerMoved(Camera.Main.ToScreen(new(x + to, 0)));
        DeviceInput.PointerReleased();
        Frames(1);
    }

    static void Rest(double seconds) => Frames((int)(60 * seconds));

    [Fact]
    public void What_comes_under_a_tapping_finger_first_has_to_lie_there()
    {
        Tap();
        Tap();
        Assert.Equal(2, first.Clicks);
        var covering = Make(20, depth: -1);
        Tap();
        Tap(20);
        Rest(0.5);
        Tap(40);
        Assert.Equal((2, 0), (first.Clicks, covering.Clicks));
        Rest(0.8);
        Tap();
        Tap();
        Assert.Equal((2, 2), (first.Clicks, covering.Clicks));
        covering.Object.Destroy();
        Frames(1);
        Tap();
        Assert.Equal(2, first.Clicks);
    }

    [Theory]
    [InlineData(0.5f, 1)]
    [InlineData(1, 0)]
    public void What_was_seen_through_a_darkened_ground_takes_a_tap_as_soon_as_that_is_gone(float alpha, int clicks)
    {
        var ground = Make(0, depth: -1);
        ground.Object.Get<BoxCollider>()!.Size = new(540, 960, 1);
        ground.Object.Add<Sprite>().Color = Color.Black.WithAlpha(alpha);
        Tap();
        ground.Object.Destroy();
        Frames(1);
        Tap();
        Assert.Equal((1, clicks), (ground.Clicks, first.Clicks));
    }

    [Fact]
    public void A_finger_that_never_rests_gets_through_after_three_seconds()
    {
        Tap();
        var next = Make(0, depth: -1);
        for (int i = 0; i < 14; i++, Rest(0.2)) Tap();
        Assert.Equal(1, next.Clicks);
    }

    [Theory]
    [InlineData("elsewhere")]
    [InlineData("after a drag")]
    [InlineData("after the wheel")]
    [InlineData("switched off")]
    public void A_tap_that_is_meant_counts_at_once(string when)
    {
        float x = when == "elsewhere" ? 70 : 0;
        Tap(to: when == "after a drag" ? 30 : 0);
        if (when == "after the wheel") DeviceInput.Wheel(1);
        if (when == "switched off") TapFilter.IsOn = false;
        var next = Make(x, depth: -1);
        Frames(1);
        Tap(x);
        Assert.Equal(1, next.Clicks);
    }
}
