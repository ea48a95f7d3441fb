namespace Quendrix.Engine;

/// <summary>
/// Refuses taps that nobody meant: what has come under the finger since the last tap there takes none until it has lain there for a while.
/// </summary>
public static class TapFilter
{
    /// <summary>Two taps that are no further apart fall on the same place.</summary>
    const float Reach = 60;

    /// <summary>A finger that taps may slip by less than this. One that goes further moves things.</summary>
    public const float TapWay = 20;

    /// <summary>In seconds. A refused tap starts the wait anew, but not for ever.</summary>
    public const double UsualWait = 0.7;
    const double LongestWait = 3;

    static Vec2 place;

    /// <summary>When the last tap came, and the one before it if that fell on the same place.</summary>
    static double? lastTap, tapBefore;

    /// <summary>The front-most thing at the place of the last tap.</summary>
    static SceneObject? lying;

    /// <summary>What was seen there through a darkened ground. It was meant when that ground went with the tap.</summary>
    static SceneObject? seenBehind;
    static Arrival arrival = new();

    /// <summary>Switch it off where things that move up are tapped in quick succession.</summary>
    public static bool IsOn { get; set; } = true;

    /// <summary>
    /// The game sets it in every frame, like <see cref="IsOn"/>: shorter where taps on one place bring up one thing after the other, and each
    /// can be taken back; longer where something is sold.
    /// </summary>
    public static double ShortestWait { get; set; } = UsualWait;

    /// <summary>While it is set, only what it approves of takes taps.</summary>
    public static Func<SceneObject?, bool>? Approves { get; set; }

    /// <summary>What is pressed, or was just released, refused that.</summary>
    public static bool HasRefused { get; private set; }

    /// <summary>Ask it in the frame of a press, for what lies elsewhere and would take that press, too.</summary>
    public static bool Refuses(Arrival arrival)
    {
        if (!IsEarly(arrival, tapBefore)) return false;
        arrival.WaitsFrom = Clock.RealTime;
        return true;
    }

    /// <summary>A tap there would be refused now. Scripts ask it, to wait as a calm child does.</summary>
    public static bool WouldRefuse(Vec2 at)
    {
        Note(PointerMessages.FrontMost(place));
        return IsSamePlace(at) && IsEarly(arrival, lastTap) || Approves?.Invoke(PointerMessages.FrontMost(at)) == false;
    }

    /// <summary>Called in every frame.</summary>
    internal static void Follow(SceneObject? underPointer)
    {
        if (!DeviceInput.IsHeld() && !DeviceInput.WentUp()) HasRefused = false;
        // Who turns the wheel means what comes under the pointer.
        if (DeviceInput.WheelTurn != 0) lastTap = null;
        if (lastTap is not null) Note(place == DeviceInput.Position ? underPointer : PointerMessages.FrontMost(place));
    }

    /// <param name="pressed">The front-most thing under the pointer.</param>
    internal static void Press(SceneObject? pressed)
    {
        // What lies beside the place of the last tap counts as being as new: a new screen brings all at once.
        if (!IsSamePlace(DeviceInput.Position)) (arrival, lastTap) = (Arrival.LongAgo, null);
        (place, lying, tapBefore, lastTap) = (DeviceInput.Position, pressed, lastTap, Clock.RealTime);
        seenBehind = pressed is not null && IsDarkenedGround(pressed) ? PointerMessages.Behind(pressed, place) : null;
        HasRefused = Refuses(arrival) || Approves?.Invoke(pressed) == false;
    }

    internal static void Release()
    {
        if (Vec2.Distance(place, DeviceInput.Position) >= TapWay) lastTap = null;
    }

    internal static void Clear()
    {
        (lastTap, tapBefore, lying, seenBehind) = (null, null, null, null);
        (HasRefused, IsOn, ShortestWait, Approves) = (false, true, UsualWait, null);
    }

    /// <summary>It covers the whole picture and lets it be seen.</summary>
    static bool IsDarkenedGround(SceneObject o) => o.Get<ISeeThrough>() is { IsSeeThrough: true } && o.Get<BoxCollider>()?.Size.Y >= Screen.Height;

    static void Note(SceneObject? front)
    {
        if (front != lying) (lying, arrival) = (front, front is not null && front == seenBehind ? Arrival.LongAgo : new());
    }

    static bool IsSamePlace(Vec2 at) => lastTap is not null && Vec2.Distance(place, at) <= Reach;

    static bool IsEarly(Arrival arrival, double? tap)
    {
        double now = Clock.RealTime;
        return IsOn && arrival.WaitsFrom >= tap && now - arrival.WaitsFrom < ShortestWait && now - arrival.CameAt < LongestWait;
    }
}
