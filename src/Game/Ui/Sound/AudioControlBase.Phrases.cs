namespace Quendrix;

/// <summary>One recording holds all sentences of a story; its frames tell where each one is.</summary>
public partial class AudioControlBase
{
    // Shorter at both ends, so that developers hear where a sentence is cut.
    const float TestMargin = 0.1f;

    public float PlayKeyAudio(IReadOnlyList<storyFrame>? frames, string key) => PlayKeyAudio(frames, [key]);

    /// <summary>Plays the first of the story's frames that matches one of the keys.</summary>
    /// <returns>Its seconds; 0 when there is none, and -1 without frames.</returns>
    public float PlayKeyAudio(IReadOnlyList<storyFrame>? frames, IReadOnlyCollection<string> keys, bool testMode = false)
    {
        if (frames == null) return -1;
        var found = frames.FirstOrDefault(frame => keys.Contains(frame.phraseText));
        if (found != null && testMode) Dbg.LogShowOnScreen($"AudioKey {found.phraseText} found - PLAY", Color.Black);
        if (found == null || audioSource is not { } sound)
        {
            if (Settings.isDeveloperMode)
                Dbg.LogDevWarning($"AudioKey {string.Concat(keys.Select(key => key + "; "))}  not found!",
                    "AudioKey not found!", "AudioKey", forceShowOnScreen: true);
            return 0;
        }
        float margin = testMode ? TestMargin : 0;
        float from = found.start_timestamp + margin, to = found.end_timestamp - margin;
        sound.Play(from, to);
        return to - from;
    }
}
