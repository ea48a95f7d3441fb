namespace Quendrix.TaskScripts;

/// <summary>Cuts a grid into pieces that interlock.</summary>
public static class PuzzleCut
{
    /// <summary>The outlines row by row from the top. Chance decides which of two neighbours has the tab.</summary>
    public static PuzzleOutline[] CreatePuzzles(int columns, int rows)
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
