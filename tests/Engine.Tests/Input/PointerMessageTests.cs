using Xunit;

namespace Quendrix.Engine.Tests;

public class PointerMessageTests : SceneTest
{
    sealed class Button : Behaviour
    {
        public Action? Clicked;
        public bool IsQuiet = true;

        public static readonly List<string> Heard = [];

        void Note(string what) => Heard.Add($"{Object.Name}.{what}");

        protected override void OnPointerDown() => Note("down");
        protected override void OnPointerUp() => Note("up");
        protected override void OnPointerLeave() => Note("leave");

        protected override void OnPointerOver()
        {
            if (!IsQuiet) Note("over");
        }

        protected override void OnPointerClick()
        {
            Note("click");
            Clicked?.Invoke();
        }
    }

    public PointerMessageTests()
    {
        Button.Heard.Clear();
        Camera.CreateMain();
    }

    static Button Make<T>(string name, float x, float z = 0, float size = 50) where T : Collider, new()
    {
        var o = new SceneObject(name) { LocalPosition = new(x, 0, z), LocalScale = new(size, size, 1) };
        o.Add<T>();
        return o.Add<Button>();
    }

    static void MoveTo(float x) => DeviceInput.PointerMoved(Camera.Main.ToScreen(new(x, 0)));

    static string Tap(float from, float? to = null)
    {
        MoveTo(from);
        DeviceInput.PointerPressed();
        Frames(1);
        MoveTo(to ?? from);
        DeviceInput.PointerReleased();
        Frames(1);
        return Taken();
    }

    static string Taken()
    {
        var all = string.Join(" ", Button.Heard);
        Button.Heard.Clear();
        return all;
    }

    [Fact]
    public void The_front_most_of_each_world_hears_the_tap()
    {
        Make<BoxCollider>("button", 0, -1);
        Make<BoxCollider>("covered", 0);
        Make<BoxCollider2D>("list", 0, 5, size: 400);
        Assert.Equal("button.down list.down button.click button.up list.click list.up", Tap(0));
        Assert.Equal("button.leave list.down list.click list.up", Tap(100));
        Assert.Equal("button.down list.down button.leave button.up list.click list.up", Tap(0, to: 100));
        Assert.Equal("list.down list.click list.up", Tap(100, to: 0));
    }

    [Fact]
    public void A_collider_without_behaviours_swallows_the_tap_in_its_world()
    {
        Make<BoxCollider>("button", 0);
        Make<BoxCollider2D>("list", 0);
        new SceneObject("catcher") { LocalPosition = new(0, 0, -5), LocalScale = new(900, 900, 1) }.Add<BoxCollider>();
        Assert.Equal("list.down list.click list.up", Tap(0));
    }

    [Fact]
    public void An_object_in_both_worlds_hears_everything_once()
    {
        var button = Make<BoxCollider>("both", 0);
        button.Object.Add<BoxCollider2D>();
        button.IsQuiet = false;
        Assert.Equal("both.over both.down both.over both.click both.up", Tap(0));
    }

    [Fact]
    public void The_click_may_destroy_its_button_and_the_up_still_comes()
    {
        var button = Make<BoxCollider>("button", 0);
        button.Clicked = () => button.Object.Destroy();
        Assert.Equal("button.down button.click button.up", Tap(0));
        Assert.Equal("", Tap(0));
    }

    [Fact]
    public void A_cancelled_touch_or_press_is_no_click()
    {
        Make<BoxCollider>("button", 0);
        var at = Camera.Main.ToScreen(Vec3.Zero);
        DeviceInput.TouchBegan(3, at);
        DeviceInput.TouchCancelled(3, at);
        Frames(2);
        Assert.Equal("button.down button.up", Taken());

        MoveTo(0);
        DeviceInput.PointerPressed();
        DeviceInput.PointerCancelled();
        DeviceInput.PointerReleased();
        Frames(3);
        Assert.Equal("button.down button.up", Taken());
    }

    [Fact]
    public void The_topmost_camera_comes_first_and_each_sees_its_own_layers()
    {
        var panel = Make<BoxCollider>("panel", 5000, 0);
        panel.Object.Layer = 5;
        Make<BoxCollider>("button", 0, -900);
        Make<BoxCollider>("beside", 100);
        Make<BoxCollider>("parked", 200, 41);
        Make<BoxCollider2D>("parked flat", 200, 41);
        Camera.Main.Layers = ~(1u << 5);
        var above = new SceneObject("camera") { LocalPosition = new(5000, 0, -1000) }.Add<Camera>();
        above.Order = 1;
        above.Layers = 1 << 5;
        Assert.Equal("panel.down panel.click panel.up", Tap(0));
        Assert.Equal("panel.leave beside.down beside.click beside.up", Tap(100));
        Assert.Equal("beside.leave", Tap(200));
        above.Clear = Color.Black;
        Assert.Equal("", Tap(100));
        above.Enabled = false;
        Assert.Equal("button.down button.click button.up", Tap(0));
    }
}
