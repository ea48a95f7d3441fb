namespace Quendrix.Engine;

/// <summary>Plays one clip at a time. An object may have several; they fall silent when it turns inactive or goes.</summary>
public sealed class AudioSource : Behaviour
{
    readonly Voice voice = new(Sound.Mixer);

    /// <summary>The sound, or its slice, came to its end by itself.</summary>
    public event Action? Ended { add => voice.Ended += value; remove => voice.Ended -= value; }

    /// <summary>Changing it stops what was playing.</summary>
    public AudioClip? Clip { get => voice.Clip; set => voice.Clip = value; }

    /// <summary>From 0 to 1. Setting it ends a fade, whose callback is then not called.</summary>
    public float Volume { get => voice.Volume; set => voice.Volume = value; }

    public bool Mute { get => voice.Mute; set => voice.Mute = value; }
    public bool Loop { get => voice.Loop; set => voice.Loop = value; }
    public MixerGroup? Group { get => voice.Group; set => voice.Group = value; }

    public bool IsPlaying => voice.IsPlaying;
    public bool IsPaused => voice.IsPaused;

    /// <summary>Seconds from the beginning of the clip. After the end it stays there until the next start.</summary>
    public float Time { get => (float)voice.Time; set => voice.Time = value; }

    /// <summary>Goes on from <see cref="Time"/>, or from the beginning when that is the end.</summary>
    public void Play()
    {
        if (MayPlay()) voice.Play();
    }

    /// <summary>Plays from one time and stops exactly at the other, however often it is paused on the way.</summary>
    public void Play(double from, double to)
    {
        if (MayPlay()) voice.Play(from, to);
    }

    public void Pause() => voice.Pause();

    /// <summary>Only what was paused goes on; a slice keeps its end.</summary>
    public void Resume() => voice.Resume();

    /// <summary>Stops and goes back to the beginning.</summary>
    public void Stop() => voice.Stop();

    /// <summary>Moves the volume there in this time, whether it plays or not. The ease turns the share of the time into one of the way.</summary>
    public void FadeTo(float volume, float seconds, Action? done = null, Func<float, float>? ease = null) =>
        voice.FadeTo(volume, seconds, done, ease);

    protected internal override void OnDisable() => voice.Stop();

    /// <summary>Ends a fade, too, whose callback is then not called.</summary>
    protected internal override void OnDestroy() => (voice.Clip, voice.Volume) = (null, 0);

    bool MayPlay()
    {
        if (!IsOn) Log.Warning($"{this} plays nothing: it is not active");
        return IsOn;
    }
}
