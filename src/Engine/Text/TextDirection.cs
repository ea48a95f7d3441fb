using System.Globalization;

namespace Quendrix.Engine;

/// <summary>
/// Which way the characters of a text run: even levels to the right, odd ones to the left, as in Unicode's
/// bidirectional algorithm without explicit embeddings, which no text of ours uses.
/// </summary>
static class TextDirection
{
    enum Kind : byte { Left, Right, Number, Neutral }

    /// <summary>Null when everything runs to the right. A line feed has the level of the paragraph that it ends.</summary>
    public static byte[]? Levels(ReadOnlySpan<char> text)
    {
        var any = false;
        foreach (var c in text) any |= c >= '\u0590' && IsRightToLeft(c);
        if (!any) return null;

        var levels = new byte[text.Length];
        for (var start = 0; start < text.Length;)
        {
            var length = text[start..].IndexOf('\n');
            length = length < 0 ? text.Length - start : length + 1;
            Resolve(text.Slice(start, length), levels.AsSpan(start, length));
            start += length;
        }
        return levels;
    }

    /// <summary>The level of a paragraph: that of its first letter.</summary>
    static byte BaseLevel(ReadOnlySpan<char> text)
    {
        foreach (var c in text)
        {
            if (IsRightToLeft(c)) return 1;
            if (char.IsLetter(c)) return 0;
        }
        return 0;
    }

    static void Resolve(ReadOnlySpan<char> text, Span<byte> levels)
    {
        var own = BaseLevel(text);
        var kinds = text.Length <= 512 ? stackalloc Kind[text.Length] : new Kind[text.Length];
        var strong = own == 0 ? Kind.Left : Kind.Right;
        for (var i = 0; i < text.Length; i++)
        {
            kinds[i] = KindOf(text[i]);
            if (kinds[i] is Kind.Left or Kind.Right) strong = kinds[i];
            else if (kinds[i] == Kind.Number && strong == Kind.Left) kinds[i] = Kind.Left;
            else if (i > 0 && char.GetUnicodeCategory(text[i]) == UnicodeCategory.NonSpacingMark) kinds[i] = kinds[i - 1];
            // "3:16" stays one number
            if (i > 1 && kinds[i] == Kind.Number && text[i - 1] is '.' or ',' or ':' or '/' && kinds[i - 2] == Kind.Number)
                kinds[i - 1] = Kind.Number;
        }

        var before = own == 0 ? Kind.Left : Kind.Right;
        for (var i = 0; i < text.Length; i++)
        {
            if (kinds[i] == Kind.Neutral)
            {
                var end = i;
                while (end < text.Length && kinds[end] == Kind.Neutral) end++;
                var after = end == text.Length ? own == 0 ? Kind.Left : Kind.Right : Side(kinds[end]);
                kinds[i..end].Fill(before == after ? before : own == 0 ? Kind.Left : Kind.Right);
            }
            before = Side(kinds[i]);
            levels[i] = kinds[i] switch { Kind.Right => 1, Kind.Number => 2, _ => (byte)(own * 2) };
        }
    }

    static Kind Side(Kind kind) => kind == Kind.Number ? Kind.Right : kind;

    static Kind KindOf(char c)
    {
        if (c is >= '0' and <= '9' or >= '\u0660' and <= '\u0669' or >= '\u06F0' and <= '\u06F9') return Kind.Number;
        if (IsRightToLeft(c)) return Kind.Right;
        return char.IsLetter(c) || char.IsSurrogate(c) ? Kind.Left : Kind.Neutral;
    }

    static bool IsRightToLeft(char c) =>
        c is >= '\u0590' and <= '\u08FF' and not (>= '\u0660' and <= '\u066C') and not (>= '\u06F0' and <= '\u06F9')
          or >= '\uFB1D' and <= '\uFDFF' or >= '\uFE70' and <= '\uFEFC' or '\u200F';
}
