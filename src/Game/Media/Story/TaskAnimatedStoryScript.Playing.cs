using static Quendrix.Models.Results.TaskResult;

namespace Quendrix.TaskScripts;

/// <summary>The story runs from frame to frame, is held, and jumps to another mega-frame.</summary>
public partial class TaskAnimatedStoryScript
{
    const float JumpFadeSeconds = 0.7f, WordFadeSeconds = 0.2f, SecondsBeforeCut = 0.1f;
    const int CountdownSeconds = 5;

    /// <summary>The last frame has been played.</summary>
    protected bool endPlay;

    readonly VoiceOverDummy clock = new();
    SubtitleText? subtitles;
    bool isRunning, isInternalPause;
    int curFrameIdx;

    /// <summary>When the story began, and the furthest moment of it that was heard in this visit.</summary>
    double startedAt;
    float furthest;

    /// <summary>The frame to which the story last jumped, and the frame after which it was last held.</summary>
    int firstFrame, heldAfter;

    /// <summary>The child went forward from the last mega-frame of a story with things to tap.</summary>
    bool lastFrameClickable;

    /// <summary>The story stands still: at the end of a frame, or for a dialog.</summary>
    public bool _PauseMoving => isInternalPause || _pause;

    /// <summary>The second of the story that is shown.</summary>
    public float Time => clock.time;

    public override bool IsPlayingAgain => isRunning && !endPlay;

    /// <summary>In percent.</summary>
    float Progress => 100 * clock.time / timeline.Length;

    int CurMegaFrameIdx => timeline.MegaFrameOf(curFrameIdx);
    protected bool IsInLastPart => CurMegaFrameIdx >= timeline.MegaFrames.Count - 1;
    bool HasPauses => task.pauseAtFrameEnds || isClickAnimAndFramePaused || timeline.MegaFrames.Any(mega => mega.Pauses);

    IEnumerator<Wait> StartStory()
    {
        if (Settings.isDeveloperMode && Settings.CameraCountdown) yield return Wait.For(CountDown());
        if (!isBackGrdImg) BackgroundImageScript.DestroyGO();
        bool isSolvedMap = wasDoneAtStart && !task.isAnimatedStory;
        if (!isSolvedMap) yield return Wait.For(PlayTaskVoiceoverIe());
        if (enableSpeakAnim) cast.MouthAt = GetVoiceOverWordsAnim;
        ShowStrip();

        (isRunning, startedAt) = (true, Clock.Time);
        if (isSolvedMap) JumpTo(timeline.Frames.Length - 1, timeline.Length);
        else if (Settings.isAutoTest && Settings.AccelerateTest && !IsMovieMode) JumpTo(0, timeline.Length - 1);
        else JumpTo(Math.Clamp(FirstMegaFrame, 0, timeline.MegaFrames.Count - 1));
    }

    /// <summary>Where the story begins in this visit.</summary>
    protected virtual int FirstMegaFrame => 0;

    IEnumerator<Wait> CountDown()
    {
        const float step = 0.125f;
        var countdown = CountdownControl.CreateObj("Countdown", Object, CountdownSeconds);
        countdown.Object.LocalPosition = new(0, 0, -400);
        for (float passed = 0; passed < CountdownSeconds; passed += step)
        {
            yield return Wait.Seconds(step);
            countdown.CoundownUpdate(step);
        }
        countdown.Object.Destroy();
    }

    /// <summary>Plays on from the start of a mega-frame, after a cross-fade.</summary>
    public void RestartCamera(int megaFrameIdx)
    {
        if (!isRunning) return;
        EndClickPause();
        camera.CrossFade(JumpFadeSeconds);
        cast.ShowCrystals(false);
        CancelEnd();
        JumpTo(megaFrameIdx);
    }

    void JumpTo(int megaFrameIdx)
    {
        var mega = timeline.MegaFrames[megaFrameIdx];
        JumpTo(mega.First, megaFrameIdx > 0 ? mega.VoiceStart : mega.Start);
    }

    void JumpTo(int frame, float time)
    {
        (firstFrame, heldAfter, reminder) = (frame, -1, null);
        if (pauseCrystal) pauseCrystal.Object.Destroy();
        clock.Start(time);
        cast.SetPause(false);
        cast.Start(time);
        subtitles?.Reset();
        EnterFrame(frame);
        camera.Show(timeline, frame, time, mayGlide: false);
        OnJump();
        DoPause(false);
    }

    /// <summary>The figures have begun anew.</summary>
    protected virtual void OnJump() { }

    void EnterFrame(int index)
    {
        curFrameIdx = index;
        if (Settings.isAutoTest && AutoTest.IsInstance) AutoTest.Instance.timeSinceTaskStarted = Main.AppTimeActive();
        var frame = timeline.Frames[index];
        float way = index == firstFrame ? 0 : timeline.StartOf(index) - clock.time;
        if (subtitles == null) header?.Show(frame.phraseText, way, frame.phraseText == "" ? null : frame.fitMode);
    }

