namespace Quendrix;

/// <summary>The channels that all sound goes through. They are made once, while the game starts.</summary>
public partial class QuendrixController
{
    /// <summary>Clicks, chimes and all other small sounds; null where nothing is to be heard.</summary>
    public static AudioSoundControl? soundControl;

    // Voices, which are always heard.
    public static AudioControlBase voiceOverAudio = null!;
    public static AudioControlBase voiceOverAudio4KeyVerse = null!;
    public static AudioControlBase voiceOverAudio4BibleStory = null!;
    public static AudioControlBase voiceOverAudio4BibleHint = null!;
    public static AudioControlBase voiceoOver4Encouragement = null!;
    public static AudioControlBase voiceOver4Answers = null!;

    public static AudioControlBase backgroundAudio = null!;
    public static BackgrdMusicController backgrdMusicController = null!;

    public static void InitSound()
    {
        var root = Templates.Instantiate("Templates/Common/AudioControl")!;
        soundControl = root.Get<AudioSoundControl>()!;
        soundControl.audioSource = new(null, root);
        voiceOverAudio = root.Add<AudioControlBase>();
        voiceOverAudio4KeyVerse = root.Add<AudioControlBase>();
        voiceOverAudio4BibleStory = root.Add<AudioControlBase>();
        voiceOverAudio4BibleHint = root.Add<AudioControlBase>();
        voiceoOver4Encouragement = root.Add<AudioControlBase>();
        voiceoOver4Encouragement.isSendForDuck = true;
        voiceOver4Answers = root.Add<AudioControlBase>();
        backgroundAudio = root.Add<AudioControlBase>();
        backgroundAudio.audioKind = AudioControlBase.AudioKind.Music;
        backgrdMusicController = root.Add<BackgrdMusicController>();
        PlatformAPIs.InitNativeBgdPlayback(backgroundAudio);
    }

    /// <summary>The setting itself is the caller's: on before this, off after it.</summary>
    public static void SwitchMusicPlayback(bool isSwOn, bool fromLesson) => backgrdMusicController.SwitchPlayback(isSwOn, fromLesson);
}
