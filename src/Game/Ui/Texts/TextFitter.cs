using System.Text;

namespace Quendrix;

/// <summary>
/// Prepares a text for the room it has. Words that are too long for a line part at their last soft hyphen. Hair spaces are
/// places where a line may end: they need as much room as any space, but where no line ends the words close up.
/// All measures are in units of the format.
/// </summary>
sealed class TextFitter(string source, TextFormat format)
{
    const char SoftHyphen = TextUtils.hyphenSoft, HairSpace = TextUtils.spaceHair;

    readonly bool hasHyphens = source.Contains(SoftHyphen), hasGaps = format.Wrap && source.Contains(HairSpace);

    // Most texts look the same at every size that is tried.
    string measured = "";
    float longestWord;

    /// <summary>The fitted text with its font size; null and the last size tried when it fits at no size.</summary>
    public string? Fit(Vec2 container, float largest, float smallest, int mostLines, out float size)
    {
        var step = largest > 5 ? 1 : 0.1f;
        var tries = (int)((largest - smallest) / step + 0.001f);
        for (var i = 0; ; i++)
        {
            size = largest - i * step;
            if (FitInto(container * (format.Size / size), mostLines) is { } shown) return shown;
            if (i == tries) return null;
        }
    }

    string? FitInto(Vec2 room, int mostLines)
    {
        var text = hasGaps ? source.Trim() : source;
        var shown = Shown(text, room.X);
        var extent = TextMeasure.Extent(shown, format, room.X);
        if (mostLines > 0 && extent.Lines > mostLines) return null;
        if (format.Wrap && shown.Contains(' '))
        {
            // A line is wider than the room when it can't be broken anywhere, like a link.
            if (extent.Height > room.Y || extent.Width > room.X * 1.0001f) return null;
            if (hasGaps) shown = BreakWords(CloseGaps(text, room.X), room.X);
        }
        else if (extent.Height >= room.Y || TextMeasure.PreferredWidth(shown, format) >= room.X)
        {
            return null;
        }
        return LongestWord(shown) < room.X ? shown : null;
    }

    string Shown(string text, float width) => BreakWords(hasGaps ? text.Replace(HairSpace, ' ') : text, width);

    /// <summary>Joins what hair spaces part, as long as the word that comes of it fits on a line.</summary>
    string CloseGaps(string text, float width)
    {
        var parts = text.Split(HairSpace);
        var result = new StringBuilder(parts[0]);
        var word = LastWord(parts[0]);
        foreach (var part in parts.Skip(1))
        {
            var end = part.AsSpan().IndexOfAny(' ', '\n');
            var joined = word + (end < 0 ? part : part[..end]);
            if (TextMeasure.PreferredWidth(joined, format) < width) word = end < 0 ? joined : LastWord(part);
            else
            {
                result.Append(HairSpace);
                word = LastWord(part);
            }
            result.Append(part);
        }
        return result.ToString();

        static string LastWord(string text) => text[(text.AsSpan().LastIndexOfAny(' ', '\n') + 1)..];
    }

    /// <summary>A word that goes on in the next line gets a line break behind its last soft hyphen; others lose that hyphen.</summary>
    public string BreakWords(string text, float width)
    {
        if (!hasHyphens) return text;
        var lines = TextMeasure.LineStarts(text, format, width);
        var result = new StringBuilder(text);
        int word = 0, hyphen = -1;
        for (int i = 0, moved = 0; i <= text.Length; i++)
        {
            if (i < text.Length && text[i] is not (' ' or '\n'))
            {
                if (text[i] == SoftHyphen) hyphen = i;
                continue;
            }
            // Behind a hyphen that ends its line already nothing is left to do.
            if (hyphen >= 0 && !(hyphen == i - 1 && i < text.Length && text[i] == '\n'))
            {
                if (LineOf(word) == LineOf(i - 1)) result.Remove(hyphen + moved--, 1);
                else result.Insert(hyphen + ++moved, '\n');
            }
            (word, hyphen) = (i + 1, -1);
        }
        return result.ToString();

        int LineOf(int character) => lines.FindLastIndex(start => start <= character);
    }

    float LongestWord(string text)
    {
        if (!ReferenceEquals(text, measured))
            (measured, longestWord) = (text, TextMeasure.PreferredWidth(TextUtils.GetLongestWordFromString(text), format));
        return longestWord;
    }
}
