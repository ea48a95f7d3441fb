namespace Quendrix;

/// <summary>How many columns and rows suit a number of things in an area, and the names of places in it.</summary>
public static partial class TaskUtils
{
    /// <summary>The least ratio of the last line's length to its empty cells.</summary>
    const float FilledRow = 1.5f, FilledColumn = 1.3f;

    /// <param name="objSizeOnlyForRatio">Only its shape counts.</param>
    /// <param name="forLastColumnFill">The last line that should be full is a column.</param>
    /// <param name="forceMinRemainder">Prefers a grid without empty cells to one of the best shape.</param>
    public static (int Columns, int Rows) GetOptimalColRowCount(Vec2 areaSize, Vec2 objSizeOnlyForRatio, int objCount,
        bool forLastColumnFill = false, bool forceMinRemainder = false)
    {
        if (objCount < 1) return (1, 1);
        float fitX = areaSize.X / objSizeOnlyForRatio.X, fitY = areaSize.Y / objSizeOnlyForRatio.Y;
        float ratio = fitX / fitY;
        if (!(ratio > 0 && float.IsFinite(ratio))) ratio = 1;
        float rows = MathF.Sqrt(objCount / ratio);
        var estimate = (Columns: Math.Max(1, (int)MathF.Round(ratio * rows)), Rows: Math.Max(1, (int)MathF.Round(rows)));
        var grid = forceMinRemainder ? WithoutGaps(estimate, objCount, ratio) : WellFilled(estimate, objCount, ratio, forLastColumnFill);

        // A single line needs no empty cells.
        if (grid.Columns * grid.Rows <= objCount) return grid;
        return grid.Rows == 1 ? (objCount, 1) : grid.Columns == 1 ? (1, objCount) : grid;
    }

    public static (int Columns, int Rows) GetSimpleOptColRowCount(Vec2 areaSize, int objCount)
    {
        float columns = MathF.Sqrt(objCount) / (areaSize.Y / areaSize.X);
        return (AtMostAll(columns), AtMostAll(objCount / columns));

        int AtMostAll(float lines) => Math.Clamp((int)MathF.Ceiling(lines), 1, Math.Max(1, objCount));
    }

    static (int Columns, int Rows) WithoutGaps((int Columns, int Rows) grid, int count, float ratio)
    {
        var (columns, rows) = grid;
        if (columns * rows == count) return grid;
        int fewerColumns = Math.Max(columns - 1, 1), fewerRows = Math.Max(rows - 1, 1);
        (int Columns, int Rows)[] others =
        [
            (columns + 1, fewerRows), (fewerColumns, rows + 1), (fewerColumns, rows), (columns, fewerRows), (columns + 1, rows), (columns, rows + 1),
        ];
        // In whole numbers, so that of two shapes that are equally far off the wide one wins.
        var exact = others.Where(other => other.Columns * other.Rows == count)
            .OrderBy(other => Math.Abs(ratio - other.Columns / other.Rows)).ToArray();
        if (exact.Length > 0) return exact[0];
        foreach (var other in others[1..4])
        {
            if (columns * rows >= count) break;
            if (ratio * other.Columns / other.Rows > ratio) rows++;
            else columns++;
        }
        return (columns, rows);
    }

    static (int Columns, int Rows) WellFilled((int Columns, int Rows) grid, int count, float ratio, bool byColumns)
    {
        var (columns, rows) = grid;
        int empty = columns * rows - count;
        if (empty == columns) rows--;
        if (empty == rows) columns--;
        for (int i = 0; i < 3 && columns * rows < count; i++)
        {
            if ((float)columns / rows <= ratio || columns * rows - count >= -2 || columns < 5) columns++;
            else rows++;
        }
        empty = columns * rows - count;
        if (empty <= 0) return (columns, rows);

        float filled = (float)(byColumns ? rows : columns) / empty;
        if (filled > (byColumns ? FilledColumn : FilledRow)) return (columns, rows);
        var wide = (Columns: columns + 1, Rows: Math.Max(rows - 1, 1));
        var tall = (Columns: Math.Max(columns - 1, 1), Rows: rows + 1);
        float filledWide = Filled(wide), filledTall = Filled(tall);
        if (filledWide > filled && filledWide >= filledTall) return wide;
        return filledTall > filledWide && filledTall > filled ? tall : (columns, rows);

        float Filled((int Columns, int Rows) other) => (other.Columns * other.Rows - count) switch
        {
            0 => float.PositiveInfinity,
            < 0 => 0,
            var rest => (float)(byColumns ? other.Rows : other.Columns) / rest,
        };
    }

    /// <summary>Left, centre or right, in the middle of the height.</summary>
    public static TextAlignment AnchorToTextAlignment(Anchor anchor) => (TextAlignment)((int)anchor % 3 + 3);

    /// <summary>
    /// The position of an item at an edge of an area, relative to the area's centre. Anchors are compass points ("n", "se") or "c".
    /// </summary>
    public static Vec2 PositionFromAnchor(string? anchor, Vec2 areaSize, Vec2 itemSize)
    {
        var way = anchor switch
        {
            "nw" => new Vec2(-1, 1),
            "n" => new(0, 1),
            "ne" => new(1, 1),
            "w" or "cw" => new(-1, 0),
            "e" or "ce" => new(1, 0),
            "sw" => new(-1, -1),
            "s" => new(0, -1),
            "se" => new(1, -1),
            _ => Vec2.Zero,
        };
        return way * (areaSize - itemSize) / 2;
    }
}
