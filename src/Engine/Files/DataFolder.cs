using System.Text;

namespace Quendrix.Engine;

/// <summary>
/// The folder that holds all that the game stores. Its files are named by storage paths such as
/// "/results/anna/lesson-1.json"; nothing outside can be reached. No operation throws because of the disk: a full or
/// read-only one is a result that the caller can show.
/// </summary>
public sealed partial class DataFolder
{
    /// <summary>Is added to the name of a damaged file.</summary>
    public const string Damaged = ".damaged";

    readonly PatientReader reader = new();
    readonly FolderClaim? claim;

    /// <param name="claim">
    /// Of the folder around it: follows it to another name. When it is gone, nothing is written, and what is read is unknown, not missing.
    /// </param>
    public DataFolder(string root, FolderClaim? claim = null)
    {
        this.claim = claim;
        Root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(root));
        Try("create", "/", place => Directory.CreateDirectory(place));
    }

    /// <summary>The folder's real place, without a separator at the end.</summary>
    public string Root { get; private set; }

    /// <summary>The content of a file, or null when it is missing or can't be read.</summary>
    public byte[]? ReadBytes(string path) => ReadBytes(path, out _);

    /// <param name="isHeld">The file is there and can't be read now: another program uses it, or the disk fails. Nothing may take its place.</param>
    public byte[]? ReadBytes(string path, out bool isHeld) => Read(path, reader.ReadBytes, out isHeld);

    /// <summary>The text of a UTF-8 file (other encodings by their byte order mark), or null.</summary>
    public string? ReadText(string path) => ReadText(path, out _);

    /// <inheritdoc cref="ReadBytes(string, out bool)"/>
    public string? ReadText(string path, out bool isHeld) => Read(path, reader.ReadText, out isHeld);

    public FileResult Write(string path, string text) => Write(path, Encoding.UTF8.GetBytes(text));

    /// <summary>Writes the whole file, with the folders above it. The old content stays until the new one is complete.</summary>
    /// <param name="toDisk">Soon survives a power cut too. Leave it out for what can be fetched again.</param>
    public FileResult Write(string path, ReadOnlySpan<byte> content, bool toDisk = true)
    {
        if (FileOf(path) is not { } file) return Refused(path);
        try
        {
            RefuseWhenGone();
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            // On Windows the file could not be read meanwhile, so it is written to the disk at once.
            var atOnce = toDisk && OperatingSystem.IsWindows();
            WholeFile.Write(file, content, atOnce);
            if (toDisk && !atOnce) WholeFile.SecureSoon(file);
            return FileResult.Done;
        }
        catch (Exception e) when (FileResult.IsExpected(e))
        {
            var failed = Failed("write", path, e);
            // The folder can't be made: the user's own is missing, or a file has its name.
            bool hasFolder = failed.Problem == FileProblem.DiskFull || Directory.Exists(Path.GetDirectoryName(file));
            return hasFolder ? failed : failed with { Problem = FileProblem.ReadOnly };
        }
    }

    /// <summary>Keeps a copy of a file from elsewhere: a download that was too large for the memory. It can be fetched again.</summary>
    public FileResult TakeCopy(string source, string path) => Try("write", path, file =>
    {
        string unfinished = file + WholeFile.Unfinished;
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        try
        {
            File.Delete(unfinished);
            File.Copy(source, unfinished);
            File.Move(unfinished, file, overwrite: true);
        }
        catch
        {
            WholeFile.TryDelete(unfinished);
            throw;
        }
    });

    /// <summary>False only for what the system reports as not found: while a disk fails, its files are still there.</summary>
    public bool Exists(string path) => FileOf(path) is { } file && IsThere(file);

    /// <summary>In place of File.Exists, which also says no when the disk fails.</summary>
    internal static bool IsThere(string file)
    {
        try
        {
            // What isn't found has all attributes, also this one.
            return !new FileInfo(file).Attributes.HasFlag(FileAttributes.Directory);
        }
        catch (Exception e) when (FileResult.IsExpected(e))
        {
            return FileResult.From(e).Problem != FileProblem.Missing;
        }
    }

    /// <summary>Keeps a damaged file under another name, for whoever wants to repair it.</summary>
    /// <returns>False when it stays where it is, as one does that could not be read. Then nothing may take its place.</returns>
    public bool SetAside(string path)
    {
        if (FileOf(path) is not { } file || !IsThere(file)) return true;
        string aside = path + EndingAside(file);
        bool isAside = !reader.IsUnread(file) && Move(path, aside);
        if (isAside) Log.Warning($"\"{path}\" is damaged and is kept as \"{aside}\"");
        return isAside;
    }

    /// <summary>With a number where an earlier one was set aside.</summary>
    internal static string EndingAside(string file)
    {
        string ending = Damaged;
        for (int number = 2; File.Exists(file + ending); number++) ending = Damaged + number;
        return ending;
    }

    public bool FolderExists(string path) => FileOf(path) is { } folder && Directory.Exists(folder);

    /// <summary>Deletes a file, or a folder with all it holds. What isn't there counts as deleted; "/" empties everything.</summary>
    public FileResult Delete(string path) => Try("delete", path, file =>
    {
        if (IsThere(file)) File.Delete(file);
        else if (Directory.Exists(file)) Directory.Delete(file, recursive: true);
        if (file == Root) Directory.CreateDirectory(Root);
    });

    /// <summary>Copies a file, or a folder with all it holds, over what is there.</summary>
    public FileResult Copy(string from, string to)
    {
        if (FileOf(from) is not { } source) return Refused(from);
        if (File.Exists(source)) return CopyFile(from, to);
        if (!Directory.Exists(source)) return new(FileProblem.Missing, $"\"{from}\" is not there");
        var prefix = StoragePathOf(source);
        foreach (var path in List(from))
            if (CopyFile(path, to.TrimEnd('/') + path[prefix.Length..]) is { Problem: not FileProblem.None } failed) return failed;
        return FileResult.Done;
    }

    /// <summary>Gives a file another place, over what is there: at any moment the old or the new one is whole.</summary>
    /// <param name="toDisk">After a power cut, too. Costs some milliseconds.</param>
    public FileResult Move(string from, string to, bool toDisk = false) => FileOf(to) is not { } target ? Refused(to) : Try("move", from, file =>
    {
        if (toDisk)
            using (var handle = File.OpenHandle(file, access: FileAccess.ReadWrite)) RandomAccess.FlushToDisk(handle);
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        File.Move(file, target, overwrite: true);
    });

    /// <summary>The storage paths of all files below a folder whose names fit a pattern such as "flag-*", in a fixed order.</summary>
    public List<string> List(string folder, string pattern = "*", bool deep = true)
    {
        var found = new List<string>();
        foreach (var file in Files(folder, pattern, deep)) found.Add(StoragePathOf(file));
        found.Sort(StringComparer.Ordinal);
        return found;
    }

    /// <summary>The bytes in a file, or in all files below a folder.</summary>
    public long Size(string path)
    {
        if (FileOf(path) is not { } file) return 0;
        if (new FileInfo(file) is { Exists: true } single) return single.Length;
        long size = 0;
        foreach (var inner in Files(path, "*", deep: true))
            if (new FileInfo(inner) is { Exists: true } found) size += found.Length;
        return size;
    }

    /// <summary>In universal time; null when the file is missing.</summary>
    public DateTime? LastWrite(string path) =>
        FileOf(path) is { } file && File.Exists(file) ? File.GetLastWriteTimeUtc(file) : null;

    /// <summary>What is left for us on the disk, or -1 when that is unknown.</summary>
    public long FreeBytes
    {
        get
        {
            try
            {
                return new DriveInfo(Root).AvailableFreeSpace;
            }
            catch (Exception e) when (FileResult.IsExpected(e) || e is ArgumentException)
            {
                return -1;
            }
        }
    }

    T? Read<T>(string path, Func<string, T> read, out bool isHeld) where T : class
    {
        isHeld = false;
        if (FileOf(path) is not { } file) return null;
        isHeld = claim is { IsFolderGone: true };
        if (isHeld || !IsThere(file)) return null;
        bool isLogged = reader.IsUnread(file);
        try
        {
            return read(file);
        }
        catch (Exception e) when (FileResult.IsExpected(e))
        {
            isHeld = IsThere(file);
            if (!isLogged) Failed("read", path, e);
            return null;
        }
    }

    FileResult CopyFile(string from, string to) =>
        ReadBytes(from) is { } content ? Write(to, content) : new(FileProblem.Other, $"Can't read \"{from}\"");

    /// <summary>By their paths, since the facts about a single file that the disk doesn't give out would end the list.</summary>
    List<string> Files(string folder, string pattern, bool deep)
    {
        var found = new List<string>();
        Try("list", folder, place =>
        {
            if (!Directory.Exists(place)) return;
            var options = new EnumerationOptions
            {
                RecurseSubdirectories = deep,
                AttributesToSkip = FileAttributes.ReparsePoint,
                MatchCasing = MatchCasing.CaseSensitive,
                IgnoreInaccessible = true,
            };
            foreach (var file in Directory.EnumerateFiles(place, pattern, options))
                if (!file.EndsWith(WholeFile.Unfinished, StringComparison.Ordinal)) found.Add(file);
        });
        return found;
    }

    FileResult Try(string verb, string path, Action<string> action)
    {
        if (FileOf(path) is not { } file) return Refused(path);
        try
        {
            RefuseWhenGone();
            action(file);
            return FileResult.Done;
        }
        catch (Exception e) when (FileResult.IsExpected(e))
        {
            return Failed(verb, path, e);
        }
    }

    void RefuseWhenGone()
    {
        if (claim is { IsFolderGone: true }) throw new UnauthorizedAccessException("The folder of the game is gone");
    }

    static FileResult Refused(string path) => new(FileProblem.Refused, $"\"{path}\" leads out of the data folder");

    static FileResult Failed(string verb, string path, Exception e)
    {
        Log.Warning($"Can't {verb} \"{path}\": {e.Message}");
        return FileResult.From(e);
    }
}
