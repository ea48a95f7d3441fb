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

    /// <summary>Counts the pictures that were really drawn.</summary>
    public static long Frame { get; private set; }

    /// <summary>Something waits for the next frame.</summary>
    public static bool IsWanting { get; private set; }

    public static void BeginFrame()
    {
        Frame++;
        spent = 0;
        IsWanting = false;
    }

    /// <summary>
    /// Whether a size is made now that was last asked for in that frame. What is still growing asks for another one each
    /// time, and is made sharp when it rests.
    /// </summary>
    public static bool Begin(long askedIn)
    {
        if (!Clock.IsStepped && (askedIn < Frame - 1 || askedIn == Frame || spent > MillisecondsAFrame))
        {
            IsWanting = true;
            return false;
        }
        begun = Stopwatch.GetTimestamp();
        return true;
    }

    public static void End() => spent += Stopwatch.GetElapsedTime(begun).TotalMilliseconds;
}
