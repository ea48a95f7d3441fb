namespace Quendrix;

/// <summary>
/// A channel of the game's sound. It has one long sound at most, a voice or music, and any number of short ones beside it; the
/// family's settings decide what is heard. Channels live as long as the game, their sounds don't.
/// </summary>
public partial class AudioControlBase : Behaviour
{
    public enum AudioKind { Voiceover, Sound, Music, Bell }

    /// <summary>Passed as a volume, it selects the default volume of the sound's kind.</summary>
    public const float UsualVolume = -1;

    public float musicVolume_ = 0.8f, soundVolume_ = 0.1f, bellVolume_ = 0.1f, voiceoverVolume_ = 1;

    /// <summary>When set, the long sound is created for each play and destroyed when it stops.</summary>
    protected bool streamMode = true;

    StreamingAudioSourceInterop? source;

    /// <summary>The channel's long sound. Destroy the old one before setting a new one.</summary>
    public StreamingAudioSourceInterop? audioSource
    {
        get => source is { IsValid: true } ? source : null;
        set => source = value;
    }

    public AudioKind audioKind { get; set; }
    public bool isMuteAll { get; private set; }

    /// <summary>Called once with the address of a voice that ended, or with the next track each time the music ends.</summary>
    public Action<string>? OnEndPlay;

    public void SubscribeOnEndPlay(Action<string> callback) => OnEndPlay = callback;
    public void UnsubscribeOnEndPlay() => OnEndPlay = null;

    public float GetVolume(AudioKind kind) => kind switch
    {
        AudioKind.Voiceover => voiceoverVolume_,
        AudioKind.Sound => soundVolume_,
        AudioKind.Music => musicVolume_,
        AudioKind.Bell => bellVolume_,
        _ => 1,
    };

    /// <summary>Null for a voice or music, whose players choose their group.</summary>
    static MixerGroup? GroupOf(AudioKind kind) => kind is AudioKind.Sound or AudioKind.Bell ? QuendrixController.soundControl?.effectGroup : null;

    float VolumeOr(float volume, AudioKind kind) => volume == UsualVolume ? GetVolume(kind) : volume;

    /// <summary>Whether the settings allow this kind of sound; voices are always allowed.</summary>
    public static bool IsMayPlay(AudioKind kind) => kind switch
    {
        AudioKind.Voiceover => true,
        AudioKind.Sound or AudioKind.Bell => Settings.SoundOn,
        AudioKind.Music => Settings.MusicOn,
        _ => false,
    };

    public bool IsPlaying() => audioSource is { isPlaying: true };
    public bool IsPausing() => audioSource is { isPausing: true };

    public void PlayAudio(bool loop, float volume = UsualVolume) => PlayAudio(null, loop, audioKind, volume);

    /// <summary>Plays the clip as the channel's long sound; the same clip, if playing, is not restarted.</summary>
    public void PlayAudio(AudioClip? clip, bool loop, AudioKind kind, float volume = UsualVolume)
    {
        if (audioSource is not { } sound) return;
        audioKind = kind;
        sound.loop = loop;
        sound.volume = VolumeOr(volume, kind);
        sound.mute = isMuteAll;
        sound.outputGroup ??= GroupOf(kind);
        bool goesOn = clip != null && clip == sound.clip && sound.isPlaying;
        if (clip != null) sound.clip = clip;
        if (IsMayPlay(kind) && !goesOn) sound.Play();
        if (kind == AudioKind.Music && sound.isPlaying) PlayCounts.RefreshLastPlayTime(Storage.GetFileName(sound.Url ?? ""));
    }

    public void StopAudio()
    {
        if (audioSource is not { } sound) return;
        if (streamMode)
        {
            sound.Destroy();
            audioSource = null;
        }
        else
        {
            sound.Stop();
            sound.clip = null;
        }
    }

    /// <summary>Pauses the long sound. The callback is only called after a fade.</summary>
    public void PauseAudio(float fadeDur = 0, Action? callback = null)
    {
        if (!IsPlaying()) return;
        if (fadeDur > 0) audioSource!.Pause(fadeDur, callback);
        else audioSource!.Pause();
    }

    public void UnPauseAudio()
    {
        if (audioSource is { } sound && IsMayPlay(audioKind) && (sound.isPausing || sound.IsFadingOut)) sound.UnPause();
    }

    /// <summary>Mutes or unmutes the channel, including sounds that start later.</summary>
    public void MuteAll(bool mute)
    {
        isMuteAll = mute;
        if (IsPlaying()) audioSource!.mute = mute;
    }

    protected override void OnFrame()
    {
        if (audioKind == AudioKind.Music) FollowMusic();
        else if (audioKind == AudioKind.Voiceover) TellEndOfVoice();
    }

    // A listener may subscribe at once for the next part, which the old sound must not end.
    void TellEndOfVoice()
    {
        if (OnEndPlay is not { } tell || audioSource is not { HasEnded: true, isPausing: false } sound) return;
        OnEndPlay = null;
        sound.ForgetEnd();
        tell(sound.Url ?? "");
    }
}
