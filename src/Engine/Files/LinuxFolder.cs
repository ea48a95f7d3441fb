using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;

namespace Quendrix.Engine;

/// <summary>
/// Keeps a folder open, which the framework does with files only: Linux tells where it lies, whatever becomes of the files in it.
/// </summary>
static partial class LinuxFolder
{
    /// <summary>How the system calls it when another program has the lock.</summary>
    public const int Held = 11;

    const int NotInChildren = 0x80000, ForOne = 2, AtOnce = 4;

    /// <summary>Invalid when the folder can't be read; then it has no place.</summary>
    public static SafeFileHandle Open(string folder) => new(Open(folder, NotInChildren), ownsHandle: true);

    public static string? PlaceOf(SafeFileHandle folder) => new FileInfo($"/proc/self/fd/{folder.DangerousGetHandle()}").LinkTarget;

    /// <summary>False when another program has the lock. On a disk that knows none, everybody gets it.</summary>
    public static bool TryLock(SafeFileHandle folder) => Lock(folder, ForOne | AtOnce) == 0 || Marshal.GetLastPInvokeError() != Held;

    [LibraryImport("libc", EntryPoint = "open", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int Open(string path, int flags);

    [LibraryImport("libc", EntryPoint = "flock", SetLastError = true)]
    private static partial int Lock(SafeFileHandle folder, int how);
}
