namespace Quendrix.TaskScripts;

/// <summary>Cuts a grid into pieces that interlock.</summary>
public static class PuzzleCut
{
    const int Tries = 30;

    /// <summary>A single row has two ends and only four shapes for the pieces between them.</summary>
    const int LongestSingleRow = 6;

    /// <summary>A grid with as few spare cells as its rows allow.</summary>
    public static (int Columns, int Rows) GridFor(int count, int mostColumns)
    {
        int rows = Math.Max((count + mostColumns - 1) / mostColumns, count > LongestSingleRow ? 2 : 1);
        return ((count + rows - 1) / rows, rows);
    }

    /// <summary>The outlines row by row from the top. Only its shape tells where a piece belongs, so the most varied of some cuts is taken.</summary>
    public static PuzzleOutline[] CreatePuzzles(int columns, int rows) =>
        Enumerable.Range(0, Tries).Select(_ => CutAtRandom(columns, rows)).MaxBy(pieces => pieces.Distinct().Count())!;

    static PuzzleOutline[] CutAtRandom(int columns, int rows)
    {
        var pieces = new PuzzleOutline[columns * rows];
        for (int i = 0; i < pieces.Length; i++)
        {
            int column = i % columns, row = i / columns;
            pieces[i] = new(
                Top: row == 0 ? 0 : -pieces[i - columns].Bottom,
                Right: column == columns - 1 ? 0 : TabOrNotch(),
                Bottom: row == rows - 1 ? 0 : TabOrNotch(),
                Left: column == 0 ? 0 : -pieces[i - 1].Right);
        }
        return pieces;
    }

    static int TabOrNotch() => Chance.Below(1000) < 501 ? 1 : -1;
}
