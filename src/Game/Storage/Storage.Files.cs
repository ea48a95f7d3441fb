using System.Text;

namespace Quendrix;

/// <summary>
/// Plain files. Nothing here throws because of the disk: readers give null, and writers tell what went wrong, with the
/// old file still in its place.
/// </summary>
public static partial class Storage
{
    const string Marker = "/magic.mxt", OldMarker = "/magic.txt";

    public static bool FileExists(string path) =>
        !string.IsNullOrEmpty(path) && (IsTexturePath(path) ? IsTextureAvailable(path) : Installation.Data.Exists(Local(path)));

    public static bool DirectoryExists(string path) => Installation.Data.FolderExists(Local(path));

    public static string? ReadString(string path) => Installation.Data.ReadText(Local(path));
    public static byte[]? ReadBytes(string path) => Installation.Data.ReadBytes(Local(path));

    /// <param name="isHeld">The file is there and can't be read now: another program uses it, or the disk fails.</param>
    public static string? ReadString(string path, out bool isHeld) => Installation.Data.ReadText(Local(path), out isHeld);

    /// <inheritdoc cref="ReadString(string, out bool)"/>
    public static byte[]? ReadBytes(string path, out bool isHeld) => Installation.Data.ReadBytes(Local(path), out isHeld);

    /// <summary>The name in the path ends before a time stamp.</summary>
    public static FileResult WriteString(string path, string s) => WriteBytes(RemoveQueryString(path), Encoding.UTF8.GetBytes(s));

    /// <summary>On a full disk, downloads that are not complete give way.</summary>
    public static FileResult WriteBytes(string path, byte[] bytes)
    {
        var result = Installation.Data.Write(Local(path), bytes);
        return result.Problem == FileProblem.DiskFull && LessonUpdate.MakeRoom() ? Installation.Data.Write(Local(path), bytes) : result;
    }

    /// <summary>For what can be fetched again: it is written in a fraction of the time, and a power cut may cost it.</summary>
    public static FileResult WriteFetched(string path, byte[] bytes) => Installation.Data.Write(Local(path), bytes, toDisk: false);

    public static FileResult DeleteFile(string path) =>
        Installation.Data.Exists(Local(path)) ? Installation.Data.Delete(Local(path)) : FileResult.Done;

    /// <summary>For what parents save or share: takes places outside the data folder. Gives an empty text, or what went wrong.</summary>
    public static string FileCopy(string sourFilePath, string destFilePath)
    {
        var folder = Path.GetDirectoryName(destFilePath);
        var problem = File.Exists(sourFilePath) ? "" : "not exist source file " + sourFilePath;
        if (!Directory.Exists(folder)) problem += "  not exist dest dir " + folder;
        if (problem != "") return problem;
        try
        {
            File.Copy(sourFilePath, destFilePath, overwrite: true);
            return "";
        }
        catch (Exception e) when (FileResult.IsExpected(e))
        {
            return e.Message;
        }
    }

    /// <summary>In local time; the zero date for a missing file.</summary>
    public static DateTime GetFileLastWriteTime(string path) => Installation.Data.LastWrite(Local(path))?.ToLocalTime() ?? default;

    public static long GetDirectorySize(string path) => DirectoryExists(path) ? Installation.Data.Size(Local(path)) : 0;

    /// <summary>The storage paths of the files directly in a folder.</summary>
    public static List<string> GetFileList(string path) => Installation.Data.List(Local(path), deep: false);

    /// <summary>Their names only.</summary>
    public static string[] GetDirectoryFiles(string path) => [.. GetFileList(path).Select(file => Path.GetFileName(file))];

    public static List<string> GetFlagFileNamesList() =>
        [.. (from folder in FlagFolders from file in Installation.Data.List(folder, "flag-*", deep: false) select Path.GetFileName(file)).Distinct()];

    /// <summary>Deletes every file below a folder; those that can't be deleted don't save the others.</summary>
    public static void Clear(string path = "/")
    {
        Dbg.Log($"Deleting the files in \"{path}\".");
        foreach (var file in Installation.Data.List(Local(path))) Installation.Data.Delete(file);
    }

    /// <summary>In bytes; -1 when it is unknown.</summary>
    public static long FreeSpace => Installation.Data.FreeBytes;
    public const long NO_INFORMATION_AVAILABLE = -1;

    /// <summary>False after the system wiped the data folder.</summary>
    public static bool CheckSandboxExist() => FileExists(Marker);

    public static void SaveMagicFileToSandbox()
    {
        if (!FileExists(Marker)) WriteString(Marker, "test\n");
        DeleteFile(OldMarker);
    }

    /// <summary>All results of the child in one archive, to be sent.</summary>
    public static bool ZipCurUserResultsToFile()
    {
        var folder = "/results/" + Segment(User.GetIdentifier());
        if (!DirectoryExists(folder)) return false;
        try
        {
            return WriteBytes(folder + ".zip", Zip.Pack(Installation.Data, folder, "*.json"));
        }
        catch (IOException e)
        {
            Dbg.LogWarning("Can't pack the results: " + e.Message);
            return false;
        }
    }
}
