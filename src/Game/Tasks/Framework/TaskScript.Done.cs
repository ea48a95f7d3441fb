using Quendrix.Models.Tasks;
using static Quendrix.Models.Results.TaskResult;

namespace Quendrix.TaskScripts;

/// <summary>From the solving answer to the next task: the done check, the done panel and the step forward.</summary>
public partial class TaskScript
{
    /// <summary>Seconds for which the forward button's ring runs.</summary>
    protected const int DELAY_TILL_FWD_SHORT = 15;

    const float CheckMarkDelay = 0.1f, LoadedResultDelay = 0.5f, AutoForwardDelay = 2, ForcedForwardDelay = 7;
    const int LongestAnswerFrames = 5000;

    /// <summary>The done check waits while a screen has this set.</summary>
    public bool isAnswerAnimationPlaying;

    /// <summary>Seconds from the done panel to the next task; 0 takes the usual ones.</summary>
    protected float forwardEffectDelay;

    Sequence? doneCheck, forwardSequence;

    /// <summary>The ring on the forward button.</summary>
    public CircleTimerScript? frwButtonTScript =>
        _NavigationBar?.FwdButtonScrt is { } button && button ? button.Object.GetBelow<CircleTimerScript>(inactiveToo: true) : null;

    /// <summary>Lets the lesson judge the task after a moment, in place of a check that is waiting.</summary>
    /// <param name="isClickBtn">The child pressed the check mark.</param>
    public void CheckDoneWithDelay(bool isResultLoading, bool isClickBtn, bool isShowIfNotDone)
    {
        StopCheckDoneWithDelayCo();
        OnClickCheckMarkBtn();
        if (currentTask is { } task) doneCheck = StartSequence(CheckDone(task, isResultLoading, isClickBtn, isShowIfNotDone));
    }

    public void StopCheckDoneWithDelayCo() => doneCheck?.Stop();

    /// <summary>The lesson has not judged the last answer yet.</summary>
    public bool IsDoneCheckWaiting => doneCheck is { IsRunning: true };

    /// <summary>The task is solved, and its praise is on the way.</summary>
    public virtual bool IsPraiseComing => currStatus == Status.Done && IsDoneCheckWaiting;

    /// <summary>Called at the start of every done check. Screens set the task's diamonds here.</summary>
    protected virtual void OnClickCheckMarkBtn() { }

    /// <summary>The task was solved, now or in an earlier visit.</summary>
    protected virtual void DoEffectsOnDoneTask(bool isResultLoading)
    {
        if (!isResultLoading) PlayResultVoiceOver();
    }

    IEnumerator<Wait> CheckDone(Task task, bool isResultLoading, bool isClickBtn, bool isShowIfNotDone)
    {
        bool mayPickMore = task is TaskChooseAnswers { answType: Task.AnswType.MultyLimitCorrect } quiz
            && quiz.maxCorrectAnswers != selectedAnswCount;
        if (currStatus == Status.Done && !mayPickMore) DoEffectsOnDoneTask(isResultLoading);

        float ownDelay = task.donePanelShowDelay > 0 ? task.donePanelShowDelay : task.donePanelShowDelayDef;
        yield return Wait.Seconds(isResultLoading ? LoadedResultDelay : isClickBtn ? CheckMarkDelay : ownDelay);
        yield return Wait.For(WaitForAnswerToEnd());
        bool isJudged = isResultLoading || AppConfig.forceFinalizingTask || !task.noCongrats;
        if (isJudged && (isShowIfNotDone || currStatus == Status.Done)) Navigation?.CheckDone(isResultLoading, this);
    }

    /// <summary>The ring on the forward button stands still meanwhile: the child gets the reply first.</summary>
    IEnumerator<Wait> WaitForAnswerToEnd()
    {
        for (int i = 0; i < LongestAnswerFrames && (isAnswerVoiceoverPlaying || isAnswerAnimationPlaying); i++)
        {
            frwButtonTScript?.timPaused = true;
            yield return Wait.Frame;
        }
        frwButtonTScript?.timPaused = _pause;
    }

