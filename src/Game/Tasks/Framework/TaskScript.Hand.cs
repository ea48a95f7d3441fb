using Quendrix.Models.Tasks;
using static Quendrix.Models.Results.TaskResult;

namespace Quendrix.TaskScripts;

/// <summary>The hand shows how a task is played: at its start, as a hint, and again and again in the automatic test.</summary>
public partial class TaskScript
{
    const int AnswerWaitFrames = 200;

    /// <summary>The child asked for the hand as a hint.</summary>
    public bool isHandHint;
    public bool isAutoTestingByHelper;

    /// <summary>The demonstration is wanted, and it has begun.</summary>
    protected bool bActivateHelper, isHelperAnimated;

    /// <summary>Screens clear it while the child holds something, or can't play yet.</summary>
    protected bool isCanAnimHelper = true;

    /// <summary>Where the hand comes from.</summary>
    protected Vec3 hangHelperFinishPosition;

    /// <summary>The screen ends without a done panel, so the automatic test goes forward by itself.</summary>
    protected bool forceHideDonePanelForOldNav;

    /// <summary>In developer mode, touches are written to the log.</summary>
    protected bool isTouchScreenLogs;

    bool hasAutoTestAnswered;
    Action? onHintGiven;
    Sequence? nextDemonstration;

    protected Vec3 HandStart => hangHelperFinishPosition.WithZ(handPosZ);

    /// <summary>False for a screen that the hand has no way to finish: tests/autotest.sh passes it with Forward.</summary>
    public virtual bool HasDemonstration => true;

    /// <summary>What the hand of a hint does counts at once. Other screens may keep it, too, and count it with the child's next answer.</summary>
    protected virtual bool KeepsHandSteps => false;

    public void SetHandHelperDefPos(Vec3 pos) => hangHelperFinishPosition = pos;

    /// <summary>Asks for the demonstration; it begins in the next frame that allows it.</summary>
    public virtual void ShowHelper(bool isHint)
    {
        if (IsDisableHandHelper) return;
        if (HandHelper.isSceneObject) HandHelper.Instance.Init(HandStart, Rotation.None);
        ResetTimers();
        (bActivateHelper, isHelperAnimated, isHandHint, hasAutoTestAnswered) = (true, false, isHint, false);
        onHintGiven = null;
        StopShowHintWithDelay();
    }

    /// <summary>Asks for the hand as a hint.</summary>
    /// <param name="onGiven">Called when the hand gets to what it shows. Who leaves before has got no hint.</param>
    public void ShowHandHint(Vec3 from, Action onGiven)
    {
        SetHandHelperDefPos(from);
        ShowHelper(isHint: true);
        onHintGiven = onGiven;
    }

    /// <summary>An override calls this first, and when it answers true lets the hand play one step of the solution.</summary>
    public virtual bool AnimHelper()
    {
        if (currStatus == Status.Done || isCorrectAllAnswers || DevPanel.IsShown)
        {
            HandHelper.AnimHelperStop();
            return false;
        }
        if (HandHelper.isSceneObject) HandHelper.Instance.isHintHelper = false;
        HandHelper.IsTaskHelper = true;
        return true;
    }

    /// <summary>The child touched the screen during the demonstration: put back what the hand was holding.</summary>
    protected virtual void OnInterruptHelper() { }

    protected void OnEndAnimOfStart()
    {
        if (currentTask is null || IsSystemLesson) return;
        if (Settings.isAutoTest) StartAutoTestByHelper();
        else if (IsHandDueOnStart(isCounted: true)) ShowHelper(isHint: false);
    }

    /// <param name="isCounted">Each view shows its hand only a few times, and this is one of them.</param>
    bool IsHandDueOnStart(bool isCounted) => currentTask is { isShowHandHelper: true } task && currStatus == Status.Opened
        && Task.isShowHandOrHintByTaskView(task.TaskTypeView, forHint: false, isCounted)
        && (task.autoHandHintOffForLevel == -1 || Settings.LevelOfDifficulty + 1 < task.autoHandHintOffForLevel);

