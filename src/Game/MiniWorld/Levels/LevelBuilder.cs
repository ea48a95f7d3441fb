namespace Quendrix.Brivo2d;

/// <summary>Makes the dormant object tree of a level from its bundle. docs/levels.md describes the format.</summary>
sealed class LevelBuilder
{
    const int MostObjects = 5000, MostDepth = 12;

    readonly List<Action<SceneObject>> whenAllStands = [];
    readonly HashSet<char> known = [' '];
    readonly List<(char Mark, LevelFields Fields)> missing = [];
    int objectCount;

    LevelBuilder(LevelBundle bundle) => Bundle = bundle;

    public LevelBundle Bundle { get; }

    /// <summary>Marks of the map are placed by it.</summary>
    public TileMap? Tiles { get; set; }

    /// <summary>Throws a <see cref="LevelException"/> for a level that couldn't be played.</summary>
    public static SceneObject Build(LevelBundle bundle, string name) => Templates.Build(() => new LevelBuilder(bundle).Build(name));

    SceneObject Build(string name)
    {
        var root = new SceneObject(name);
        foreach (var entry in Bundle.Objects["objects"].Items) AddObjects(entry, root, 1);
        if (missing is [var first, ..])
            throw first.Fields.Mistake("The map has no " + string.Join(", ", missing.Select(place => $"\"{place.Mark}\"").Distinct()));
        foreach (var finish in whenAllStands) finish(root);
        foreach (var (column, row) in Bundle.Map.Cells)
            if (!known.Contains(Bundle.Map[column, row]))
                throw new LevelException($"\"{Bundle.Map[column, row]}\" in line {Bundle.Map.Height - row} of the map is neither a tile nor a mark");
        LevelCheck.Run(root);
        return root;
    }

    /// <summary>For references to objects that may come later in the file.</summary>
    public void WhenAllStands(Action<SceneObject> finish) => whenAllStands.Add(finish);

    public void Knows(char character) => known.Add(character);

    /// <summary>One object, or one for each place of its mark: then they are numbered from the left.</summary>
    void AddObjects(Json entry, SceneObject parent, int depth)
    {
        var fields = new LevelFields(WithKind(entry, entry, depth), entry, this);
        var places = fields.Has("mark") ? PlacesOf(fields) : [Vec3.Zero];
        if (places.Count == 0) return;
        foreach (var (i, place) in places.Index())
        {
            if (++objectCount > MostObjects || depth > MostDepth) throw fields.Mistake("There are too many objects");
            var o = new SceneObject(fields.Text("name") + (places.Count > 1 ? $"_{i + 1}" : ""), parent)
            {
                LocalPosition = place + fields.Vector("at"),
                LocalScale = Vec3.One * fields.Number("scale", 1),
                Tag = fields.Text("tag", "Untagged"),
                Layer = fields.Layer("layer", parent.Layer),
                Active = fields.Flag("active", true),
            };
            foreach (var name in fields.Names)
                if (LevelComponents.All.TryGetValue(name, out var add)) add(o, fields.Group(name));
            foreach (var child in fields["children"].Items) AddObjects(child, o, depth + 1);
        }
        _ = fields["like"];
        fields.CheckAllRead();
    }

    /// <summary>The middle of the lower edge of each tile that holds the mark.</summary>
    List<Vec3> PlacesOf(LevelFields fields)
    {
        if (fields.Text("mark") is not [var mark]) throw fields.Mistake("A mark is one character");
        if (Tiles is not { } tiles) throw fields.Mistake("The tile map must come before the first mark");
        Knows(mark);
        List<Vec3> places = [.. Bundle.Map.Cells.Where(cell => Bundle.Map[cell.Column, cell.Row] == mark)
            .Select(cell => tiles.Object.ToWorld(new(cell.Column * tiles.TileSize.X, (cell.Row - 0.5f) * tiles.TileSize.Y)).WithZ(0))];
        if (places.Count == 0) missing.Add((mark, fields));
        return places;
    }

    /// <summary>The entry's own values over those of the kind that it is like.</summary>
    Json WithKind(Json entry, Json place, int depth)
    {
        if (!entry.Has("like")) return entry;
        var kind = Bundle.Objects["kinds"][entry["like"].AsText()];
        if (!kind.IsObject || depth > MostDepth) throw new LevelException($"There is no kind \"{entry["like"].AsText()}\"", place);
        return Merge(WithKind(kind, place, depth + 1), entry);
    }

    static Json Merge(Json below, Json above)
    {
        if (!below.IsObject || !above.IsObject) return above;
        var merged = below.Clone();
        foreach (var (name, value) in above.Members) merged[name] = Merge(below[name], value);
        return merged;
    }
}
