using Xunit;

namespace Quendrix.Engine.Tests;

public class DeviceInputTests : SceneTest
{
    /// <summary>What the next frames see, a word for each: down, up or held, and where.</summary>
    static string Seen(int frames, int button = 0)
    {
        var seen = new List<string>();
        for (var i = 0; i < frames; i++)
        {
            Frames(1);
            var state = DeviceInput.WentDown(button) ? DeviceInput.IsHeld(button) ? "down" : "down?"
                : DeviceInput.WentUp(button) ? "up" : DeviceInput.IsHeld(button) ? "held" : "-";
            seen.Add(state + DeviceInput.Position.X);
        }
        return string.Join(" ", seen);
    }

    static string Fingers() => string.Join(", ", DeviceInput.Touches.Select(t =>
        $"{t.Finger} {t.Phase} {t.Position.X} {(t.Movement.X < 0 ? "" : "+")}{t.Movement.X}{(t.IsMouse ? " mouse" : "")}"));

    [Fact]
    public void Clicks_faster_than_frames_are_all_seen_each_where_it_happened()
    {
        for (var x = 10; x <= 20; x += 10)
        {
            DeviceInput.PointerMoved(new(x, 5));
            DeviceInput.PointerPressed();
            DeviceInput.PointerMoved(new(x + 3, 5));
            DeviceInput.PointerReleased();
        }
        DeviceInput.PointerMoved(new(99, 5));
        Assert.Equal("down10 up13 down20 up23 -99", Seen(5));
    }

    [Fact]
    public void A_button_is_held_from_its_press_up_to_its_release()
    {
        DeviceInput.PointerPressed(1);
        Assert.Equal("down0 held0", Seen(2, button: 1));
        Assert.Empty(DeviceInput.Touches);
        DeviceInput.PointerReleased(1);
        DeviceInput.PointerReleased(0);
        Assert.Equal("up0 -0", Seen(2, button: 1));
    }

    [Fact]
    public void The_pointer_never_leaves_the_picture()
    {
        DeviceInput.PointerMoved(new(-20, 5000));
        Frames(1);
        Assert.Equal(new Vec2(0, Screen.Height), DeviceInput.Position);
    }

    [Fact]
    public void The_held_left_button_is_a_finger()
    {
        DeviceInput.PointerMoved(new(10, 0));
        DeviceInput.PointerPressed();
        Frames(1);
        Assert.Equal("0 Began 10 +0 mouse", Fingers());
        DeviceInput.PointerMoved(new(12, 0));
        DeviceInput.PointerMoved(new(15, 0));
        Frames(1);
        Assert.Equal("0 Moved 15 +5 mouse", Fingers());
        Frames(1);
        Assert.Equal("0 Stationary 15 +0 mouse", Fingers());
        DeviceInput.PointerMoved(new(14, 0));
        DeviceInput.PointerReleased();
        Frames(1);
        Assert.Equal("0 Ended 14 -1 mouse", Fingers());
        Frames(1);
        Assert.Equal("", Fingers());
    }

    [Fact]
    public void The_first_finger_is_the_pointer_and_numbers_are_used_again()
    {
        DeviceInput.TouchBegan(7001, new(10, 0));
        DeviceInput.TouchBegan(7002, new(50, 0));
        Assert.Equal("down10 held10", Seen(2));
        Assert.Equal("0 Stationary 10 +0, 1 Began 50 +0", Fingers());
        DeviceInput.TouchMoved(7002, new(60, 0));
        DeviceInput.TouchEnded(7001, new(11, 0));
        Assert.Equal("up11", Seen(1));
        Assert.Equal("0 Ended 11 +1, 1 Moved 60 +10", Fingers());
        Frames(1);
        DeviceInput.TouchBegan(7003, new(20, 0));
        DeviceInput.TouchCancelled(7003, new(20, 0));
        Assert.Equal("down20 up20", Seen(2));
        Assert.True(DeviceInput.WasCancelled);
        Assert.Equal("1 Stationary 60 +0, 0 Cancelled 20 +0", Fingers());
    }

    [Fact]
    public void A_finger_that_rests_gives_way_to_the_next_one_whose_tap_is_never_lost()
    {
        DeviceInput.TouchBegan(7001, new(10, 0));
        Frames(50);
        DeviceInput.TouchBegan(7002, new(50, 0));
        DeviceInput.TouchEnded(7002, new(50, 0));
        Assert.Equal("held10 held10", Seen(2));

        Frames(20);
        DeviceInput.TouchMoved(7001, new(12, 0));
        DeviceInput.TouchBegan(7002, new(50, 0));
        DeviceInput.TouchEnded(7002, new(50, 0));
        Assert.Equal("up12", Seen(1));
        Assert.True(DeviceInput.WasCancelled);
        Assert.Equal("down50 up50", Seen(2));
        Assert.False(DeviceInput.WasCancelled);

        // It still lies there, moves and lifts, and disturbs nobody.
        DeviceInput.TouchBegan(7003, new(70, 0));
        DeviceInput.TouchMoved(7001, new(30, 0));
        DeviceInput.TouchEnded(7001, new(30, 0));
        Assert.Equal("down70 held70", Seen(2));
        Assert.Equal("0 Stationary 70 +0", Fingers());

        // So do two that rest, of which only one is the pointer.
        DeviceInput.TouchBegan(7004, new(80, 0));
        Frames(70);
        DeviceInput.TouchBegan(7005, new(90, 0));
        Assert.Equal("up70 down90", Seen(2));
        Assert.Equal("0 Began 90 +0", Fingers());
    }

