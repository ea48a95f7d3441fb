namespace Quendrix.TaskScripts;

/// <summary>The letters of a verse on a grid: down the first column, up the second, and so on. Cells are numbered row by row.</summary>
public sealed class SnakeGrid
{
    readonly int[] wordOfCell, tileOfCell;

    public int Columns { get; }
    public int Rows { get; }

    /// <summary>For each cell; a space behind the verse's end.</summary>
    public string[] Letters { get; }

    /// <summary>The number in the verse of the first word on this grid.</summary>
    public int FirstWord { get; }
    /// <summary>The cells of each word on this grid.</summary>
    public int[][] Paths { get; }

    public SnakeGrid(IReadOnlyList<VerseWords.Word> words, int rows, int firstWord = 0)
    {
        FirstWord = firstWord;
        int count = words.Sum(word => word.Letters.Count), step = 0;
        Rows = Math.Clamp(rows, 1, count);
        Columns = (count + Rows - 1) / Rows;
        Letters = [.. Enumerable.Repeat(" ", Columns * Rows)];
        wordOfCell = [.. Enumerable.Repeat(-1, Letters.Length)];
        tileOfCell = [.. wordOfCell];
        Paths = [.. words.Select(word => word.Letters.Select(_ => CellAt(step++)).ToArray())];
        foreach (var (number, path) in Paths.Index())
            foreach (var (i, cell) in path.Index())
                (Letters[cell], wordOfCell[cell], tileOfCell[cell]) = (words[number].Letters[i], firstWord + number, words[number].Tiles[i]);
    }

    /// <summary>Cuts a verse into grids of about equal size, and returns the one that holds a word.</summary>
    /// <param name="capacity">So many letters fit on a grid; it may take the rest of a word more.</param>
    public static (int First, int Count) PageOf(int word, IReadOnlyList<VerseWords.Word> words, int capacity)
    {
        int total = words.Sum(each => each.Letters.Count), pages = (total + capacity - 1) / capacity, before = 0;
        int[] pageOfWord = new int[words.Count];
        for (int i = 0; i < words.Count; before += words[i++].Letters.Count) pageOfWord[i] = before * pages / total;
        int page = pageOfWord[Math.Min(word, words.Count - 1)];
        return (Array.IndexOf(pageOfWord, page), pageOfWord.Count(page));
    }

    /// <summary>The number of rows with which the cells get largest.</summary>
    /// <param name="room">Measured in cells.</param>
    /// <param name="extraRows">What the arrows need above and below the cells.</param>
    public static int BestRows(int letters, Vec2 room, float extraRows) =>
        Enumerable.Range(1, letters).MaxBy(rows => Math.Min(room.Y / (rows + extraRows), room.X / ((letters + rows - 1) / rows)));

    /// <summary>Empty for a word that is on another grid.</summary>
    public int[] PathOf(int word) => Paths.ElementAtOrDefault(word - FirstWord) ?? [];

    /// <summary>-1 for an empty cell.</summary>
    public int WordOf(int cell) => wordOfCell[cell];

    /// <summary>The verse's tile with the letter of this cell.</summary>
    public int TileOf(int cell) => tileOfCell[cell];

    /// <summary>A trace may run on beyond the end of its word.</summary>
    public bool Spells(IEnumerable<int> trace, int word) => PathOf(word) is [_, ..] path && trace.Take(path.Length).SequenceEqual(path);

    /// <summary>A point for each cell of the wanted word, and one less for any other; none for a trace that began elsewhere.</summary>
    public int Score(IReadOnlyList<int> trace, int word) =>
        trace is [] || WordOf(trace[0]) != word ? 0 : trace.Aggregate(0, (score, cell) => Math.Max(0, score + (WordOf(cell) == word ? 1 : -1)));

    int CellAt(int step)
    {
        int column = step / Rows, row = column % 2 == 0 ? step % Rows : Rows - 1 - step % Rows;
        return row * Columns + column;
    }
}