    protected void UpdateHelper()
    {
        if (hintSequence is { IsRunning: true } && InputS.GetMouseButton(0))
        {
            bActivateHelper = false;
            StopShowHintWithDelay();
        }
        UpdateNudges();
        // While the lesson still switches to this task, it would refuse to let the hand point at Forward. A bought hint waits until it can
        // be seen, and until a finger that would end it is lifted.
        if (bActivateHelper && !isHelperAnimated && isCanAnimHelper && Navigation is not { IsSwitching: true }
            && (onHintGiven is null || !InputS.IsTouched && !NaviPanel.IsOpen && !DialogM.isShown()))
        {
            HandHelper.Instance.Show(HandStart, Rotation.None);
            HandHelper.Instance.isHintHelper = false;
            if (onHintGiven is not null) HandHelper.Instance.Owe(onHintGiven);
            AnimHelper();
            isHelperAnimated = true;
        }
        if (isTouchScreenLogs && Settings.isDeveloperMode) LogTouches();
    }

    static void LogTouches()
    {
        foreach (var (i, touch) in InputS.Touches.Index())
            if (touch.Phase is not (TouchPhase.Moved or TouchPhase.Stationary))
                Dbg.Log($"tId={i} pos={(Vec2)mainCamera.ToWorld(touch.Position)} ph:{touch.Phase} scr:{Math.Round(ScreenWidth)}*{ScreenHeight}");
    }

    void OnSimulationInterrupt()
    {
        if (HandHelper.IsTaskHelper)
        {
            // Before it counts as stopped: a step that it leaves half done is no answer either.
            OnInterruptHelper();
            HandHelper.AnimHelperStop();
            // The simulation also ends when the screen stops the hand itself.
            AutoTest.isInterupt |= InputS.IsTouched;
        }
        else if (HandHelper.isAnimation && hintTimers.IsAtFirstInterval) ResetTimers();
    }

    public void StartAutoTestByHelper()
    {
        if (AutoTest.IsInstance) AutoTest.Instance.isCheckOnNotDone = true;
        isAutoTestingByHelper = HandHelper.isInAutoTest = HandHelper.speedUpInTest = true;
        HandHelper.SubscribeOnAnimFinishEvent(OnHandHelperAnimFinish);
        ShowHelper(isHint: false);
    }

    public void EndAutoTestByHelper()
    {
        isAutoTestingByHelper = HandHelper.speedUpInTest = false;
        StopHintHelper();
        HandHelper.UnsubscribeOnAnimFinishEvent();
    }

    void OnHandHelperAnimFinish()
    {
        nextDemonstration?.Stop();
        if (HandHelper.isInAutoTest) nextDemonstration = StartSequence(Steps());

        IEnumerator<Wait> Steps()
        {
            yield return Wait.UntilFrames(() => hasAutoTestAnswered, AnswerWaitFrames);
            ShowHelper(isHint: false);
        }
    }

    void TellAutoTestOfAnswer(bool isSolved)
    {
        if (!isAutoTestingByHelper) return;
        if (!HandHelper.isInAutoTest) isAutoTestingByHelper = HandHelper.speedUpInTest = false;
        else if (isSolved) StartSequence(OnAutoTestFinish());
        else hasAutoTestAnswered = true;
    }

    protected IEnumerator<Wait> OnAutoTestFinish()
    {
        yield return Wait.Seconds(0.1);
        HandHelper.AnimHelperStop();
        nextDemonstration?.Stop();
        if (Settings.SendAllTaskScreens && AutoTest.IsInstance) AutoTest.Instance.DoTaskScreenshot("end", currentTask);
        EndAutoTestByHelper();
        if (currentTask is { isShowCheckMarkButton: true }) Navigation?.AnimHelperToFwd(0.5f, isGoHome: false);
        yield return Wait.Seconds(2);
        if (forceHideDonePanelForOldNav) Navigation?.GoForward(false);
    }
}
