using System.Buffers.Binary;

namespace Quendrix.Engine;

/// <summary>Finds the frames of an MP3, one after the other, and what the encoder noted about silence at both ends.</summary>
sealed class MpegFrames
{
    const int FarthestStart = 64 * 1024;

    // What every decoder puts before the first sample; encoders leave it out of the silence that they note.
    const int DecoderDelay = 529;

    readonly Stream stream;
    readonly List<long> offsets = [];
    readonly byte[] head = new byte[MpegFrame.HeaderLength];
    long next;

    /// <summary>Throws when there is no sound here.</summary>
    public MpegFrames(Stream stream)
    {
        this.stream = stream;
        var start = TagLength();
        First = Search(start, start + FarthestStart) ?? throw new InvalidDataException("no MPEG sound");
        ReadNotes();
    }

    public MpegFrame First { get; }

    /// <summary>Samples to leave out at the beginning.</summary>
    public int Skip { get; private set; }

    /// <summary>The length that the encoder noted, or -1.</summary>
    public long NotedLength { get; private set; } = -1;

    /// <summary>Looks at every frame up to the end.</summary>
    public long CountLength()
    {
        while (FindNext()) { }
        return (long)offsets.Count * First.SampleCount;
    }

    /// <summary>The frame with its bytes; null behind the last one.</summary>
    public MpegFrame? Load(int index)
    {
        while (offsets.Count <= index)
            if (!FindNext()) return null;
        if (!ReadAt(offsets[index], head) || MpegFrame.Parse(head) is not { } frame) return null;
        frame.Bytes = new byte[frame.FrameLength];
        return ReadAt(offsets[index], frame.Bytes) ? frame : null;
    }

    bool FindNext()
    {
        if (Search(next, long.MaxValue) is not { } frame) return false;
        offsets.Add(next);
        next += frame.FrameLength;
        return true;
    }

    /// <summary>Moves <see cref="next"/> to the next header that is followed by another one, or by the end.</summary>
    MpegFrame? Search(long from, long to)
    {
        for (next = from; next < to && ReadAt(next, head); next++)
        {
            if (MpegFrame.Parse(head) is not { } frame || First is { } first && !frame.Matches(first)) continue;
            var isExpected = First != null && next == from;
            if (isExpected || !ReadAt(next + frame.FrameLength, head) || MpegFrame.Parse(head)?.Matches(frame) == true) return frame;
        }
        return null;
    }

    /// <summary>The first frame may hold notes instead of sound: "Xing" or "Info", then the encoder's own.</summary>
    void ReadNotes()
    {
        var bytes = new byte[First.FrameLength];
        if (!ReadAt(next, bytes)) return;
        var at = MpegFrame.HeaderLength + First.SideLength;
        if (at + 8 > bytes.Length || !(bytes.AsSpan(at, 4).SequenceEqual("Xing"u8) || bytes.AsSpan(at, 4).SequenceEqual("Info"u8))) return;

        next += First.FrameLength;
        var flags = BinaryPrimitives.ReadInt32BigEndian(bytes.AsSpan(at + 4));
        at += 8;
        if ((flags & 1) == 0 || at + 4 > bytes.Length) return;
        var length = (long)BinaryPrimitives.ReadInt32BigEndian(bytes.AsSpan(at)) * First.SampleCount;
        at += 4 + ((flags & 2) != 0 ? 4 : 0) + ((flags & 4) != 0 ? 100 : 0) + ((flags & 8) != 0 ? 4 : 0);
        if (at + 24 <= bytes.Length && bytes[at] == 'L')
        {
            var silence = bytes[at + 21] << 16 | bytes[at + 22] << 8 | bytes[at + 23];
            if (silence > 0) Skip = (silence >> 12) + DecoderDelay;
            length -= (silence >> 12) + (silence & 0xFFF);
        }
        if (length > 0) NotedLength = length;
    }

    /// <summary>Titles and pictures stand before the sound.</summary>
    long TagLength()
    {
        var tag = new byte[10];
        if (!ReadAt(0, tag) || !tag.AsSpan(0, 3).SequenceEqual("ID3"u8)) return 0;
        var length = tag[6] << 21 | tag[7] << 14 | tag[8] << 7 | tag[9];
        return tag.Length + length + ((tag[5] & 0x10) != 0 ? tag.Length : 0);
    }

    bool ReadAt(long offset, Span<byte> bytes)
    {
        stream.Position = offset;
        return stream.ReadAtLeast(bytes, bytes.Length, throwOnEndOfStream: false) == bytes.Length;
    }
}
