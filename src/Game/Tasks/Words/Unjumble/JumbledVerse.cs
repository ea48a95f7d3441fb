using System.Text.RegularExpressions;

namespace Quendrix.TaskScripts;

/// <summary>
/// A verse whose words are to be put in order. Words in braces and a reference in angle brackets are given: they keep
/// their places, and no word moves past them.
/// </summary>
public sealed partial class JumbledVerse
{
    public sealed class Word(string text, bool isGiven)
    {
        public string Text { get; } = text;
        public bool IsGiven { get; } = isGiven;
    }

    readonly Word[] right, order;

    /// <param name="stored">The verse as it stood. The words are shuffled when it is missing or has other words.</param>
    public JumbledVerse(string text, string? stored = null)
    {
        right = Read(text);
        order = Read(stored ?? "");
        IsRestored = HasSameWords(order);
        if (IsRestored) return;
        order = [.. right];
        for (int i = 0; i < order.Length; i = GroupAt(i).End) Shuffle(GroupAt(i));
    }

    public IReadOnlyList<Word> Order => order;
    public bool IsRestored { get; }

    /// <summary>Only letters, their marks and digits are compared, in any script.</summary>
    public bool IsSolved => Letters(order) == Letters(right);

    public int RightCount => order.Zip(right).Count(pair => pair.First.Text == pair.Second.Text);

    /// <summary>The verse as it stands, with the given words in braces.</summary>
    public override string ToString() => string.Join(' ', order.Select(word => word.IsGiven ? $"{{{word.Text}}}" : word.Text));

    public int PlaceOf(Word word) => Array.IndexOf(order, word);

    /// <summary>The places that the word at this place can take; End is the first one after them.</summary>
    public (int Start, int End) GroupAt(int place)
    {
        if (right[place].IsGiven) return (place, place + 1);
        int end = Array.FindIndex(right, place, word => word.IsGiven);
        return (Array.FindLastIndex(right, place, word => word.IsGiven) + 1, end < 0 ? right.Length : end);
    }

    /// <summary>The order that a move would give.</summary>
    public Word[] OrderAfter(int from, int to)
    {
        Word[] moved = [.. order];
        TaskUtils.ShiftElement(moved, from, to);
        return moved;
    }

    /// <summary>Moves a word as near to a place as its group allows.</summary>
    public void Move(int from, int to) => TaskUtils.ShiftElement(order, from, Math.Clamp(to, GroupAt(from).Start, GroupAt(from).End - 1));

    /// <summary>The move that fills the first wrong place; null when all are right.</summary>
    public (int From, int To)? NextMove()
    {
        for (int to = 0; to < order.Length; to++)
            if (order[to].Text != right[to].Text) return (Array.FindIndex(order, to, word => word.Text == right[to].Text), to);
        return null;
    }

    static Word[] Read(string text)
    {
        bool isGiven = false;
        var words = new List<Word>();
        foreach (string piece in Piece().Matches(text.ReplaceLineEndings(" ").Replace(TextUtils.hairSpaceChar, ' '))
            .Select(match => match.Value))
        {
            if (piece is "{" or "}") isGiven = piece == "{";
            else words.Add(new(piece, isGiven || piece is ['<', .., '>']));
        }
        return [.. words];
    }

    bool HasSameWords(Word[] other)
    {
        return other.Length == right.Length && ByGroup(other).SequenceEqual(ByGroup(right));

        IEnumerable<string> ByGroup(Word[] words) =>
            words.Select((word, i) => $"{GroupAt(i).Start} {word.IsGiven} {word.Text}").Order(StringComparer.Ordinal);
    }

    void Shuffle((int Start, int End) group)
    {
        string[] texts = [.. order[group.Start..group.End].Select(word => word.Text)];
        if (texts.Distinct().Count() < 2) return;
        foreach (var (i, text) in TaskUtils.RandomString(texts).Index()) order[group.Start + i] = new(text, isGiven: false);
    }

    static string Letters(Word[] words) => NoLetter().Replace(string.Concat(words.Select(word => word.Text)), "");

    /// <summary>A reference, a brace or a word.</summary>
    [GeneratedRegex("<[^<>{}]*>|[{}]|<?[^ {}<]+")]
    private static partial Regex Piece();

    [GeneratedRegex(@"[^\p{L}\p{M}\p{N}]")]
    private static partial Regex NoLetter();
}
