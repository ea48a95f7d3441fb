namespace Quendrix;

/// <summary>Short sounds, each on its own: they overlap as they like, and leave when they have ended.</summary>
public partial class AudioControlBase
{
    public const float staticSoundVolume = 0.2f;

    /// <summary>Its short sounds lower the music and the other voices meanwhile.</summary>
    public bool isSendForDuck;

    readonly List<int> sourcesPlayedOnce = [];
    SceneObject? oneShots;
    int lastRandom;

    public void PlayNewAudioOnce(AudioClip? clip, float volume = staticSoundVolume) => PlayClipAt(clip, volume, Vec3.Zero);

    public void PlayClipAt(AudioClip? clip, float volume, Vec3 position)
    {
        if (!this || clip == null || !IsMayPlay(audioKind)) return;
        if (!oneShots) oneShots = new SceneObject("OneShotAudiosObj");
        var place = new SceneObject("One Shot Audio", oneShots) { Position = position };
        var sound = place.Add<AudioSource>();
        if (isSendForDuck) sound.Group = QuendrixController.soundControl?.voiceGroup2;
        sound.Clip = clip;
        sound.Volume = VolumeOr(volume, audioKind);
        sound.Mute = isMuteAll;
        sound.Ended += place.Destroy;
        sound.Play();
    }

    /// <summary>A sound that its caller holds, on the given object or the channel's own. It goes on until it is stopped.</summary>
    /// <param name="autoDestruct">It plays once and leaves.</param>
    public AudioSource PlayNewAudio(AudioClip? clip, float volume, bool autoDestruct, SceneObject? parent = null)
    {
        var sound = (parent ?? Object).Add<AudioSource>();
        if (clip == null || !IsMayPlay(audioKind)) return sound;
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

    /// <summary>Never the same twice in a row.</summary>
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

    /// <summary>Fills an empty set.</summary>
    public static AudioClip?[] LoadAudioArray(AudioClip?[] audioClips, string name)
    {
        if (audioClips[0] == null)
            for (int i = 0; i < audioClips.Length; i++) audioClips[i] = Assets.Sound($"Sounds/{name}{i}");
        return audioClips;
    }

    /// <summary>A long sound beside the channel's own, whatever the settings say. Its maker destroys it.</summary>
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

    /// <summary>The channel forgets them; their makers destroy them.</summary>
    public void DestroyAllAudioSrsOncePlay()
    {
        StopSequences();
        sourcesPlayedOnce.Clear();
    }
}
