namespace Quendrix.Engine;

/// <summary>Pictures by name: a folder of files, or made while the game runs from pictures that were loaded.</summary>
public sealed class SpriteCollection(string name = "")
{
    readonly Dictionary<string, Func<Picture>?> loaders = new(StringComparer.OrdinalIgnoreCase);
    readonly Dictionary<string, Picture> pictures = new(StringComparer.OrdinalIgnoreCase);
    readonly List<string> names = [];

    public string Name { get; } = name;

    /// <summary>In order: by name from a folder, else as they were added.</summary>
    public IReadOnlyList<string> Names => names;

    /// <summary>Every SVG, PNG and JPEG file of a folder; each is read when it is first asked for.</summary>
    public static SpriteCollection FromFolder(string folder)
    {
        var collection = new SpriteCollection(Path.GetFileName(folder));
        foreach (var file in Directory.EnumerateFiles(folder).Order(StringComparer.OrdinalIgnoreCase))
            if (Path.GetExtension(file).ToLowerInvariant() is ".svg" or ".png" or ".jpg" or ".jpeg")
                collection.Add(Path.GetFileNameWithoutExtension(file), () => Read(file));
        return collection;
    }

    public bool Has(string name) => loaders.ContainsKey(name);

    public void Add(string name, Picture picture)
    {
        Add(name, (Func<Picture>?)null);
        pictures[name] = picture;
    }

    public Picture? Find(string name)
    {
        if (pictures.TryGetValue(name, out var known)) return known;
        if (!loaders.TryGetValue(name, out var load)) return null;
        return pictures[name] = load!();
    }

    /// <summary>Frees all pictures: for collections that were made for one screen.</summary>
    public void Free()
    {
        foreach (var picture in pictures.Values) picture.Free();
        pictures.Clear();
        loaders.Clear();
        names.Clear();
    }

    void Add(string name, Func<Picture>? load)
    {
        if (!loaders.ContainsKey(name)) names.Add(name);
        loaders[name] = load;
    }

    internal static Picture Read(string file)
    {
        var name = Path.GetFileNameWithoutExtension(file);
        try
        {
            var bytes = File.ReadAllBytes(file);
            return file.EndsWith(".svg", StringComparison.OrdinalIgnoreCase) ? VectorPicture.Decode(bytes, name) : Texture.Decode(bytes, name);
        }
        catch (IOException e)
        {
            Log.Error($"The picture \"{name}\" can't be read: {e.Message}");
            return Texture.Failed(name);
        }
    }
}
