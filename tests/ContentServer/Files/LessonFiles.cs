using System.Collections.Concurrent;
using Quendrix.Engine;

namespace Quendrix.Testing;

/// <summary>
/// A folder of packed lessons. A text that is asked for as "name.json.zip" is zipped on the way when only "name.json" is there;
/// a picture or a song that lies in an archive beside it is taken out.
/// </summary>
sealed class LessonFiles(string folder)
{
    readonly DataFolder content = new(folder);
    readonly ConcurrentDictionary<string, byte[]> adapted = new();
    LessonCopies? copies;

    public void Repeat(int lesson, int times)
    {
        copies = new LessonCopies(lesson, times);
        adapted.Clear();
    }

    public byte[]? Find(string path)
    {
        if (Read(path) is { } bytes) return bytes;
        if (path.EndsWith(".json.zip") && Read(path[..^4]) is { } text) return Zip.Pack((Path.GetFileName(path)[..^4], text));
        return path.StartsWith("/lessons/") ? FromArchive(path) : null;
    }

    /// <summary>Content has the date by which the game asks for it: the files here only bear the date of their copying.</summary>
    public DateTime DateOf(ReceivedRequest request)
    {
        foreach (var part in request.Query.TrimStart('?').Split('&'))
            if (part.StartsWith("file_ts=") && long.TryParse(part["file_ts=".Length..], out var seconds) && seconds is > 0 and < 1L << 33)
                return DateTime.UnixEpoch.AddSeconds(seconds);
        return content.LastWrite(request.Path) ?? DateTime.UtcNow;
    }

    byte[]? FromArchive(string path) =>
        content.List(path[..path.LastIndexOf('/')], "*.zip", deep: false).SelectMany(archive => Zip.Read(Read(archive)!))
            .FirstOrDefault(item => "/" + item.Path == path)?.Read();

    byte[]? Read(string path)
    {
        if (copies == null) return content.ReadBytes(path);
        if (adapted.TryGetValue(path, out var known)) return known;
        return content.ReadBytes(copies.OriginalOf(path)) is { } bytes ? adapted[path] = copies.Adapt(path, bytes) : null;
    }
}
