namespace Quendrix;

/// <summary>The outline of a jigsaw piece. Each side is 1 for a tab, -1 for a notch and 0 for a straight edge.</summary>
public readonly record struct PuzzleOutline(int Top, int Right, int Bottom, int Left)
{
    const int CurveSteps = 8;

    /// <summary>Half of a tab as two cubic curves from its foot to its tip: x along the edge, y outwards, in tab heights.</summary>
    static readonly Vec2[] halfTab =
        [new(-0.62f, 0), new(-0.25f, 0), new(-0.2f, 0.14f), new(-0.38f, 0.38f), new(-0.6f, 0.7f), new(-0.38f, 1), new(0, 1)];

    /// <summary>How far a tab sticks out of a cell of this size.</summary>
    public static float TabHeight(Vec2 cell) => 0.22f * Math.Min(cell.X, cell.Y);

    /// <summary>The corners, clockwise around the cell's middle. A tab fills its neighbour's notch exactly.</summary>
    public Vec2[] Points(Vec2 cell)
    {
        float x = cell.X / 2, y = cell.Y / 2, tab = TabHeight(cell);
        return
        [
            .. Side(new(-x, y), new(x, y), Top, tab), .. Side(new(x, y), new(x, -y), Right, tab),
            .. Side(new(x, -y), new(-x, -y), Bottom, tab), .. Side(new(-x, -y), new(-x, y), Left, tab),
        ];
    }

    /// <param name="pictureFrame">Where the whole picture lies, measured from the cell's middle; on the cell when null.</param>
    public Mesh ToMesh(Vec2 cell, Rect? pictureFrame = null) => Mesh.Polygon(Points(cell), pictureFrame ?? Rect.FromCenter(Vec2.Zero, cell));

    /// <summary>Draws the outline as a closed line just in front of the piece.</summary>
    public Line AddContour(SceneObject piece, Vec2 cell, float width, Color color)
    {
        var points = Points(cell);
        var line = Line.Create("contour", piece, [.. points, points[0]], width, color);
        line.Object.LocalPosition = new(0, 0, -0.05f);
        return line;
    }

    static IEnumerable<Vec2> Side(Vec2 from, Vec2 to, int shape, float tab)
    {
        if (shape == 0) return [from];
        Vec2 middle = (from + to) / 2, along = (to - from).Normalized, outwards = new Vec2(-along.Y, along.X) * shape;
        Vec2[] half = [.. Curve(halfTab[..4]), .. Curve(halfTab[3..])];
        Vec2[] whole = [.. half, halfTab[^1], .. Enumerable.Reverse(half).Select(point => point.WithX(-point.X))];
        return whole.Select(point => middle + (along * point.X + outwards * point.Y) * tab).Prepend(from);
    }

    static IEnumerable<Vec2> Curve(Vec2[] p) =>
        from step in Enumerable.Range(0, CurveSteps)
        let t = (float)step / CurveSteps
        let u = 1 - t
        select u * u * u * p[0] + 3 * u * u * t * p[1] + 3 * u * t * t * p[2] + t * t * t * p[3];
}
