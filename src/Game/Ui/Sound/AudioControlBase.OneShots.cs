namespace Quendrix;

/// <summary>Short sounds, each on its own: they overlap as they like, and leave when they have ended.</summary>
public partial class AudioControlBase
{
    public const float staticSoundVolume = 0.2f;

    /// <summary>When set, this channel's short sounds lower the music and other voices while they play.</summary>
    public bool isSendForDuck;

    readonly List<int> sourcesPlayedOnce = [];
    SceneObject? oneShots;
    int lastRandom;

    MixerGroup? GroupOfShortSounds => isSendForDuck ? QuendrixController.soundControl?.voiceGroup2 : GroupOf(audioKind);

    public void PlayNewAudioOnce(AudioClip? clip, float volume = staticSoundVolume) => PlayClipAt(clip, volume, Vec3.Zero);

    public void PlayClipAt(AudioClip? clip, float volume, Vec3 position)
    {
        if (!this || clip == null || !IsMayPlay(audioKind)) return;
        if (!oneShots) oneShots = new SceneObject("OneShotAudiosObj");
        var place = new SceneObject("One Shot Audio", oneShots) { Position = position };
        var sound = place.Add<AudioSource>();
        sound.Group = GroupOfShortSounds;
        sound.Clip = clip;
        sound.Volume = VolumeOr(volume, audioKind);
        sound.Mute = isMuteAll;
        sound.Ended += place.Destroy;
        sound.Play();
    }

    /// <summary>Starts a sound on the given object or the channel's own. It plays until the caller stops it.</summary>
    /// <param name="autoDestruct">The sound plays once, and then its source is removed.</param>
    public AudioSource PlayNewAudio(AudioClip? clip, float volume, bool autoDestruct, SceneObject? parent = null)
    {
        var sound = (parent ?? Object).Add<AudioSource>();
        if (clip == null || !IsMayPlay(audioKind)) return sound;
        sound.Group = GroupOfShortSounds;
        sound.Clip = clip;
        sound.Volume = VolumeOr(volume, audioKind);
        sound.Mute = isMuteAll;
        sound.Loop = !autoDestruct;
        if (autoDestruct) sound.Ended += sound.Destroy;
        sound.Play();
        return sound;
    }

    public AudioSource PlayNewAudio(AudioClip? clip, bool autoDestruct) => PlayNewAudio(clip, soundVolume_, autoDestruct);
    public AudioSource PlayNewAudioLoop(AudioClip? clip) => PlayNewAudio(clip, soundVolume_, true);

    /// <summary>Plays a random clip, never the same twice in a row.</summary>
    /// <param name="name">Of the built-in sounds, without their number.</param>
    public void PlayRandomAudio(AudioClip?[] audioClips, string name, float volume = UsualVolume)
    {
        LoadAudioArray(audioClips, name);
        int next;
        do next = Chance.Below(audioClips.Length);
        while (next == lastRandom && audioClips.Length > 1);
        lastRandom = next;
        PlayNewAudioOnce(audioClips[next], volume == UsualVolume ? bellVolume_ : volume);
    }

    /// <summary>Loads the named clips when the array is still empty.</summary>
    public static AudioClip?[] LoadAudioArray(AudioClip?[] audioClips, string name)
    {
        if (audioClips[0] == null)
            for (int i = 0; i < audioClips.Length; i++) audioClips[i] = Assets.Sound($"Sounds/{name}{i}");
        return audioClips;
    }

    /// <summary>Plays a long sound beside the channel's own, regardless of the settings. The caller destroys it.</summary>
    /// <returns>Its number.</returns>
    public int PlayNewAudioSourceOnce(StreamingAudioSourceInterop sound, float volume = UsualVolume)
    {
        sound.volume = VolumeOr(volume, audioKind);
        sound.mute = isMuteAll;
        sound.Play();
        if (!sourcesPlayedOnce.Contains(sound.Id)) sourcesPlayedOnce.Add(sound.Id);
        return sound.Id;
    }

    public void PauseAllAudioSrsOncePlay(bool pause)
    {
        foreach (int id in sourcesPlayedOnce)
        {
            if (pause) StreamingAudioSourceInterop.PauseById(id);
            else StreamingAudioSourceInterop.UnPauseById(id);
        }
    }

    /// <summary>Forgets the extra long sounds without destroying them.</summary>
    public void DestroyAllAudioSrsOncePlay()
    {
        StopSequences();
        sourcesPlayedOnce.Clear();
    }
}
