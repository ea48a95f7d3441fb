/*
 * Starts the sound for its subclasses and lets them put a clip on a channel and read the last
 * sample the mixer gave out, so that loudness can be checked as a number.
 */
namespace Quendrix.Tests;

/// <summary>The game with its channels; nobody listens but the mixer.</summary>
public abstract class SoundTest : GameTest
{
    protected SoundTest() => QuendrixController.InitSound();

    protected static StreamingAudioSourceInterop Give(AudioControlBase channel, double seconds, string url = "voice.mp3")
    {
        channel.StopAudio();
        return channel.audioSource = new(url, channel.Object) { clip = AudioClip.Silent(seconds) };
    }

    /// <summary>How loud the game is just now.</summary>
    protected static float Heard
    {
        get
        {
            Span<float> samples = stackalloc float[Mixer.LatestLength];
            Sound.Mixer.CopyLatest(samples);
            return samples[^1];
        }
    }

    /// <summary>
    /// At a constant level it doesn't matter at which moment Heard is read: Steady(0.5f, 2) makes 2
    /// * Mixer.Rate samples of 0.5.
    /// </summary>
    protected static AudioClip Steady(float loudness, double seconds) =>
        AudioClip.FromSamples("steady", Enumerable.Repeat(loudness, (int)(seconds * Mixer.Rate)).ToArray());
}