    protected override void OnFrame()
    {
        if (isRunning) Play();
        if (InitBaseTaskUpdate()) UpdateInput();
    }

    void Play()
    {
        if (_PauseMoving)
        {
            HoldVoice();
            if (!_pause && task.isAnimatedStory) reminder?.Update();
            return;
        }
        if (endPlay) return;
        NeverSleep.SetNeverSleep();
        clock.Tick();
        PassFrameEnds();
        camera.Show(timeline, curFrameIdx, clock.time, mayGlide: curFrameIdx != firstFrame);
        if (!isInternalPause) cast.Play(clock.time, isExact: IsCutNear);
        // At a stop before a cut the clock has already reached the next mega-frame.
        var spoken = timeline.MegaFrames[isInternalPause ? CurMegaFrameIdx : timeline.MegaFrameAt(clock.time)];
        if (subtitles?.At(clock.time, spoken.Phrase) is { Length: > 0 } words) header?.Show(words, WordFadeSeconds);
        furthest = Math.Max(furthest, clock.time);
        strip?.SetProgress(Progress);
    }

    /// <summary>A figure that is ahead of the clock would already show the next scene in the picture that fades away.</summary>
    bool IsCutNear => curFrameIdx + 1 < timeline.Frames.Length && timeline.IsCut(curFrameIdx + 1)
        && timeline.Frames[curFrameIdx].end_timestamp - clock.time < SecondsBeforeCut;

    void PassFrameEnds()
    {
        while (!isInternalPause && !endPlay && clock.time >= timeline.Frames[curFrameIdx].end_timestamp)
        {
            if (heldAfter != curFrameIdx && PausesAfter(curFrameIdx)) HoldAtFrameEnd();
            else if (curFrameIdx == timeline.Frames.Length - 1) EndStory();
            else
            {
                if (timeline.IsCut(curFrameIdx + 1)) camera.CrossFade(StoryTimeline.CutSeconds);
                EnterFrame(curFrameIdx + 1);
            }
        }
    }

    bool PausesAfter(int frame) => task.pauseAtFrameEnds || timeline.PausesAfter(frame);

    void HoldAtFrameEnd()
    {
        heldAfter = curFrameIdx;
        int stop = Enumerable.Range(0, curFrameIdx + 1).Count(PausesAfter);
        if (!WaitsAtStop(stop)) return;
        camera.Show(camera.ViewOf(curFrameIdx, isStart: false));
        clock.BringVoiceAlong();
        DoPause(true);
        if (task.isAnimatedStory) OfferCrystals(stop);
    }

    /// <param name="stop">The story's stops count from 1.</param>
    protected virtual bool WaitsAtStop(int stop) => true;

    /// <summary>The story holds itself, or goes on.</summary>
    protected void DoPause(bool value)
    {
        isInternalPause = value;
        reminder?.End();
        reminder = null;
        ApplyPause();
    }

    public override void SetPause(bool value)
    {
        if (!value && NaviPanel.IsOpen) return;
        base.SetPause(value);
        voiceOverAudio.PauseAllAudioSrsOncePlay(value);
        foreach (var crystal in cast.Crystals) crystal.SetPause(value);
        if (pauseCrystal) pauseCrystal.SetPause(value);
        ApplyPause();
    }

    void ApplyPause()
    {
        if (!isRunning) return;
        cast.SetPause(_PauseMoving);
        // A map rests until it is solved; the arrow doesn't wait for that.
        frwButtonTScript?.timPaused = task.isAnimatedStory ? _PauseMoving : _pause;
        if (_PauseMoving) HoldVoice();
        else if (!endPlay) VoiceOverDummy.ReleaseVoice();
    }

    /// <summary>At a stop the voice first ends what belongs to this mega-frame.</summary>
    void HoldVoice()
    {
        var mega = timeline.MegaFrames[CurMegaFrameIdx];
        float end = mega.Last == curFrameIdx && mega.VoiceEnd > mega.End ? mega.VoiceEnd : 0;
        VoiceOverDummy.HoldVoice(_pause ? 0 : Math.Max(end, reminder?.VoiceEnd ?? 0));
    }

    public override bool NextSlide()
    {
        if (!isRunning || !HasPauses || endPlay && currStatus == Status.Done) return false;
        if (!IsInLastPart)
        {
            RestartCamera(CurMegaFrameIdx + 1);
            return true;
        }
        if (!isClickAnimAndFramePaused || endPlay) return false;
        lastFrameClickable = true;
        EndClickPause();
        if (!isInternalPause) JumpTo(timeline.Frames.Length - 1, timeline.Frames[^1].end_timestamp - 0.1f);
        else if (currStatus == Status.Done) return false;
        else DoPause(false);
        return true;
    }

    public override bool PrevSlide()
    {
        if (!isRunning || !HasPauses || CurMegaFrameIdx < 1) return false;
        RestartCamera(CurMegaFrameIdx - 1);
        return true;
    }
}
