namespace Quendrix.TaskScripts;

/// <summary>Chooses the columns and rows of a jigsaw, and the shapes of its pieces.</summary>
public static class JigsawGrid
{
    public enum Aspects { Quad = 1, Rect2X3, Rect3X4 }

    const int MostPerSide = 16;

    /// <summary>The grid of an upright picture at each level of difficulty, from 0.</summary>
    static readonly Dictionary<Aspects, (int Columns, int Rows)[]> levelGeom = new()
    {
        [Aspects.Quad] = [(2, 2), (3, 3), (4, 4), (5, 5)],
        [Aspects.Rect2X3] = [(2, 3), (2, 3), (2, 3), (4, 6)],
        [Aspects.Rect3X4] = [(3, 4), (3, 4), (3, 4), (3, 4)],
    };

    /// <summary>The grid with nearly square cells for each number of columns that is asked for, from 2.</summary>
    static readonly Dictionary<Aspects, (int Columns, int Rows)[]> aspectGeom = new()
    {
        [Aspects.Quad] = [(2, 2), (3, 3), (4, 4), (5, 5), (6, 6)],
        [Aspects.Rect2X3] = [(2, 3), (2, 3), (4, 6), (4, 6), (6, 9)],
        [Aspects.Rect3X4] = [(3, 4), (3, 4), (3, 4), (6, 8), (6, 8)],
    };

    /// <param name="wanted">What the task asks for; zeros when it doesn't.</param>
    /// <param name="forceLevel">The level limits the number of columns.</param>
    public static (int Columns, int Rows) Choose(Vec2 picture, (int Columns, int Rows) wanted, bool forceLevel, int level)
    {
        float aspect = picture.Y / picture.X;
        var shape = aspect switch { >= 1.44f or <= 0.71f => Aspects.Rect2X3, >= 1.24f or <= 0.89f => Aspects.Rect3X4, _ => Aspects.Quad };
        var ofLevel = At(levelGeom[shape], level);
        bool isUsable = wanted is { Columns: > 0 and <= MostPerSide, Rows: > 0 and <= MostPerSide } and not (1, 1);
        var grid = forceLevel && ofLevel is { } limit ? OfColumns(Math.Min(wanted.Columns, limit.Columns)) ?? limit
            : OfColumns(wanted.Columns) ?? (isUsable ? wanted : ofLevel ?? (4, 4));
        return aspect < 0.95f ? (grid.Rows, grid.Columns) : grid;

        (int Columns, int Rows)? OfColumns(int columns) => At(aspectGeom[shape], columns - 2);
        static (int Columns, int Rows)? At((int, int)[] table, int index) => index >= 0 && index < table.Length ? table[index] : null;
    }

    /// <summary>The outlines row by row from the top. Tabs and notches alternate like the squares of a chessboard.</summary>
    public static PuzzleOutline[] Cut(int columns, int rows)
    {
        int first = Chance.Value > 0.5f ? 1 : -1;
        return [.. Enumerable.Range(0, columns * rows).Select(id =>
        {
            var (row, column) = Math.DivRem(id, columns);
            int sides = (row + column) % 2 == 0 ? first : -first;
            return new PuzzleOutline(row == 0 ? 0 : -sides, column == columns - 1 ? 0 : sides,
                row == rows - 1 ? 0 : -sides, column == 0 ? 0 : sides);
        })];
    }
}
