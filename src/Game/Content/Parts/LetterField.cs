namespace Quendrix;

/// <summary>The letters of a word search, row by row from the top, and where words lie in them. A cell is row × columns + column.</summary>
public sealed class LetterField
{
    /// <summary>A cell that is left out.</summary>
    public const string Hole = "*";

    /// <summary>East, west, south, north, and the diagonals, in the order in which they are searched.</summary>
    static readonly (int Right, int Down)[] directions = [(1, 0), (-1, 0), (0, 1), (0, -1), (1, -1), (-1, -1), (1, 1), (-1, 1)];
    static readonly (int Right, int Down)[] turns = [(-1, 0), (1, 0), (0, -1), (0, 1)];

    /// <param name="letters">An apostrophe shares the cell of the letter before it.</param>
    public LetterField(string letters, int rows)
    {
        var cells = new List<string>();
        foreach (char c in letters)
            if (c != '\'') cells.Add($"{c}");
            else if (cells.Count > 0) cells[^1] = $"{cells[^1][0]}'";
        Cells = [.. cells];
        Columns = Math.Max(1, (Cells.Length - 1) / Math.Max(1, rows) + 1);
    }

    /// <summary>What each cell shows.</summary>
    public string[] Cells { get; }
    public int Columns { get; }

    public bool Has(int cell) => cell >= 0 && cell < Cells.Length;

    public (int Column, int Row) PlaceOf(int cell) => (cell % Columns, cell / Columns);

    /// <summary>-1 outside the field.</summary>
    public int CellAt(int column, int row) =>
        column >= 0 && column < Columns && row >= 0 && (long)row * Columns + column < Cells.Length ? row * Columns + column : -1;

    /// <summary>The letters of these cells, without apostrophes.</summary>
    public string Read(IEnumerable<int> cells) => string.Concat(cells.Select(cell => Cells[cell][0]));

    /// <summary>A cell and up to so many behind it in one direction; the line ends at the edge.</summary>
    public int[] Line(int from, int right, int down, int steps)
    {
        var (column, row) = PlaceOf(from);
        return [.. Enumerable.Range(0, steps + 1).Select(k => CellAt(column + k * right, row + k * down)).TakeWhile(cell => cell >= 0)];
    }

    /// <summary>The cells of a word that runs in a straight line, or null.</summary>
    /// <param name="start">The cell that is tried first.</param>
    public int[]? FindStraight(string word, int start = -1) => word == "" ? null : Enumerable.Range(0, Cells.Length).Prepend(start).Where(Has)
        .SelectMany(cell => directions.Select(way => Line(cell, way.Right, way.Down, word.Length - 1)))
        .FirstOrDefault(line => Read(line) == word);

    /// <summary>The cells of a word that may turn corners but never runs diagonally, or null.</summary>
    public int[]? FindAngled(string word)
    {
        var path = new List<int>();
        return word != "" && Enumerable.Range(0, Cells.Length).Any(GoesOnAt) ? [.. path] : null;

        bool GoesOnAt(int cell)
        {
            if (cell < 0 || Cells[cell][0] != word[path.Count] || path.Contains(cell)) return false;
            path.Add(cell);
            var (column, row) = PlaceOf(cell);
            if (path.Count == word.Length || turns.Any(way => GoesOnAt(CellAt(column + way.Right, row + way.Down)))) return true;
            path.RemoveAt(path.Count - 1);
            return false;
        }
    }
}
