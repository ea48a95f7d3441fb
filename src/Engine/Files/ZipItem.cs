using System.IO.Compression;

namespace Quendrix.Engine;

/// <summary>One file in an archive; its bytes are unpacked and checked when they are asked for.</summary>
public sealed class ZipItem
{
    // Our own files are far smaller. An archive that claims more is damaged, or made to fill the memory.
    const long LargestFile = 256 << 20, LargestGrowth = 1100;

    static readonly uint[] checksums = MakeChecksums();

    readonly ZipArchiveEntry entry;

    internal ZipItem(ZipArchiveEntry entry) => this.entry = entry;

    /// <summary>The path in the archive, as it is stored there: check it before it names a file on the disk.</summary>
    public string Path => entry.FullName;

    /// <summary>The part of the path behind the last folder; empty for a folder.</summary>
    public string FileName => Path[(Path.LastIndexOfAny(['/', '\\']) + 1)..];

    /// <summary>Unpacked, as the archive states it. <see cref="Read"/> never gives more.</summary>
    public long Size => entry.Length;

    public bool IsFolder => FileName.Length == 0;

    /// <summary>Throws <see cref="InvalidDataException"/> when the content is damaged.</summary>
    public byte[] Read()
    {
        if (entry.Length > LargestFile || entry.Length > (entry.CompressedLength + 1) * LargestGrowth)
            throw new InvalidDataException($"\"{Path}\" claims an impossible size");
        var content = new byte[entry.Length];
        using (var stream = entry.Open())
        {
            var length = stream.ReadAtLeast(content, content.Length, throwOnEndOfStream: false);
            if (length < content.Length || stream.ReadByte() >= 0) throw new InvalidDataException($"\"{Path}\" hasn't the size it should have");
        }
        if (Checksum(content) != entry.Crc32) throw new InvalidDataException($"\"{Path}\" is damaged: its checksum is wrong");
        return content;
    }

    static uint Checksum(ReadOnlySpan<byte> content)
    {
        var sum = ~0u;
        foreach (var b in content) sum = checksums[(byte)(sum ^ b)] ^ sum >> 8;
        return ~sum;
    }

    static uint[] MakeChecksums()
    {
        var table = new uint[256];
        for (var i = 0u; i < table.Length; i++)
        {
            var sum = i;
            for (var bit = 0; bit < 8; bit++) sum = (sum & 1) != 0 ? 0xEDB88320 ^ sum >> 1 : sum >> 1;
            table[i] = sum;
        }
        return table;
    }
}
