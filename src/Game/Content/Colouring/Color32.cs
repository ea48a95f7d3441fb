using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Quendrix.Painting;

/// <summary>A colour in four bytes, in the order in which a canvas keeps them.</summary>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct Color32(byte A, byte R, byte G, byte B)
{
    public static readonly Color32 White = new(255, 255, 255, 255), Black = new(255, 0, 0, 0);

    /// <summary>Unpainted paper.</summary>
    public bool IsWhite => R >= 254 && G >= 254 && B >= 254;

    /// <summary>All four bytes as one number, for searching and filling many pixels at once.</summary>
    public uint Packed => Unsafe.BitCast<Color32, uint>(this);

    public static Color32 Of(Color color) => new(Byte(color.A), Byte(color.R), Byte(color.G), Byte(color.B));
    public static Span<Color32> Pixels(Span<byte> argb) => MemoryMarshal.Cast<byte, Color32>(argb);

    public bool HasRgbOf(Color32 other) => R == other.R && G == other.G && B == other.B;

    public bool HasRgbOfAny(ReadOnlySpan<Color32> colors)
    {
        foreach (var color in colors)
            if (HasRgbOf(color)) return true;
        return false;
    }

    /// <summary>Each byte a share of the way to the other colour's, cut to a whole number.</summary>
    public Color32 Toward(Color32 to, float share) => new(Mix(A, to.A, share), Mix(R, to.R, share), Mix(G, to.G, share), Mix(B, to.B, share));

    /// <summary>How many pixels from the start on are equal to the one there. Pictures to colour are mostly such runs.</summary>
    public static int RunLength(ReadOnlySpan<Color32> pixels, int start)
    {
        var rest = MemoryMarshal.Cast<Color32, uint>(pixels[start..]);
        int length = rest[1..].IndexOfAnyExcept(rest[0]);
        return length < 0 ? rest.Length : length + 1;
    }

    static byte Byte(float channel) => (byte)MathF.Round(Math.Clamp(channel, 0, 1) * 255);
    static byte Mix(byte from, byte to, float share) => (byte)((to - from) * share + from);
}
