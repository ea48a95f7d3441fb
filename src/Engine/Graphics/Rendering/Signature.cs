using System.Runtime.CompilerServices;

namespace Quendrix.Engine;

/// <summary>One number for all that makes up a picture: equal numbers, equal pictures.</summary>
readonly record struct Signature(ulong Value)
{
    public static readonly Signature Start = new(0xCBF29CE484222325);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public Signature With(long part)
    {
        var h = (Value ^ (ulong)part) * 0x9E3779B97F4A7C15;
        return new(h ^ h >> 32);
    }

    public Signature With(int a, int b) => With((long)a << 32 | (uint)b);

    public Signature With(float a, float b) => With(BitConverter.SingleToInt32Bits(a), BitConverter.SingleToInt32Bits(b));
}
