using System.Threading;

namespace Quendrix.Engine;

/// <summary>
/// The collector sees of a texture only a small object, and would let hundreds of dropped ones pile up. This counts their
/// pixels, and asks for a collection in the background when a good deal came together. It also bounds what all take.
/// </summary>
static class PixelMemory
{
    const long Allowance = 192 << 20;

    /// <summary>In bytes. Our lessons take at most a quarter of it.</summary>
    const long Most = 384 << 20, SmallestRoom = 1 << 16;

    const int ShareOfRest = 8;

    static long used, next = Allowance;

    /// <summary>The bytes that one more picture may take: a share of what is left, so that there is always room for another.</summary>
    public static long RoomForOne => Math.Max((Most - Interlocked.Read(ref used)) / ShareOfRest, SmallestRoom);

    public static void Add(long bytes)
    {
        var now = Interlocked.Add(ref used, bytes);
        if (now < next) return;
        next = now + Allowance;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }

    public static void Remove(long bytes) => next = Math.Min(next, Interlocked.Add(ref used, -bytes) + Allowance);
}
