using System.Diagnostics;

namespace Quendrix.Engine;

/// <summary>How long frames take by the wall clock, also where the game's own clock follows its steps.</summary>
public static class FrameTimes
{
    const int Told = 5;

    static readonly Stopwatch watch = Stopwatch.StartNew();
    static readonly List<double> milliseconds = [];
    static TimeSpan rest;

    /// <summary>The program did nothing for so long, until the next frame was due.</summary>
    internal static void AddRest(TimeSpan time) => rest += time;

    internal static void EndFrame()
    {
        milliseconds.Add(watch.Elapsed.TotalMilliseconds);
        watch.Restart();
    }

    /// <summary>Logs the frames since it was called last.</summary>
    public static void Tell(string label = "")
    {
        if (milliseconds.Count == 0) return;
        var longest = milliseconds.OrderDescending().Take(Told).Select(ms => $"{ms:0}");
        Log.Info($"{label}{milliseconds.Count} frames, {1000 * milliseconds.Count / milliseconds.Sum():0} a second, "
            + FormattableString.Invariant($"{(milliseconds.Sum() - rest.TotalMilliseconds) / milliseconds.Count:0.0} ms of work each, ")
            + $"the longest {string.Join(", ", longest)} ms");
        milliseconds.Clear();
        rest = default;
    }
}
