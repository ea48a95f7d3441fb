namespace Quendrix.Engine;

// The first finger down moves the pointer and holds its left button, as the mouse does; the mouse with its left button
// held is a finger. A finger that only rests ends when the next one comes down. A window that makes mouse events out of
// touches has to keep them to itself.
public static partial class DeviceInput
{
    const int Buttons = 3;
    public const float WheelNotch = 0.1f;

    /// <summary>A finger that has rested so long gives way to the next one: small hands hold a tablet with a thumb on the picture.</summary>
    const double RestSeconds = 1;

    /// <summary>A finger that rests trembles by less, in units.</summary>
    const float Tremor = 5;

    /// <summary>A thumb shifts by less with its grip, in units. A finger that has gone further holds or paints something, and only pauses.</summary>
    const float Grip = 60;

    /// <summary>The mouse among the fingers.</summary>
    const long Mouse = long.MinValue;

    enum Happening { Move, Press, Release, Cancel, Wheel }

    readonly record struct PointerEvent(Happening What, long Finger, Vec2 Position, int Button = 0, float Notches = 0);

    static readonly Queue<PointerEvent> pointerEvents = new();
    static readonly bool[] held = new bool[Buttons], wentDown = new bool[Buttons], wentUp = new bool[Buttons];
    static readonly List<Touch> touches = [];

    /// <summary>
    /// For each touch the device's number, where it came down or last held nothing (null once it has gone further than a grip shifts),
    /// since when it rests at which place or has lifted, and until when it stays a touch although it rests.
    /// </summary>
    static readonly List<(long Finger, Vec2? From, double RestsSince, Vec2 RestsAt, double KeptUntil)> fingers = [];
    static Vec2 mousePosition;

    /// <summary>The finger that counts as the left button; null while none does.</summary>
    static long? holder;

    /// <summary>In units of the screen from its lower left corner, never outside of it.</summary>
    public static Vec2 Position { get; private set; }

    /// <summary>The turn of the wheel in this frame: <see cref="WheelNotch"/> a notch, up is positive.</summary>
    public static float WheelTurn { get; private set; }

    /// <summary>In the order in which they came. Those that ended are there for one frame more.</summary>
    public static IReadOnlyList<Touch> Touches => touches;

    /// <summary>The pointer was taken away in this frame, by the system or by the next finger: its release is no click.</summary>
    public static bool WasCancelled { get; private set; }

    /// <summary>Buttons are 0 left, 1 right, 2 middle.</summary>
    public static bool WentDown(int button = 0) => wentDown[button];

    /// <summary>From the frame of the press up to the one before the release.</summary>
    public static bool IsHeld(int button = 0) => held[button];

    public static bool WentUp(int button = 0) => wentUp[button];

    public static void PointerMoved(Vec2 to)
    {
        mousePosition = to;
        pointerEvents.Enqueue(new(Happening.Move, Mouse, to));
    }

    public static void PointerPressed(int button = 0) => TellButton(Happening.Press, button);
    public static void PointerReleased(int button = 0) => TellButton(Happening.Release, button);

    /// <summary>The mouse may let go where nobody hears it: whatever it holds ends here, and is no click.</summary>
    public static void PointerCancelled()
    {
        for (var button = 0; button < Buttons; button++) TellButton(Happening.Cancel, button);
    }

    public static void Wheel(float notches) => pointerEvents.Enqueue(new(Happening.Wheel, Mouse, mousePosition, Notches: notches));

    /// <summary>The number is the device's own; the game sees small ones.</summary>
    public static void TouchBegan(long finger, Vec2 at) => pointerEvents.Enqueue(new(Happening.Press, finger, at));

    public static void TouchMoved(long finger, Vec2 to) => pointerEvents.Enqueue(new(Happening.Move, finger, to));
    public static void TouchEnded(long finger, Vec2 at) => pointerEvents.Enqueue(new(Happening.Release, finger, at));

    /// <summary>The system took the finger for a gesture of its own.</summary>
    public static void TouchCancelled(long finger, Vec2 at) => pointerEvents.Enqueue(new(Happening.Cancel, finger, at));

    /// <summary>
    /// For what several fingers do together, as steering and zooming: this one stays a touch when it rests, and gives only the left button away.
    /// </summary>
    /// <param name="seconds">After the last of them has moved or lifted. Then it is a resting finger like any other.</param>
    public static void KeepTouch(int finger, double seconds = double.PositiveInfinity)
    {
        var i = touches.FindIndex(t => t.Finger == finger);
        if (i >= 0) fingers[i] = fingers[i] with { KeptUntil = fingers.Max(f => f.RestsSince) + seconds };
    }

    /// <summary>Nothing is held or painted now: each finger gives way when it rests, however far it has gone.</summary>
    public static void LetFingersRest()
    {
        for (var i = 0; i < fingers.Count; i++) fingers[i] = fingers[i] with { From = touches[i].Position };
    }

