namespace Quendrix.Engine;

/// <summary>What a voice reads: stereo frames at the mixer's rate, by position.</summary>
abstract class SampleFeed
{
    public const long Unknown = long.MaxValue;

    /// <summary>The length, or <see cref="Unknown"/>.</summary>
    public abstract long Frames { get; }

    /// <summary>
    /// Gives the number of frames that are there, 0 when they are still being decoded. With <paramref name="wait"/> it
    /// waits for the decoder, though never for a download.
    /// </summary>
    public abstract int Read(long position, Span<float> stereo, bool wait);

    /// <summary>The voice will go on at the beginning after the end.</summary>
    public virtual bool Loops { set { } }

    /// <summary>The voice is done with it.</summary>
    public virtual void Close() { }
}
