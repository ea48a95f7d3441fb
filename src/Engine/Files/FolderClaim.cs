using System.Threading;

namespace Quendrix.Engine;

/// <summary>
/// Keeps other programs off a data folder until it is disposed or this one ends: two of them would overwrite each other's
/// preferences and results.
/// </summary>
public sealed class FolderClaim : IDisposable
{
    /// <summary>For a program that is closing; one on a slow disk takes longer than it should.</summary>
    static readonly TimeSpan longestWait = TimeSpan.FromSeconds(6), betweenTries = TimeSpan.FromMilliseconds(50);

    /// <summary>Empty while the program runs, and one byte long while it closes. Null where nothing can be written.</summary>
    readonly FileStream? file;

    FolderClaim(FileStream? file) => this.file = file;

    internal bool IsHeld => file is not null;

    /// <summary>Waits for a program that is closing.</summary>
    /// <exception cref="HostException">Another program has the folder.</exception>
    internal static FolderClaim Take(string folder)
    {
        string file = Path.Combine(folder, "running.lock");
        for (var waited = TimeSpan.Zero; ; waited += betweenTries)
        {
            try
            {
                Directory.CreateDirectory(folder);
                var stream = new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
                stream.SetLength(0);
                return new(stream);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                if (!FileResult.IsHeld(e)) return new(null);
                if (waited >= longestWait || new FileInfo(file).Length == 0)
                    throw new HostException("The game is already running in another window.");
            }
            Thread.Sleep(betweenTries);
        }
    }

    /// <summary>From now on a program that wants the folder waits for this one to end.</summary>
    public void TellOfClosing()
    {
        try
        {
            file?.SetLength(1);
        }
        catch (IOException)
        {
            // The disk is full: the other program says that this one is running.
        }
    }

    public void Dispose() => file?.Dispose();
}
