using Quendrix.Brivo2d;

namespace Quendrix.Scenes;

/// <summary>The ways in which a child moves the player of a mini-world.</summary>
public abstract class LevelControls
{
    /// <summary>So far before a swimming camel the jump on its back begins.</summary>
    public abstract float JumpsAhead { get; }

    /// <summary>Walks or climbs until something holds.</summary>
    public abstract IEnumerator<Wait> Push(Vec2 way, Func<bool> until);

    /// <summary>Jumps sideways. Who can steer in the air does so until something holds.</summary>
    public abstract IEnumerator<Wait> Jump(int way, Func<bool> until);

    /// <summary>Says yes to the item that asks to be taken along.</summary>
    public abstract IEnumerator<Wait> PickUp();

    public static bool IsInAir => MCtrl.playerChSet!.Object.Get<RaycastCharacterController>()!.IsJumping;
}

public sealed class KeyControls : LevelControls
{
    public override float JumpsAhead => 12;

    public override IEnumerator<Wait> Push(Vec2 way, Func<bool> until)
    {
        var key = way.Y > 0 ? "Up" : way.X > 0 ? "Right" : "Left";
        DeviceInput.KeyPressed(key);
        yield return Wait.Until(until);
        DeviceInput.KeyReleased(key);
    }

    public override IEnumerator<Wait> Jump(int way, Func<bool> until)
    {
        DeviceInput.KeyPressed("Space");
        yield return Wait.Seconds(0.1);
        DeviceInput.KeyReleased("Space");
        yield return Wait.For(Push(new(way, 0), until));
    }

    public override IEnumerator<Wait> PickUp()
    {
        DeviceInput.KeyPressed("Return");
        DeviceInput.KeyReleased("Return");
        yield return Wait.Frame;
    }
}

/// <summary>The left button alone, at a child's pace: it takes a second from the knob to the jump button.</summary>
public sealed class MouseControls : LevelControls
{
    const float SecondsToButton = 1;

    static Vec2 Knob => new(0.3f * Screen.Width, 0.18f * Screen.Height);
    static Vec2 JumpButton => new(0.8f * Screen.Width, 0.18f * Screen.Height);

    public override float JumpsAhead => 14;

    public override IEnumerator<Wait> Push(Vec2 way, Func<bool> until)
    {
        yield return Wait.For(PressAt(Knob));
        DeviceInput.PointerMoved(Knob + 0.1f * Screen.Width * way);
        yield return Wait.Until(until);
        DeviceInput.PointerReleased();
        yield return Wait.Frame;
    }

    public override IEnumerator<Wait> Jump(int way, Func<bool> until)
    {
        yield return Wait.For(Push(new(way, 0), until: HasPassed(0.15)));
        yield return Wait.Seconds(SecondsToButton);
        yield return Wait.For(Click(JumpButton));
        yield return Wait.Until(() => !IsInAir);
    }

    public override IEnumerator<Wait> PickUp() => Click(MCtrl.f_camera!.ToScreen(Scene.Find("btnPic")!.Position));

    static Func<bool> HasPassed(double seconds)
    {
        double start = Clock.Time;
        return () => Clock.Time - start > seconds;
    }

    static IEnumerator<Wait> PressAt(Vec2 place)
    {
        DeviceInput.PointerMoved(place);
        DeviceInput.PointerPressed();
        yield return Wait.Frame;
    }

    static IEnumerator<Wait> Click(Vec2 place)
    {
        yield return Wait.For(PressAt(place));
        yield return Wait.Seconds(0.15);
        DeviceInput.PointerReleased();
        yield return Wait.Seconds(0.1);
    }
}
