using HarfBuzzSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace Quendrix.Engine;

/// <summary>Turns a string into glyphs and widths: one call of HarfBuzz for each run of one font, size and direction.</summary>
sealed class TextShaper
{
    [ThreadStatic] static TextShaper? shared;

    // Else the machine's own language would choose among letter shapes.
    readonly Language language = new("en");
    readonly Buffer buffer = new();
    readonly List<ShapedText.Glyph> glyphs = [];
    readonly List<ShapedText.Run> runs = [];
    readonly List<ShapedText.Piece> pieces = [];

    // The text without tags and characters that have no width, and where each one stands in the string.
    char[] plain = new char[256];
    int[] place = new int[257];
    int count;

    string text = "";
    Font font = Font.Default;
    FontStyle style;
    float letterSpacing;
    TextMarkup? markup;
    byte[]? levels;
    float[] widths = [];
    ShapedText.Cut[] cuts = [];

    public static ShapedText Shape(string text, TextFormat format) => (shared ??= new TextShaper()).Run(text, format);

    ShapedText Run(string text, TextFormat format)
    {
        this.text = text;
        font = format.Font;
        style = format.Style;
        letterSpacing = format.LetterSpacing;
        markup = format.Tags ? TextMarkup.Read(text, format.Style) : null;
        widths = new float[text.Length + 1];
        cuts = new ShapedText.Cut[text.Length + 1];
        glyphs.Clear();
        runs.Clear();
        pieces.Clear();

        TakePlainText();
        levels = TextDirection.Levels(plain.AsSpan(0, count + 1));
        for (var start = 0; start < count;) start = plain[start] == '\n' ? start + 1 : ShapeRun(start);
        FindPieces();

        // From the width of each character to the sum before it.
        var x = 0f;
        for (var i = 0; i < widths.Length; i++) (widths[i], x) = (x, x + widths[i]);

        return new ShapedText
        {
            Text = text,
            Font = font,
            Style = style,
            Markup = markup,
            X = widths,
            Cuts = cuts,
            Pieces = [.. pieces],
            Glyphs = [.. glyphs],
            Runs = [.. runs],
            Levels = levels is null ? null : SpreadLevels(levels),
            SizesDiffer = markup != null && markup.Looks.Any(l => l.Size != 1),
        };
    }

    void TakePlainText()
    {
        if (plain.Length <= text.Length)
        {
            plain = new char[text.Length * 2 + 1];
            place = new int[text.Length * 2 + 1];
        }
        count = 0;
        for (var i = 0; i < text.Length; i++)
        {
            var c = text[i];
            if (TextRules.HasNoWidth(c) || markup != null && markup.IsTag(i)) continue;
            plain[count] = c == '\t' ? ' ' : c;
            place[count++] = i;
        }
        (plain[count], place[count]) = ('\n', text.Length);
    }

    /// <summary>Shapes from here as far as font, size, direction and script stay the same; returns the next start.</summary>
    int ShapeRun(int start)
    {
        var (ownStyle, size) = LookAt(start);
        var face = FaceFor(start, ownStyle, null);
        var level = levels?[start] ?? 0;
        var script = TextRules.Script(plain[start]);

        var end = start + (IsPair(start) ? 2 : 1);
        while (end < count && plain[end] != '\n')
        {
            if (markup != null && LookAt(end) != (ownStyle, size)) break;
            if (levels != null && levels[end] != level) break;
            var next = TextRules.Script(plain[end]);
            if (next != 0 && script != 0 && next != script) break;
            if (FaceFor(end, ownStyle, face) != face) break;
            if (script == 0) script = next;
            end += IsPair(end) ? 2 : 1;
        }

        buffer.ClearContents();
        buffer.AddUtf16(plain.AsSpan(0, count), start, end - start);
        buffer.Language = language;
        buffer.GuessSegmentProperties();
        buffer.Direction = level % 2 == 0 ? Direction.LeftToRight : Direction.RightToLeft;
        face.Shape(buffer);
        TakeGlyphs(end, face, size, level % 2 == 1);
        return end;
    }

    (FontStyle, float) LookAt(int at) => markup is null ? (style, 1) : markup[place[at]] is var look ? (look.Style, look.Size) : default;

    bool IsPair(int at) => char.IsHighSurrogate(plain[at]) && at + 1 < count && char.IsLowSurrogate(plain[at + 1]);

    /// <summary>Spaces and marks go with the letter before them, the rest to the text's own font where that has it.</summary>
    FontFace FaceFor(int at, FontStyle style, FontFace? before)
    {
        var c = plain[at];
        if (before != null && (TextRules.Follows(c) || c <= ' ' && before.Has(c))) return before;
        var own = font.Face(style);
        int codepoint = IsPair(at) ? char.ConvertToUtf32(c, plain[at + 1]) : c;
        return own.Has(codepoint) ? own : SystemFonts.For(codepoint, style) ?? own;
    }

