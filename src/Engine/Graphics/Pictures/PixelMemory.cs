using System.Threading;

namespace Quendrix.Engine;

/// <summary>
/// The collector sees of a texture only a small object, and would let hundreds of dropped ones pile up. This counts their
/// pixels, and asks for a collection in the background when a good deal came together.
/// </summary>
static class PixelMemory
{
    const long Allowance = 192 << 20;

    static long used, next = Allowance;

    public static void Add(long bytes)
    {
        var now = Interlocked.Add(ref used, bytes);
        if (now < next) return;
        next = now + Allowance;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }

    public static void Remove(long bytes) => next = Math.Min(next, Interlocked.Add(ref used, -bytes) + Allowance);
}
