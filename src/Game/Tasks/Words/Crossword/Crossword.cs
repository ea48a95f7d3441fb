namespace Quendrix.TaskScripts;

/// <summary>
/// The rules of a crossword, and the letters that stand in it. Words are counted from 0, the horizontal ones first; a cell is
/// row × columns + column, from the top.
/// </summary>
public sealed partial class Crossword
{
    const float SolvedShare = 0.75f;
    const int LargestSide = 60;

    readonly Dictionary<int, char> correct = [], entries = [];
    readonly HashSet<int> locked = [];
    readonly List<CrosswordWord> words = [];

    Crossword(int columns) => Columns = columns;

    public int Columns { get; }
    public IReadOnlyList<CrosswordWord> Words => words;

    /// <summary>The cells that belong to a word.</summary>
    public IEnumerable<int> Cells => correct.Keys;

    public IEnumerable<int> OpenWords => Enumerable.Range(0, words.Count).Where(word => !IsSolved(word));
    public int SolvedCount => words.Count - OpenWords.Count();

    /// <summary>Null when the words can't be played: they lie outside, cross in different letters, or leave nothing to do.</summary>
    public static Crossword? Create(CwData[] horizontal, CwData[] vertical)
    {
        CwData[] all = [.. horizontal, .. vertical];
        if (all is [] || !all.All(data => IsInRange(data.word.Length) && IsInRange(data.iCol) && IsInRange(data.iRow))) return null;
        var crossword = new Crossword(all.Select((data, i) => (int)data.iCol + (i < horizontal.Length ? data.word.Length - 1 : 0)).Max());
        foreach (var (i, data) in all.Index())
            if (!crossword.Place(data, step: i < horizontal.Length ? 1 : crossword.Columns)) return null;
        crossword.CompleteSolvedWords();
        return crossword.OpenWords.Any() ? crossword : null;

        static bool IsInRange(float count) => count is >= 1 and <= LargestSide;
    }

    bool Place(CwData data, int step)
    {
        string letters = data.word.ToUpperS();
        int first = ((int)data.iRow - 1) * Columns + (int)data.iCol - 1;
        int[] cells = [.. letters.Select((_, k) => first + k * step)];
        words.Add(new(letters, data.description, data.number < 1 ? words.Count : data.number, cells));
        foreach (var (k, cell) in cells.Index())
        {
            if (!correct.TryAdd(cell, letters[k]) && correct[cell] != letters[k]) return false;
            bool hasNoKey = TextUtils.GetNotDuplicateLetters($"{letters[k]}") == "";
            if (data.shown || data.presetLettersIdxs.Contains(k) || hasNoKey) Reveal(cell);
        }
        return true;
    }

    public (int Column, int Row) PlaceOf(int cell) => (cell % Columns, cell / Columns);

    public char CorrectLetter(int cell) => correct[cell];

    /// <summary>The letter that stands in a cell; a space in an empty one.</summary>
    public char Entry(int cell) => entries.GetValueOrDefault(cell, ' ');

    public bool IsRight(int cell) => Entry(cell) == correct[cell];

    /// <summary>Given, revealed or part of a solved word: it can't be changed.</summary>
    public bool IsLocked(int cell) => locked.Contains(cell);

    /// <summary>Every cell is filled, and at least three letters in four are right.</summary>
    public bool IsSolved(int word) =>
        words[word].Cells.All(entries.ContainsKey) && words[word].Cells.Count(IsRight) >= SolvedShare * words[word].Cells.Length;

    /// <summary>What a typed letter becomes in this cell: a capital, and the right letter when it only looks like it.</summary>
    public char Fold(int cell, char typed)
    {
        string letter = $"{typed}".ToUpperS();
        return TextUtils.MakeSimilar(letter) == TextUtils.MakeSimilar($"{correct[cell]}") ? correct[cell] : letter[0];
    }

    public void Enter(int cell, char typed)
    {
        if (!IsLocked(cell)) entries[cell] = Fold(cell, typed);
    }

    public void Erase(int cell)
    {
        if (!IsLocked(cell)) entries.Remove(cell);
    }

    /// <summary>Writes the right letter into a cell and locks it.</summary>
    public void Reveal(int cell)
    {
        entries[cell] = correct[cell];
        locked.Add(cell);
    }

    /// <summary>Corrects and locks every solved word, and those that its letters solve in turn.</summary>
    /// <returns>The words that were not locked before.</returns>
    public List<int> CompleteSolvedWords()
    {
        var completed = new List<int>();
        var due = Enumerable.Range(0, words.Count).Where(word => IsSolved(word) && !words[word].Cells.All(IsLocked));
        while (due.FirstOrDefault(-1) is >= 0 and var next)
        {
            foreach (int cell in words[next].Cells) Reveal(cell);
            completed.Add(next);
        }
        return completed;
    }

    public TaskCrosswordResult Save(int taskId)
    {
        var result = new TaskCrosswordResult(taskId);
        foreach (var (i, word) in words.Index())
            if (word.Cells.Any(entries.ContainsKey)) result.AddWord(i, string.Concat(word.Cells.Select(Entry)));
        return result;
    }

    /// <summary>Right letters come back locked.</summary>
    public void Restore(TaskCrosswordResult result)
    {
        foreach (var (i, word) in words.Index())
            foreach (var (cell, letter) in word.Cells.Zip(result.GetWord(i)?.word ?? ""))
                if (letter == correct[cell]) Reveal(cell);
                else if (letter != ' ' && !IsLocked(cell)) entries[cell] = letter;
        CompleteSolvedWords();
    }
}
