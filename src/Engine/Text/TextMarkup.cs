/*
 * Walks a text once and gives each character a byte: the index of its look in a list, or a mark
 * that it belongs to a tag. An opening tag stores the look that held before it, and its closing
 * tag takes back from there the one property that it changed. Tags stay in the string, so the
 * result is indexed by the same positions as the text.
 */
using System.Globalization;

namespace Quendrix.Engine;

/// <summary>Reads the tags of a text: which characters belong to one, and how each of the others looks.</summary>
sealed class TextMarkup
{
    /// <summary>Size is a factor; without a colour the label's own holds.</summary>
    public readonly record struct Look(FontStyle Style, float Size, Color? Color);

    const byte Tag = byte.MaxValue;
    /// <summary>
    /// 255 marks tags, which leaves the indexes 0 to 254 for looks.
    /// </summary>
    const int MostLooks = Tag;

    readonly byte[] lookOf;
    readonly List<Look> looks;

    TextMarkup(int length, Look first)
    {
        lookOf = new byte[length];
        looks = [first];
    }

    public bool IsTag(int character) => lookOf[character] == Tag;
    /// <summary>
    /// Throws for a character inside a tag, since 255 lies beyond the end of the list: ask IsTag
    /// first.
    /// </summary>
    public Look this[int character] => looks[lookOf[character]];
    public IReadOnlyList<Look> Looks => looks;

    /// <summary>Null when the text holds no tag.</summary>
    public static TextMarkup? Read(string text, FontStyle style)
    {
        var at = text.IndexOf('<');
        if (at < 0) return null;

        TextMarkup? markup = null;
        var open = new List<(char Kind, Look Before)>();
        var look = new Look(style, 1, null);
        var current = (byte)0;
        for (; at < text.Length; at++)
        {
            if (text[at] == '<' && Length(text, at) is > 0 and var length)
            {
                // No tag has changed the look yet, so it becomes number 0, which the characters
                // before this tag already have in the new array.
                markup ??= new TextMarkup(text.Length, look);
                look = After(text.AsSpan(at + 1, length - 2), look, open);
                current = markup.Number(look);
                markup.lookOf.AsSpan(at, length).Fill(Tag);
                at += length - 1;
            }
            else if (markup != null) markup.lookOf[at] = current;
        }
        return markup;
    }

    byte Number(Look look)
    {
        var known = looks.LastIndexOf(look);
        if (known >= 0) return (byte)known;
        // Once 255 looks are known, a further one is shown as the last of them, so that no index
        // runs into the tag mark.
        if (looks.Count == MostLooks) return (byte)(MostLooks - 1);
        looks.Add(look);
        return (byte)(looks.Count - 1);
    }

    /// <summary>The length of the tag that starts here, or 0: everything else in angle brackets is plain text.</summary>
    static int Length(string text, int at)
    {
        var end = text.AsSpan(at).IndexOf('>');
        // "<>" holds nothing, and Kind needs at least one character to read.
        if (end < 2) return 0;
        var inside = text.AsSpan(at + 1, end - 1);
        return Kind(inside) != 0 && !inside.Contains('\n') ? end + 1 : 0;
    }

    static char Kind(ReadOnlySpan<char> tag)
    {
        if (tag[0] == '/') tag = tag[1..];
        else if (tag.StartsWith("color=", StringComparison.OrdinalIgnoreCase)) return 'c';
        else if (tag.StartsWith("size=", StringComparison.OrdinalIgnoreCase)) return 's';
        else return tag is "b" or "B" ? 'b' : tag is "i" or "I" ? 'i' : '\0';

        if (tag.Equals("color", StringComparison.OrdinalIgnoreCase)) return 'c';
        if (tag.Equals("size", StringComparison.OrdinalIgnoreCase)) return 's';
        return tag is "b" or "B" ? 'b' : tag is "i" or "I" ? 'i' : '\0';
    }

    static Look After(ReadOnlySpan<char> tag, Look look, List<(char Kind, Look Before)> open)
    {
        var kind = Kind(tag);
        if (tag[0] != '/')
        {
            // Stored even when the value turns out unreadable, so that the closing tag still finds
            // its own partner and not an outer one.
            open.Add((kind, look));
            var value = tag[(tag.IndexOf('=') + 1)..].Trim("\"' ");
            // "size=30" gives 30 / 60 = 0.5, which replaces the factor of an outer size tag
            // instead of multiplying it.
            return kind switch
            {
                'b' => look with { Style = look.Style | FontStyle.Bold },
                'i' => look with { Style = look.Style | FontStyle.Italic },
                'c' => look with { Color = Color.TryParse(value) ?? look.Color },
                _ => float.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out var size) && size is > 0 and < 10_000
                    ? look with { Size = size / TextFormat.NormalSize } : look,
            };
        }

        // Tags may close in the wrong order: only what this one changed goes back.
        var opened = open.FindLastIndex(o => o.Kind == kind);
        // A closing tag without a partner changes nothing, but Read still marks it as a tag.
        if (opened < 0) return look;
        var before = open[opened].Before;
        open.RemoveAt(opened);
        // In "<b><i>x</b>y" the y loses bold and stays italic. In "<b><b>x</b>y" it stays bold,
        // because the look before the inner tag was bold already.
        return kind switch
        {
            'c' => look with { Color = before.Color },
            's' => look with { Size = before.Size },
            'b' => look with { Style = look.Style & ~FontStyle.Bold | before.Style & FontStyle.Bold },
            _ => look with { Style = look.Style & ~FontStyle.Italic | before.Style & FontStyle.Italic },
        };
    }
}
