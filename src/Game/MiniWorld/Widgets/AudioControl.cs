namespace Quendrix.Brivo2d;

/// <summary>The mini-world's sounds and music. They obey the app's two switches.</summary>
public class AudioControl : Behaviour
{
    /// <summary>Music stays below the sounds, and its group makes it softer still while somebody speaks.</summary>
    const float MusicLoudness = 0.25f;

    /// <summary>The names of all recordings in which somebody speaks begin with it.</summary>
    const string VoicePrefix = "say_";

    const int MostSounds = 8;

    public AudioClip? defaultMusicClip;

    readonly List<AudioSource> sounds = [];
    AudioSource musicControl = null!;

    public void Init()
    {
        musicControl = Object.Add<AudioSource>();
        musicControl.Group = QuendrixController.soundControl?.musicGroup;
    }

    public void InitObjectAfterSetAssetBundle() =>
        defaultMusicClip = Scene.Find(LevelNames.FirstMusic)?.Get<CharacterSettings>()?.newMusicClip ?? defaultMusicClip;

    public void PlayOneShot(AudioClip clip)
    {
        if (!Settings.SoundOn) return;
        // Friends don't speak at the same time, and a sentence that is being said isn't begun anew.
        bool isVoice = IsVoice(clip);
        if (isVoice && sounds.Find(sound => sound is { IsPlaying: true, Clip: { } playing } && IsVoice(playing)) is { } speaking)
        {
            if (speaking.Clip == clip) return;
            speaking.Stop();
        }
        if (sounds.Count < MostSounds && sounds.TrueForAll(sound => sound.IsPlaying)) sounds.Add(Object.Add<AudioSource>());
        if (sounds.Find(sound => !sound.IsPlaying) is not { } free) return;
        free.Stop();
        free.Clip = clip;
        free.Group = isVoice ? QuendrixController.soundControl?.voiceGroup : QuendrixController.soundControl?.effectGroup;
        free.Play();
    }

    static bool IsVoice(AudioClip clip) => clip.Name.StartsWith(VoicePrefix, StringComparison.Ordinal);

    /// <summary>Plays a clip in a loop. What is playing already goes on.</summary>
    public void PlayMusic(AudioClip? clip, float volume = 1)
    {
        (musicControl.Volume, musicControl.Mute, musicControl.Loop) = (volume * MusicLoudness, !Settings.MusicOn, true);
        if (musicControl.Clip == clip) return;
        musicControl.Clip = clip;
        if (clip is not null) musicControl.Play();
    }

    /// <param name="isLoop">Ignored: the music always loops.</param>
    public void PlayGameMusic(AudioClip? clip, bool isLoop) => PlayMusic(clip ?? defaultMusicClip);

    public void PlayDefMusic() => PlayGameMusic(defaultMusicClip, false);

    public void PlayMenuMusic()
    {
        if (MCtrl.mainMenu && MCtrl.mainMenu.music_Menu is { } music) PlayMusic(music);
    }
}
