namespace Quendrix.Engine;

/// <summary>
/// A picture's place on an atlas page, in pixels from the upper left corner. Empty borders may have been trimmed:
/// <see cref="FullWidth"/> and <see cref="FullHeight"/> are the picture's size before, and the offsets say how much
/// went at its left and lower edge. It may lie turned counter-clockwise by a multiple of 90 degrees;
/// width and height are those of the upright picture.
/// </summary>
public sealed record AtlasRegion(AtlasPage Page, string Name, float X, float Y, float Width, float Height)
{
    public float FullWidth { get; init; } = Width;
    public float FullHeight { get; init; } = Height;
    public float OffsetX { get; init; }
    public float OffsetY { get; init; }
    public int Turn { get; init; }

    /// <summary>Where a point of the untrimmed picture (0 to 1, from the upper left) lies on the page, also 0 to 1.</summary>
    public Vec2 ToPage(float u, float v)
    {
        float x = u * FullWidth - OffsetX, y = v * FullHeight - (FullHeight - OffsetY - Height);
        (x, y) = Turn switch
        {
            90 => (y, Width - x),
            180 => (Width - x, Height - y),
            270 => (Height - y, x),
            _ => (x, y),
        };
        return new((X + x) / Page.Width, (Y + y) / Page.Height);
    }
}
