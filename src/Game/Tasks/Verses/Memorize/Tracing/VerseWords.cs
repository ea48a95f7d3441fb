namespace Quendrix.TaskScripts;

/// <summary>
/// The words that a child traces, and how many of them are found. Tiles are numbered as the verse widget does: one for each
/// character, without brackets. What stands in square brackets is given, and is no word.
/// </summary>
public sealed class VerseWords
{
    const char Open = '_';

    /// <param name="Letters">With their accents and vowel signs.</param>
    /// <param name="Tiles">The tile of each letter.</param>
    /// <param name="Marks">The tiles of the punctuation that goes with the word.</param>
    public sealed record Word(List<string> Letters, List<int> Tiles, List<int> Marks)
    {
        public string Text => string.Concat(Letters);
    }

    /// <summary>A space, a sign that stands on the tile before, or a tile that is shown. Word is -1 for all that belongs to none.</summary>
    readonly record struct Tile(char Character, bool IsSign, int Word)
    {
        public bool IsSpace => TextUtils.IsSpaceMark(Character);
    }

    readonly List<Tile> tiles = [];
    readonly List<Word> words = [];

    public IReadOnlyList<Word> Words => words;
    public int Found { get; set; }
    public bool IsSolved => Found == words.Count;

    /// <summary>The word to find next; null when all are found.</summary>
    public Word? Next => words.ElementAtOrDefault(Found);

    /// <param name="verse">As the verse widget shows it, with its brackets.</param>
    public VerseWords(string verse)
    {
        var isGiven = TextByLetters.FindGivenLetters(verse);
        var marks = new List<int>();
        bool isInWord = false;
        foreach (string letter in TextUtils.SplitLetters(string.Concat(verse.Where(c => !TaskUtils.IsBracket(c)))))
        {
            char c = letter[0];
            int tile = tiles.Count;
            tiles.AddRange(letter.Select((character, i) => new Tile(character, IsSign: i > 0, Word: -1)));
            if (isGiven[tile] || TextUtils.IsSpaceMark(c)) isInWord = false;
            else if (TextUtils.IsPunctuationMark(c) || TextUtils.IsDashMark(c)) (isInWord ? words[^1].Marks : marks).Add(tile);
            else
            {
                if (!isInWord) words.Add(new([], [], [.. marks]));
                marks.Clear();
                isInWord = true;
                words[^1].Letters.Add(letter);
                words[^1].Tiles.Add(tile);
            }
        }
        words.LastOrDefault()?.Marks.AddRange(marks);
        foreach (var (number, word) in words.Index())
            foreach (int tile in word.Tiles.Concat(word.Marks)) tiles[tile] = tiles[tile] with { Word = number };
    }

    /// <summary>The number of the word that a tile belongs to; -1 for spaces and for what is given.</summary>
    public int WordOf(int tile) => tiles[tile].Word;

    /// <summary>The verse with "_" for each tile of the words that are not found yet.</summary>
    /// <param name="joinsSpaces">Several spaces in a row are written as one.</param>
    public string Write(bool joinsSpaces = false)
    {
        var shown = tiles.Where((tile, i) => !tile.IsSign && !(joinsSpaces && tile.IsSpace && i > 0 && tiles[i - 1].IsSpace));
        return string.Concat(shown.Select(tile => tile.IsSpace ? ' ' : tile.Word < Found ? tile.Character : Open));
    }

    /// <summary>Counts as found the words from the first on that a stored text has in full.</summary>
    public void Read(string stored)
    {
        var visible = Enumerable.Range(0, tiles.Count).Where(i => !tiles[i].IsSign && !tiles[i].IsSpace);
        var right = visible.Zip(stored.Replace(" ", "")).Where(pair => tiles[pair.First].Character == pair.Second)
            .Select(pair => pair.First).ToHashSet();
        Found = words.TakeWhile(word => word.Tiles.All(right.Contains)).Count();
    }
}
