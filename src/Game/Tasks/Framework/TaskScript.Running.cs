using Quendrix.Models.Tasks;
using static Quendrix.Models.Results.TaskResult;

namespace Quendrix.TaskScripts;

/// <summary>How a screen that is built starts, works each frame, pauses and ends.</summary>
public partial class TaskScript
{
    protected const float RunWaitSeconds = 10;

    /// <summary>A task that is done already opens with its done panel.</summary>
    public bool isShowDonePanelOnDone = true;

    protected bool _pause;

    /// <summary>The frames go on in a task that is done.</summary>
    protected bool updateForceIfDone;

    /// <summary>The pointer on the screen, and in the world.</summary>
    protected Vec3 posMouse, posDrag;

    /// <summary>The object with the front-most 3D collider at <see cref="posMouse"/>.</summary>
    protected SceneObject? Touched => InputS.ObjectAt(posMouse);

    int runCount;
    Sequence? runWait;

    public bool IsPaused => _pause;
    public bool isLeavingTask { get; private set; }

    /// <summary>Runs the task as soon as it is set and the voices of the task before have ended.</summary>
    public void RunTaskSafe(bool isNavigationEnable)
    {
        if (this && !isLeavingTask && runWait is not { IsRunning: true }) runWait = StartSequence(Steps());

        IEnumerator<Wait> Steps()
        {
            yield return Wait.For(WaitBesidesLoading(RunWaitSeconds, () => isTaskSet && !isEncouragePlaying && !isAnswerPlaying));
            if (isTaskSet) RunTask(isNavigationEnable);
            else StopLoadingProcess(isPause: false);
        }
    }

    /// <summary>An override calls this one, or begins with <see cref="isTaskRun"/>.</summary>
    public virtual void RunTask(bool isNavigationEnable)
    {
        if (currentTask is { } task && (isTaskRun() || !Begin(task, isVisibleNavigationBar && isNavigationEnable))) return;

        bool isFresh = result?.status != Status.Done || currentTask?.type == "slideshow";
        if (isFresh && !forceNotToPlayVoiceover) StartSequence(PlayTaskVoiceoverIe());
        else if (autoShowBiblePanel && forceNotToPlayVoiceover) ShowBiblePanel(extend: true);
        RunAnimOnStart();
        BackController.isBackPrevent = false;
    }

    /// <summary>False the first time; a screen runs only once.</summary>
    protected bool isTaskRun()
    {
        if (runCount++ == 0) return false;
        Dbg.LogWarning($"================== RunTask() {currentTask?.type}   Count = {runCount - 1}  TaskIndex = {OpenLesson?.currentTaskIdx}");
        return true;
    }

    /// <summary>False when the task has changed since its result was stored: the child is asked first.</summary>
    bool Begin(Task task, bool hasNavigation)
    {
        if (hasNavigation) _NavigationBar?.SetVisible(true);
        if (result is not null) currStatus = result.status;
        if (isTaskSet)
        {
            _loaded = true;
            StopCheckForTaskSetCo();
        }
        if (AskIfTaskHasChanged(task)) return false;

        SetBarOnStart(hasNavigation);
        forceHintHide |= AppConfig.forceNotShowHintOnStart;
        if ((result?.status ?? Status.Opened) == Status.Opened) ShowHintOnStartIfDue();
        if (!isTaskSet) StopLoadingProcess(isPause: false);
        WatchHintsPanel();
        SaveLastTaskId();
        return true;
    }

    void SetBarOnStart(bool hasNavigation)
    {
        if (result?.status != Status.Done)
        {
            if (hasNavigation) _NavigationBar?.SetTaskMode();
            frwButtonTScript?.SetCircleTimer(DELAY_TILL_FWD_SHORT).OnEndTimer(SetViewed);
        }
        else if (!isShowDonePanelOnDone)
        {
            if (hasNavigation) _NavigationBar?.SetTaskMode();
        }
        else if (IsMovieMode)
        {
            frwButtonTScript?.SetCircleTimer(0, isDoBtnPingPong: true);
            Navigation?.AnimHelperToFwd(1, isGoHome: false);
        }
        else
        {
            ShowDonePanel(isShowStarAnim: false, isFail: false, isShowReward: false);
            // The panel leaves the bar alone during a move, and the move has disabled its buttons.
            if (hasNavigation) _NavigationBar?.SetDonePanelMode(true);
        }
    }

