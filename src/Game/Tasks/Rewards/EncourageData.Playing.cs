using static Quendrix.QuendrixController;

namespace Quendrix;

/// <summary>
/// The recordings. A task's own one praises its solution, and then goes before all others. The caller runs these sequences,
/// which last as long as the voice.
/// </summary>
public static partial class EncourageData
{
    const float ShortestWait = 0.5f;
    const int FramesForLoading = 500;

    static string? TaskVoice =>
        _LessonScene && _LessonScene.GetCurrentTaskScript()?.CurrentTask is { encourageVoiceOverPath: not "", lesson: { } lesson } task
        ? lesson.audiosPath + task.encourageVoiceOverPath
        : null;

    public static IEnumerator<Wait> PlayNextEncourageIe(string audioKey, bool isSolved = false)
    {
        string? file = (isSolved ? TaskVoice : null)
            ?? (taskD?.dummyAudios.GetValueOrDefault(audioKey) is { Length: > 0 } name ? taskD.lesson?.audiosPath + name : null);
        if (file == null) yield break;
        if (Storage.FileExists(file)) yield return Wait.For(PlayFile(file));
        else Dbg.LogWarning("Audio ecourage not exist! path" + file);
    }

    /// <summary>The next word of praise that fits everything, for a part of a task.</summary>
    public static IEnumerator<Wait> Praise()
    {
        string[] keys = taskD is null ? [] : [.. taskD.dummyAudios.Keys];
        // Under "[praise]" coloured pages keep their place in the list of texts. This is the list of recordings, so its place has another name.
        // Lessons from a server may have no sentences for it yet.
        if ((FindNextKey(keys, "praise]") ?? FindNextKey(keys, Occasion.AnyAnswer.Tag)) is { } key) yield return Wait.For(PlayNextEncourageIe(key));
    }

    /// <param name="delay">-1 for none.</param>
    /// <param name="testMode">Cuts a little off both ends.</param>
    public static IEnumerator<Wait> PlayNextEncouragementIe(
        IReadOnlyCollection<string> keys, float delay = -1, bool testMode = false, bool isSolved = false)
    {
        if (delay > -1) yield return Wait.Seconds(delay);
        if (voiceoOver4Encouragement.audioSource == null || !Settings.SoundOn) yield break;
        yield return isSolved && TaskVoice is { } file
            ? Wait.For(PlayFile(file))
            : Wait.Seconds(Math.Max(voiceoOver4Encouragement.PlayKeyAudio(encourageAudioFrames, keys, testMode), ShortestWait));
    }

    /// <summary>Stops the old form's recording and keeps it loaded; stopping its channel would destroy it.</summary>
    public static void StopSpeaking() => voiceoOver4Encouragement?.audioSource?.Stop();

    static IEnumerator<Wait> PlayFile(string file)
    {
        float? seconds = null;
        Storage.GetAudioSource(file, sound =>
        {
            seconds = sound == null ? 0 : sound.duration > 0 ? sound.duration : 1;
            if (GiveTo(voiceOver4Answers, sound)) voiceOver4Answers.PlayAudio(false);
        });
        yield return Wait.UntilFrames(() => seconds != null, FramesForLoading);
        yield return Wait.Seconds(Math.Max(seconds ?? 0, ShortestWait));
    }

    static bool GiveTo(AudioControlBase channel, StreamingAudioSourceInterop? sound)
    {
        if (sound == null || !channel) return false;
        channel.audioSource?.Destroy();
        channel.audioSource = sound;
        sound.outputGroup = soundControl?.voiceGroup2;
        return true;
    }
}
