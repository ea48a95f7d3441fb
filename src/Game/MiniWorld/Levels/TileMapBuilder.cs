namespace Quendrix.Brivo2d;

/// <summary>Turns the characters of a level's map into pictures, and into as few colliders as it can.</summary>
sealed class TileMapBuilder(SceneObject owner, LevelFields fields)
{
    /// <param name="Layer">The collider's layer; a tile without one has no collider.</param>
    /// <param name="Box">Where the collider's lower and upper edge lie, in parts of a tile from below.</param>
    /// <param name="IsZone">Water or a ladder: all tiles that touch get one collider around them.</param>
    sealed record Kind(string Picture, int? Layer, Vec2 Box, bool IsZone, float Z);

    const int Variants = 7;

    readonly LevelMap map = fields.Level.Bundle.Map;
    readonly SpriteCollection pictures = fields.Level.Bundle.Pictures;
    readonly Vec2 tileSize = new Vec2(fields.Whole("partitionSizeX", 32), fields.Whole("partitionSizeY", 32)) * MCtrl.unitsPerTarget;
    readonly Dictionary<char, Kind> legend = [];
    readonly Dictionary<float, TileMap> mapsByDepth = [];
    readonly HashSet<(int Column, int Row)> covered = [];

    public void Build()
    {
        if (tileSize.X <= 0 || tileSize.Y <= 0) throw fields.Mistake("The tiles have no size");
        ReadLegend(fields.Group("tiles"));
        fields.Level.Tiles = MapAt(0);
        foreach (var (column, row) in map.Cells)
        {
            if (KindAt(column, row) is not { } kind) continue;
            if (kind.Picture != "") MapAt(kind.Z)[column, row] = PictureAt(kind, column, row);
            if (kind.Layer is not null && !covered.Contains((column, row)))
                AddCollider(kind, kind.IsZone ? CoverZone(kind, column, row) : CoverBlock(kind, column, row));
        }
    }

    void ReadLegend(LevelFields tiles)
    {
        foreach (var name in tiles.Names)
        {
            if (name is not [var character]) throw fields.Mistake($"The tile \"{name}\" should be one character");
            var f = tiles.Group(name);
            legend[character] = new(f.Picture("picture"), f.Has("layer") ? f.Layer("layer", 0) : null,
                f.Vector("box", new(0, 1)), f.Flag("zone"), f.Number("z"));
            fields.Level.Knows(character);
        }
    }

    /// <summary>Behind a mark goes on what is left of it, if one can be inside that: water, or the back of a cave.</summary>
    Kind? KindAt(int column, int row)
    {
        if (map[column, row] == ' ') return null;
        if (legend.TryGetValue(map[column, row], out var kind)) return kind;
        return legend.GetValueOrDefault(map[column - 1, row]) is { Layer: null } or { IsZone: true } ? legend[map[column - 1, row]] : null;
    }

    TileMap MapAt(float z)
    {
        if (mapsByDepth.TryGetValue(z, out var tiles)) return tiles;
        tiles = mapsByDepth[z] = (z == 0 ? owner : new SceneObject("Tiles", owner) { LocalPosition = new(0, 0, z) }).Add<TileMap>();
        tiles.TileSize = tileSize;
        tiles.Resize(map.Width, map.Height);
        return tiles;
    }

    /// <summary>"earth_top_left" where the earth ends above and to the left, and so on; "earth_2" to "earth_7" here and there.</summary>
    Picture? PictureAt(Kind kind, int column, int row)
    {
        string top = Edge(0, 1, "_top"), side = Edge(-1, 0, "_left") is not "" and var left ? left : Edge(1, 0, "_right");
        string variant = $"_{(uint)(column * 73856093 ^ row * 19349663) % 1009 % Variants + 1}";
        string[] endings = [top + side + variant, top + side, top, Edge(0, -1, "_bottom"), variant];
        return endings.Where(ending => ending != "" && (ending != variant || top == "")).Select(ending => pictures.Find(kind.Picture + ending))
            .FirstOrDefault(picture => picture is not null) ?? pictures.Find(kind.Picture);

        string Edge(int right, int up, string name) => KindAt(column + right, row + up) == kind ? "" : name;
    }

    /// <summary>Takes a block of tiles that is as high as possible, then as wide as that height allows.</summary>
    (int Left, int Bottom, int Right, int Top) CoverBlock(Kind kind, int left, int bottom)
    {
        int right = left, top = bottom;
        while (IsFree(kind, left, top + 1)) top++;
        while (Column(right + 1).All(cell => IsFree(kind, cell.Column, cell.Row))) right++;
        covered.UnionWith(Enumerable.Range(left, right - left + 1).SelectMany(Column));
        return (left, bottom, right, top);

        IEnumerable<(int Column, int Row)> Column(int column) => Enumerable.Range(bottom, top - bottom + 1).Select(row => (column, row));
    }

    (int Left, int Bottom, int Right, int Top) CoverZone(Kind kind, int column, int row)
    {
        var zone = new List<(int X, int Y)> { (column, row) };
        covered.Add(zone[0]);
        for (int i = 0; i < zone.Count; i++)
        {
            var (x, y) = zone[i];
            foreach (var next in new (int X, int Y)[] { (x - 1, y), (x + 1, y), (x, y - 1), (x, y + 1) })
                if (IsFree(kind, next.X, next.Y) && covered.Add(next)) zone.Add(next);
        }
        return (zone.Min(cell => cell.X), zone.Min(cell => cell.Y), zone.Max(cell => cell.X), zone.Max(cell => cell.Y));
    }

    bool IsFree(Kind kind, int column, int row) =>
        column >= 0 && row >= 0 && column < map.Width && row < map.Height && KindAt(column, row) == kind && !covered.Contains((column, row));

    void AddCollider(Kind kind, (int Left, int Bottom, int Right, int Top) cells)
    {
        var area = Rect.FromEdges(
            (cells.Left - 0.5f) * tileSize.X, (cells.Bottom - 0.5f + kind.Box.X) * tileSize.Y,
            (cells.Right + 0.5f) * tileSize.X, (cells.Top - 0.5f + kind.Box.Y) * tileSize.Y);
        var block = new SceneObject(kind.Picture == "" ? "block" : kind.Picture, owner) { Layer = kind.Layer!.Value };
        // At the depth of the player, wherever the pictures are.
        block.Position = owner.ToWorld(area.Center).WithZ(0);
        block.Add(new BoxCollider { Size = new(area.Width, area.Height, LevelComponents.ColliderDepth), IsTrigger = kind.IsZone });
    }
}
