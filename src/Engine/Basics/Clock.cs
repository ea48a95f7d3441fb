using System.Diagnostics;

namespace Quendrix.Engine;

/// <summary>The clocks of the game. Frames set them; in tests and headless runs they follow the steps, not the wall.</summary>
public static class Clock
{
    public const float FixedStep = 0.02f;

    /// <summary>Game seconds since the start; stands still while <see cref="Scale"/> is 0, and while the window is minimised.</summary>
    public static double Time { get; private set; }

    /// <summary>Game seconds of this frame.</summary>
    public static float Delta { get; private set; }

    /// <summary>Like <see cref="Delta"/>, evened out over the last frames.</summary>
    public static float SmoothDelta { get; private set; }

    /// <summary>Seconds of this frame, whatever the scale.</summary>
    public static float RealDelta { get; private set; }

    public static long Frame { get; private set; }

    public static float Scale { get; set; } = 1;

    /// <summary>Game time stands still, whatever the scale.</summary>
    internal static bool IsHeld { get; set; }

    /// <summary>Seconds since the start that never stop, read freshly at each call while the wall clock rules.</summary>
    public static double RealTime => steppedRealTime ?? watch.Elapsed.TotalSeconds;

    /// <summary>The date and time of the world; a test may set another.</summary>
    public static Func<DateTime> UtcNow { get; set; } = () => DateTime.UtcNow;

    static readonly Stopwatch watch = Stopwatch.StartNew();
    static double? steppedRealTime;

    /// <summary>Real time moves only with the frames.</summary>
    public static bool IsStepped => steppedRealTime is not null;

    /// <summary>From now on real time moves only with the frames.</summary>
    public static void FollowSteps() => steppedRealTime ??= 0;

    internal static void Advance(float seconds)
    {
        Frame++;
        RealDelta = seconds;
        if (steppedRealTime is { } t) steppedRealTime = t + seconds;
        Delta = IsHeld ? 0 : seconds * Scale;
        SmoothDelta = Frame == 1 ? Delta : SmoothDelta + (Delta - SmoothDelta) * 0.2f;
        Time += Delta;
    }

    internal static void Reset()
    {
        Time = 0;
        Delta = SmoothDelta = RealDelta = 0;
        Frame = 0;
        Scale = 1;
        IsHeld = false;
        if (steppedRealTime is not null) steppedRealTime = 0;
        UtcNow = () => DateTime.UtcNow;
    }
}
