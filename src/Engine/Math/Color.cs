using System.Globalization;
using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>A colour with straight alpha, each part 0 to 1. "==" forgives rounding like the vectors do.</summary>
public readonly struct Color(float r, float g, float b, float a = 1) : IEquatable<Color>
{
    public readonly float R = r, G = g, B = b, A = a;

    public static readonly Color White = new(1, 1, 1), Black = new(0, 0, 0), Clear = new(0, 0, 0, 0);

    public static Color FromBytes(int r, int g, int b, int a = 255) => new(r / 255f, g / 255f, b / 255f, a / 255f);

    /// <summary>Reads "RRGGBB" or "RRGGBBAA", with or without "#"; anything else gives null.</summary>
    public static Color? TryParse(ReadOnlySpan<char> hex)
    {
        if (hex.StartsWith("#")) hex = hex[1..];
        if (hex.Length is not (6 or 8)) return null;
        if (!uint.TryParse(hex, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var v)) return null;
        if (hex.Length == 6) v = v << 8 | 0xFF;
        return FromBytes((int)(v >> 24), (int)(v >> 16 & 0xFF), (int)(v >> 8 & 0xFF), (int)(v & 0xFF));
    }

    public static Color Parse(string hex) => TryParse(hex) ?? throw new FormatException($"\"{hex}\" is no colour");

    public Color WithAlpha(float a) => new(R, G, B, a);

    /// <summary>This colour, or the other one when this is <see cref="Clear"/>, which stands for "not given".</summary>
    public Color Or(Color other) => this == Clear ? other : this;

    public static Color Lerp(Color a, Color b, float t) =>
        new(a.R + (b.R - a.R) * t, a.G + (b.G - a.G) * t, a.B + (b.B - a.B) * t, a.A + (b.A - a.A) * t);

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);
    public static Color operator *(Color a, float f) => new(a.R * f, a.G * f, a.B * f, a.A * f);

    public static bool operator ==(Color a, Color b)
    {
        float r = a.R - b.R, g = a.G - b.G, bl = a.B - b.B, al = a.A - b.A;
        return r * r + g * g + bl * bl + al * al < 1e-10f;
    }

    public static bool operator !=(Color a, Color b) => !(a == b);

    public SKColor ToSkia() => new(Byte(R), Byte(G), Byte(B), Byte(A));
    public SKColorF ToSkiaF() => new(R, G, B, A);

    /// <summary>"RRGGBBAA" in upper case, as the colour tag of texts takes it.</summary>
    public string ToHex() => $"{Byte(R):X2}{Byte(G):X2}{Byte(B):X2}{Byte(A):X2}";

    static byte Byte(float v) => (byte)(Math.Clamp(v, 0, 1) * 255 + 0.5f);

    public bool Equals(Color other) => R.Equals(other.R) && G.Equals(other.G) && B.Equals(other.B) && A.Equals(other.A);
    public override bool Equals(object? obj) => obj is Color c && Equals(c);
    public override int GetHashCode() => HashCode.Combine(R, G, B, A);
    public override string ToString() => "#" + ToHex();
}
