namespace Quendrix.TaskScripts;

/// <summary>
/// Finds places for the next words of a verse on a grid. A word starts at the left end of a row or the top of a column, on free
/// cells, and bends at most once. Cells are numbered row by row.
/// </summary>
public sealed class PhraseGrid
{
    const int Free = -1;

    readonly int[] wordOfCell;
    readonly Dictionary<int, int[]> paths = [];

    /// <summary>The next search tries the rows first.</summary>
    bool isRowCheck = true;

    public int Columns { get; }
    public int Rows { get; }

    /// <summary>The grid grows until the longest word fits into it with a bend.</summary>
    public PhraseGrid(int columns, int rows, int wordLengthMax)
    {
        while (columns + rows < wordLengthMax + 2) (columns, rows) = (columns + 1, rows + 1);
        (Columns, Rows) = (columns, rows);
        wordOfCell = [.. Enumerable.Repeat(Free, columns * rows)];
    }

    public bool IsFree(int cell) => wordOfCell[cell] == Free;

    /// <summary>Empty for a word that is not on the grid.</summary>
    public int[] PathOf(int word) => paths.GetValueOrDefault(word, []);

    /// <returns>The word's cells; null when there is no room for it now.</returns>
    public int[]? Lay(int word, int length)
    {
        var path = Search(length, mayBend: false) ?? Search(length, mayBend: true);
        isRowCheck = !isRowCheck;
        if (path is null) return null;
        foreach (int cell in path) wordOfCell[cell] = word;
        return paths[word] = path;
    }

    public void Remove(int word)
    {
        foreach (int cell in PathOf(word)) wordOfCell[cell] = Free;
        paths.Remove(word);
    }

    int[]? Search(int length, bool mayBend)
    {
        if (SearchLines(length, mayBend) is { } path) return path;
        isRowCheck = !isRowCheck;
        return SearchLines(length, mayBend);
    }

    int[]? SearchLines(int length, bool mayBend)
    {
        int lines = isRowCheck ? Rows : Columns, start = Chance.Below(lines);
        return Enumerable.Range(start, lines).Select(line => PathOn(line % lines, length, mayBend)).FirstOrDefault(path => path is not null);
    }

    int[]? PathOn(int line, int length, bool mayBend)
    {
        int[] straight = Run(length, i => CellAt(line, i));
        int rest = length - straight.Length;
        if (rest == 0) return straight;
        if (!mayBend || straight is []) return null;
        foreach (int side in (int[])[1, -1])
            if (Run(rest, i => CellAt(line + side * (i + 1), straight.Length - 1)) is var bent && bent.Length == rest)
                return [.. straight, .. bent];
        return null;
    }

    /// <summary>Up to so many cells, until one is taken or outside the grid.</summary>
    int[] Run(int length, Func<int, int> cellAt) => [.. Enumerable.Range(0, length).Select(cellAt).TakeWhile(cell => cell >= 0 && IsFree(cell))];

    int CellAt(int line, int position)
    {
        var (row, column) = isRowCheck ? (line, position) : (position, line);
        return row < 0 || row >= Rows || column < 0 || column >= Columns ? -1 : row * Columns + column;
    }
}
