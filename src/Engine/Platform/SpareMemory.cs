using System.Runtime.InteropServices;

namespace Quendrix.Engine;

/// <summary>Returns memory that earlier screens needed to the system, in a moment when the picture stands still.</summary>
sealed class SpareMemory
{
    /// <summary>Frames at rest. Between the two steps the finalizers free the images that nothing shows any more.</summary>
    const int CollectAfter = 45, ReturnAfter = 60;

    /// <summary>Less growth than this is not worth a collection.</summary>
    const long Allowance = 24 << 20;

    int restedFrames;
    bool hasCollected;
    long held;

    /// <summary>Called in every frame.</summary>
    public void Watch(bool wasDrawn, WindowSurface surface)
    {
        restedFrames = wasDrawn ? 0 : restedFrames + 1;
        if (restedFrames == CollectAfter && !hasCollected && Environment.WorkingSet > held + Allowance) Collect();
        else if (restedFrames == ReturnAfter && hasCollected) Return(surface);
    }

    void Collect()
    {
        Assets.DropLargeImages(except: [.. SceneVisuals.All.OfType<PictureVisual>().Select(visual => visual.Picture)]);
        // The picture often rests just while an instruction is spoken.
        Sound.PlayThrough(() => GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true));
        hasCollected = true;
    }

    void Return(WindowSurface surface)
    {
        surface.FreeUnused();
        hasCollected = false;
        System.Threading.Tasks.Task.Run(() =>
        {
            TrimNativeHeap();
            held = Environment.WorkingSet;
        });
    }

    // Only the GNU C library has this, and needs it.
    static unsafe void TrimNativeHeap()
    {
        if (NativeLibrary.TryLoad("libc.so.6", out var library) && NativeLibrary.TryGetExport(library, "malloc_trim", out var trim))
            ((delegate* unmanaged<nuint, int>)trim)(0);
    }
}
