using System.Collections.Concurrent;

namespace Quendrix.Engine;

/// <summary>Brings results of worker threads and services back to the thread that runs the frames.</summary>
public static class MainThread
{
    static readonly ConcurrentQueue<Action> queue = new();
    static int id = Environment.CurrentManagedThreadId;

    public static bool IsCurrent => Environment.CurrentManagedThreadId == id;

    /// <summary>From any thread; runs at the beginning of the next frame.</summary>
    public static void Post(Action action) => queue.Enqueue(action);

    /// <summary>The thread that calls this runs the frames from now on.</summary>
    internal static void Claim() => id = Environment.CurrentManagedThreadId;

    internal static void RunPosted()
    {
        for (var n = queue.Count; n > 0 && queue.TryDequeue(out var action); n--)
            Guard.Run(action, "Posted call");
    }

    internal static void Clear() => queue.Clear();
}
