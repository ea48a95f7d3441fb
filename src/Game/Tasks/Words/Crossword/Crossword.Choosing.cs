namespace Quendrix.TaskScripts;

/// <summary>Which word a tap means, which word comes next, and where the cursor goes.</summary>
public sealed partial class Crossword
{
    /// <summary>At a crossing an unsolved word comes first, then one that begins here, then the horizontal one.</summary>
    /// <param name="other">The word that was selected by a tap on the same cell: a second tap takes the other one.</param>
    public int WordAt(int cell, int other = -1) => Enumerable.Range(0, words.Count).Where(word => words[word].Cells.Contains(cell))
        .MinBy(word => IsSolved(word) ? (true, false, false) : (false, word == other, words[word].Cells[0] != cell));

    /// <summary>Where the cursor goes in a word that is selected: to its first empty cell while no letter was typed into it alone.</summary>
    /// <param name="tapped">Where it goes otherwise.</param>
    public int CellToType(int word, int tapped)
    {
        bool IsCrossing(int cell) => words.Count(one => one.Cells.Contains(cell)) > 1;
        bool isBegun = words[word].Cells.Any(cell => entries.ContainsKey(cell) && !IsLocked(cell) && !IsCrossing(cell));
        return isBegun ? tapped : words[word].Cells.FirstOrDefault(cell => !entries.ContainsKey(cell), tapped);
    }

    /// <summary>
    /// The cell that a typed letter means. Who spells a word from its start goes over the letters that stand there already; who types only
    /// the missing ones passes those that are given.
    /// </summary>
    /// <param name="isLetterBought">The letter before the cursor was bought, and perhaps told the child the whole word.</param>
    public int CellToWrite(int word, int cursor, char typed, bool isLetterBought = false)
    {
        if (Fits(cursor)) return cursor;
        int first = words[word].Cells[0], open = CellsFrom(word, cursor).FirstOrDefault(cell => !IsLocked(cell), cursor);
        if (IsLocked(cursor) && Fits(open)) return open;
        bool isAtStart = cursor == CellToType(word, tapped: -1)
            || isLetterBought && words[word].Cells.TakeWhile(cell => cell != cursor).All(IsRight);
        return isAtStart && Fits(first) ? first : cursor;

        bool Fits(int cell) => Fold(cell, typed) == correct[cell];
    }

    /// <summary>The unsolved word that begins nearest to the beginning of this one; -1 when all are solved.</summary>
    public int NearestOpenWord(int word)
    {
        return OpenWords.OrderBy(open => (StartOf(open) - StartOf(word)).SquaredLength).FirstOrDefault(-1);

        Vec2 StartOf(int one) => new(PlaceOf(words[one].Cells[0]).Column, PlaceOf(words[one].Cells[0]).Row);
    }

    /// <summary>The first unsolved word in the order of the numbers, from this one on and round again; -1 when all are solved.</summary>
    public int OpenWordByNumber(int word)
    {
        int[] order = [.. Enumerable.Range(0, words.Count).OrderBy(one => words[one].Number)];
        return Round(order, Math.Max(0, Array.IndexOf(order, word))).FirstOrDefault(one => !IsSolved(one), -1);
    }

    /// <summary>The first cell follows the last.</summary>
    public int CellAfter(int word, int cell) => CellsFrom(word, cell).Skip(1).FirstOrDefault(cell);

    /// <summary>
    /// The cell that a backspace empties: the nearest one before the cursor that isn't locked. After the last letter of a word the cursor
    /// stands at its beginning again, so a full word is emptied from its end. -1 for none.
    /// </summary>
    public int EditableCellBefore(int word, int cell)
    {
        int[] cells = words[word].Cells, before = cells.All(entries.ContainsKey) ? CellsFrom(word, cell) : cells[..Array.IndexOf(cells, cell)];
        return before.LastOrDefault(one => !IsLocked(one), -1);
    }

    /// <summary>The first empty or wrong cell from the cursor on; -1 for none.</summary>
    public int NextWrongCell(int word, int cell) => CellsFrom(word, cell).FirstOrDefault(one => !IsRight(one), -1);

    int[] CellsFrom(int word, int cell) => Round(words[word].Cells, Array.IndexOf(words[word].Cells, cell));

    static int[] Round(int[] all, int start) => [.. all[start..], .. all[..start]];
}
