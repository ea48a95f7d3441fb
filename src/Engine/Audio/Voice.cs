namespace Quendrix.Engine;

/// <summary>
/// One place in the mixer that plays one clip at a time. Its position belongs to the mixer: it moves on as samples are
/// pulled, stands still while a download is late, and ends exactly.
/// </summary>
public sealed class Voice(Mixer mixer) : IOwned
{
    // Starting in the middle and stopping are softened over this many frames, or they would click.
    const int Ramp = 192;

    readonly object gate = new();

    // What still sounds after a cut.
    readonly float[] tail = new float[Ramp * 2];
    int tailStart = Ramp * 2;

    AudioClip? clip;
    SampleFeed? feed;
    long position, end = SampleFeed.Unknown;
    float volume = 1, gain;
    bool loop, isPlaying, isPaused, isSounding, hasEnded;
    Fade? fade;

    sealed record Fade(float From, float To, float Seconds, Func<float, float>? Ease, Action? Done)
    {
        public float Elapsed { get; set; }
    }

    /// <summary>On the main thread, when the sound or its slice came to its end by itself.</summary>
    public event Action? Ended;

    /// <summary>Changing it stops what was playing.</summary>
    public AudioClip? Clip
    {
        get => clip;
        set
        {
            if (clip == value) return;
            lock (gate)
            {
                Cut();
                isPlaying = isPaused = hasEnded = false;
                position = 0;
                feed?.Close();
                feed = null;
                clip = value;
            }
        }
    }

    /// <summary>Setting it ends a fade, whose callback is then not called.</summary>
    public float Volume
    {
        get => volume;
        set
        {
            fade = null;
            volume = value;
        }
    }

    public bool Mute { get; set; }

    public MixerGroup? Group { get; set; }

    public bool Loop
    {
        get => loop;
        set
        {
            lock (gate)
            {
                loop = value;
                if (feed != null) feed.Loops = value;
            }
        }
    }

    /// <summary>Also while it waits for its clip to load.</summary>
    public bool IsPlaying { get { lock (gate) return isPlaying; } }

    public bool IsPaused { get { lock (gate) return isPaused; } }

    /// <summary>Seconds from the beginning of the clip. After the end it stays there until the next start.</summary>
    public double Time
    {
        get { lock (gate) return (double)position / Mixer.Rate; }
        set
        {
            lock (gate)
            {
                Cut();
                position = Math.Max(0, Frames(value));
            }
        }
    }

    /// <summary>Goes on from <see cref="Time"/>, or from the beginning when that is the end.</summary>
    public void Play() => Play(SampleFeed.Unknown);

    /// <summary>Plays from one time and stops exactly at the other, however often it is paused on the way.</summary>
    public void Play(double from, double to)
    {
        Time = from;
        Play(Frames(to));
    }

    void Play(long to)
    {
        lock (gate)
        {
            if (clip == null) return;
            OpenFeed();
            end = to;
            if (feed != null && position >= feed.Frames) position = 0;
            isPlaying = true;
            isPaused = hasEnded = false;
        }
        mixer.Add(this);
    }

    public void Pause()
    {
        lock (gate)
        {
            if (!isPlaying) return;
            Cut();
            isPlaying = false;
            isPaused = true;
        }
    }

    /// <summary>Only what was paused goes on; a slice keeps its end.</summary>
    public void Resume()
    {
        lock (gate)
        {
            if (!isPaused) return;
            isPaused = false;
            isPlaying = true;
        }
        mixer.Add(this);
    }

    /// <summary>Stops and goes back to the beginning.</summary>
    public void Stop()
    {
        lock (gate)
        {
            Cut();
            isPlaying = isPaused = hasEnded = false;
            position = 0;
        }
    }

    /// <summary>Moves the volume there in this time, whether it plays or not.</summary>
    public void FadeTo(float volume, float seconds, Action? done = null, Func<float, float>? ease = null)
    {
        fade = new Fade(this.volume, volume, seconds, ease, done);
        mixer.Add(this);
    }

