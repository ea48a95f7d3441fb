using System.Buffers.Binary;

namespace Quendrix.Engine;

/// <summary>A page of an Ogg file: its place, the position in the sound at its end, and the lengths of the pieces in it.</summary>
sealed record OggPage(long Offset, byte Flags, long Position, int Serial, byte[] Pieces)
{
    public const int HeaderLength = 27, MostPieces = 255;

    static readonly uint[] checksums = MakeChecksums();

    /// <summary>Its first piece belongs to a packet of the page before.</summary>
    public bool IsContinued => (Flags & 1) != 0;

    public bool IsLast => (Flags & 4) != 0;

    /// <summary>Only pages on which a packet ends have a position.</summary>
    public bool HasPosition => Position >= 0;

    public int BodyOffset => HeaderLength + Pieces.Length;
    public int Length => BodyOffset + Pieces.Sum(p => p);

    public static OggPage? Parse(long offset, ReadOnlySpan<byte> bytes)
    {
        if (bytes.Length < HeaderLength || !bytes.StartsWith("OggS"u8) || bytes.Length < HeaderLength + bytes[26]) return null;
        return new OggPage(offset, bytes[5], BinaryPrimitives.ReadInt64LittleEndian(bytes[6..]),
            BinaryPrimitives.ReadInt32LittleEndian(bytes[14..]), bytes.Slice(HeaderLength, bytes[26]).ToArray());
    }

    /// <summary>The checksum stands in the page itself and counts as zero there.</summary>
    public static bool IsIntact(ReadOnlySpan<byte> page)
    {
        uint sum = 0;
        for (var i = 0; i < page.Length; i++)
            sum = sum << 8 ^ checksums[sum >> 24 ^ (i is >= 22 and < 26 ? 0u : page[i])];
        return sum == BinaryPrimitives.ReadUInt32LittleEndian(page[22..]);
    }

    static uint[] MakeChecksums()
    {
        var table = new uint[256];
        for (var i = 0u; i < 256; i++)
        {
            table[i] = i << 24;
            for (var bit = 0; bit < 8; bit++) table[i] = table[i] << 1 ^ (table[i] >> 31) * 0x04C11DB7;
        }
        return table;
    }
}
