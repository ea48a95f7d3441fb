using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>The paint that multiplies a picture with a colour. One for all: it is set and used at once.</summary>
static class Tint
{
    const int MostFilters = 500;

    static readonly SKPaint paint = new() { IsAntialias = true };
    static readonly Dictionary<uint, SKColorFilter> filters = [];
    static uint current = uint.MaxValue;

    public static SKPaint Paint(Color color)
    {
        var c = color.ToSkia();
        var wanted = (uint)c;
        if (wanted == current) return paint;
        paint.Color = SKColors.White.WithAlpha(c.Alpha);
        if ((wanted & 0xFFFFFF) != (current & 0xFFFFFF)) paint.ColorFilter = Filter(c.WithAlpha(255));
        current = wanted;
        return paint;
    }

    /// <summary>Null for white, which changes nothing.</summary>
    public static SKColorFilter? Filter(SKColor color)
    {
        if (color == SKColors.White) return null;
        if (filters.TryGetValue((uint)color, out var known)) return known;
        // A colour that changes smoothly leaves many behind.
        if (filters.Count == MostFilters) filters.Clear();
        return filters[(uint)color] = SKColorFilter.CreateBlendMode(color, SKBlendMode.Modulate);
    }
}