    /// <summary>With the same clip and settings, at rest.</summary>
    public object CopyForClone() =>
        new Voice(mixer) { Clip = clip, Volume = volume, Mute = Mute, Loop = loop, Group = Group };

    /// <summary>False when there is nothing left to do for this voice.</summary>
    internal bool Update(float seconds)
    {
        Action? call = null;
        lock (gate)
        {
            if (hasEnded) call = Ended;
            hasEnded = false;
        }
        if (call != null) Guard.Run(call, "End of a sound");
        AdvanceFade(seconds);
        lock (gate) return isPlaying || fade != null || tailStart < tail.Length;
    }

    void AdvanceFade(float seconds)
    {
        if (fade is not { } f) return;
        f.Elapsed += seconds;
        var share = f.Seconds > 0 ? Math.Min(1, f.Elapsed / f.Seconds) : 1;
        volume = f.From + (f.To - f.From) * (f.Ease?.Invoke(share) ?? share);
        if (share < 1) return;
        volume = f.To;
        fade = null;
        if (f.Done != null) Guard.Run(f.Done, "End of a fade");
    }

    /// <summary>In place of <see cref="Mix"/>, with which it goes on from here.</summary>
    internal void Rest(Span<float> stereo)
    {
        lock (gate)
        {
            if (isSounding) Cut();
            MixTail(stereo);
        }
    }

    /// <param name="block">Room for samples on their way.</param>
    internal void Mix(Span<float> stereo, Span<float> block, bool wait)
    {
        lock (gate)
        {
            MixTail(stereo);
            if (!isPlaying) return;
            OpenFeed();
            if (feed == null)
            {
                if (clip!.State == AudioClipState.Failed) End();
                return;
            }
            while (stereo.Length > 0 && isPlaying)
            {
                var to = Math.Min(end, feed.Frames);
                if (position >= to)
                {
                    if (loop && position < end && to > 0) position = 0;
                    else End();
                    continue;
                }
                var wanted = (int)Math.Min(Math.Min(stereo.Length, block.Length) / 2, to - position);
                var got = feed.Read(position, block[..(wanted * 2)], wait);
                if (got == 0 && position < feed.Frames) return;
                Add(block[..(got * 2)], stereo);
                stereo = stereo[(got * 2)..];
            }
        }
    }

    void Add(ReadOnlySpan<float> samples, Span<float> stereo)
    {
        var target = Mute ? 0 : Group?.Heard(volume) ?? volume;
        // A sound's own beginning is never softened.
        if (!isSounding) gain = position == 0 ? target : 0;
        isSounding = true;
        for (var i = 0; i < samples.Length; i += 2, position++)
        {
            gain += Math.Clamp(target - gain, -1f / Ramp, 1f / Ramp);
            var g = end - position < Ramp ? gain * (end - position) / Ramp : gain;
            stereo[i] += samples[i] * g;
            stereo[i + 1] += samples[i + 1] * g;
        }
    }

    /// <summary>Keeps a few milliseconds of what would have come next, growing softer.</summary>
    void Cut()
    {
        if (isSounding && feed != null && position < end)
        {
            var got = feed.Read(position, tail, wait: false) * 2;
            tail.AsSpan(got).Clear();
            for (var i = 0; i < got; i++) tail[i] *= gain * (Ramp - i / 2) / Ramp;
            tailStart = 0;
        }
        isSounding = false;
    }

    void MixTail(Span<float> stereo)
    {
        for (var i = 0; i < stereo.Length && tailStart < tail.Length; i++) stereo[i] += tail[tailStart++];
    }

    void End()
    {
        position = feed == null ? 0 : Math.Min(end, feed.Frames);
        isPlaying = isSounding = false;
        hasEnded = true;
    }

    void OpenFeed()
    {
        if (feed != null || clip?.OpenFeed() is not { } opened) return;
        feed = opened;
        feed.Loops = loop;
    }

    static long Frames(double seconds) => (long)Math.Round(seconds * Mixer.Rate);
}