    static void TellButton(Happening what, int button)
    {
        if (button is >= 0 and < Buttons) pointerEvents.Enqueue(new(what, Mouse, mousePosition, button));
    }

    static void BeginPointerFrame()
    {
        Array.Clear(wentDown);
        Array.Clear(wentUp);
        WheelTurn = 0;
        WasCancelled = false;
        for (var i = touches.Count - 1; i >= 0; i--)
            if (touches[i].IsOver)
            {
                touches.RemoveAt(i);
                fingers.RemoveAt(i);
            }
            else
            {
                touches[i] = touches[i] with { Phase = TouchPhase.Stationary, Movement = Vec2.Zero, Seconds = Clock.RealDelta };
            }

        // The first press or release closes the frame: what follows may lie elsewhere already.
        while (pointerEvents.TryPeek(out var e) && !EndsResting(e) && !Take(pointerEvents.Dequeue())) { }
        Position = OnScreen(Position);
    }

    /// <summary>True when resting fingers gave way to a press, which waits for the next frame.</summary>
    static bool EndsResting(PointerEvent e)
    {
        if (e is not { What: Happening.Press, Button: 0 } || IndexOf(e.Finger) >= 0) return false;
        var hasEnded = false;
        for (var i = 0; i < touches.Count; i++)
        {
            if (!IsResting(i)) continue;
            var (finger, _, _, _, keptUntil) = fingers[i];
            hasEnded |= Clock.RealTime < keptUntil ? LetGo(finger, cancelled: true) : End(finger, cancelled: true);
        }
        return hasEnded;
    }

    static bool IsResting(int touch) =>
        !touches[touch].IsMouse && fingers[touch].From is not null && Clock.RealTime - fingers[touch].RestsSince >= RestSeconds;

    static int IndexOf(long finger) => fingers.FindIndex(f => f.Finger == finger);

    /// <summary>True when a button or finger went down or up.</summary>
    static bool Take(PointerEvent e)
    {
        if (e.What == Happening.Wheel)
        {
            WheelTurn += e.Notches * WheelNotch;
            return false;
        }
        var at = OnScreen(e.Position);
        if (e.What == Happening.Press && e.Button == 0) return Begin(e.Finger, at);
        if (e.Finger == (holder ?? Mouse)) Position = at;
        MoveTouch(e.Finger, at);
        return e.What switch
        {
            Happening.Move => false,
            _ when e.Button == 0 => End(e.Finger, e.What == Happening.Cancel),
            _ => SetButton(e.Button, e.What == Happening.Press),
        };
    }

    static bool Begin(long finger, Vec2 at)
    {
        if (IndexOf(finger) >= 0) return false;
        var number = 0;
        while (touches.Exists(t => t.Finger == number)) number++;
        fingers.Add((finger, at, Clock.RealTime, at, 0));
        touches.Add(new(number, TouchPhase.Began, at, Vec2.Zero, 0, finger == Mouse));
        if (holder is null)
        {
            holder = finger;
            Position = at;
            SetButton(0, true);
        }
        return true;
    }

    static void MoveTouch(long finger, Vec2 to)
    {
        var i = IndexOf(finger);
        if (i < 0) return;
        if (fingers[i].From is { } from && Vec2.Distance(to, from) >= Grip) fingers[i] = fingers[i] with { From = null };
        if (Vec2.Distance(to, fingers[i].RestsAt) >= Tremor) fingers[i] = fingers[i] with { RestsSince = Clock.RealTime, RestsAt = to };
        var movement = touches[i].Movement + to - touches[i].Position;
        touches[i] = touches[i] with
        {
            Position = to, Movement = movement, Phase = movement == Vec2.Zero ? TouchPhase.Stationary : TouchPhase.Moved,
        };
    }

    static bool End(long finger, bool cancelled)
    {
        var i = IndexOf(finger);
        if (i < 0) return false;
        touches[i] = touches[i] with { Phase = cancelled ? TouchPhase.Cancelled : TouchPhase.Ended };
        fingers[i] = fingers[i] with { RestsSince = Clock.RealTime };
        LetGo(finger, cancelled);
        return true;
    }

    /// <summary>False when the finger doesn't count as the left button.</summary>
    static bool LetGo(long finger, bool cancelled)
    {
        if (holder != finger) return false;
        (holder, WasCancelled) = (null, cancelled);
        return SetButton(0, false);
    }

    static bool SetButton(int button, bool down)
    {
        if (held[button] == down) return false;
        held[button] = down;
        (down ? wentDown : wentUp)[button] = true;
        return true;
    }

    static Vec2 OnScreen(Vec2 p) => new(Math.Clamp(p.X, 0, Screen.Width), Math.Clamp(p.Y, 0, Screen.Height));

    static void ResetPointer()
    {
        pointerEvents.Clear();
        touches.Clear();
        fingers.Clear();
        Array.Clear(held);
        holder = null;
        mousePosition = Position = Vec2.Zero;
        BeginPointerFrame();
    }
}
