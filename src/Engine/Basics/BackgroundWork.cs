using System.Threading;

namespace Quendrix.Engine;

/// <summary>
/// How many requests and unpackings are under way. Hosts that step frames faster than real time wait for them, or the
/// game would believe that a server takes minutes to answer.
/// </summary>
public static class BackgroundWork
{
    static int count;

    public static bool IsPending => Volatile.Read(ref count) > 0;

    internal static void Begin() => Interlocked.Increment(ref count);
    internal static void End() => Interlocked.Decrement(ref count);
}
