using System.Threading;

namespace Quendrix.Engine;

/// <summary>
/// Writes the files of an archive into the data folder, on a worker thread or at once. A sequence can yield it. Ends at
/// the first file that fails; those before it stay.
/// </summary>
public sealed class Unpacking : Wait
{
    /// <summary>An archive that unpacks to more than this is not one of ours.</summary>
    const long MostBytes = 1L << 30;

    /// <summary>Many archives at once must leave processors for the frames.</summary>
    static readonly SemaphoreSlim turns = new(Math.Max(1, Environment.ProcessorCount / 4));

    readonly List<string> files = [];
    volatile bool isDone;

    readonly long mostBytes;
    readonly Predicate<string>? accepts;

    Unpacking(long mostBytes = MostBytes, Predicate<string>? accepts = null) =>
        (this.mostBytes, this.accepts) = (Math.Min(mostBytes, MostBytes), accepts);

    /// <summary>Everything else here counts only once this is true.</summary>
    public bool IsDone => isDone;

    public bool Succeeded => Result;
    public FileResult Result { get; private set; } = new(FileProblem.Other, "Still unpacking");

    /// <summary>The file that failed, by its path in the archive; null when it was the archive itself.</summary>
    public string? FailedFile { get; private set; }

    /// <summary>The paths in the archive of all files that were met, the failed one too.</summary>
    public IReadOnlyList<string> Files => files;

    public int FilesWritten { get; private set; }
    public long BytesWritten { get; private set; }

    // Never in the frame in which the waiting began, however quick it was: callers can rely on the order.
    protected internal override bool Begin() => false;
    protected internal override bool IsOver => isDone;

    /// <param name="keepFolders">Without it all files land in the folder itself.</param>
    public static Unpacking Start(byte[] archive, DataFolder data, string folder = "/", bool keepFolders = true) =>
        Start(new MemoryStream(archive, writable: false), data, folder, keepFolders);

    /// <param name="archive">Such as a finished download.</param>
    /// <param name="mostBytes">An archive that holds more is refused before anything is written.</param>
    /// <param name="accepts">Gets each path of the archive with a leading "/"; files that it refuses are left out.</param>
    public static Unpacking Start(Stream archive, DataFolder data, string folder = "/", bool keepFolders = true,
        long mostBytes = MostBytes, Predicate<string>? accepts = null)
    {
        var unpacking = new Unpacking(mostBytes, accepts);
        BackgroundWork.Begin();
        new Thread(() =>
        {
            turns.Wait();
            unpacking.Run(archive, data, folder, keepFolders);
            turns.Release();
            BackgroundWork.End();
        })
        { IsBackground = true, Name = "Unpacking" }.Start();
        return unpacking;
    }

    /// <summary>Unpacks the archive before the call returns.</summary>
    public static Unpacking Now(byte[] archive, DataFolder data, string folder = "/", bool keepFolders = true)
    {
        var unpacking = new Unpacking();
        unpacking.Run(new MemoryStream(archive, writable: false), data, folder, keepFolders);
        return unpacking;
    }

    void Run(Stream archive, DataFolder data, string folder, bool keepFolders)
    {
        try
        {
            var items = Zip.Read(archive).FindAll(item => !item.IsFolder);
            Result = items.Sum(item => (double)item.Size) > mostBytes ? new(FileProblem.Refused, "The archive holds too much") : FileResult.Done;
            foreach (var item in Result ? items : [])
            {
                files.Add(item.Path);
                Result = WriteFile(item, data, folder.TrimEnd('/') + "/" + (keepFolders ? item.Path : item.FileName));
                if (Result) continue;
                FailedFile = item.Path;
                break;
            }
        }
        catch (Exception e)
        {
            Result = new(FileProblem.Other, e.Message);
        }
        isDone = true;
    }

    FileResult WriteFile(ZipItem item, DataFolder data, string path)
    {
        // One bad name must not cost the child the rest of a lesson. The refusal is in the log.
        if (data.FileOf(path) is null) return FileResult.Done;
        if (accepts?.Invoke("/" + item.Path.TrimStart('/')) == false)
        {
            Log.Warning($"\"{item.Path}\" doesn't belong in this archive and is left out");
            return FileResult.Done;
        }
        try
        {
            var content = item.Read();
            var result = data.Write(path, content, toDisk: false);
            if (!result) return result;
            FilesWritten++;
            BytesWritten += content.Length;
            return result;
        }
        catch (InvalidDataException e)
        {
            return new(FileProblem.Other, e.Message);
        }
    }
}
