using NVorbis;
using NVorbis.Contracts;
using IPacketProvider = NVorbis.Contracts.IPacketProvider;

namespace Quendrix.Engine;

/// <summary>
/// Takes the packets of a sound out of its Ogg pages. The decoder's own way of doing this misses places when it jumps,
/// and may hang.
/// </summary>
sealed class VorbisPackets(Stream stream) : IPacketProvider
{
    const int Headers = 3, Comments = 1, Books = 2;

    /// <summary>No maker and no comments. The decoder would believe any number of them.</summary>
    static readonly byte[] noComments = [3, .. "vorbis"u8, 0, 0, 0, 0, 0, 0, 0, 0, 1];

    readonly List<OggPage> pages = [];
    readonly byte[] head = new byte[OggPage.HeaderLength + OggPage.MostPieces];
    long nextPage;

    // Where the next packet begins.
    int page, piece;
    byte[]? pageBytes;
    int delivered, firstSoundPage;
    bool isAfterGap;
    Packet? peeked;

    sealed class Packet(byte[] bytes) : DataPacket
    {
        int next;

        protected override int TotalBits => bytes.Length * 8;
        protected override int ReadNextByte() => next < bytes.Length ? bytes[next++] : -1;

        public override void Reset()
        {
            next = 0;
            base.Reset();
        }
    }

    /// <summary>
    /// The sound's length in frames, once its last packet was handed on. That goes without its position, since the decoder
    /// never comes back from one that lies before the packet.
    /// </summary>
    public long? End { get; private set; }

    public bool CanSeek => true;
    public int StreamSerial => pages.Count > 0 ? pages[0].Serial : 0;

    public IPacket? PeekNextPacket() => peeked ??= ReadPacket();

    public IPacket? GetNextPacket()
    {
        var packet = peeked ?? ReadPacket();
        peeked = null;
        if (delivered == Comments && packet is not null) packet = new Packet(noComments);
        if (delivered == Books && packet is not null)
        {
            if (!VorbisBooks.AreUsable(packet)) return null;
            packet.Reset();
        }
        if (++delivered == Headers) firstSoundPage = page + (piece > 0 ? 1 : 0);
        return packet;
    }

    /// <summary>The last place before this one where decoding can begin.</summary>
    public long PlaceBefore(long position) => FindPage(position - 1) is >= 0 and var found ? pages[found].Position : 0;

    /// <summary>Goes to a place that <see cref="PlaceBefore"/> gave. The packet before it comes first: the next one leans on it.</summary>
    public long SeekTo(long position, int preRoll, GetPacketGranuleCount lengthOf)
    {
        peeked = null;
        pageBytes = null;
        isAfterGap = false;
        (page, piece) = position == 0 ? (firstSoundPage, 0) : StartOfLastPacket(FindPage(position));
        return position;
    }

    public long GetGranuleCount() => pages.FindLast(p => p.HasPosition)?.Position ?? 0;

    /// <summary>The last page that ends at or before a position, or -1.</summary>
    int FindPage(long position)
    {
        while ((pages.Count == 0 || pages[^1].Position <= position) && FindNextPage()) { }
        return pages.FindLastIndex(p => p.HasPosition && p.Position > 0 && p.Position <= position);
    }

    (int Page, int Piece) StartOfLastPacket(int on)
    {
        // A piece of less than 255 bytes ends a packet.
        var end = Array.FindLastIndex(pages[on].Pieces, p => p < 255);
        while (true)
        {
            var before = end > 0 ? Array.FindLastIndex(pages[on].Pieces, end - 1, p => p < 255) : -1;
            if (before >= 0 || !pages[on].IsContinued || on == firstSoundPage) return (on, before + 1);
            end = pages[--on].Pieces.Length;
        }
    }

    Packet? ReadPacket()
    {
        var bytes = new List<byte>();
        while (true)
        {
            if (pageBytes == null && !LoadPage(bytes)) return null;
            var at = pages[page];
            if (piece == at.Pieces.Length)
            {
                page++;
                piece = 0;
                pageBytes = null;
                continue;
            }
            var offset = at.BodyOffset;
            for (var i = 0; i < piece; i++) offset += at.Pieces[i];
            bytes.AddRange(pageBytes.AsSpan(offset, at.Pieces[piece]));
            if (at.Pieces[piece++] == 255) continue;

            var isLastOnPage = Array.FindIndex(at.Pieces, piece, p => p < 255) < 0;
            var packet = new Packet([.. bytes]) { IsResync = isAfterGap, IsEndOfStream = at.IsLast && isLastOnPage };
            if (packet.IsEndOfStream) End = at.HasPosition ? at.Position : null;
            else if (isLastOnPage) packet.GranulePosition = at.Position;
            isAfterGap = false;
            return packet;
        }
    }

    /// <summary>Reads the present page. What was begun before a damaged one is dropped, and so is the rest of it behind.</summary>
    bool LoadPage(List<byte> begun)
    {
        while (page < pages.Count || FindNextPage())
        {
            var at = pages[page];
            var bytes = new byte[at.Length];
            if (ReadAt(at.Offset, bytes) < bytes.Length) return false;
            if (OggPage.IsIntact(bytes))
            {
                pageBytes = bytes;
                if (piece > 0 || at.IsContinued == begun.Count > 0) return true;
                begun.Clear();
                if (!at.IsContinued) return true;
                piece = Array.FindIndex(at.Pieces, p => p < 255) + 1;
                if (piece > 0) return true;
            }
            begun.Clear();
            isAfterGap = true;
            page++;
            piece = 0;
        }
        return false;
    }

    /// <summary>Notes one more page of this sound; behind damaged bytes the next that begins like one.</summary>
    bool FindNextPage()
    {
        while (true)
        {
            var length = ReadAt(nextPage, head);
            if (length < OggPage.HeaderLength) return false;
            if (OggPage.Parse(nextPage, head.AsSpan(0, length)) is { } found)
            {
                nextPage += found.Length;
                if (pages.Count > 0 && found.Serial != pages[0].Serial) continue;
                pages.Add(found);
                return true;
            }
            var next = head.AsSpan(1, length - 1).IndexOf("OggS"u8);
            nextPage += next >= 0 ? next + 1 : length - 3;
        }
    }

    int ReadAt(long offset, Span<byte> bytes)
    {
        stream.Position = offset;
        return stream.ReadAtLeast(bytes, bytes.Length, throwOnEndOfStream: false);
    }
}
