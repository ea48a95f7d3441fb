using System.Buffers.Binary;

namespace Quendrix.Engine;

/// <summary>What a sound says about itself before anything is decoded. Frames is -1 while only the end could tell the length.</summary>
sealed record SoundHeader(SoundFormat Format, int Frequency, int Channels, long Frames)
{
    const int LongestPage = 65307;

    public double Seconds => Frames < 0 ? double.NaN : (double)Frames / Frequency;

    /// <summary>Null when this is no sound that we know. A stream that still grows has no end to look at yet.</summary>
    public static SoundHeader? Read(Stream stream, bool isComplete)
    {
        var start = new byte[64];
        stream.Position = 0;
        var length = stream.ReadAtLeast(start, start.Length, throwOnEndOfStream: false);
        return start.AsSpan(0, 4).SequenceEqual("OggS"u8)
            ? ReadVorbis(start.AsSpan(0, length), stream, isComplete)
            : ReadMpeg(stream, isComplete);
    }

    static SoundHeader? ReadVorbis(ReadOnlySpan<byte> page, Stream stream, bool isComplete)
    {
        var at = page.IndexOf("\u0001vorbis"u8);
        if (at < 0 || at + 16 > page.Length) return null;
        var channels = page[at + 11];
        var frequency = BinaryPrimitives.ReadInt32LittleEndian(page[(at + 12)..]);
        return channels == 0 || frequency <= 0 ? null
            : new SoundHeader(SoundFormat.Vorbis, frequency, channels, isComplete ? LastPosition(stream) : -1);
    }

    /// <summary>Every page notes the position at its end; the last one has the length.</summary>
    static long LastPosition(Stream stream)
    {
        stream.Position = Math.Max(0, stream.Length - LongestPage);
        var tail = new byte[LongestPage];
        var rest = tail.AsSpan(0, stream.ReadAtLeast(tail, tail.Length, throwOnEndOfStream: false));
        for (int at; (at = rest.LastIndexOf("OggS"u8)) >= 0; rest = rest[..at])
            if (at + 14 <= rest.Length && BinaryPrimitives.ReadInt64LittleEndian(rest[(at + 6)..]) is >= 0 and var position)
                return position;
        return -1;
    }

    static SoundHeader? ReadMpeg(Stream stream, bool isComplete)
    {
        try
        {
            var frames = new MpegFrames(stream);
            var length = frames.NotedLength >= 0 || !isComplete ? frames.NotedLength : frames.CountLength();
            return new SoundHeader(SoundFormat.Mpeg, frames.First.SampleRate, frames.First.Channels, length);
        }
        catch (InvalidDataException)
        {
            return null;
        }
    }
}
