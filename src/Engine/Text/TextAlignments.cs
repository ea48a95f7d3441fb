namespace Quendrix.Engine;

/// <summary>The one place that knows both numberings: texts count their rows from the top, sprites from the bottom.</summary>
public static class TextAlignments
{
    public static TextAlignment ToTextAlignment(this Anchor anchor) => (TextAlignment)SwapRows((int)anchor);
    public static Anchor ToAnchor(this TextAlignment alignment) => (Anchor)SwapRows((int)alignment);

    static int SwapRows(int place) => (2 - place / 3) * 3 + place % 3;
}
