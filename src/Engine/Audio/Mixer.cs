using System.Threading;

namespace Quendrix.Engine;

/// <summary>
/// Adds up everything that sounds. The sound device, or a clock in its place, pulls samples with <see cref="Mix"/> from
/// its own thread; the frame calls <see cref="Update"/>, which fades, cleans up and calls back.
/// </summary>
public sealed class Mixer
{
    /// <summary>Frames a second: a frame is one sample for each side.</summary>
    public const int Rate = 44100;

    public const int LatestLength = 512;

    const float LoudestUntouched = 0.8f;

    readonly Lock gate = new();
    readonly List<MixerGroup> groups = [];
    readonly float[] block = new float[2048];
    readonly float[] latest = new float[LatestLength];
    int latestEnd;
    // Replaced as a whole, so that mixing needs no lock.
    volatile Voice[] voices = [];
    double owed;
    bool isResting;

    /// <summary>All sounds rest, and go on from where they were.</summary>
    public volatile bool IsHeld;

    public float Volume { get; set; } = 1;

    /// <summary>How many sources play or fade out.</summary>
    public int SoundingVoices => voices.Length;

    /// <summary>The group of that name; made when it is asked for the first time.</summary>
    public MixerGroup Group(string name)
    {
        if (groups.Find(g => g.Name == name) is { } known) return known;
        groups.Add(new MixerGroup(name));
        return groups[^1];
    }

    /// <summary>
    /// Fills the span with the next stereo samples. With <paramref name="wait"/> it waits for sounds that are still being
    /// decoded: for clocks that run faster than time. With <paramref name="isStill"/> the picture stands still, and all sounds
    /// rest that go with it.
    /// </summary>
    public void Mix(Span<float> stereo, bool wait = false, bool isStill = false)
    {
        stereo.Clear();
        bool isHeld = IsHeld;
        if (isHeld && isResting) return;
        foreach (var voice in voices)
        {
            if (isStill && voice.Group is not { PlaysWithoutPicture: true }) voice.Rest(stereo);
            else voice.Mix(stereo, block, wait);
        }
        foreach (ref var sample in stereo) sample = Soften(sample * Volume);
        if (isHeld != isResting) Ramp(stereo, up: isResting);
        isResting = isHeld;
        lock (gate)
            for (var i = Math.Max(0, stereo.Length - LatestLength * 2); i < stereo.Length; i += 2)
            {
                latest[latestEnd] = stereo[i];
                latestEnd = (latestEnd + 1) % LatestLength;
            }
    }

    /// <summary>Mixes and drops what a device would have played in this time.</summary>
    public void Skip(double seconds, bool wait)
    {
        Span<float> unheard = stackalloc float[2048];
        for (owed += seconds * Rate; owed >= 1;)
        {
            var frames = (int)Math.Min(owed, unheard.Length / 2);
            Mix(unheard[..(frames * 2)], wait);
            owed -= frames;
        }
    }

    /// <summary>The last <see cref="LatestLength"/> samples of the left side, oldest first.</summary>
    public void CopyLatest(Span<float> samples)
    {
        lock (gate)
            for (var i = 0; i < Math.Min(samples.Length, LatestLength); i++)
                samples[i] = latest[(latestEnd + i) % LatestLength];
    }

    /// <summary>Once a frame, on the main thread.</summary>
    public void Update(float seconds)
    {
        if (IsHeld) seconds = 0;
        foreach (var group in groups) group.IsSounding = false;
        foreach (var voice in voices)
            if (voice is { Group: { } group, IsPlaying: true }) group.IsSounding = true;
        foreach (var group in groups) group.Advance(groups, seconds);
        foreach (var voice in voices)
            if (!voice.Update(seconds)) Remove(voice);
    }

    internal void Add(Voice voice)
    {
        lock (gate)
            if (!voices.Contains(voice)) voices = [.. voices, voice];
    }

    void Remove(Voice voice)
    {
        lock (gate) voices = voices.Where(v => v != voice).ToArray();
    }

    /// <summary>A sound that is cut off clicks.</summary>
    static void Ramp(Span<float> stereo, bool up)
    {
        for (var i = 0; i < stereo.Length; i++) stereo[i] *= (float)(up ? i : stereo.Length - i) / stereo.Length;
    }

    /// <summary>Many loud sounds at once are pressed together instead of cut off.</summary>
    static float Soften(float sample)
    {
        var over = Math.Abs(sample) - LoudestUntouched;
        return over <= 0 ? sample
            : MathF.CopySign(LoudestUntouched + (1 - LoudestUntouched) * MathF.Tanh(over / (1 - LoudestUntouched)), sample);
    }
}
