namespace Quendrix.TaskScripts;

/// <summary>The sprite and the colour of an answer's plate in the plain quiz.</summary>
public readonly record struct PlateLook(string SpriteName, Color Color)
{
    const string Plain = "texture_stroke1", GoldRim = "texture_ylw_stroke1";

    /// <summary>The colours for answers without colours of their own, by their place. Neither red nor green, which would look like a verdict.</summary>
    static readonly Color[] usualColors = [.. new[] { "A9E1F5", "FFE98A", "CDBEF2", "8ADAD6", "F8BC68", "F4C3D8" }.Select(Color.Parse)];

    /// <param name="colors">The answer's own: at rest, and picked. A single one gets brighter when it is picked.</param>
    public static PlateLook Of(Color[] colors, int place, bool isPicked) => (colors, isPicked) switch
    {
        ([], false) => new(Plain, usualColors[place % usualColors.Length]),
        ([], true) => new(GoldRim, Color.White),
        (_, false) => new(Plain, colors[0]),
        ([var only], true) => new(Plain, Brighter(only)),
        (_, true) => new(Plain, colors[1]),
    };

    static Color Brighter(Color color)
    {
        var (hue, saturation, value) = ColorUtils.ToHsv(color);
        value = Math.Min(1, value + 0.32f);
        return ColorUtils.FromHsv((hue + 0.05f) % 1, value > 0.98f ? Math.Min(1, saturation + 0.01f) : saturation, value);
    }
}
