using System.Runtime.InteropServices;

namespace Quendrix.Engine;

/// <summary>
/// The heap from which pictures and the graphics driver take their memory. The GNU C library gives each thread a heap of its
/// own and returns little of them to the system, so they grow with every lesson. Other libraries need none of this.
/// </summary>
static unsafe class NativeHeap
{
    const int MmapThreshold = -3, MostArenas = -8;

    /// <summary>Larger blocks go back to the system as soon as they are freed.</summary>
    const int LargeBytes = 1 << 18;

    static readonly nint library = OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libc.so.6", out var found) ? found : 0;

    /// <summary>Call it before other threads take memory.</summary>
    public static void Limit()
    {
        var set = (delegate* unmanaged<int, int, int>)Function("mallopt");
        if (set is null) return;
        set(MmapThreshold, LargeBytes);
        set(MostArenas, 2);
    }

    /// <summary>Returns free memory to the system. It takes a while.</summary>
    public static void Trim()
    {
        var trim = (delegate* unmanaged<nuint, int>)Function("malloc_trim");
        if (trim is not null) trim(0);
    }

    static nint Function(string name) => library != 0 && NativeLibrary.TryGetExport(library, name, out var function) ? function : 0;
}
