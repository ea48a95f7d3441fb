namespace Quendrix.TaskScripts;

/// <summary>A word of a voice-over, and the seconds in which it is said.</summary>
public readonly record struct VOTimeStamp(string word, float startTime, float endTime);

/// <summary>A word that is shown, with its paragraph and its place in it. Words of headings have the paragraph -1.</summary>
public readonly record struct ParagraphWords(int pIdx, string word, int wIdx);

/// <summary>Matches the words of a voice-over to those of a text, and tells which are lit at any moment.</summary>
public sealed class SpokenWords
{
    const float TimestampsHighlightDelay = 0.55f;

    readonly List<(VOTimeStamp Said, ParagraphWords Shown)> matches = [];

    /// <summary>A spoken word is looked for from the last match on; one that isn't found lights nothing.</summary>
    public SpokenWords(IEnumerable<VOTimeStamp> timeStamps, IReadOnlyList<ParagraphWords> pWords)
    {
        string[] shown = [.. pWords.Select(word => Plain(word.word))];
        // One shown word can hold several spoken ones, as in "well-known".
        int word = 0, letter = 0;
        foreach (var stamp in timeStamps)
        {
            string said = Plain(stamp.word);
            for (int i = word; i < shown.Length && said != ""; i++)
            {
                if (FindWhole(said, shown[i], i == word ? letter : 0) is not (>= 0 and var at)) continue;
                (word, letter) = (i, at + said.Length);
                matches.Add((stamp, pWords[i]));
                break;
            }
        }
    }

    /// <summary>The words of one paragraph that are lit: each while it is said, and for a moment at least. Null for none.</summary>
    public (int Paragraph, int First, int Last)? TrailAt(float time)
    {
        int last = matches.FindLastIndex(match => match.Said.startTime <= time), first = last;
        if (last < 0 || matches[last].Shown.pIdx < 0 || !IsLit(last)) return null;
        while (first > 0 && matches[first - 1].Shown.pIdx == matches[last].Shown.pIdx && IsLit(first - 1)) first--;
        return (matches[last].Shown.pIdx, matches[first].Shown.wIdx, matches[last].Shown.wIdx);

        bool IsLit(int i) => time <= Math.Max(matches[i].Said.endTime, matches[i].Said.startTime + TimestampsHighlightDelay);
    }

    static string Plain(string word) => string.Concat(word.Where(c => c is not (TextUtils.hyphenSoft or '\n')))
        .Trim().Replace('’', '\'').ToLowerInvariant();

    static int FindWhole(string word, string text, int from)
    {
        for (int at = from; (at = text.IndexOf(word, at, StringComparison.Ordinal)) >= 0; at++)
            if (!IsLetter(at - 1) && !IsLetter(at + word.Length)) return at;
        return -1;

        bool IsLetter(int i) => i >= 0 && i < text.Length && char.IsLetterOrDigit(text[i]);
    }
}
