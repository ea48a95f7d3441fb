using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;

namespace Quendrix.Engine;

/// <summary>Keeps a folder open, which the framework does with files only. So Linux tells where it lies, whatever becomes of the files in it.</summary>
static partial class LinuxFolder
{
    const int NotInChildren = 0x80000;

    /// <summary>Invalid when the folder can't be read; then it has no place.</summary>
    public static SafeFileHandle Open(string folder) => new(Open(folder, NotInChildren), ownsHandle: true);

    public static string? PlaceOf(SafeFileHandle folder) => new FileInfo($"/proc/self/fd/{folder.DangerousGetHandle()}").LinkTarget;

    [LibraryImport("libc", EntryPoint = "open", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int Open(string path, int flags);
}
