namespace Quendrix.Engine;

/// <summary>Pictures by name: a folder of the assets, or made while the game runs from pictures that were loaded.</summary>
public sealed class SpriteCollection(string name = "")
{
    static readonly Dictionary<string, SpriteCollection> loaded = new(StringComparer.OrdinalIgnoreCase);

    readonly Dictionary<string, Picture?> pictures = new(StringComparer.OrdinalIgnoreCase);
    readonly List<string> names = [];
    string? folder;

    public string Name { get; } = name;

    /// <summary>In order: by name from a folder, else as they were added.</summary>
    public IReadOnlyList<string> Names => names;

    /// <summary>
    /// All pictures of a folder, one collection for all who ask for it. They are read in the background;
    /// what is shown before its turn is read at once.
    /// Null and one log line when there are none.
    /// </summary>
    public static SpriteCollection? Load(string path)
    {
        path = AssetPath.Normalize(path);
        if (loaded.TryGetValue(path, out var known)) return known;
        var collection = new SpriteCollection(path) { folder = path };
        foreach (var name in Assets.NamesIn(path, AssetKind.Picture)) collection.Put(name, null);
        if (collection.names.Count == 0)
        {
            Log.Warning($"There is no sprite collection \"{path}\"");
            return null;
        }
        Assets.ReadAhead(collection.names.Select(name => $"{path}/{name}"));
        return loaded[path] = collection;
    }

    public bool Has(string name) => pictures.ContainsKey(name);

    /// <summary>Takes the place of an older one of that name.</summary>
    public void Add(string name, Picture picture) => Put(name, picture);

    public Picture? Find(string name)
    {
        if (!pictures.TryGetValue(name, out var picture)) return null;
        return picture ?? (pictures[name] = Assets.Picture($"{folder}/{name}"));
    }

    /// <summary>Frees all pictures: for collections that were made for one screen.</summary>
    public void Free()
    {
        foreach (var picture in pictures.Values) picture?.Free();
        pictures.Clear();
        names.Clear();
    }

    void Put(string name, Picture? picture)
    {
        if (!pictures.ContainsKey(name)) names.Add(name);
        pictures[name] = picture;
    }
}
