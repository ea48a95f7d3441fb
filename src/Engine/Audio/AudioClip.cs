namespace Quendrix.Engine;

/// <summary>
/// A sound that sources can play: Ogg Vorbis or MP3 from a file, from bytes or from a running download, samples made by
/// the program, or silence. Short ones are decoded once, long ones while they play; both in the background.
/// </summary>
public sealed class AudioClip
{
    const double LongestDecodedAtOnce = 5;

    // A download changes it on its own thread, after everything else.
    volatile AudioClipState state;
    Func<SampleFeed>? openFeed;

    AudioClip(string name) => Name = name;

    /// <summary>What messages call it.</summary>
    public string Name { get; }

    public AudioClipState State => state;

    /// <summary>Seconds; not a number until known, 0 when the sound is broken.</summary>
    public float Length { get; private set; } = float.NaN;

    /// <summary>Samples a second, as recorded; 0 until known.</summary>
    public int Frequency { get; private set; }

    public int Channels { get; private set; }

    /// <summary>Samples of one channel; 0 until known.</summary>
    public long Samples { get; private set; }

    public static AudioClip FromFile(string path) => FromStream(Path.GetFileName(path),
        () => new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete, 1 << 16));

    public static AudioClip FromBytes(string name, byte[] bytes) =>
        FromStream(name, () => new MemoryStream(bytes, writable: false));

    /// <summary>Can be played as soon as its first bytes are here; its length may stay unknown until the last one is.</summary>
    public static AudioClip FromDownload(string name, GrowingBuffer download)
    {
        var clip = new AudioClip(name);
        download.Changed += () => clip.LookAt(download);
        clip.LookAt(download);
        return clip;
    }

    /// <summary>Samples from -1 to 1 at the mixer's rate, interleaved when there are two channels.</summary>
    public static AudioClip FromSamples(string name, ReadOnlySpan<float> samples, int channels = 1)
    {
        var feed = new DecodedFeed(samples, channels);
        return new AudioClip(name).Loaded(Mixer.Rate, channels, feed.Frames, () => feed);
    }

    public static AudioClip Silent(double seconds)
    {
        var feed = new SilentFeed((long)Math.Round(seconds * Mixer.Rate));
        return new AudioClip("silence").Loaded(Mixer.Rate, 1, feed.Frames, () => feed);
    }

    /// <summary>Samples from a source outside this class, in stereo at the mixer's rate.</summary>
    internal static AudioClip FromFeed(string name, long frames, Func<SampleFeed> open) =>
        new AudioClip(name).Loaded(Mixer.Rate, 2, frames, open);

    static AudioClip FromStream(string name, Func<Stream> open)
    {
        var clip = new AudioClip(name);
        try
        {
            using var stream = open();
            clip.TakeHeader(SoundHeader.Read(stream, isComplete: true), open);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            clip.Fail(e.Message);
        }
        return clip;
    }

    /// <summary>For one voice; null while the clip is loading, or when it is broken.</summary>
    internal SampleFeed? OpenFeed() => State == AudioClipState.Loaded ? openFeed!() : null;

    void LookAt(GrowingBuffer download)
    {
        if (State == AudioClipState.Loaded && !download.IsComplete) return;
        var header = SoundHeader.Read(download.OpenRead(waits: false), download.IsComplete);
        // The code that downloads the file reports a download that broke off early.
        if (download.HasFailed && header is not { Frames: > 0 }) (Length, state) = (0, AudioClipState.Failed);
        else if (header != null || download.IsComplete) TakeHeader(header, () => download.OpenRead(waits: true));
    }

    void TakeHeader(SoundHeader? header, Func<Stream> open)
    {
        if (header == null)
        {
            Fail("it is neither Ogg Vorbis nor MP3");
            return;
        }
        if (header.Frames == 0)
        {
            Fail("it is empty");
            return;
        }
        var frames = header.Frames < 0 ? SampleFeed.Unknown : Resampler.Convert(header.Frames, header.Frequency);
        if (header.Seconds <= LongestDecodedAtOnce)
        {
            var feed = new DecodedFeed(() => SoundDecoder.Open(header, open()), frames, Math.Min(header.Channels, 2), Fail);
            Loaded(header.Frequency, header.Channels, header.Frames, () => feed);
        }
        else
            Loaded(header.Frequency, header.Channels, header.Frames, () =>
            {
                var stream = open();
                return new StreamedFeed(() => SoundDecoder.Open(header, stream), frames, stream as ISoundInput, Fail);
            });
    }

    AudioClip Loaded(int frequency, int channels, long samples, Func<SampleFeed> open)
    {
        Frequency = frequency;
        Channels = channels;
        Samples = Math.Max(0, samples);
        Length = samples < 0 ? float.NaN : (float)((double)samples / frequency);
        openFeed = open;
        state = AudioClipState.Loaded;
        return this;
    }

    void Fail(string reason)
    {
        if (State == AudioClipState.Failed) return;
        Length = 0;
        state = AudioClipState.Failed;
        Log.Error($"The sound \"{Name}\" cannot be played: {reason}");
    }
}
