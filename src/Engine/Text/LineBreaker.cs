namespace Quendrix.Engine;

/// <summary>Takes a text line by line, each as full as the width allows. It only compares known sums, so it costs next to nothing.</summary>
struct LineBreaker
{
    // A container that was made as wide as its text must hold it, whatever the rounding did.
    public const float Forgiven = 0.001f;

    readonly ShapedText text;
    readonly float room, lineHeight, spacing;
    int piece, start;
    float top;

    /// <summary>The width is in units of the font size that is tried; 0 is no limit.</summary>
    public LineBreaker(ShapedText text, TextFormat format, float width, float size)
    {
        this.text = text;
        room = format.Wrap && width > 0 ? width / size + Forgiven : float.PositiveInfinity;
        lineHeight = text.Font.LineHeight;
        spacing = format.LineSpacing;
    }

    public bool Next(out TextLine line)
    {
        var pieces = text.Pieces;
        line = default;
        if (piece >= pieces.Length) return false;

        ref readonly var last = ref pieces[piece];
        var x = text.X;
        var from = x[start];
        if (x[last.End] - from + last.HyphenWidth <= room || !CutWord(last, ref line))
        {
            while (!last.EndsLine)
            {
                ref readonly var next = ref pieces[piece + 1];
                if (x[next.End] - from + next.HyphenWidth > room) break;
                last = ref next;
                piece++;
            }
            piece++;
            line = new(start, last.Next)
            {
                VisibleEnd = last.End,
                Width = x[last.End] - from + last.HyphenWidth,
                Hyphen = last.HyphenWidth > 0 ? last.End - 1 : -1,
            };
        }

        start = line.End;
        var size = text.SizesDiffer ? text.LargestSize(line.Start, line.End) : 1;
        line = line with { Top = top, Size = size, Height = size * lineHeight };
        top += line.Height * spacing;
        return true;
    }

    /// <summary>A word that is wider than the line: at its last soft hyphen that fits, else after the last letter that does.</summary>
    readonly bool CutWord(in ShapedText.Piece word, ref TextLine line)
    {
        var from = text.X[start];
        int anywhere = -1, hyphen = -1;
        var hyphenWidth = 0f;
        for (var i = start + 1; i < word.End; i++)
        {
            if (text.Cuts[i] == ShapedText.Cut.Never) continue;
            var used = text.X[i] - from;
            if (used <= 0) continue;
            if (used > room && anywhere >= 0) break;
            if (text.Cuts[i] == ShapedText.Cut.Hyphen && text.HyphenWidth(i - 1) is var own && used + own <= room) (hyphen, hyphenWidth) = (i, own);
            else anywhere = i;
        }

        var cut = hyphen >= 0 ? hyphen : anywhere;
        if (cut < 0) return false;
        line = new(start, cut) { VisibleEnd = cut, Width = text.X[cut] - from + hyphenWidth,
            Hyphen = hyphen < 0 ? -1 : hyphen - 1, CutsWord = hyphen < 0 };
        return true;
    }
}