    void TakeGlyphs(int end, FontFace face, float size, bool leftwards)
    {
        var infos = buffer.GetGlyphInfoSpan();
        var positions = buffer.GetGlyphPositionSpan();
        var scale = size / face.UnitsPerEm;
        var run = (ushort)runs.Count;
        runs.Add(new ShapedText.Run(face, size));

        for (var i = 0; i < infos.Length;)
        {
            // A cluster: the glyphs that together draw one letter, or several that belong together.
            var first = (int)infos[i].Cluster;
            var behind = i;
            while (behind < infos.Length && infos[behind].Cluster == first) behind++;
            var last = leftwards ? i == 0 ? end : (int)infos[i - 1].Cluster
                : behind == infos.Length ? end : (int)infos[behind].Cluster;

            var character = place[leftwards ? last - 1 : first];
            var seen = !char.IsWhiteSpace(plain[first]);
            float pen = 0;
            for (; i < behind; i++)
            {
                var p = positions[i];
                if (seen) glyphs.Add(new((ushort)infos[i].Codepoint, run, character, pen + p.XOffset * scale, p.YOffset * scale));
                pen += p.XAdvance * scale;
            }
            Spread(first, last, pen, letterSpacing * size);
        }
    }

    /// <summary>Shares the width of a cluster among its letters; marks take none.</summary>
    void Spread(int first, int last, float width, float spacing)
    {
        cuts[place[first]] = ShapedText.Cut.Anywhere;
        if (last == first + 1)
        {
            widths[place[first]] = width + spacing;
            return;
        }
        var letters = 1;
        for (var i = first + 1; i < last; i++) if (IsLetter(i)) letters++;
        for (var i = first; i < last; i++) if (i == first || IsLetter(i)) widths[place[i]] = width / letters + spacing;

        bool IsLetter(int i) => !TextRules.Follows(plain[i]) && !char.IsLowSurrogate(plain[i]);
    }

    /// <summary>Finds where lines may break. So far a cut is marked on each character that begins a cluster.</summary>
    void FindPieces()
    {
        int start = 0, wordEnd = 0, gapEnd = 0; // a gap is the spaces behind a word
        var before = -1;                        // the visible character before this one, in the plain text
        var hyphen = -1;                        // a soft hyphen since then
        var p = 0;
        for (var i = 0; i < text.Length; i++)
        {
            if (p == count || place[p] != i)
            {
                if (text[i] == TextRules.SoftHyphen && before >= 0 && gapEnd <= wordEnd) hyphen = i;
                continue;
            }
            var c = plain[p];
            if (c == '\n')
            {
                End(i + 1, true);
                before = -1;
            }
            else if (TextRules.IsSpace(c))
            {
                if (before >= 0) gapEnd = i + 1;
                else wordEnd = i + 1; // an indent belongs to the first word
                hyphen = -1;
                cuts[i] = ShapedText.Cut.Never;
            }
            else
            {
                var clusterStarts = cuts[i] == ShapedText.Cut.Anywhere;
                cuts[i] = ShapedText.Cut.Never;
                if (before >= 0)
                {
                    var previous = plain[char.IsLowSurrogate(plain[before]) && before > 0 ? before - 1 : before];
                    if (gapEnd > wordEnd) End(gapEnd, false);
                    else if (TextRules.BreaksBetween(previous, c) && !HoldsTogether(place[before], i)) End(place[before] + 1, false);
                    else if (clusterStarts && TextRules.MayCut(previous, c))
                    {
                        // Tags before the letter go with it to the next line.
                        cuts[place[before] + 1] = ShapedText.Cut.Anywhere;
                        if (hyphen >= 0) cuts[hyphen + 1] = ShapedText.Cut.Hyphen;
                    }
                }
                hyphen = -1;
                before = p;
                wordEnd = i + 1;
            }
            p++;
        }
        End(text.Length, true);

        void End(int next, bool endsLine)
        {
            var hyphenWidth = endsLine && next < text.Length && hyphen >= 0 ? HyphenWidth(hyphen) : 0;
            pieces.Add(new(start, Math.Max(start, hyphenWidth > 0 ? hyphen + 1 : wordEnd), next, endsLine, hyphenWidth));
            start = wordEnd = gapEnd = next;
            hyphen = -1;
        }
    }

    /// <summary>A zero-width space, which separates syllables and never lines.</summary>
    bool HoldsTogether(int from, int to) => to - from > 1 && text.AsSpan(from, to - from).Contains('\u200B');

    float HyphenWidth(int at) => font.Face(markup?[at].Style ?? style).HyphenWidth * (markup?[at].Size ?? 1);

    byte[] SpreadLevels(byte[] levels)
    {
        var spread = new byte[text.Length + 1];
        var p = 0;
        for (var i = 0; i <= text.Length; i++)
        {
            spread[i] = levels[p];
            if (place[p] == i) p++;
        }
        return spread;
    }
}