    /// <summary>A screen with an opening animation calls <see cref="OnEndAnimOfStart"/> when that has ended.</summary>
    protected virtual void RunAnimOnStart() => OnEndAnimOfStart();

    /// <summary>The game opens this task again after a restart.</summary>
    protected void SaveLastTaskId()
    {
        if (IsSystemLesson) return;
        Settings.LastTaskId = Main.lastActiveTask = currentTask?.taskId ?? 0;
        Main.lastActiveTaskType = currentTask?.type ?? "";
    }

    /// <summary>Begins a screen's frame. False: the screen does nothing in this one.</summary>
    /// <param name="isInitOnDone">Answers can still be changed after the task was solved in this visit.</param>
    /// <param name="isUpdateHelper">The hint timers and the hand work.</param>
    protected bool InitBaseTaskUpdate(bool isInitOnDone = false, bool isUpdateHelper = true)
    {
        posMouse = InputS.mousePosition;
        posDrag = mainCamera.ToWorld(posMouse);
        bool isDone = currStatus == Status.Done && !isInitOnDone || currStatusFromResult == Status.Done;
        if (!_loaded || _pause || isDone && !updateForceIfDone) return false;

        if (isUpdateHelper) UpdateHelper();
        if (currentTask is { IsNeedToResolve: true }) Lesson.timeOnSolveLesson += Clock.Delta;
        return UpdateQuizTime();
    }

    public virtual void SetPause(bool value)
    {
        // A game against the clock waits while the child reads.
        value |= IsShownHintsPanel && currentTask is { pauseOnHintsPanel: true };
        _pause = value;
        DoPauseEffects(value);
        PauseTaskVoiceover(value);
        frwButtonTScript?.timPaused = value;
    }

    /// <summary>A screen that hides the bar while nobody touches it brings it back.</summary>
    public virtual void BringBackBar() { }

    /// <summary>Forward and back turn a page of the screen instead of leaving it when these answer true.</summary>
    public virtual bool NextSlide() => false;
    public virtual bool PrevSlide() => false;

    /// <summary>A solved task plays once more, such as a story, and isn't left meanwhile.</summary>
    public virtual bool IsPlayingAgain => false;

    /// <summary>The done check found the task unsolved.</summary>
    public virtual void ShowWhatIsMissing() { }

    /// <summary>The answers were judged, and are right.</summary>
    public virtual void ShowWhatIsRight() { }

    /// <summary>The first step of leaving; the result is saved after it.</summary>
    public virtual void BeforeLeavingTask() => isLeavingTask = true;

    /// <summary>The back key leaves a screen that plays music or stories.</summary>
    public virtual void OnExitTask() { }

    /// <summary>The back key first closes what the screen has opened itself. False when there is nothing.</summary>
    public virtual bool CloseWhatIsOpen()
    {
        if (!MessageBox.IsPanelOpen) return HintsPanel.CloseIfOpen() || BibleHintPanel.CloseIfOpen();
        MessageBox.HideAllPanel();
        return true;
    }

    /// <summary>Ends all sequences of the screen, and its voices.</summary>
    public virtual void StopTask(bool isStopHelperAutoTest)
    {
        StopSequences();
        StopVoices();
        if (isStopHelperAutoTest) EndAutoTestByHelper();
    }

    /// <summary>Takes back all that the screen gave to objects which outlive it.</summary>
    public void BeforeDestroyTaskObj()
    {
        DialogM.Destroy();
        DoStopEffects();
        StopForwardNextTask();
        ReleaseVoiceover();
        if (answerItemsAreaScrt) answerItemsAreaScrt.Object.Destroy();
        StopHintButtonPulse();
        NaviPanel.OnChangeStatePanelEvent = DonePanel.OnChangeStatePanelEvent = null;
        HandHelper.UnsubscribeOnAnimFinishEvent();
        HandHelper.DestroySceneObject();
        InputS.UnsubscribeOnInterruptEvent();
    }

    /// <summary>The screen's object is gone. Its children and the pictures of <see cref="LoadPictures"/> go by themselves.</summary>
    protected virtual void OnDestroyTask() { }

    /// <summary>Screens override <see cref="OnDestroyTask"/> instead.</summary>
    protected sealed override void OnDestroy()
    {
        OnDestroyTask();
        HideTimer();
        FreePictures();
    }
}
