using static Quendrix.QuendrixController;

namespace Quendrix.TaskScripts;

/// <summary>
/// The clock of a story. It counts the frames' time and keeps in step with the voice-over while that moves on, so a story
/// whose voice is missing, broken or shorter goes on without it.
/// </summary>
public sealed class VoiceOverDummy
{
    /// <summary>The voice's position moves in steps: a small difference is none, and a middling one is made up softly.</summary>
    const float Tolerance = 0.035f, LargeDifference = 0.06f, CatchUp = 0.15f;

    /// <summary>A voice that plays without moving on for so many seconds is broken, and not waited for.</summary>
    const float LongestWait = 1.2f;

    float lastVoiceTime, stuckSeconds;

    public float time { get; private set; }

    static StreamingAudioSourceInterop? Voice => voiceOverAudio ? voiceOverAudio.audioSource : null;

    /// <summary>Sets the clock and lets the voice speak from there.</summary>
    public void Start(float from)
    {
        time = lastVoiceTime = from;
        if (Voice is not { } voice) return;
        if (voice.duration > 0 && from >= voice.duration) voice.Stop();
        else voice.Play(from);
    }

    /// <summary>Moves on by one frame.</summary>
    public void Tick()
    {
        time += Clock.Delta;
        if (Voice is not { isPlaying: true, time: var heard }) return;
        stuckSeconds = heard == lastVoiceTime ? stuckSeconds + Clock.Delta : 0;
        lastVoiceTime = heard;
        if (stuckSeconds > LongestWait || Math.Abs(heard - time) < Tolerance) return;
        time = Math.Clamp(float.Lerp(time, heard, CatchUp), heard - LargeDifference, heard + LargeDifference);
    }

    /// <summary>A voice that a reading from the Bible has silenced would take the story back when it goes on.</summary>
    public void BringVoiceAlong()
    {
        if (Voice is { isPausing: true } voice) voice.time = Math.Max(voice.time, time);
    }

    /// <param name="notBefore">The voice first speaks on to this time; the caller asks again each frame.</param>
    public static void HoldVoice(float notBefore = 0)
    {
        if (Voice is { isPlaying: true } voice && voice.time >= notBefore) voice.Pause();
    }

    public static void ReleaseVoice()
    {
        if (Voice is { isPausing: true } voice) voice.UnPause();
    }
}
