using System.Threading;

namespace Quendrix.Engine;

/// <summary>A short sound, decoded once in the background and shared by all voices that play it.</summary>
sealed class DecodedFeed : SampleFeed
{
    readonly object gate = new();
    readonly Action<string> failed;
    float[] samples;
    int ready;
    bool isDone;

    public DecodedFeed(Func<SoundDecoder> open, long frames, Action<string> failed)
    {
        this.failed = failed;
        samples = new float[frames * 2];
        System.Threading.Tasks.Task.Run(() => Decode(open));
    }

    public DecodedFeed(float[] stereo)
    {
        failed = _ => { };
        samples = stereo;
        ready = stereo.Length / 2;
        isDone = true;
    }

    public override long Frames
    {
        get { lock (gate) return samples.Length / 2; }
    }

    public override int Read(long position, Span<float> stereo, bool wait)
    {
        lock (gate)
        {
            while (wait && !isDone && position >= ready) Monitor.Wait(gate);
            var count = (int)Math.Clamp(ready - position, 0, stereo.Length / 2);
            samples.AsSpan((int)Math.Min(position, ready) * 2, count * 2).CopyTo(stereo);
            return count;
        }
    }

    void Decode(Func<SoundDecoder> open)
    {
        var error = "";
        try
        {
            using var reader = new Resampler(open());
            for (int got; ready < samples.Length / 2 && (got = reader.Read(samples.AsSpan(ready * 2))) > 0;)
                lock (gate)
                {
                    ready += got;
                    Monitor.PulseAll(gate);
                }
        }
        catch (Exception e)
        {
            error = e.Message;
        }
        if (ready == 0) failed(error.Length > 0 ? error : "it is empty");
        lock (gate)
        {
            // The header may have promised more.
            if (ready < samples.Length / 2) samples = samples[..(ready * 2)];
            isDone = true;
            Monitor.PulseAll(gate);
        }
    }
}
