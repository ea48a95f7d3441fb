namespace Quendrix.TaskScripts;

/// <summary>The letters of a sea battle, and which of them are still hidden. Cells are numbered row by row from 0, without headers.</summary>
public sealed class SeaBoard
{
    public enum Kind { NoLetter = -1, Hidden, Revealed }

    const char NotRevealed = '_';

    readonly string letters;
    readonly Kind[] kinds;

    public int Columns { get; }
    public int Rows => letters.Length / Columns;
    public int Count => letters.Length;

    /// <summary>The cells that were hidden at the start, ordered by their letters: the entries of the help wheel.</summary>
    public int[] Asked { get; }

    public int HiddenCount => kinds.Count(kind => kind == Kind.Hidden);

    public SeaBoard(string letters, IEnumerable<Kind> kinds, int columns)
    {
        (this.letters, this.kinds, Columns) = (letters, [.. kinds], columns);
        Asked = [.. Hidden.OrderBy(LetterAt)];
    }

    IEnumerable<int> Hidden => Enumerable.Range(0, Count).Where(IsHidden);

    public char LetterAt(int cell) => letters[cell];
    public bool IsHidden(int cell) => kinds[cell] == Kind.Hidden;
    public bool IsRevealed(int cell) => kinds[cell] == Kind.Revealed;

    /// <returns>Whether the shot has revealed the cell.</returns>
    public bool Shoot(int cell, char letter)
    {
        if (!IsHidden(cell) || letters[cell] != letter) return false;
        kinds[cell] = Kind.Revealed;
        return true;
    }

    /// <summary>The next hidden cell after this one, else the last one before it; -1 when none is left.</summary>
    public int NextHidden(int cell) => Hidden.Where(hidden => hidden > cell).DefaultIfEmpty(Hidden.LastOrDefault(-1)).First();

    /// <summary>The first entry of <see cref="Asked"/> from this one on, wrapping round, whose cell is hidden; -1 when none is left.</summary>
    public int NextHelp(int entry) =>
        Enumerable.Range(entry, Asked.Length).Select(next => next % Asked.Length).FirstOrDefault(next => IsHidden(Asked[next]), -1);

    /// <summary>The opponent's target: any hidden cell but the last, unless that is the only one; -1 when none is left.</summary>
    public int DrawHidden() => Hidden.Skip(Chance.Below(HiddenCount - 1)).FirstOrDefault(-1);

    public string Write() => string.Concat(letters.Select((letter, cell) => IsRevealed(cell) ? letter : NotRevealed));

    /// <summary>
    /// Reveals what a stored text has. A screen of another shape has other columns and so other gaps between the words: then the
    /// stored letters are matched in their order.
    /// </summary>
    public void Read(string stored)
    {
        bool isSameBoard = stored.Length == Count && stored.Index().All(cell => cell.Item == NotRevealed || cell.Item == letters[cell.Index]);
        int next = 0;
        foreach (var (i, letter) in stored.Index().Where(cell => cell.Item != NotRevealed))
        {
            int cell = isSameBoard ? i : letters.IndexOf(letter, next);
            if (cell < 0) return;
            Shoot(cell, letter);
            next = cell + 1;
        }
    }
}
