namespace Quendrix.TaskScripts;

/// <summary>The rules of a text that is written in boxes. A box is row × columns + column, with row 0 at the bottom.</summary>
public sealed class HiddenText
{
    const char Lit = 'x', Dark = '.';

    /// <summary>Left, right, down, up, then the diagonals.</summary>
    static readonly (int Right, int Up)[] directions = [(-1, 0), (1, 0), (0, -1), (0, 1), (1, 1), (1, -1), (-1, -1), (-1, 1)];

    readonly bool[] isLetter, isLit;
    readonly int allowedMistakesNumber;

    /// <param name="matrix">The boxes that belong to the letters, from the top row down.</param>
    /// <param name="difficulty">The child's level: the easiest forgives three wrong boxes.</param>
    public HiddenText(bool[] matrix, int columns, int difficulty)
    {
        isLetter = [.. matrix.Chunk(columns).Reverse().SelectMany(row => row)];
        isLit = new bool[matrix.Length];
        (Columns, Rows) = (columns, matrix.Length / columns);
        allowedMistakesNumber = Math.Clamp(3 - difficulty, 0, 3);
    }

    public int Columns { get; }
    public int Rows { get; }

    public IEnumerable<int> Boxes => Enumerable.Range(0, isLit.Length);
    public IEnumerable<int> DarkLetterBoxes => Boxes.Where(box => isLetter[box] && !isLit[box]);
    public IEnumerable<int> Mistakes => Boxes.Where(box => isLit[box] && !isLetter[box]);
    public int LitLetterCount => Boxes.Count(box => isLit[box] && isLetter[box]);

    public bool IsSolved => !DarkLetterBoxes.Any() && Mistakes.Count() <= allowedMistakesNumber;

    public bool IsLetter(int box) => isLetter[box];
    public bool IsLit(int box) => isLit[box];

    /// <summary>-1 outside the board.</summary>
    public int BoxAt(int column, int row) => column >= 0 && column < Columns && row >= 0 && row < Rows ? row * Columns + column : -1;

    /// <summary>False when it was lit before.</summary>
    public bool Light(int box) => !isLit[box] && (isLit[box] = true);

    /// <returns>The boxes that went dark.</returns>
    public int[] ClearMistakes()
    {
        int[] mistakes = [.. Mistakes];
        foreach (int box in mistakes) isLit[box] = false;
        return mistakes;
    }

    public string Save() => string.Concat(isLit.Select(lit => lit ? Lit : Dark));

    public void Restore(string selections)
    {
        foreach (var (box, mark) in Boxes.Zip(selections)) isLit[box] = mark == Lit;
    }

    /// <summary>A walk over all dark letter boxes that hang together with this one. It retraces its steps where they branch.</summary>
    /// <param name="isReachable">Boxes for which it is false are left out.</param>
    public List<int> PathFrom(int start, Func<int, bool> isReachable)
    {
        HashSet<int> open = [.. DarkLetterBoxes.Where(box => box != start && isReachable(box))];
        List<int> path = [start];
        var way = new Stack<int>([start]);
        int lastNew = 0;
        while (way.TryPeek(out int box))
        {
            int next = directions.Select(step => BoxAt(box % Columns + step.Right, box / Columns + step.Up)).FirstOrDefault(open.Contains, -1);
            if (open.Remove(next))
            {
                way.Push(next);
                lastNew = path.Count;
            }
            else way.Pop();
            if (way.TryPeek(out int reached)) path.Add(reached);
        }
        return path[..(lastNew + 1)];
    }
}
