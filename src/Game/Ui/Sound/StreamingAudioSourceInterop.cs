namespace Quendrix;

/// <summary>
/// One long sound: a voice, a story, music. Others can reach it by its number alone. When it is gone, by its end or with
/// the object that carries it, every call is harmless.
/// </summary>
public sealed class StreamingAudioSourceInterop
{
    static readonly Dictionary<int, StreamingAudioSourceInterop> sources = [];

    readonly AudioSource source;
    float? volumeAfterPause;

    /// <param name="url">Where the sound comes from; null for one that the program made.</param>
    public StreamingAudioSourceInterop(string? url, SceneObject parent, bool streamModeForWebGl = false)
    {
        // Sounds whose objects were destroyed.
        foreach (var lost in sources.Values.Where(known => !known.source).ToArray()) lost.Destroy();

        (Url, IsStream) = (url, streamModeForWebGl);
        source = parent.Add<AudioSource>();
        source.Ended += () => HasEnded = true;
        Id = source.Id;
        sources[Id] = this;
    }

    /// <summary>0 once it is destroyed.</summary>
    public int Id { get; private set; }
    public string? Url { get; }
    public bool IsStream { get; }

    public bool IsValid => Id != 0 && source;
    public bool isPlaying => IsValid && source.IsPlaying;
    public bool isCanPlay => clip != null;

    /// <summary>Paused, and not played, resumed or stopped since.</summary>
    public bool isPausing { get; private set; }

    /// <summary>True when the clip or its slice has played to the end and that was not handled yet.</summary>
    public bool HasEnded { get; private set; }
    internal void ForgetEnd() => HasEnded = false;

    /// <summary>True during the fade before a pause.</summary>
    public bool IsFadingOut => volumeAfterPause != null;

    /// <summary>Setting another clip stops playback.</summary>
    public AudioClip? clip { get => IsValid ? source.Clip : null; set => source.Clip = value; }
    public bool loop { get => source.Loop; set => source.Loop = value; }
    public bool mute { set => source.Mute = value; }
    public MixerGroup? outputGroup { get => source.Group; set => source.Group = value; }

    /// <summary>Setting it ends a fade, whose callback is then not called.</summary>
    public float volume
    {
        get => source.Volume;
        set
        {
            volumeAfterPause = null;
            source.Volume = value;
        }
    }

    /// <summary>Seconds from the beginning.</summary>
    public float time { get => source.Time; set => source.Time = value; }

    /// <summary>In seconds; 0 without a clip, and while a download hasn't told it yet.</summary>
    public float duration => clip?.Length is > 0 and var length ? length : 0;

    /// <summary>Raised once, when the source is destroyed.</summary>
    public event Action<StreamingAudioSourceInterop>? invalidated;

    /// <summary>
    /// Plays a slice of the clip, which survives pauses. An end that is negative or beyond the clip means the clip's end.
    /// </summary>
    public void Play(double fromSec = -1, double toSec = -1)
    {
        if (!IsValid) return;
        EndFadeOut();
        isPausing = HasEnded = false;
        double from = IsWithin(fromSec) ? fromSec : time;
        if (IsWithin(toSec)) source.Play(from, toSec);
        else
        {
            if (IsWithin(fromSec)) time = (float)from;
            source.Play();
        }
    }

    // The length of a sound that is still arriving may be unknown.
    bool IsWithin(double seconds) => seconds >= 0 && clip != null && !(seconds >= clip.Length);

    public void Pause()
    {
        if (!IsValid) return;
        EndFadeOut();
        source.Pause();
        isPausing = true;
    }

    /// <summary>Fades out and pauses. Playing during the fade cancels it and restores the volume.</summary>
    public void Pause(float fadeSeconds, Action? done)
    {
        if (!IsValid) return;
        float after = volumeAfterPause ?? volume;
        DoFade(0, fadeSeconds, () =>
        {
            Pause();
            done?.Invoke();
        });
        volumeAfterPause = after;
    }

    public void UnPause()
    {
        if (!IsValid) return;
        EndFadeOut();
        source.Resume();
        isPausing = false;
    }

    public void Stop()
    {
        if (!IsValid) return;
        EndFadeOut();
        source.Stop();
        isPausing = HasEnded = false;
    }

    void EndFadeOut()
    {
        if (volumeAfterPause is { } after) volume = after;
    }

    public void DoFade(float endValue, float duration, Action? callback = null)
    {
        if (!IsValid) return;
        volumeAfterPause = null;
        source.FadeTo(endValue, duration, () =>
        {
            if (IsValid) callback?.Invoke();
        }, share => Easing.At(Ease.InCirc, share));
    }

    public void Destroy()
    {
        if (Id == 0) return;
        Stop();
        source.Destroy();
        sources.Remove(Id);
        Id = 0;
        isPausing = false;
        var told = invalidated;
        invalidated = null;
        told?.Invoke(this);
    }

    /// <summary>Destroys the source when it has played to its end; a pause doesn't count as the end.</summary>
    public void DestroyAudioWhenFinished(Behaviour component, Action? callback = null)
    {
        component.StartSequence(Steps());

        IEnumerator<Wait> Steps()
        {
            yield return Wait.Until(() => !isPlaying && !isPausing);
            callback?.Invoke();
            Destroy();
        }
    }

    public static StreamingAudioSourceInterop? GetById(int id) => sources.GetValueOrDefault(id);
    public static void DestroyById(int id) => GetById(id)?.Destroy();
    public static void PauseById(int id) => GetById(id)?.Pause();
    public static void UnPauseById(int id) => GetById(id)?.UnPause();

    public static int GetAudioSorceCount => sources.Count;

    /// <summary>Logs all living sources, to find leaks.</summary>
    public static void ShowAudioSourceDictList()
    {
        foreach (var (id, known) in sources) Dbg.LogWarning($"Sound {id}: {Storage.GetFileName(known.Url ?? "")}");
    }
}
