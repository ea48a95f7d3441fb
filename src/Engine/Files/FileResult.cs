namespace Quendrix.Engine;

/// <summary>How a file operation went: true when it succeeded, else with the reason in a sentence for the log.</summary>
public readonly record struct FileResult(FileProblem Problem, string Message = "")
{
    const int NoSpaceUnix = 28, QuotaUnix = 122, QuotaMac = 69, ReadOnlyUnix = 30;
    const int NoSpaceWindows = unchecked((int)0x80070070), HandleDiskFullWindows = unchecked((int)0x80070027);
    const int HeldLinux = 11, HeldMac = 35, HeldWindows = unchecked((int)0x80070020), LockedWindows = unchecked((int)0x80070021);

    public static readonly FileResult Done = new(FileProblem.None);

    public static implicit operator bool(FileResult result) => result.Problem == FileProblem.None;

    public static bool IsExpected(Exception e) =>
        e is IOException or UnauthorizedAccessException or NotSupportedException or System.Security.SecurityException;

    /// <summary>Another program holds the file.</summary>
    public static bool IsHeld(Exception e) => e.HResult is HeldLinux or HeldMac or HeldWindows or LockedWindows;

    public static FileResult From(Exception e) => new(e switch
    {
        FileNotFoundException or DirectoryNotFoundException or PathTooLongException => FileProblem.Missing,
        UnauthorizedAccessException or System.Security.SecurityException => FileProblem.ReadOnly,
        _ => e.HResult switch
        {
            NoSpaceUnix or QuotaUnix or QuotaMac or NoSpaceWindows or HandleDiskFullWindows => FileProblem.DiskFull,
            ReadOnlyUnix => FileProblem.ReadOnly,
            _ => FileProblem.Other,
        },
    }, e.Message);
}
