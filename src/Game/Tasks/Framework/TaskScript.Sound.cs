using Quendrix.Models.Tasks;
using static Quendrix.Models.Results.TaskResult;

namespace Quendrix.TaskScripts;

/// <summary>The voices of a task and the music behind it. The lesson loads the task's voice-over; the screen plays it.</summary>
public partial class TaskScript
{
    const float MusicFadeSeconds = 0.5f, VoiceWaitSeconds = 5, WebVoiceWaitSeconds = 15, QuickRestartSeconds = 4;

    static string? voiceoverUrlLast = "";

    protected bool forceNotToPlayVoiceover;

    /// <summary>The real time at which the voice-over last began; 0 before that.</summary>
    protected double voiceoverStartedTime;

    /// <summary>A figure's mouth follows the voice-over; see <see cref="GetVoiceOverWordsAnim"/>.</summary>
    protected bool enableSpeakAnim;

    bool isTaskVoiceoverPausing, isAnswerVoiceoverPlaying;
    Sequence? playVoiceSequence, answerVoiceTimer, resultVoiceWait;
    SpeakAnim? speakAnim;

    public static bool isEncouragePlaying => voiceoOver4Encouragement && voiceoOver4Encouragement.IsPlaying();
    public static bool isAnswerPlaying => voiceOver4Answers && voiceOver4Answers.IsPlaying();

    /// <summary>The task's voice-over plays, or is about to.</summary>
    protected bool IsQuestionSpoken => currentTask is { voiceoverAudioPath: not "" }
        && (playVoiceSequence is { IsRunning: true } || voiceOverAudio && voiceOverAudio.IsPlaying());

    /// <summary>Plays the task's voice-over, or the lesson's on a screen without a task. Ends when it has begun.</summary>
    public IEnumerator<Wait> PlayTaskVoiceoverIe()
    {
        if (!this) yield break;
        playVoiceSequence?.Stop();
        yield return playVoiceSequence = StartSequence(PlayVoiceWhenLoaded());
    }

    IEnumerator<Wait> PlayVoiceWhenLoaded()
    {
        if ((currentTask?.voiceoverAudioPath ?? OpenLesson?.voiceoverAudioPath ?? "") == "")
        {
            if (!autoShowBiblePanel) yield break;
            yield return Wait.Seconds(0.8);
            ShowBiblePanel(extend: true);
            yield break;
        }

        bool isFromWeb = Settings.LoadAllFromWeb;
        yield return Wait.Until(() => voiceOverAudio.audioSource is not null, isFromWeb ? WebVoiceWaitSeconds : VoiceWaitSeconds);
        if (isFromWeb) yield return Wait.Frame;
        var voice = voiceOverAudio.audioSource;
        if (voice is not null && (voice.isCanPlay || isFromWeb)) PlayVoice(voice);
        else if (currentTask is not null)
        {
            Dbg.LogWarning(voice is null ? "PlayTaskVoiceOver  audioSource is NULL!" : "PlayTaskVoiceOver clip is NULL!");
            voice?.Destroy();
            voiceOverAudio.audioSource = null;
        }
    }

    void PlayVoice(StreamingAudioSourceInterop voice)
    {
        double since = Clock.RealTime - voiceoverStartedTime;
        if (voiceoverStartedTime > 0 && since < QuickRestartSeconds && voice.Url == voiceoverUrlLast)
            Dbg.LogWarning($"Requesting voiceover restart after {Main.Fixed(since, 3)}s !");
        (voiceoverUrlLast, voiceoverStartedTime) = (voice.Url, Clock.RealTime);
        voice.outputGroup = soundControl?.voiceGroup;
        voiceOverAudio.PlayAudio(loop: false);
        if (autoShowBiblePanel) voiceOverAudio.SubscribeOnEndPlay(_ => ShowBiblePanel(extend: true));
    }

    /// <summary>Says an answer, over the task's voice-over. The done check waits for its end.</summary>
    /// <param name="audioPath">In the lesson's folder of sounds.</param>
    public void playVoiceover4Answer(string audioPath)
    {
        if (currentTask is null) return;
        isAnswerVoiceoverPlaying = true;
        Storage.GetAudioSource(currentTask.lesson.audiosPath + audioPath, voice =>
        {
            if (this && !isLeavingTask) PlayAnswerVoice(voice);
            else voice?.Destroy();
        });
    }

    void PlayAnswerVoice(StreamingAudioSourceInterop? voice)
    {
        if (voiceOverAudio.IsPlaying()) voiceOverAudio.audioSource!.DoFade(0.01f, 0.2f);
        voiceOver4Answers.audioSource?.Destroy();
        voiceOver4Answers.audioSource = voice;
        answerVoiceTimer?.Stop();
        isAnswerVoiceoverPlaying = voice is not null;
        if (voice is null) return;
        EndQuestion();
        voice.outputGroup = soundControl?.voiceGroup2;
        voiceOver4Answers.PlayAudio(loop: false);
        answerVoiceTimer = After(voice.duration, () => isAnswerVoiceoverPlaying = false);
    }

