using System.Numerics;
using System.Runtime.InteropServices;

namespace Quendrix.Engine;

/// <summary>
/// The game's order of bytes is A, R, G, B from the bottom row up; codecs and display take R, G, B, A from the top row down,
/// and the display wants the colours multiplied with alpha.
/// </summary>
static class PixelOrder
{
    public static byte[] ToArgb(ReadOnlySpan<byte> rgba, int width)
    {
        var argb = GC.AllocateUninitializedArray<byte>(rgba.Length);
        Reorder(rgba, argb, width, 8);
        return argb;
    }

    public static void ToRgba(ReadOnlySpan<byte> argb, Span<byte> rgba, int width) => Reorder(argb, rgba, width, 24);

    static void Reorder(ReadOnlySpan<byte> from, Span<byte> to, int width, int turn)
    {
        var source = MemoryMarshal.Cast<byte, uint>(from);
        var target = MemoryMarshal.Cast<byte, uint>(to);
        for (var start = 0; start < source.Length; start += width)
        {
            var row = source.Slice(start, width);
            var into = target.Slice(source.Length - start - width, width);
            var i = 0;
            for (; i <= width - Vector<uint>.Count; i += Vector<uint>.Count)
            {
                var v = new Vector<uint>(row[i..]);
                (v << turn | v >>> 32 - turn).CopyTo(into[i..]);
            }
            for (; i < width; i++) into[i] = BitOperations.RotateLeft(row[i], turn);
        }
    }

    /// <summary>One row for the display. Solid and empty stretches, which is most of any picture, go quickly.</summary>
    public static void ToDisplay(ReadOnlySpan<byte> argb, Span<byte> shown)
    {
        var from = MemoryMarshal.Cast<byte, uint>(argb);
        var to = MemoryMarshal.Cast<byte, uint>(shown);
        var alpha = new Vector<uint>(0xFF);
        var i = 0;
        while (i < from.Length)
        {
            if (i <= from.Length - Vector<uint>.Count)
            {
                var v = new Vector<uint>(from[i..]);
                var isSolid = Vector.EqualsAll(v & alpha, alpha);
                if (isSolid || Vector.EqualsAll(v & alpha, Vector<uint>.Zero))
                {
                    (isSolid ? v << 24 | v >>> 8 : Vector<uint>.Zero).CopyTo(to[i..]);
                    i += Vector<uint>.Count;
                    continue;
                }
            }
            for (var end = Math.Min(i + Vector<uint>.Count, from.Length); i < end; i++) to[i] = Multiplied(from[i]);
        }
    }

    static uint Multiplied(uint argb)
    {
        uint a = argb & 0xFF, r = By(argb >> 8 & 0xFF), g = By(argb >> 16 & 0xFF), b = By(argb >> 24);
        return r | g << 8 | b << 16 | a << 24;

        // Divided by 255 and rounded.
        uint By(uint color)
        {
            var product = color * a + 128;
            return product + (product >> 8) >> 8;
        }
    }
}
