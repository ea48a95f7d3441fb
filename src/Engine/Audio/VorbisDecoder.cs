/*
 * Decodes Ogg Vorbis with NVorbis, which takes its packets from VorbisPackets. The position counts
 * frames handed out: Read trims the end by it, and Seek reaches an exact frame with it.
 */
using NVorbis;

namespace Quendrix.Engine;

sealed class VorbisDecoder : SoundDecoder
{
    readonly Stream stream;
    readonly VorbisPackets packets;
    readonly StreamDecoder decoder;
    readonly float[] skipped = new float[4096];
    long position;

    public VorbisDecoder(Stream stream)
    {
        this.stream = stream;
        packets = new VorbisPackets(stream);
        decoder = new StreamDecoder(packets);
    }

    public override int Frequency => decoder.SampleRate;
    public override int Channels => decoder.Channels;

    public override int Read(Span<float> samples)
    {
        var got = decoder.Read(samples, 0, samples.Length - samples.Length % Channels) / Channels;
        // The last block can reach past the length: with End 1000 and position 900, 256 decoded
        // frames count as 100.
        if (packets.End is { } end) got = (int)Math.Clamp(end - position, 0, got);
        position += got;
        return got;
    }

    public override void Seek(long frame)
    {
        if (frame == position) return;
        position = frame;
        // Each try begins strictly earlier, down to 0, where GoTo lets the exception out.
        while (!GoTo(position = packets.PlaceBefore(position))) { }
        // Decodes and drops what lies before the frame; Read moves the position on.
        while (position < frame && Read(skipped.AsSpan(0, (int)Math.Min(skipped.Length / Channels, frame - position) * Channels)) > 0) { }
    }

    /// <summary>False when the sound is damaged there.</summary>
    bool GoTo(long place)
    {
        try
        {
            decoder.SeekTo(place);
            return true;
        }
        catch (InvalidOperationException) when (place > 0)
        {
            return false;
        }
    }

    public override void Dispose()
    {
        decoder.Dispose();
        stream.Dispose();
    }
}
