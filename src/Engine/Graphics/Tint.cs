using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>The paint that multiplies a picture with a colour. One for all: it is set and used at once.</summary>
static class Tint
{
    const int MostFilters = 500;

    static readonly SKPaint paint = new() { IsAntialias = true, Color = SKColors.White };
    static readonly Dictionary<Look, SKColorFilter?> filters = new() { [new(0xFFFFFF, 0, 0)] = null };
    static Look current = new(0xFFFFFF, 0, 0);
    static byte currentAlpha = 255;

    readonly record struct Look(uint Rgb, float Grey, float HueShift);

    public static SKPaint Paint(Color color, float grey = 0, float hueShift = 0)
    {
        var c = color.ToSkia();
        if (c.Alpha != currentAlpha) paint.Color = SKColors.White.WithAlpha(currentAlpha = c.Alpha);
        var look = new Look((uint)c & 0xFFFFFF, grey, hueShift - MathF.Floor(hueShift));
        if (look == current) return paint;
        current = look;
        paint.ColorFilter = Filter(look);
        return paint;
    }

    /// <summary>A grey filter for callers that have a paint of their own. Null when the amount changes nothing.</summary>
    public static SKColorFilter? Grey(float amount) => Filter(new(0xFFFFFF, amount, 0));

    static SKColorFilter? Filter(Look look)
    {
        if (filters.TryGetValue(look, out var known)) return known;
        // A colour that changes smoothly leaves many behind.
        if (filters.Count > MostFilters)
        {
            filters.Clear();
            filters[new(0xFFFFFF, 0, 0)] = null;
        }
        SKColorFilter? filter = null;
        if (look.HueShift != 0)
            filter = SKColorFilter.CreateHslaColorMatrix([1, 0, 0, 0, look.HueShift, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0]);
        if (look.Grey != 0) filter = After(filter, SKColorFilter.CreateColorMatrix(GreyMatrix(look.Grey)));
        if (look.Rgb != 0xFFFFFF) filter = After(filter, SKColorFilter.CreateBlendMode(new SKColor(look.Rgb | 0xFF000000), SKBlendMode.Modulate));
        return filters[look] = filter;
    }

    static SKColorFilter After(SKColorFilter? first, SKColorFilter then) => first is null ? then : SKColorFilter.CreateCompose(then, first);

    static float[] GreyMatrix(float amount)
    {
        // How bright each colour is to the eye.
        float r = 0.299f * amount, g = 0.587f * amount, b = 0.114f * amount, own = 1 - amount;
        return [r + own, g, b, 0, 0, r, g + own, b, 0, 0, r, g, b + own, 0, 0, 0, 0, 0, 1, 0];
    }
}
