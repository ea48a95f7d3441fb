using System.Numerics;
using NVorbis.Contracts;

namespace Quendrix.Engine;

/// <summary>The code books of an Ogg Vorbis sound. The decoder reserves as much memory as they claim, however few bytes they are.</summary>
static class VorbisBooks
{
    /// <summary>All books of a sound together. The usual encoder needs a tenth of it.</summary>
    const long MostValues = 1_000_000;

    const int LongestCode = 32;

    /// <param name="setup">The third packet of the sound, from its beginning.</param>
    /// <returns>False also where a book ends too soon: the decoder would look for the rest for ever.</returns>
    public static bool AreUsable(IPacket setup)
    {
        setup.SkipBits(8 * "\u0005vorbis"u8.Length);
        long values = 0;
        for (var books = Read(8) + 1; books > 0; books--)
        {
            setup.SkipBits(24);
            var (dimensions, entries) = (Read(16), Read(24));
            values += (long)entries * Math.Max(1, dimensions);
            if (values > MostValues || !SkipLengths(entries)) return false;
            SkipValues(dimensions, entries);
        }
        return !setup.IsShort;

        int Read(int bits) => (int)setup.ReadBits(bits);

        bool SkipLengths(int entries)
        {
            if (Read(1) == 1)
            {
                var length = Read(5) + 1;
                for (; entries > 0 && length <= LongestCode; length++) entries -= Read(32 - BitOperations.LeadingZeroCount((uint)entries));
                return entries == 0;
            }
            var hasGaps = Read(1) == 1;
            for (; entries > 0 && !setup.IsShort; entries--)
                if (!hasGaps || Read(1) == 1) setup.SkipBits(5);
            return entries == 0;
        }

        void SkipValues(int dimensions, int entries)
        {
            var kind = Read(4);
            if (kind == 0) return;
            setup.SkipBits(64);
            var bits = Read(4) + 1;
            setup.SkipBits(1);
            var count = kind == 1 ? Root(entries, dimensions) : entries * dimensions;
            for (; count > 0 && !setup.IsShort; count--) setup.SkipBits(bits);
        }
    }

    /// <summary>The largest whole number whose power is no more than this.</summary>
    static int Root(int number, int power)
    {
        var root = (int)Math.Pow(number, 1.0 / power);
        return Math.Pow(root + 1, power) <= number ? root + 1 : root;
    }
}
