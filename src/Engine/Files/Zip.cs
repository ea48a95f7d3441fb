using System.IO.Compression;
using System.Text;

namespace Quendrix.Engine;

/// <summary>Archives of files.</summary>
public static class Zip
{
    /// <summary>A parsed text takes many times its size in memory.</summary>
    public const long LargestText = 8 << 20;

    static readonly DateTimeOffset oldestTime = new(1980, 1, 1, 0, 0, 0, TimeSpan.Zero);

    /// <summary>
    /// The files and folders of an archive in its own order. Throws <see cref="InvalidDataException"/> when it is none.
    /// </summary>
    public static List<ZipItem> Read(byte[] archive) => Read(new MemoryStream(archive, writable: false));

    /// <param name="archive">The files are read from it when they are asked for.</param>
    public static List<ZipItem> Read(Stream archive)
    {
        var directory = new DirectoryReader(archive);
        // Never disposed: the stream is the caller's.
        var zip = new ZipArchive(directory, ZipArchiveMode.Read, leaveOpen: true, Encoding.UTF8);
        List<ZipItem> items = [.. zip.Entries.Select(entry => new ZipItem(entry))];
        directory.IsOver = true;
        return items;
    }

    /// <summary>The text of the first file, as servers zip single texts; null when there is none or it is damaged or too large.</summary>
    public static string? ReadText(byte[] archive)
    {
        try
        {
            if (Read(archive).FirstOrDefault() is not { IsFolder: false } item) return null;
            if (item.Size > LargestText) throw new InvalidDataException($"\"{item.Path}\" is too large");
            using var reader = new StreamReader(new MemoryStream(item.Read()));
            return reader.ReadToEnd();
        }
        catch (InvalidDataException e)
        {
            Log.Warning("Can't read a zipped text: " + e.Message);
            return null;
        }
    }

    /// <summary>An archive of the files below a folder, named by their path in it.</summary>
    public static byte[] Pack(DataFolder data, string folder, string pattern = "*")
    {
        var start = folder.Trim('/').Length + 1;
        return Pack(data.List(folder, pattern).Select(path =>
            (path[start..].TrimStart('/'), data.ReadBytes(path) ?? throw new IOException($"Can't read \"{path}\""))));
    }

    /// <summary>The same files always give the same archive.</summary>
    public static byte[] Pack(params IEnumerable<(string Path, byte[] Content)> files)
    {
        var archive = new MemoryStream();
        using (var zip = new ZipArchive(archive, ZipArchiveMode.Create, leaveOpen: true))
            foreach (var (path, content) in files)
            {
                var entry = zip.CreateEntry(path);
                entry.LastWriteTime = oldestTime;
                using var stream = entry.Open();
                stream.Write(content);
            }
        return archive.ToArray();
    }
}
