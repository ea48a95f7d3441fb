namespace Quendrix;

/// <summary>What all controls sound like under the finger.</summary>
static class ButtonSounds
{
    public static void PlayPress() => QuendrixController.soundControl?.PlayNewAudioOnce(QuendrixController.soundControl.buttonClickDown);
    public static void PlayRelease() => QuendrixController.soundControl?.PlayNewAudioOnce(QuendrixController.soundControl.buttonClickUp);
}
