using static Quendrix.QuendrixController;

namespace Quendrix.TaskScripts;

/// <summary>Helps a child at a stop of a story: its sentence is said once more, and then the hand points at the crystal.</summary>
/// <param name="sentenceStart">When the voice begins that sentence.</param>
sealed class StopReminder(float sentenceStart, Action pointAtCrystal)
{
    const float WaitSeconds = 12, Breath = 0.5f;

    bool hasRepeated;
    float waited;

    /// <summary>The place at which the story waits; the repeated sentence ends there. 0 before it is repeated.</summary>
    public float VoiceEnd { get; private set; }

    static StreamingAudioSourceInterop? Voice => voiceOverAudio ? voiceOverAudio.audioSource : null;

    /// <summary>Called each frame while the story waits.</summary>
    public void Update()
    {
        if (Voice is { isPlaying: true } || HandHelper.isAnimation) return;
        waited += Clock.Delta;
        if (waited < WaitSeconds) return;
        if (!hasRepeated && Voice is { isPausing: true })
        {
            RepeatSentence();
            waited = WaitSeconds - Breath;
        }
        else
        {
            pointAtCrystal();
            waited = 0;
        }
        hasRepeated = true;
    }

    public void RepeatSentence()
    {
        if (Voice is not { } voice) return;
        if (VoiceEnd == 0) VoiceEnd = voice.time;
        voice.Play(sentenceStart);
    }

    /// <summary>The story goes on, and the voice with it, also when it was repeating.</summary>
    public void End()
    {
        if (VoiceEnd > 0 && Voice is { } voice) voice.time = VoiceEnd;
    }
}
