using Quendrix.Engine;

namespace Quendrix.Testing;

/// <summary>Makes a file as on a disk that fails: it can neither be read nor get another name. In the end all is as before.</summary>
sealed class FailingFile : IDisposable
{
    /// <summary>No program reads so much at once.</summary>
    public const long TooLong = 1L << 32;

    readonly string file;
    readonly long length;
    readonly DateTime lastWrite;

    public FailingFile(string file)
    {
        this.file = file;
        (length, lastWrite) = (new FileInfo(file).Length, File.GetLastWriteTimeUtc(file));
        SetLength(file, TooLong);
        // A file can't take the place of a folder.
        Directory.CreateDirectory(file + DataFolder.Damaged);
    }

    public void Dispose()
    {
        Directory.Delete(file + DataFolder.Damaged);
        if (new FileInfo(file).Length != TooLong) return;
        SetLength(file, length);
        File.SetLastWriteTimeUtc(file, lastWrite);
    }

    public static void SetLength(string file, long bytes)
    {
        using var stream = File.OpenWrite(file);
        stream.SetLength(bytes);
    }
}
