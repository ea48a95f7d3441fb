using System.Runtime.InteropServices;

namespace Quendrix.Engine;

/// <summary>Returns memory that earlier screens needed to the system, in a moment when the picture stands still.</summary>
sealed class SpareMemory
{
    const int RestingFrames = 45;

    /// <summary>Less growth than this is not worth a collection.</summary>
    const long Allowance = 24 << 20;

    int restedFrames;
    long held;

    /// <summary>Called in every frame.</summary>
    public void Watch(bool wasDrawn, WindowSurface surface)
    {
        restedFrames = wasDrawn ? 0 : restedFrames + 1;
        if (restedFrames != RestingFrames || Environment.WorkingSet < held + Allowance) return;
        Assets.DropLargeImages(except: [.. SceneVisuals.All.OfType<PictureVisual>().Select(visual => visual.Picture)]);
        surface.FreeUnused();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        System.Threading.Tasks.Task.Run(() =>
        {
            GC.WaitForPendingFinalizers();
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
