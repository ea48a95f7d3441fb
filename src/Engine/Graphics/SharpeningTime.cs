using System.Diagnostics;

namespace Quendrix.Engine;

/// <summary>
/// How long one frame may take over turning drawings into pixels of the right size. What has to wait shows in another size
/// until then, so that nothing stutters while many pictures grow. Stepped frames take their time: they are always exact.
/// </summary>
static class SharpeningTime
{
    const double MillisecondsAFrame = 4;

    static double spent;
    static long begun;

    /// <summary>Something waits for the next frame.</summary>
    public static bool IsWanting { get; private set; }

    public static void BeginFrame()
    {
        spent = 0;
        IsWanting = false;
    }

    /// <summary>False when this frame has no time left for it.</summary>
    public static bool Begin()
    {
        if (spent > MillisecondsAFrame && !Clock.IsStepped)
        {
            IsWanting = true;
            return false;
        }
        begun = Stopwatch.GetTimestamp();
        return true;
    }

    public static void End() => spent += Stopwatch.GetElapsedTime(begun).TotalMilliseconds;
}
