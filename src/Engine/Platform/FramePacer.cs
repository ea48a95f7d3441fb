using System.Diagnostics;

namespace Quendrix.Engine;

/// <summary>Sixty frames a second, on faster displays too: many rules of the game count frames.</summary>
sealed class FramePacer(Action<TimeSpan> sleep)
{
    /// <summary>After a screen was built, or the computer slept, movements go on from where they were.</summary>
    const float LongestStep = 0.1f;

    static readonly TimeSpan length = TimeSpan.FromSeconds(1 / 60.0);

    readonly Stopwatch watch = Stopwatch.StartNew();
    TimeSpan due, last;

    /// <summary>Rests until the next frame is due and gives the seconds that the game moves on.</summary>
    public float Next()
    {
        var now = watch.Elapsed;
        if (due > now)
        {
            sleep(due - now);
            FrameTimes.AddRest(watch.Elapsed - now);
        }
        now = watch.Elapsed;
        // After a long frame the lost ones are not chased.
        due = (due < now - length ? now : due) + length;
        var seconds = (float)(now - last).TotalSeconds;
        last = now;
        // A frame that is on time counts as exactly one sixtieth: movements are even, however the system's timer shakes.
        return Math.Abs(seconds - 1 / 60f) < 0.003f ? 1 / 60f : Math.Min(seconds, LongestStep);
    }
}
