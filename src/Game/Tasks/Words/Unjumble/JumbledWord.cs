namespace Quendrix.TaskScripts.UnjumbleLetters;

/// <summary>A word whose letters are to be put in order, or one that is given. A letter keeps its accents.</summary>
public sealed class JumbledWord
{
    readonly string[] right;
    string[] letters;

    /// <param name="mixed">The order to begin with. The letters are shuffled when it is missing or has other letters.</param>
    public JumbledWord(string word, bool isGiven, string? mixed = null)
    {
        (Word, IsGiven) = (word, isGiven);
        letters = right = TextUtils.SplitLetters(word);
        if (!isGiven && !TryShow(mixed)) letters = Shuffled();
    }

    public string Word { get; }
    public bool IsGiven { get; }
    public IReadOnlyList<string> Letters => letters;
    public string Shown => string.Concat(letters);
    public bool IsRight => Shown == Word;

    /// <summary>
    /// The words of each line of a text. Braces enclose one given word, which may hold spaces; a brace that isn't closed
    /// goes on in the next line.
    /// </summary>
    public static JumbledWord[][] ReadLines(IEnumerable<string> lines)
    {
        bool isGiven = false;
        return [.. lines.Select(line => ReadLine(line).ToArray()).Where(words => words.Length > 0)];

        IEnumerable<JumbledWord> ReadLine(string line)
        {
            for (int start = 0, end; start < line.Length; start = end + 1)
            {
                end = line.IndexOfAny(['{', '}'], start) is >= 0 and var brace ? brace : line.Length;
                string piece = line[start..end];
                foreach (string word in isGiven ? [piece] : piece.Split(' '))
                    if (word.Trim() != "") yield return new(word.Trim(), isGiven);
                if (end < line.Length) isGiven = line[end] == '{';
            }
        }
    }

    /// <summary>Takes an order, such as a stored one. False when it has other letters than the word.</summary>
    public bool TryShow(string? order)
    {
        string[] wanted = TextUtils.SplitLetters(order ?? "");
        if (IsGiven || !wanted.Order(StringComparer.Ordinal).SequenceEqual(right.Order(StringComparer.Ordinal))) return false;
        letters = wanted;
        return true;
    }

    /// <summary>The letters between the two places move up by one.</summary>
    public void Move(int from, int to) => TaskUtils.ShiftElement(letters, from, to);

    /// <summary>The move that fills the first wrong place; null for a word that is right.</summary>
    public (int From, int To)? NextMove()
    {
        int to = letters.AsSpan().CommonPrefixLength(right);
        return to == letters.Length ? null : (Array.IndexOf(letters, right[to], to), to);
    }

    string[] Shuffled() => right.Length == Word.Length ? [.. TextUtils.Shuffle(Word).Select(letter => $"{letter}")]
        : right.Distinct().Count() > 1 ? TaskUtils.RandomString(right) : [.. right];
}
