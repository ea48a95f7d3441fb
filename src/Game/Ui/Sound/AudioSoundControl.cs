using System.Runtime.CompilerServices;

namespace Quendrix;

/// <summary>The channel of all small sounds. It holds the clips that screens play, and the groups that are mixed together.</summary>
public partial class AudioSoundControl : AudioControlBase
{
    // How loud the rest is while somebody speaks. Praise is heard above a voice that goes on.
    const float UnderVoice = 0.3f, UnderPraise = 0.25f;

    // All effects are recorded about as loud as the voices, so this keeps the loudest 15 dB below them.
    const float LoudestEffectUnderVoice = 0.13f;

    // Read while the game starts: a click can't wait.
    public AudioClip? buttonClickDown = Clip(), buttonClickUp = Clip(), toggling = Clip(), dragSound = Clip();
    public AudioClip? successClip = Clip(), failureClip = Clip(), letterSuccess = Clip(), letterFailure = Clip(), taskReady = Clip();
    public AudioClip? lessonFinishedClip = Clip(), lessonSuccessLoop = Clip(), newRecord = Clip(), bonusEarned = Clip(), coin = Clip();
    public AudioClip? slideDown = Clip(), slideUp = Clip(), penScratch = Clip(), scratchingClip = Clip();
    public AudioClip? bubbleApear = Clip(), magicMallet = Clip(), smallHit = Clip(), submarineSound = Clip();

    // Sets of which one is played at random; each clip is loaded when it is first needed.
    public AudioClip?[] notes = new AudioClip?[8], bells = new AudioClip?[3], swipes = new AudioClip?[3], pageFlip = new AudioClip?[4];

    public MixerGroup musicGroup = Sound.Mixer.Group("Music");
    public MixerGroup effectGroup = Sound.Mixer.Group("Effects");
    public MixerGroup voiceGroup = Sound.Mixer.Group("Voiceover"), voiceGroup2 = Sound.Mixer.Group("Voiceover2");

    public AudioClip? mainThemeLoop { get; } = Clip("mainTheme");

    [ModuleInitializer]
    internal static void RegisterTemplate() => Templates.Register("Templates/Common/AudioControl", () =>
    {
        var root = new SceneObject("AudioControl");
        root.Add<AudioSoundControl>();
        return root;
    });

    public AudioSoundControl()
    {
        streamMode = false;
        audioKind = AudioKind.Sound;
        musicGroup.PlaysWithoutPicture = true;
        effectGroup.LoudestWhenLowered = LoudestEffectUnderVoice;
        voiceGroup.LowersOthersTo = UnderVoice;
        voiceGroup2.LowersOthersTo = UnderPraise;
    }

    /// <summary>One of the xylophone's notes, at random.</summary>
    public void PlayNote() => PlayRandomAudio(notes, "xylophone_");

    public void PlayBell() => PlayRandomAudio(bells, "bell_");
    public void PlaySwipe() => PlayRandomAudio(swipes, "swipe_");
    public void PlayPageFlip(float volume = UsualVolume) => PlayRandomAudio(pageFlip, "pageFlip_", volume);

    static AudioClip? Clip([CallerMemberName] string name = "") => Assets.Sound("Sounds/" + name);
}