    /// <param name="isShowStarAnim">Makes no difference.</param>
    public void ShowDonePanel(bool isShowStarAnim, bool isFail, bool isShowReward)
    {
        if (!_LessonScene) return;
        var panel = DonePanel.Instance;
        panel.InitPanelObj(_LessonScene.Object, this, isFail: isFail);
        if (isShowReward) panel.ShowReward(isGlad: !isFail);
        panel.OnShownPanel = () => OnDonePanelShown(isFail);
        panel.OnHiddenPanel = () => AfterDonePanel(isFail);
        panel.ShowPanel(0.5f);
        HideBiblePanel(0.5f);
        frwButtonTScript?.SetCircleTimer(isFail ? DELAY_TILL_FWD_SHORT : 0, isDoBtnPingPong: !isFail);
        StopShowHintWithDelay();
    }

    protected virtual void OnDonePanelHidden() { }

    /// <summary>The hand shows the way forward, later each time. Who is asked to try again isn't led away from the task.</summary>
    static void OnDonePanelShown(bool isFail)
    {
        if (isFail && !Settings.isAutoTest) return;
        float delay = handShownOnDoneCount++ switch { 0 => 1, 1 => 4, _ => 9 };
        Navigation?.AnimHelperToFwd(IsMovieMode ? 0 : Settings.isAutoTest ? 0.5f : delay, isGoHome: false);
    }

    void AfterDonePanel(bool isFail)
    {
        if (!this) return;
        OnDonePanelHidden();
        if (TransitionScreen.IsInstance && !NaviPanel.IsOpen) TransitionScreen.Instance.Hide(0.1f);
        // Who was asked to try again waits for the ring that began with the reply, or gives a new answer.
        if (!isFail) frwButtonTScript?.SetCircleTimer(0, isDoBtnPingPong: true);
    }

    public void OnNaviPanelHidden()
    {
        if (!this || currentTask is not { } task) return;
        bool isDonePanelShown = DonePanel.IsFullyShown;
        if (currStatus == Status.Done && !isDonePanelShown && !task.notShowDonePanelIfDone)
            ShowDonePanel(isShowStarAnim: false, isFail: false, isShowReward: false);
        if (!task.hidenBiblePanelIcon || !BibleHintPanel.IsInstance) return;
        BibleHintPanel.Instance.EnableBibleIcon(false);
        HideBiblePanel(0.2f);
    }

    /// <summary>A solved task moves on by itself after a while, unless it is paused meanwhile.</summary>
    public void TryForwardNextTask()
    {
        if (currentTask is not { } task || !task.isAllCorrect && currStatus != Status.Done) return;
        if (task.AutoForwardWhenDone)
        {
            if (forwardEffectDelay == 0) forwardEffectDelay = task.autoForwardDelay > 0 ? task.autoForwardDelay : AutoForwardDelay;
        }
        else if (AppConfig.isForceAutoForwardWhenDone) forwardEffectDelay = Math.Max(forwardEffectDelay, ForcedForwardDelay);
        else return;

        bool toResults = _LessonScene is { isPrevResultScene: true, lesson: { } lesson } && LessonResult.IsDoneOrEmpty(lesson.number);
        StopForwardNextTask();
        forwardSequence = StartSequence(Forward(toResults));
    }

    public void StopForwardNextTask() => forwardSequence?.Stop();

    /// <summary>The screen's own closing effect has ended.</summary>
    public void OnTaskFinishEffect(bool value)
    {
        if (value && currentTask is { noCongrats: true }) TryForwardNextTask();
    }

    IEnumerator<Wait> Forward(bool toResults)
    {
        yield return Wait.Frame;
        yield return Wait.Until(() => _pause, atMost: forwardEffectDelay);
        if (_pause) yield break;
        if (toResults) Navigation?.GoToResults();
        else Navigation?.GoForward(false);
    }
}
