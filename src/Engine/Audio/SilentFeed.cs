namespace Quendrix.Engine;

/// <summary>Silence of any length costs no memory.</summary>
sealed class SilentFeed(long frames) : SampleFeed
{
    public override long Frames => frames;

    public override int Read(long position, Span<float> stereo, bool wait)
    {
        stereo.Clear();
        return (int)Math.Clamp(frames - position, 0, stereo.Length / 2);
    }
}
