using System.Globalization;
using System.Text.RegularExpressions;

namespace Quendrix;

/// <summary>Words and their letters: distinct ones, mixed ones, the longest one.</summary>
public static partial class TextUtils
{
    static readonly (double From, string Letter)[] abbrevations = [(1e9, "B"), (1e6, "M"), (1e3, "K")];

    [GeneratedRegex("<.*?>")]
    private static partial Regex RichTextTag();

    [GeneratedRegex(@"[^\p{L}\s\d]")]
    private static partial Regex NotAlphaNum();

    public static string RemoveTags(string s) => RichTextTag().Replace(s, "");

    public static string RemoveDuplicateChars(string s) => new([.. s.Distinct()]);
    public static string RemoveSpaceMark(string s) => new([.. s.Where(c => !IsSpaceMark(c))]);
    public static string RemovePunctuationMark(string s) => new([.. s.Where(c => !IsPunctuationMark(c))]);

    /// <summary>What a keyboard needs for a text. Accents and vowel signs come with their letters.</summary>
    public static string GetNotDuplicateLetters(string s) =>
        new([.. s.Distinct().Where(c => !IsPunctuationMark(c) && !IsSpaceMark(c) && !IsSign(c))]);

    public static string GetSortedNotDuplicateLetter(string s) => SortStringABC(GetNotDuplicateLetters(s));
    public static string SortStringABC(string s) => new([.. s.Order()]);
    public static string Alphabetize(string s) => SortStringABC(s);
    public static string InverseString(string s) => new([.. s.Reverse()]);
    public static string StripNonAlphaNum(string s) => NotAlphaNum().Replace(s, "");
    public static string RemoveSuffix(string s, string suffix) => s.EndsWith(suffix, StringComparison.Ordinal) ? s[..^suffix.Length] : s;
    public static string TrimFormattedString(string s) => string.Join('\n', s.Split('\n').Select(line => line.Trim()));

    /// <summary>"choose_answers" gives "ChooseAnswers".</summary>
    public static string ToCamelCase(string s) =>
        string.Concat(s.Split('_').Select(part => part == "" ? "" : char.ToUpperInvariant(part[0]) + part[1..]));

    /// <summary>Breaks the text at the space nearest its middle.</summary>
    public static string ToTwoLines(string s)
    {
        int middle = s.Length / 2;
        for (int i = 0; i < middle; i++)
            foreach (int at in new[] { middle + i, middle - i })
                if (s[at] == ' ') return s[..at] + "\n" + s[(at + 1)..];
        return s;
    }

    /// <summary>The one with the most letters. Soft hyphens and all kinds of spaces part words; tags don't count.</summary>
    public static string GetLongestWordFromString(string text)
    {
        if (text.Contains('<')) text = RemoveTags(text);
        ReadOnlySpan<char> rest = text, longest = "";
        while (true)
        {
            int end = rest.IndexOfAny([spaceChar, spaceThin, spaceHair, hyphenSoft, '\n']);
            var word = end < 0 ? rest : rest[..end];
            if (word.Length > longest.Length) longest = word;
            if (end < 0) return longest.ToString();
            rest = rest[(end + 1)..];
        }
    }

    /// <summary>Mixes the letters until the word looks different enough; only a word of one repeated letter comes back as it was.</summary>
    public static string Shuffle(string s)
    {
        if (s.Length < 2) return s;
        double enough = s.Length < 6 ? 0.125 * s.Length : 1 / 1.3, bestScore = 0;
        string best = s, mixed = s;
        for (int i = 0; i < 10 && bestScore < enough; i++)
        {
            mixed = TaskUtils.RandomString(mixed);
            double score = EstimateShuffle(s, mixed);
            if (score > bestScore) (best, bestScore) = (mixed, score);
        }
        for (int i = 0; i < s.Length && best == s; i++) best = s[(i + 1)..] + s[..(i + 1)];
        return best;
    }

    /// <summary>The share of places that hold another letter than before.</summary>
    static double EstimateShuffle(string original, string shuffled) =>
        (double)original.Zip(shuffled).Count(pair => pair.First != pair.Second) / original.Length;

    /// <summary>The letters of a word as a child sees them: syllables in Hindi, elsewhere a character with its accent.</summary>
    public static LangLetterSymbol[] SplitWordByLangSymbols(string s)
    {
        var symbols = new List<LangLetterSymbol>();
        bool bySyllable = Settings.Language == "hi";
        for (int first = 0; first < s.Length;)
        {
            int end = first + 1;
            if (bySyllable) end = s.IndexOf(spaceZeroWidth, first) is >= 0 and var found ? found : s.Length;
            else if (end < s.Length && IsAccent(s[end])) end++;
            if (end > first) symbols.Add(new(s[first..end], first, end - 1));
            first = bySyllable ? end + 1 : end;
        }
        return [.. symbols];
    }

    /// <summary>Each letter with its accents, vowel signs and the consonants that are joined to it: what has one place on a tile.</summary>
    public static string[] SplitLetters(string s)
    {
        const char joiner = '\u094D';
        var letters = new List<string>();
        for (int first = 0, end; first < s.Length; first = end)
        {
            end = first;
            do end += StringInfo.GetNextTextElementLength(s, end);
            while (end < s.Length && s[end - 1] == joiner && char.IsLetter(s[end]));
            letters.Add(s[first..end]);
        }
        return [.. letters];
    }

    /// <summary>1234 gives "1.2K", 2000000 gives "2M"; the last digit is never rounded up to the next whole.</summary>
    public static string AbbreviateNumber(float number)
    {
        foreach (var (from, letter) in abbrevations)
        {
            if (Math.Abs(number) < from) continue;
            double rest = number % from, whole = (number - rest) / from;
            double tenth = Math.Min(9, Math.Round(Math.Abs(rest) / (from / 10)));
            return whole.ToString(CultureInfo.InvariantCulture) + (tenth > 0 ? "." + tenth : "") + letter;
        }
        return ((long)number).ToString(CultureInfo.InvariantCulture);
    }
}
