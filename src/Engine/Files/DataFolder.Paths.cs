using System.Collections.Concurrent;

namespace Quendrix.Engine;

public sealed partial class DataFolder
{
    const int MostLinks = 16;

    // Folders with no link on the way to them: a lesson's files are looked for by the hundred. We never make links, so
    // what was found once stays true.
    readonly ConcurrentDictionary<string, bool> realFolders = new();

    /// <summary>
    /// The file or folder that a storage path means, or null with a warning when it would lie outside. Everything that
    /// came from a server, a user or an archive goes through here before it touches the disk.
    /// </summary>
    public string? FileOf(string path)
    {
        if (claim is not null) Root = Path.Join(claim.Folder, Path.GetFileName(Root));
        var file = Resolve(path);
        if (file == null) Log.Warning($"Refused the path \"{path}\": it leads out of the data folder");
        return file;
    }

    string? Resolve(string path)
    {
        var inner = path.AsSpan();
        if (inner.StartsWith('/')) inner = inner[1..];
        if (inner.EndsWith('/')) inner = inner[..^1];
        if (inner.IsEmpty) return path.Length <= 1 ? Root : null;

        foreach (var range in inner.Split('/'))
            if (!IsSafeName(inner[range])) return null;
        return WithoutLinksOut(Path.Join(Root, inner), MostLinks);
    }

    // Dots and blanks at the end don't count on Windows, so that ".. " is the parent too. Backslashes and drive letters
    // are refused everywhere: a data folder can be carried from one system to another.
    static bool IsSafeName(ReadOnlySpan<char> name) =>
        !name.TrimEnd(" .").IsEmpty && name.IndexOfAny('\0', '\\') < 0 && !(name.Length == 2 && name[1] == ':')
        && (!OperatingSystem.IsWindows() || name.IndexOfAny(Path.GetInvalidFileNameChars()) < 0);

    // Follows the links on the way and gives the real place, if that lies below the root.
    string? WithoutLinksOut(string file, int linksLeft)
    {
        if (!IsBelowRoot(file)) return null;
        var folder = Path.GetDirectoryName(file)!;
        var isKnown = realFolders.ContainsKey(folder);
        for (var end = isKnown ? folder.Length : Root.Length; end < file.Length;)
        {
            var next = file.IndexOf(Path.DirectorySeparatorChar, end + 1);
            end = next < 0 ? file.Length : next;
            var part = file[..end];
            if (LinkTarget(part) is not { } target) continue;
            if (linksLeft == 0) return null;
            var real = Path.GetFullPath(target, Path.GetDirectoryName(part)!);
            return WithoutLinksOut(Path.Join(real, file.AsSpan(end)), linksLeft - 1);
        }
        if (!isKnown && Directory.Exists(folder)) realFolders[folder] = true;
        return file;
    }

    bool IsBelowRoot(string file) =>
        file.Length > Root.Length && file.StartsWith(Root, StringComparison.Ordinal) && file[Root.Length] == Path.DirectorySeparatorChar;

    static string? LinkTarget(string file)
    {
        try
        {
            return new FileInfo(file).LinkTarget;
        }
        catch (Exception e) when (FileResult.IsExpected(e))
        {
            return null;
        }
    }

    string StoragePathOf(string file) => file[Root.Length..].Replace(Path.DirectorySeparatorChar, '/');
}
