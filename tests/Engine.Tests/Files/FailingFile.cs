namespace Quendrix.Testing;

/// <summary>Makes a file as on a disk that fails: it is there and can't be read. In the end all is as before.</summary>
sealed class FailingFile : IDisposable
{
    /// <summary>No program reads so much at once.</summary>
    const long TooLong = 1L << 32;

    readonly string file;
    readonly long length;
    readonly DateTime lastWrite;

    public FailingFile(string file)
    {
        this.file = file;
        (length, lastWrite) = (new FileInfo(file).Length, File.GetLastWriteTimeUtc(file));
        SetLength(TooLong);
    }

    public void Dispose()
    {
        if (new FileInfo(file).Length != TooLong) return;
        SetLength(length);
        File.SetLastWriteTimeUtc(file, lastWrite);
    }

    void SetLength(long bytes)
    {
        // The game may have it open just now: it brings new files to the disk a moment later.
        using var stream = new FileStream(file, FileMode.Open, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete);
        stream.SetLength(bytes);
    }
}
