namespace Quendrix.Engine;

/// <summary>
/// A string with the widths of its characters, its glyphs and the places where lines may break: everything that doesn't
/// depend on the rectangle. Measures are parts of the font size, so one of these serves every size.
/// </summary>
sealed class ShapedText
{
    /// <summary>What stays on one line while the line is wide enough: a word, or a Chinese character.</summary>
    public readonly record struct Piece(int Start, int End, int Next, bool EndsLine, float HyphenWidth);

    /// <summary>Where a word may be cut when it is wider than the line.</summary>
    public enum Cut : byte { Never, Anywhere, Hyphen }

    /// <summary>X and Y count from the left end of the character that the glyph belongs to.</summary>
    public readonly record struct Glyph(ushort Id, ushort Run, int Character, float X, float Y);

    public readonly record struct Run(FontFace Face, float Size);

    const int MostKept = 200_000; // characters

    // Two generations: what was used since the last change survives the next one.
    [ThreadStatic] static Dictionary<Key, ShapedText>? recent, older;
    [ThreadStatic] static int kept;

    readonly record struct Key(string Text, Font Font, FontStyle Style, float LetterSpacing, bool Tags);

    public required string Text { get; init; }
    public required Font Font { get; init; }
    public required TextMarkup? Markup { get; init; }

    /// <summary>The sum of the widths before each character, and behind the last one.</summary>
    public required float[] X { get; init; }
    public required Cut[] Cuts { get; init; }
    public required Piece[] Pieces { get; init; }
    public required Glyph[] Glyphs { get; init; }
    public required Run[] Runs { get; init; }

    /// <summary>
    /// For texts with Arabic or Hebrew: even levels run to the right, odd ones to the left. A line feed and the text's end have that
    /// of their paragraph.
    /// </summary>
    public required byte[]? Levels { get; init; }

    /// <summary>Size tags are in use, so lines may differ in height.</summary>
    public required bool SizesDiffer { get; init; }

    public float SizeOf(int character) => Markup is null || character >= Text.Length || Markup.IsTag(character) ? 1 : Markup[character].Size;

    public required FontStyle Style { get; init; }

    public float LargestSize(int start, int end)
    {
        var largest = 0f;
        for (var i = start; i < end; i++)
            if (!Markup!.IsTag(i)) largest = Math.Max(largest, Markup[i].Size);
        return largest > 0 ? largest : 1;
    }

    public FontFace FaceOf(int character) => Font.Face(Markup?[character].Style ?? Style);

    public float HyphenWidth(int character) => FaceOf(character).HyphenWidth * SizeOf(character);

    public static ShapedText Of(string text, TextFormat format)
    {
        recent ??= [];
        var key = new Key(text, format.Font, format.Style, format.LetterSpacing, format.Tags);
        if (recent.TryGetValue(key, out var shaped)) return shaped;
        if (older is null || !older.TryGetValue(key, out shaped)) shaped = TextShaper.Shape(text, format);
        if (kept > MostKept) (older, recent, kept) = (recent, [], 0);
        recent[key] = shaped;
        kept += text.Length + 20;
        return shaped;
    }
}
