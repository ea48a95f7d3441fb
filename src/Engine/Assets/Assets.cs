using System.Collections.Concurrent;
using System.Threading;

namespace Quendrix.Engine;

/// <summary>
/// The files that ship with the program, found by path without ending, whatever the case: "Preloaded/app_texts.any".
/// What is missing gives nothing and one line in the log.
/// </summary>
public static class Assets
{
    static readonly Dictionary<AssetKind, string[]> endings = new()
    {
        [AssetKind.Text] = [".json", ".txt", ".csv", ".tsv", ".atlas", ".xml", ".html"],
        [AssetKind.Picture] = [".svg", ".png", ".jpg", ".jpeg", ".webp"],
        [AssetKind.Sound] = [".ogg", ".mp3"],
    };

    static readonly Lock access = new();
    static readonly List<string> folders = [Path.Combine(AppContext.BaseDirectory, "assets")];
    static readonly HashSet<string> reported = [];
    static readonly ConcurrentDictionary<string, Lazy<Picture>> pictures = [];
    static readonly ConcurrentDictionary<string, AudioClip> sounds = [];
    static Dictionary<string, List<string>>? files;

    /// <summary>Adds the files below a folder to those beside the program; where names are equal, the last added wins.</summary>
    public static void AddFolder(string folder) => Change(() => folders.Add(folder));

    public static void RemoveFolder(string folder) => Change(() => folders.Remove(folder));

    public static bool Exists(string path, AssetKind kind = AssetKind.Any) => Find(path, kind) != null;

    /// <summary>The whole content as text; null when it is missing.</summary>
    public static string? Text(string path) => Read(path, AssetKind.Text, File.ReadAllText);

    public static byte[]? Bytes(string path, AssetKind kind = AssetKind.Any) => Read(path, kind, File.ReadAllBytes);

    /// <summary>One picture for all who ask for it; null when it is missing.</summary>
    public static Picture? Picture(string path)
    {
        if (FileOf(path, AssetKind.Picture) is not { } file) return null;
        var known = Reading(file);
        if (known.Value) return known.Value;
        // The known picture was freed.
        pictures.TryRemove(new(file, known));
        return Reading(file).Value;
    }

    /// <summary>One clip for all who ask for it; null when it is missing.</summary>
    public static AudioClip? Sound(string path) =>
        FileOf(path, AssetKind.Sound) is { } file ? sounds.GetOrAdd(file, AudioClip.FromFile) : null;

    /// <summary>Reads pictures while the game goes on: the first drawing of a program alone takes a good part of a second.</summary>
    public static void ReadAhead(IEnumerable<string> paths)
    {
        string[] files = [.. paths.Select(path => FileOf(path, AssetKind.Picture)).OfType<string>()];
        System.Threading.Tasks.Task.Run(() =>
        {
            foreach (var file in files) Reading(file).Value.Prepare();
        });
    }

    /// <summary>Frees the pixels of large drawings, such as backgrounds. They are made again when they are next shown.</summary>
    internal static void DropLargeImages(HashSet<Picture?> except)
    {
        foreach (var (_, known) in pictures)
            if (known is { IsValueCreated: true, Value: VectorPicture drawing } && !except.Contains(drawing)) drawing.DropLargeImages();
    }

    static Lazy<Picture> Reading(string file) => pictures.GetOrAdd(file, static f => new(() => Engine.Picture.Read(f)));

    /// <summary>What lies directly in a folder, without endings, in order.</summary>
    public static string[] NamesIn(string folder, AssetKind kind)
    {
        var start = AssetPath.Normalize(folder) + "/";
        lock (access)
            return [.. (files ??= IndexAll())
                .Where(asset => asset.Key.StartsWith(start, StringComparison.OrdinalIgnoreCase) && asset.Key.IndexOf('/', start.Length) < 0)
                .SelectMany(asset => asset.Value).Where(file => IsOf(kind, file)).Select(file => Path.GetFileNameWithoutExtension(file))
                .Distinct(StringComparer.OrdinalIgnoreCase).Order(StringComparer.OrdinalIgnoreCase)];
    }

    /// <summary>The place on the disk; null when it is missing.</summary>
    public static string? FileOf(string path, AssetKind kind = AssetKind.Any)
    {
        var file = Find(path, kind);
        if (file == null)
            lock (access)
                if (reported.Add(kind + path)) Log.Warning($"There is no asset \"{path}\"" + (kind == AssetKind.Any ? "" : $" of the kind {kind}"));
        return file;
    }

    static T? Read<T>(string path, AssetKind kind, Func<string, T> read) where T : class
    {
        if (FileOf(path, kind) is not { } file) return null;
        try
        {
            return read(file);
        }
        catch (Exception e) when (FileResult.IsExpected(e))
        {
            Log.Warning($"Can't read the asset \"{path}\": {e.Message}");
            return null;
        }
    }

    static string? Find(string path, AssetKind kind)
    {
        lock (access)
        {
            files ??= IndexAll();
            if (!files.TryGetValue(AssetPath.Normalize(path), out var found)) return null;
            return found.FindLast(file => IsOf(kind, file));
        }
    }

    static bool IsOf(AssetKind kind, string file) => kind == AssetKind.Any || endings[kind].Contains(Path.GetExtension(file).ToLowerInvariant());

    static void Change(Action change)
    {
        lock (access)
        {
            change();
            files = null;
            reported.Clear();
        }
    }

    static Dictionary<string, List<string>> IndexAll()
    {
        var index = new Dictionary<string, List<string>>(StringComparer.OrdinalIgnoreCase);
        foreach (var folder in folders)
            if (Directory.Exists(folder)) Index(index, folder);
        return index;
    }

    // By the whole name too: what stands behind the last dot need not be an ending.
    static void Index(Dictionary<string, List<string>> index, string folder)
    {
        foreach (var file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            var path = AssetPath.Normalize(Path.GetRelativePath(folder, file));
            Add(path, file);
            if (Path.HasExtension(path)) Add(path[..^Path.GetExtension(path).Length], file);
        }

        void Add(string path, string file)
        {
            if (!index.TryGetValue(path, out var all)) index[path] = all = [];
            all.Add(file);
        }
    }
}
