namespace Quendrix;

/// <summary>Unpacks archives into the data folder, with a line in the log for each.</summary>
public static class Unzipper
{
    // Pictures and sounds hardly grow when they are unpacked; drawings and skeletons are text and do.
    const long LargestGrowth = 10, Allowance = 8 << 20;

    /// <param name="folder">A storage path.</param>
    /// <param name="woDir">Without the folders in the archive: all files land in the folder itself.</param>
    public static FileResult Unzip(byte[] bytes, string folder = "/", bool woDir = false)
    {
        var unpacking = Unpacking.Now(bytes, Installation.Data, folder, keepFolders: !woDir);
        LogResult(unpacking);
        return unpacking.Result;
    }

    /// <summary>The text of the first file; null when there is none.</summary>
    public static string? UnzipOneFile(byte[]? bytes) => bytes is { Length: > 4 } ? Zip.ReadText(bytes) : null;

    /// <summary>On a worker thread. A sequence that waits for it goes on with what it then holds.</summary>
    /// <param name="announcedSize">Of the archive; what is unpacked is bounded by a multiple of it.</param>
    /// <param name="accepts">Tells which paths the archive may write.</param>
    public static Unpacking UnzipAsync(WebRequest download, long announcedSize, Predicate<string> accepts, string folder = "/") =>
        Unpacking.Start(download.Body.OpenRead(waits: false), Installation.Data, folder,
            mostBytes: LargestGrowth * announcedSize + Allowance, accepts: accepts);

    public static void LogResult(Unpacking unpacking)
    {
        if (!unpacking.Succeeded) Dbg.LogWarning($"Can't unpack {unpacking.FailedFile ?? "an archive"}: {unpacking.Result.Message}");
        Dbg.Log($"Unpacked {unpacking.BytesWritten} bytes in {unpacking.FilesWritten} files, success={unpacking.Succeeded}");
    }
}
