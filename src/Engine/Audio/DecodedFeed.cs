/*
 * Keeps a whole sound in one array, filled either at once from given samples or by Decode on a
 * background task. The count of ready frames divides the array: Decode writes behind it and raises
 * it under the gate, while Read copies only what lies before it. Voices bring their own position,
 * so they share the feed without disturbing each other.
 */
using System.Threading;

namespace Quendrix.Engine;

/// <summary>
/// A short sound, decoded once in the background and shared by all voices that play it. Its samples are kept in 16 bits,
/// and a sound of one channel is kept as one.
/// </summary>
sealed class DecodedFeed : SampleFeed
{
    const int Block = 4096;

    readonly object gate = new();
    readonly int channels;
    readonly Action<string> failed;
    short[] samples;
    int ready;
    bool isDone;

    /// <param name="channels">1 or 2.</param>
    public DecodedFeed(Func<SoundDecoder> open, long frames, int channels, Action<string> failed)
    {
        (this.channels, this.failed) = (channels, failed);
        samples = new short[frames * channels];
        System.Threading.Tasks.Task.Run(() => Decode(open));
    }

    /// <param name="interleaved">Samples from -1 to 1 at the mixer's rate.</param>
    public DecodedFeed(ReadOnlySpan<float> interleaved, int channels)
    {
        (this.channels, failed) = (channels, _ => { });
        samples = new short[interleaved.Length];
        for (int i = 0; i < samples.Length; i++) samples[i] = Packed(interleaved[i]);
        ready = samples.Length / channels;
        isDone = true;
    }

    public override long Frames
    {
        // May shrink when decoding ends with fewer frames than promised.
        get { lock (gate) return samples.Length / channels; }
    }

    public override int Read(long position, Span<float> stereo, bool wait)
    {
        lock (gate)
        {
            while (wait && !isDone && position >= ready) Monitor.Wait(gate);
            // With 1000 frames ready, position 900 and room for 256, it gives 100; from 1000 on it
            // gives 0.
            int count = (int)Math.Clamp(ready - position, 0, stereo.Length / 2), first = (int)Math.Min(position, ready) * channels;
            for (int i = 0; i < count; i++)
            {
                int at = first + i * channels;
                stereo[2 * i] = samples[at] / (float)short.MaxValue;
                // With one channel this is the same sample as on the left.
                stereo[2 * i + 1] = samples[at + channels - 1] / (float)short.MaxValue;
            }
            return count;
        }
    }

    /// <summary>
    /// Clamped before scaling, since a larger value would not fit into 16 bits. 0.5 becomes 16384.
    /// </summary>
    static short Packed(float sample) => (short)MathF.Round(Math.Clamp(sample, -1, 1) * short.MaxValue);

    void Decode(Func<SoundDecoder> open)
    {
        var error = "";
        try
        {
            using var reader = new Resampler(open());
            var block = new float[2 * Block];
            for (int got; ready < Frames && (got = reader.Read(block.AsSpan(0, 2 * (int)Math.Min(Block, Frames - ready)))) > 0;)
            {
                // The block is in stereo: for one channel, sample 3 comes from block[6], the left
                // side; for two, from block[3]. No lock is needed, as readers stay below ready.
                for (int i = 0; i < got * channels; i++) samples[ready * channels + i] = Packed(block[i * 2 / channels]);
                lock (gate)
                {
                    ready += got;
                    Monitor.PulseAll(gate);
                }
            }
        }
        catch (Exception e)
        {
            error = e.Message;
        }
        // An error after the first frames is not reported; what was decoded stays playable.
        if (ready == 0) failed(error.Length > 0 ? error : "it is empty");
        lock (gate)
        {
            // The header may have promised more.
            if (ready < Frames) samples = samples[..(ready * channels)];
            // Reached after an error too; otherwise a waiting Read would never wake up.
            isDone = true;
            Monitor.PulseAll(gate);
        }
    }
}
