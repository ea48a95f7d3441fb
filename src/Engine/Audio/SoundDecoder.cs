namespace Quendrix.Engine;

/// <summary>Turns an encoded sound into samples, one block after the other. Used by one thread at a time.</summary>
abstract class SoundDecoder : IDisposable
{
    public abstract int Frequency { get; }
    public abstract int Channels { get; }

    /// <summary>Fills the span with interleaved samples and gives the number of frames; 0 at the end.</summary>
    public abstract int Read(Span<float> samples);

    /// <summary>The next read begins at exactly this frame.</summary>
    public abstract void Seek(long frame);

    public virtual void Dispose() { }

    public static SoundDecoder Open(SoundHeader header, Stream stream) =>
        header.Format == SoundFormat.Vorbis ? new VorbisDecoder(stream) : new MpegDecoder(stream);
}
