/*
 * Decodes an MP3 stream into interleaved floats, with MpegFrames finding the frames and NLayer
 * decoding each. Read hands out what is left in the block and calls DecodeNext when it is used up.
 * The block's start and end count samples for each channel, not floats. Position counts from the
 * first sample after the skipped silence.
 */
using NLayer;

namespace Quendrix.Engine;

sealed class MpegDecoder : SoundDecoder
{
    // A frame may lean on bits of up to nine frames before it.
    const int RunUp = 10;

    readonly Stream stream;
    readonly MpegFrames frames;
    readonly MpegFrameDecoder decoder = new();
    readonly float[] block = new float[2 * 1152];
    readonly long end;
    int nextFrame, blockStart, blockEnd;
    long position;

    public MpegDecoder(Stream stream)
    {
        this.stream = stream;
        frames = new MpegFrames(stream);
        end = frames.NotedLength > 0 ? frames.NotedLength : long.MaxValue;
        Seek(0);
    }

    public override int Frequency => frames.First.SampleRate;
    public override int Channels => frames.First.Channels;

    public override int Read(Span<float> samples)
    {
        // Behind the end this is negative, so the loop doesn't run and the result is 0.
        var wanted = (int)Math.Min(samples.Length / Channels, end - position);
        var done = 0;
        while (done < wanted)
        {
            if (blockStart == blockEnd && !DecodeNext()) break;
            var count = Math.Min(wanted - done, blockEnd - blockStart);
            block.AsSpan(blockStart * Channels, count * Channels).CopyTo(samples[(done * Channels)..]);
            blockStart += count;
            done += count;
        }
        position += done;
        return done;
    }

    public override void Seek(long frame)
    {
        position = frame;
        var raw = frame + frames.Skip;
        // With 1152 samples a frame and 1105 to skip, frame 48000 is raw 49105: target 42,
        // decoding starts at 32, and reading at sample 721 of the block.
        var target = (int)(raw / frames.First.SampleCount);
        decoder.Reset();
        blockStart = blockEnd = 0;
        for (nextFrame = Math.Max(0, target - RunUp); nextFrame <= target;)
            if (!DecodeNext()) return;
        blockStart = (int)(raw % frames.First.SampleCount);
    }

    bool DecodeNext()
    {
        if (frames.Load(nextFrame) is not { } frame) return false;
        nextFrame++;
        blockStart = 0;
        // Set before decoding, so that a frame that fails still takes its full time and later
        // samples keep their place.
        blockEnd = frame.SampleCount;
        // A damaged frame, or one whose first bits are missing, is silent.
        block.AsSpan().Clear();
        try
        {
            decoder.DecodeFrame(frame, block, 0);
        }
        catch (Exception e) when (e is InvalidDataException or EndOfStreamException or IndexOutOfRangeException
            or ArgumentOutOfRangeException)
        {
            decoder.Reset();
        }
        return true;
    }

    public override void Dispose() => stream.Dispose();
}
