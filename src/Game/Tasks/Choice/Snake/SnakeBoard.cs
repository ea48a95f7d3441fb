namespace Quendrix.TaskScripts.SnakeGame;

/// <summary>The rules of the snake game: letters and bombs on the grid, the words to collect, and the diamonds.</summary>
public sealed class SnakeBoard
{
    const int FirstRandomLetters = 4, MostBombs = 3, StepsBeforeMoreBombs = 50;
    const float SpeedUp = 1.01f, FirstBombShare = 0.22f, MoreBombsShare = 0.41f;

    /// <summary>What the snake met in a step.</summary>
    public enum Meal { Nothing, Letter, WrongLetter, Word, Bomb }

    readonly string[] words;
    readonly string alphabet;
    bool canDoBomb = true;
    int bombCount;

    /// <param name="words">In capitals, like the alphabet.</param>
    public SnakeBoard(int columns, int rows, string[] words, string alphabet)
    {
        (Columns, Rows, this.words, this.alphabet) = (columns, rows, words, alphabet);
        Snake = new(columns, rows);
        Scatter(Word[0]);
        for (int i = 0; i < FirstRandomLetters; i++) Scatter(AnyLetter());
    }

    public int Columns { get; }
    public int Rows { get; }
    public Snake Snake { get; }
    public Dictionary<(int X, int Y), char> Letters { get; } = [];
    public (int X, int Y)? Bomb { get; private set; }
    public float Speed { get; private set; } = 1;
    public int Diamonds { get; private set; }
    public int WordsDone { get; private set; }
    public bool IsOver { get; private set; }

    /// <summary>The word to collect; empty after the last one.</summary>
    public string Word => words.ElementAtOrDefault(WordsDone) ?? "";

    /// <summary>How many letters of the word are collected.</summary>
    public int Collected { get; private set; }

    /// <summary>A narrow or a wide area trades a column for a row, or a row for a column.</summary>
    public static (int Columns, int Rows) Shape(int columns, int rows, float aspect) =>
        aspect < 0.83f && rows - columns < 2 ? (columns - 1, rows + 1)
        : aspect > 1.12f && columns - rows <= 1 ? (columns + 1, rows - 1)
        : (columns, rows);

    public void EndAfterLastWord() => IsOver |= Word == "";

    public Meal Step()
    {
        if (IsOver || !Snake.Move())
        {
            IsOver = true;
            return Meal.Nothing;
        }
        if (Chance.Below(1000) > 995) Scatter(AnyLetter());
        if (Letters.Remove(Snake.Head, out char letter)) return Eat(letter);
        if (Bomb != Snake.Head) return Meal.Nothing;
        Bomb = null;
        Snake.CutInHalf();
        return Meal.Bomb;
    }

    Meal Eat(char letter)
    {
        Snake.Eat(letter);
        Diamonds++;
        var meal = Word == "" ? Meal.Letter : Spell(letter);
        bool isNeeded = Word != "" && Letters.Values.Count(shown => shown == Word[Collected]) <= 1;
        Scatter(isNeeded ? Word[Collected] : AnyLetter());
        if (Snake.EatenLetters.Length % 3 == 0 && Chance.Below(100) >= 41) Scatter(AnyLetter());
        return meal;
    }

    Meal Spell(char letter)
    {
        int before = Collected;
        Collected = letter == Word[before] ? before + 1 : letter == Word[0] ? 1 : 0;
        if (Collected == 0) return before > 0 ? Meal.WrongLetter : Meal.Letter;
        Speed *= SpeedUp;
        if (Collected < Word.Length) return Meal.Letter;
        Diamonds += Word.Length;
        (WordsDone, Collected) = (WordsDone + 1, 0);
        return Meal.Word;
    }

    char AnyLetter() => alphabet[Chance.Below(alphabet.Length)];

    /// <summary>Puts the letter on a free cell, and now and then a bomb on another. A full board ends the game.</summary>
    void Scatter(char letter)
    {
        int length = Snake.Body.Count, cells = Columns * Rows;
        if (canDoBomb && (int)(cells * FirstBombShare) < length && Chance.Below(100) > 100 - length && FreeCell() is { } place)
            (Bomb, canDoBomb, bombCount) = (place, false, bombCount + 1);
        if (FreeCell() is { } cell) Letters[cell] = letter;
        else IsOver = true;
        canDoBomb |= ((int)(cells * MoreBombsShare) < length || Snake.Steps > StepsBeforeMoreBombs) && Bomb is null && bombCount < MostBombs;
    }

    (int X, int Y)? FreeCell()
    {
        var free = Enumerable.Range(0, Columns * Rows).Select(i => (i % Columns, i / Columns))
            .Where(cell => cell != Snake.Head && cell != Bomb && !Letters.ContainsKey(cell) && !Snake.Body.Contains(cell)).ToArray();
        return free is [] ? null : free[Chance.Below(free.Length)];
    }
}
