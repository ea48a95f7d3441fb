using System.Globalization;
using System.Text;

namespace Quendrix;

/// <summary>The words of a text as a search compares them: without capitals, accents and apostrophes, parted at all other signs.</summary>
public static class SearchWords
{
    const string Apostrophes = "'\u2019\u2018\u201B\u02BC\u02BB\u2032\uFF07`\u00B4";

    /// <summary>Whether each typed word is part of a word in the text. An empty search finds every text.</summary>
    public static bool Finds(string typed, string text)
    {
        string words = Simplify(text);
        return Simplify(typed).Split(' ', StringSplitOptions.RemoveEmptyEntries).All(word => words.Contains(word, StringComparison.Ordinal));
    }

    static string Simplify(string text)
    {
        var simple = new StringBuilder(text.Length);
        // The apostrophes go first: decomposing makes a blank and an accent of some. Half a surrogate pair can't be decomposed.
        string letters = string.Concat(text.Where(c => !Apostrophes.Contains(c) && !char.IsSurrogate(c)));
        foreach (char c in letters.Normalize(NormalizationForm.FormKD))
            switch (char.GetUnicodeCategory(c))
            {
                case UnicodeCategory.NonSpacingMark or UnicodeCategory.Format: break;   // accents, soft hyphens, joiners
                case UnicodeCategory.SpacingCombiningMark: simple.Append(c); break;
                default: simple.Append(char.IsLetterOrDigit(c) ? char.ToLowerInvariant(c) : ' '); break;
            }
        return simple.ToString();
    }
}
