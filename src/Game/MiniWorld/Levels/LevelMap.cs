namespace Quendrix.Brivo2d;

/// <summary>The rows of characters that a level is drawn with. The last line is row 0; short lines end in blanks.</summary>
public sealed class LevelMap
{
    const int MostCells = 1 << 20;

    readonly string[] rows;

    public LevelMap(string text)
    {
        rows = [.. text.ReplaceLineEndings("\n").TrimEnd('\n').Split('\n').Reverse()];
        Width = rows.Max(row => row.Length);
        if ((long)Width * Height > MostCells) throw new LevelException("The map is too large");
    }

    public int Width { get; }
    public int Height => rows.Length;

    /// <summary>Beyond its edges the map goes on as it is there.</summary>
    public char this[int column, int row] =>
        rows[Math.Clamp(row, 0, Height - 1)].ElementAtOrDefault(Math.Clamp(column, 0, Math.Max(0, Width - 1)))
            is not '\0' and var found ? found : ' ';

    /// <summary>From left to right, each column from below.</summary>
    public IEnumerable<(int Column, int Row)> Cells =>
        from column in Enumerable.Range(0, Width) from row in Enumerable.Range(0, Height) select (column, row);
}
