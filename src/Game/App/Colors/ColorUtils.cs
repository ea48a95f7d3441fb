using System.Globalization;
using SkiaSharp;

namespace Quendrix;

/// <summary>Colours from texts and to texts, random ones and rainbows.</summary>
public static partial class ColorUtils
{
    /// <summary>What a touch does to the picture that is painted.</summary>
    public enum DrawMode { None, Wizard, Paint, PaintC, Fill, FloodFill, Erase, Print, Pattern, CustomBrush }

    /// <summary>"RRGGBB" or "RRGGBBAA", with or without "#". Anything else is transparent, and reported with the tag.</summary>
    public static Color HexToColor(string? hex, string tag = "")
    {
        if (string.IsNullOrEmpty(hex)) return Color.Clear;
        if (Color.TryParse(hex) is { } color) return color;
        var digits = hex.Replace("#", "");
        if (digits.Length >= 6 && digits.All(char.IsAsciiHexDigit)) return Color.Parse(digits.Length == 8 ? digits : digits[..6]);
        Dbg.LogDevWarning($"HexToColor: string is not html Color! = '{hex}' taskId = {tag}", "strNotHtmlColor", hex, forceShowOnScreen: true);
        return Color.Clear;
    }

    /// <summary>"r,g,b,a" with numbers up to 255, or else a hexadecimal colour.</summary>
    public static Color GetColorFromRGBAstr(string? text, string logTag = "")
    {
        if (text == null || !text.Contains(',')) return HexToColor(text, logTag);
        var parts = text.Split(',', StringSplitOptions.RemoveEmptyEntries);
        return parts.Length == 4 ? Color.FromBytes(Part(0), Part(1), Part(2), Part(3)) : HexToColor(text, logTag);

        int Part(int i) => int.TryParse(parts[i], CultureInfo.InvariantCulture, out int value) ? Math.Clamp(value, 0, 255) : 0;
    }

    public static string ColorToHex(Color color, bool numberSign = true) => (numberSign ? "#" : "") + color.ToHex();

    public static int argb(int alpha, int red, int green, int blue) => alpha << 24 | red << 16 | green << 8 | blue;

    /// <summary>A bright colour; the range is 0 to 1, and (0, 0) means all of it.</summary>
    public static Color RandomColor(Vec2 hueRange) => RandomColor(hueRange, Vec2.One, Vec2.One);

    public static Color RandomColor(Vec2 hueRange, Vec2 satRange, Vec2 valRange)
    {
        return FromHsv(Within(hueRange), Within(satRange), Within(valRange));

        static float Within(Vec2 range) => range == Vec2.Zero ? Chance.Value : Chance.Range(range.X, range.Y);
    }

    /// <summary>The next colour on the way round the rainbow; 1 is the whole way.</summary>
    public static Color RainbowColor(Color from, float step)
    {
        var (hue, saturation, value) = ToHsv(from);
        return FromHsv((hue + Math.Clamp(step, 0, 1)) % 1, saturation, value);
    }

    /// <summary>Hue, saturation and value, each 0 to 1.</summary>
    public static (float Hue, float Saturation, float Value) ToHsv(Color color)
    {
        color.ToSkiaF().ToHsv(out float hue, out float saturation, out float value);
        return (hue / 360, saturation / 100, value / 100);
    }

    public static Color FromHsv(float hue, float saturation, float value)
    {
        var color = SKColorF.FromHsv(hue * 360, saturation * 100, value * 100);
        return new(color.Red, color.Green, color.Blue);
    }
}