    void PlayResultVoiceOver()
    {
        if (currentTask is not { resultVoiceOverPath: not "" and var path }) return;
        resultVoiceWait?.Stop();
        resultVoiceWait = StartSequence(Steps());

        IEnumerator<Wait> Steps()
        {
            yield return Wait.Until(() => !isAnswerPlaying);
            playVoiceover4Answer(path);
        }
    }

    void PauseTaskVoiceover(bool isPaused)
    {
        if (!voiceOverAudio) return;
        if (isPaused && voiceOverAudio.IsPlaying())
        {
            voiceOverAudio.PauseAudio();
            isTaskVoiceoverPausing = true;
        }
        else if (!isPaused && isTaskVoiceoverPausing) StartSequence(GoOnWithQuestion());
    }

    /// <summary>A reply that is still being said ends first.</summary>
    IEnumerator<Wait> GoOnWithQuestion()
    {
        yield return Wait.Until(() => !isAnswerPlaying && !isEncouragePlaying);
        if (_pause || !isTaskVoiceoverPausing) yield break;
        if (voiceOverAudio.IsPausing()) voiceOverAudio.UnPauseAudio();
        isTaskVoiceoverPausing = false;
    }

    /// <summary>The rest of an answered question is not spoken any more; a story or a text goes on.</summary>
    public void EndQuestion()
    {
        if (currentTask is { AnswerStarsCount: > 0 }) isTaskVoiceoverPausing = false;
    }

    protected virtual bool IsQuestionOver => currStatus == Status.Done;

    /// <summary>Says the question once more, for a child who missed it and can't read. What is still being said isn't interrupted.</summary>
    public void RepeatQuestion()
    {
        if (currentTask is not { AnswerStarsCount: > 0 } || IsQuestionOver) return;
        // An answer that is said over the question leaves it playing, but almost silent.
        if (voiceOverAudio.audioSource is { isPlaying: true, volume: > 0.1f }) return;
        if (isAnswerPlaying) voiceOver4Answers.StopAudio();
        SayQuestionAgain();
    }

    protected virtual void SayQuestionAgain()
    {
        voiceOverAudio.audioSource?.Stop();
        StartSequence(PlayTaskVoiceoverIe());
    }

    void StopVoices()
    {
        if (voiceOverAudio) voiceOverAudio.StopAudio();
        if (voiceOver4Answers) voiceOver4Answers.StopAudio();
        isAnswerVoiceoverPlaying = false;
    }

    void ReleaseVoiceover()
    {
        playVoiceSequence?.Stop();
        if (voiceOverAudio) voiceOverAudio.UnsubscribeOnEndPlay();
        isTaskVoiceoverPausing = false;
    }

    /// <summary>The praise for the task before doesn't run into this one.</summary>
    static void SilenceLastDoneCheck()
    {
        if (Navigation is not { isCheckDone: true } navigation) return;
        EncourageData.StopSpeaking();
        if (isAnswerPlaying) voiceOver4Answers.StopAudio();
        navigation.isCheckDone = false;
    }

    protected void SetBgMusic()
    {
        if (currentTask is null || IsSystemLesson || !backgroundAudio || backgroundAudio.audioSource is not { } music) return;
        if (currentTask.isAllowBgMusic)
        {
            // A new page begins softly.
            music.volume = 0;
            music.DoFade(backgroundAudio.musicVolume_, MusicFadeSeconds);
        }
        else if (music.isPlaying) music.DoFade(0, MusicFadeSeconds);
    }

    /// <summary>The box with which the chosen music goes on in lessons.</summary>
    protected CheckBoxWithLabel CreateBgMusicCheckBox(bool isMusicScene)
    {
        var box = CheckBoxWithLabel.CreateObj("CheckBoxWithLabel", Object, new(0.95f * ScreenWidth, 45),
            Localization.Translate("PlaySelectedMusic"), Color.White.WithAlpha(0));
        box.Object.LocalPosition = new Vec3(0, isMusicScene ? -31.5f : -30, -10) * padding;
        if (Settings.HasFlag(ForceBgMusicFlag)) box.Check();
        else box.Uncheck();
        box.SubscribeToToggleCheck(isChecked => Settings.SetFlag(ForceBgMusicFlag, isChecked));
        return box;
    }

    /// <summary>The mouth's animation for this second of the voice-over, when it is a new one; else empty.</summary>
    protected string GetVoiceOverWordsAnim(float time) => speakAnim?.At(time) ?? "";

    void PrepareSpeakAnim(Task task)
    {
        if (task.voiceoverTsDatas is []) return;
        speakAnim = new(task.voiceoverTsDatas);
        enableSpeakAnim = AppConfig.IsPartner || !Features.HasFlag("DisableSpeakAnim");
    }
}
