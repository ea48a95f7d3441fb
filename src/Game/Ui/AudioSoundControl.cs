/*
 * Plays sounds once, each through a source of its own, so that they can overlap.
 */
namespace Quendrix;

public partial class AudioSoundControl : Behaviour
{
    public AudioClip? buttonClickDown, buttonClickUp, penScratch, toggling;

    public void PlayNewAudioOnce(AudioClip? clip, float volume = 0.2f)
    {
        if (clip is null) return;
        var source = Object.Add<AudioSource>();
        source.Clip = clip;
        source.Volume = volume;
        // Otherwise a used source would stay on the object after each sound.
        source.Ended += source.Destroy;
        source.Play();
    }
}
