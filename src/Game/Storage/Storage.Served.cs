using System.Text.RegularExpressions;

namespace Quendrix;

/// <summary>
/// Files whose path a server names, in a catalogue, a lesson or an address. They may only take the places of the server's own
/// files: never that of a result, of a list of the game or of anything else that the child would miss.
/// </summary>
public static partial class Storage
{
    static readonly string[] servedFolders = ["/api/", "/lessons/", "/media/", "/minigame/", "/tracking-codes/"];

    /// <summary>What the game itself keeps in those folders.</summary>
    static readonly string[] ownFiles = [LessonUpdate.Plans, StickersListPath, PlayCounts.CountsFile, Lesson.SizesFile];

    /// <summary>True for a place that a server may fill, replace and empty.</summary>
    public static bool IsServed(string path)
    {
        string place = Local("/" + path);
        // On Windows case doesn't count, nor do dots and blanks at the end of a name.
        string known = string.Join('/', place.Split('/').Select(name => name.TrimEnd('.', ' ')));
        return servedFolders.Any(folder => place.StartsWith(folder, StringComparison.Ordinal)) && !ShortName().IsMatch(place)
            && !ownFiles.Any(own => known.StartsWith(own, StringComparison.OrdinalIgnoreCase));
    }

    /// <summary>On Windows "STICKE~1.BYT" is a second name of a file that begins so.</summary>
    [GeneratedRegex("~[0-9]")]
    private static partial Regex ShortName();

    /// <summary>Keeps what came from a server under the path that the server gave it.</summary>
    public static FileResult WriteServed(string path, byte[] bytes) => Served(path, () => WriteFetched(path, bytes));

    /// <param name="file">A download that was too large for the memory, anywhere on the disk.</param>
    public static FileResult TakeServed(string path, string file) => Served(path, () => Installation.Data.TakeCopy(file, Local(path)));

    static FileResult Served(string path, Func<FileResult> store)
    {
        if (IsServed(path)) return store();
        Dbg.LogWarning($"\"{path}\" is no place for a file of the server: it is not stored");
        return new(FileProblem.Refused, "It is no place for a file of the server");
    }
}
