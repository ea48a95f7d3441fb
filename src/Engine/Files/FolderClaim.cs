using System.Threading;
using Microsoft.Win32.SafeHandles;

namespace Quendrix.Engine;

/// <summary>
/// Keeps other programs off a data folder until it is disposed or this one ends: two of them would overwrite each other's
/// preferences and results.
/// </summary>
public sealed class FolderClaim : IDisposable
{
    /// <summary>For a program that is closing; one on a slow disk takes longer than it should.</summary>
    static readonly TimeSpan longestWait = TimeSpan.FromSeconds(6), betweenTries = TimeSpan.FromMilliseconds(50);

    /// <summary>A backup or a virus scan may read the file of a game that was killed. It still tells what that one did.</summary>
    static readonly TimeSpan longestRead = TimeSpan.FromSeconds(1);

    const int Runs = 0, Closes = 1, Starts = 2;

    /// <summary>Its length tells what the program does. Null where nothing can be written.</summary>
    readonly FileStream? file;
    readonly string folder;

    /// <summary>On Linux. The file alone may be set aside, by a program that keeps files alike.</summary>
    readonly SafeFileHandle? openFolder;

    /// <summary>Its place at the start. That may be written otherwise than <see cref="folder"/>, without the links on the way.</summary>
    readonly string? folderOnLinux;

    FolderClaim(string folder, FileStream? file)
    {
        (this.folder, this.file) = (Path.GetFullPath(folder), file);
        if (file is null || !OperatingSystem.IsLinux()) return;
        openFolder = LinuxFolder.Open(this.folder);
        folderOnLinux = LinuxFolder.PlaceOf(openFolder);
        if (LinuxFolder.TryLock(openFolder)) return;
        Dispose();
        throw new IOException("Another program has the folder, whose lock file was set aside", LinuxFolder.Held);
    }

    internal bool IsHeld => file is not null;

    /// <summary>
    /// Where the folder lies now. Linux tells it also when somebody gives it another name while this program runs, to keep one child's work
    /// from the next. Windows renames no folder with an open file.
    /// </summary>
    internal string Folder =>
        openFolder is { IsClosed: false } && LinuxFolder.PlaceOf(openFolder) is { } now && now != folderOnLinux ? now : folder;

    /// <summary>It was removed or, on macOS, renamed while this program runs. Nobody may make it anew: it would hold this child's work.</summary>
    internal bool IsFolderGone => IsHeld && !Directory.Exists(Folder);

    /// <summary>Waits for a program that is closing. Null when another one has the folder, and is about to show its window.</summary>
    /// <exception cref="HostException">Another program has the folder.</exception>
    internal static FolderClaim? Take(string folder)
    {
        string file = Path.Combine(folder, "running.lock");
        for (var waited = TimeSpan.Zero; ; waited += betweenTries)
        {
            try
            {
                Directory.CreateDirectory(folder);
                var claim = new FolderClaim(folder, new(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
                claim.Tell(Starts);
                return claim;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                if (!FileResult.IsHeld(e)) return new(folder, null);
                long state = new FileInfo(file).Length;
                if (waited >= longestRead && state == Starts) return null;
                if (waited >= (state == Runs ? longestRead : longestWait))
                    throw new HostException("The game is already running in another window.");
            }
            Thread.Sleep(betweenTries);
        }
    }

    /// <summary>From now on a program that wants the folder says that this one is running. Before, it ends without a word.</summary>
    public void TellOfWindow() => Tell(Runs);

    /// <summary>From now on a program that wants the folder waits for this one to end.</summary>
    public void TellOfClosing() => Tell(Closes);

    void Tell(int state)
    {
        try
        {
            file?.SetLength(state);
        }
        catch (IOException)
        {
            // The disk is full: the other program goes by what was told before.
        }
    }

    public void Dispose()
    {
        openFolder?.Dispose();
        file?.Dispose();
    }
}
