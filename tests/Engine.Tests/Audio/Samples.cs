namespace Quendrix.Engine.Tests;

/// <summary>
/// Small sounds to play. The "tones" and "plain" files are eight seconds long and change their pitch every second:
/// 300 Hz, 400 Hz … 1000 Hz, so that a place can be heard.
/// </summary>
static class Samples
{
    public static string PathOf(string file) => Path.Combine(AppContext.BaseDirectory, "Audio", "Samples", file);

    public static AudioClip Steady(float level, double seconds) =>
        AudioClip.FromSamples("steady", Enumerable.Repeat(level, (int)(seconds * Mixer.Rate)).ToArray());

    /// <summary>The next samples of the left side.</summary>
    public static float[] HearFrames(this Mixer mixer, int frames)
    {
        var stereo = new float[frames * 2];
        mixer.Mix(stereo, wait: true);
        return stereo.Where((_, i) => i % 2 == 0).ToArray();
    }

    public static float[] Hear(this Mixer mixer, double seconds) => mixer.HearFrames((int)Math.Round(seconds * Mixer.Rate));

    /// <summary>How often it rises through zero in a second, to the next ten.</summary>
    public static int Pitch(ReadOnlySpan<float> sound)
    {
        int first = -1, last = 0, count = -1;
        for (var i = 1; i < sound.Length; i++)
        {
            if (sound[i - 1] >= 0 || sound[i] < 0) continue;
            if (first < 0) first = i;
            last = i;
            count++;
        }
        return count < 1 ? 0 : (int)Math.Round((double)count * Mixer.Rate / (last - first) / 10) * 10;
    }
}