    [Fact]
    public void Only_a_finger_that_lies_still_gives_way()
    {
        // It has shifted before.
        DeviceInput.TouchBegan(7001, new(10, 0));
        Frames(1);
        DeviceInput.TouchMoved(7001, new(40, 0));
        Frames(70);
        DeviceInput.TouchBegan(7002, new(90, 0));
        Assert.Equal("up40 down90", Seen(2));
        DeviceInput.TouchEnded(7002, new(90, 0));
        DeviceInput.TouchEnded(7001, new(40, 0));
        Frames(3);

        // It has moved something, here or on its way back, and only pauses.
        foreach (float end in (float[])[80, 20])
        {
            DeviceInput.TouchBegan(7001, new(10, 0));
            Frames(1);
            DeviceInput.TouchMoved(7001, new(80, 0));
            DeviceInput.TouchMoved(7001, new(end, 0));
            Frames(70);
            DeviceInput.TouchBegan(7002, new(90, 0));
            Assert.Equal($"held{end} held{end}", Seen(2));
            DeviceInput.TouchEnded(7002, new(90, 0));
            DeviceInput.TouchEnded(7001, new(end, 0));
            Frames(3);
        }

        // It has gone as far, and holds nothing.
        DeviceInput.TouchBegan(7001, new(10, 0));
        Frames(1);
        DeviceInput.TouchMoved(7001, new(80, 0));
        Frames(1);
        DeviceInput.LetFingersRest();
        Frames(70);
        DeviceInput.TouchBegan(7002, new(90, 0));
        Assert.Equal("up80 down90", Seen(2));
        DeviceInput.TouchEnded(7002, new(90, 0));
        DeviceInput.TouchEnded(7001, new(80, 0));
        Frames(3);

        // It steers something, and goes on to do so.
        DeviceInput.TouchBegan(7001, new(10, 0));
        Frames(1);
        DeviceInput.KeepTouch(0);
        Frames(70);
        DeviceInput.TouchBegan(7002, new(90, 0));
        Assert.Equal("up10 down90", Seen(2));
        Assert.Equal("0 Stationary 10 +0, 1 Began 90 +0", Fingers());
        DeviceInput.TouchEnded(7002, new(90, 0));
        DeviceInput.TouchEnded(7001, new(10, 0));
        Frames(3);

        // It rubs to and fro, as when a child paints.
        DeviceInput.TouchBegan(7001, new(10, 0));
        for (var i = 0; i < 12; i++)
        {
            Frames(10);
            DeviceInput.TouchMoved(7001, new(i % 2 == 0 ? 25 : 10, 0));
        }
        DeviceInput.TouchBegan(7002, new(90, 0));
        Assert.Equal("held10 held10", Seen(2));
        DeviceInput.TouchEnded(7001, new(10, 0));
        DeviceInput.TouchEnded(7002, new(90, 0));
        Frames(3);

        // It is the mouse.
        DeviceInput.PointerMoved(new(20, 0));
        DeviceInput.PointerPressed();
        Frames(70);
        DeviceInput.TouchBegan(7003, new(90, 0));
        Assert.Equal("held20 held20", Seen(2));
    }

    [Fact]
    public void Quick_typing_arrives_piece_by_piece_without_control_characters()
    {
        DeviceInput.TextTyped("nobody expects it");
        DeviceInput.ExpectText();
        DeviceInput.TextTyped("a\r");
        DeviceInput.TextTyped("\n");
        DeviceInput.KeyPressed("Backspace");
        DeviceInput.KeyPressed("backspace");
        DeviceInput.KeyReleased("Backspace");
        DeviceInput.TextTyped("你好");
        var pieces = new List<string>();
        for (var i = 0; i < 5; i++)
        {
            Frames(1);
            pieces.Add(DeviceInput.Text);
        }
        Assert.Equal(["a", "\b", "\b", "你好", ""], pieces);
    }

    [Fact]
    public void A_key_goes_down_once_repeats_and_goes_up()
    {
        DeviceInput.KeyPressed("Left");
        DeviceInput.KeyPressed("Left");
        DeviceInput.KeyReleased("Left");
        var seen = new List<string>();
        for (var i = 0; i < 4; i++)
        {
            Frames(1);
            seen.Add(string.Concat(
                DeviceInput.KeyWentDown("left") ? "d" : "", DeviceInput.KeyIsHeld("left") ? "h" : "",
                DeviceInput.KeyIsTyped("left") ? "t" : "", DeviceInput.KeyWentUp("left") ? "u" : ""));
        }
        Assert.Equal(["dht", "ht", "u", ""], seen);
    }

    [Fact]
    public void The_wheel_adds_up_within_a_frame()
    {
        DeviceInput.Wheel(2);
        DeviceInput.Wheel(-0.5f);
        Frames(1);
        Assert.Equal(0.15f, DeviceInput.WheelTurn, 1e-6f);
        Frames(1);
        Assert.Equal(0, DeviceInput.WheelTurn);
    }
}
