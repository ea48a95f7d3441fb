namespace Quendrix;

/// <summary>
/// Pointer and typed text for all code of the game. The helping hand and the automatic test play through it as well: they
/// switch the simulation on and say what the pointer does. Whoever really touches the game ends that. A press that <see cref="TapFilter"/>
/// refuses isn't seen here; only its touch is, so that lists can be pulled at once.
/// </summary>
public class InputS : Behaviour
{
    const double DoubleClickSeconds = 0.5, SeriesSeconds = 1;

    static readonly bool[] down = new bool[2], up = new bool[2], held = new bool[2];
    static Vec3 position, positionBefore;
    static long movedIn;
    static string text = "";

    static int clicks;
    static double firstClick;

    static Action? interrupted;
    static bool isHolding;

    public static bool IsSimulationMode { get; set; }

    /// <summary>The pointer's position in screen units from the lower left corner.</summary>
    public static Vec3 mousePosition
    {
        get
        {
            CheckOnSimulation();
            if (IsSimulationMode) return position;
            var p = DeviceInput.Position;
            return new(Math.Clamp(p.X, 0, Screen.Width - 1), Math.Clamp(p.Y, 0, Screen.Height - 1), 0);
        }
    }

    /// <summary>All touches, including the one that the animated hand simulates.</summary>
    public static IReadOnlyList<Touch> Touches
    {
        get
        {
            CheckOnSimulation();
            if (!IsSimulationMode) return DeviceInput.Touches;
            if (!(down[0] || held[0] || up[0])) return [];
            var way = movedIn >= Clock.Frame - 1 ? position - positionBefore : Vec3.Zero;
            var phase = down[0] ? TouchPhase.Began : up[0] ? TouchPhase.Ended : way == Vec3.Zero ? TouchPhase.Stationary : TouchPhase.Moved;
            return [new(0, phase, position, way, Clock.RealDelta, IsMouse: true)];
        }
    }

    /// <summary>The object with the front-most 2D collider under the pointer, or else with the front-most 3D collider.</summary>
    public static SceneObject? Ground => IsSimulationMode ? PointerMessages.At(position).LastOrDefault() : PointerMessages.Ground;

    /// <summary>The object with the front-most 3D collider under the pointer.</summary>
    public static SceneObject? ObjectUnderPointer => ObjectAt(mousePosition);

    /// <summary>The object with the front-most 3D collider at a point of the screen; none while <see cref="WasCancelled"/>.</summary>
    public static SceneObject? ObjectAt(Vec2 screen) =>
        WasCancelled ? null : Rays.Seen(Camera.Main, screen, QuendrixController.RayDistance)?.Object;

    /// <summary>
    /// No real finger or button is down. A screen that still holds something has missed the release, as happens while a task is paused.
    /// </summary>
    public static bool IsFingerLifted => !IsSimulationMode && !GetMouseButton(0);

    /// <summary>The text typed in this frame. It arrives only while a field reads it in every frame.</summary>
    public static string inputString
    {
        get
        {
            DeviceInput.ExpectText();
            CheckOnSimulation();
            return IsSimulationMode ? text : DeviceInput.Text;
        }
    }

    /// <summary>True in the frame in which the button went down. 0 is the left button or a finger, 1 the right button.</summary>
    public static bool GetMouseButtonDown(int button)
    {
        CheckOnSimulation();
        if (DeviceInput.WentDown(button) || IsSimulationMode && Settings.isAutoTest && down[button]) NeverSleep.SetNeverSleep();
        return IsSimulationMode ? down[button] : DeviceInput.WentDown(button) && !TapFilter.HasRefused;
    }

    public static bool GetMouseButton(int button) => IsSimulationMode ? held[button] : DeviceInput.IsHeld(button) && !TapFilter.HasRefused;
    public static bool GetMouseButtonUp(int button) => IsSimulationMode ? up[button] : DeviceInput.WentUp(button) && !TapFilter.HasRefused;

    /// <summary>The button went up without being meant: what is held is let go, and nothing is chosen.</summary>
    public static bool WasCancelled => !IsSimulationMode && DeviceInput.WasCancelled;

    /// <summary>True at the second of two quick presses. Call it every frame; simulated input doesn't count.</summary>
    public static bool DoubleClick(int button)
    {
        if (DeviceInput.WentDown(button) && ++clicks == 1) firstClick = Clock.Time;
        var since = Clock.Time - firstClick;
        if (clicks > 1 && since < DoubleClickSeconds)
        {
            clicks = 0;
            firstClick = 0;
            return true;
        }
        if (clicks > 2 || since > SeriesSeconds) clicks = 0;
        return false;
    }

    public static bool IsMouseInsideOfView() =>
        DeviceInput.Position is { X: >= 0, Y: >= 0 } p && p.X <= Screen.Width && p.Y <= Screen.Height;

    public static void SetMouseButtonDown(int button, bool value)
    {
        if (!IsSimulationMode) return;
        down[button] = value;
        text = "";
    }

    public static void SetMouseButton(int button, bool value)
    {
        if (IsSimulationMode) held[button] = value;
    }

    public static void SetMouseButtonUp(int button, bool value)
    {
        if (IsSimulationMode) up[button] = value;
    }

    public static void SetInputString(string text)
    {
        if (IsSimulationMode) InputS.text = text;
    }

    /// <summary>Moves the simulated pointer to a position in the world.</summary>
    public static void SetMousePosition(float x, float y)
    {
        if (!IsSimulationMode) return;
        if (movedIn != Clock.Frame) (positionBefore, movedIn) = (position, Clock.Frame);
        position = Camera.Main.ToScreen(new(x, y, 0));
    }

    /// <summary>Sets the only listener, which is called when real input interrupts the simulation.</summary>
    public static void SubscribeOnInterruptEvent(Action action) => interrupted = action;

    public static void UnsubscribeOnInterruptEvent() => interrupted = null;

    public static void InterruptSim()
    {
        if (!IsSimulationMode) return;
        IsSimulationMode = false;
        text = "";
        interrupted?.Invoke();
    }

    protected override void OnFrame() => CheckOnSimulation();

    /// <summary>Call it in each frame in which the finger holds a piece or draws. It may pause then, while others come and go.</summary>
    public static void HoldPointer() => isHolding = true;

    protected override void OnLateFrame()
    {
        if (!isHolding) DeviceInput.LetFingersRest();
        isHolding = false;
    }

    static void CheckOnSimulation()
    {
        // While only some things take taps, neither typed letters nor a finger that rests elsewhere end it.
        bool isTouched = TapFilter.Approves is null ? IsTouched : DeviceInput.WentDown();
        if (IsSimulationMode && isTouched && !TapFilter.HasRefused) InterruptSim();
    }

    public static bool IsTouched => DeviceInput.Text.Length > 0 || DeviceInput.Touches.Count > 0 ||
        DeviceInput.WentDown() || DeviceInput.IsHeld() || DeviceInput.WentUp();
}
