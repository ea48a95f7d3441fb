using Quendrix.Handlers;
using Quendrix.Models.Tasks;
using Quendrix.TaskBehaviours;
using static Quendrix.Models.Results.TaskResult;

namespace Quendrix.TaskScripts;

/// <summary>
/// The base of every task screen, and of the lesson's info and result screens. A screen calls
/// <see cref="InitCurrentTask"/> on its first frame, builds its objects in <see cref="LoadTaskAreas"/> and calls
/// <see cref="SetTask"/>; the lesson then runs it. Each frame begins with <see cref="InitBaseTaskUpdate"/>, answers go to
/// <see cref="NotifyOnNewAnswerGiven"/>, and <see cref="SaveResult"/> stores them.
/// </summary>
public partial class TaskScript : QuendrixController
{
    public enum ScreenType { task, LessonInfo, ResultInfo }

    public ScreenType screenType;
    public Task? currentTask;

    /// <summary>The result as it was stored when the screen opened; null for a task that was never played.</summary>
    public TaskResult? result;

    public Status currStatus;

    /// <summary>The status that the screen opened with. A task that was done already takes no input.</summary>
    public Status currStatusFromResult;

    public bool isTaskSet, isRewardWasShown;
    public string sTitle = "";

    /// <summary>The screen is built and runs. One that doesn't call <see cref="SetTask"/> sets this itself.</summary>
    protected bool _loaded;
    protected bool isVisibleNavigationBar = true;

    TaskBehaviour? currentTaskBehaviour;

    public Task? CurrentTask { get => currentTask; set => currentTask = value; }
    public Status CurrStatus { get => currStatus; set => currStatus = value; }
    public bool IsLoaded => _loaded;
    public int GetTaskPoints() => currentTask?.points ?? 0;

    /// <summary>The lesson that is open. A task that was borrowed from another lesson names that one as its own.</summary>
    static Lesson? OpenLesson => _LessonScene ? _LessonScene.lesson : null;
    protected static LessonNavigation? Navigation => _LessonNavigation ? _LessonNavigation : null;
    bool IsSystemLesson => (currentTask?.lesson ?? OpenLesson) is { isSystem: true };

    /// <summary>What moves up here is tapped in quick succession. Screens that only look like tasks are none.</summary>
    public virtual bool IsGame => !IsSystemLesson;

    /// <summary>Screens override <see cref="InitOnAwake"/> instead.</summary>
    protected sealed override void OnCreate()
    {
        watchdog = StartSequence(CheckForTaskSet());
        if (!_LessonScene) return;
        OpenLesson?.CurrentTaskScript = this;
        InitOnAwake();
        JoinAutoTest();
    }

    /// <summary>Called while the screen's object is made, before it has a task.</summary>
    protected virtual void InitOnAwake() => screenType = ScreenType.task;

    /// <summary>
    /// Finds the task and its stored result. Null when there is none, or more of it than a screen can show: the screen has quit
    /// and must build nothing.
    /// </summary>
    protected Task? InitCurrentTask()
    {
        const string noTask = "No current task found.";
        if (Object.Parent?.Get<CurrentTask>()?.task is not { } task)
        {
            Dbg.LogWarning(noTask);
            Quit(noTask);
            return null;
        }

        currentTask = task;
        task.initBeginTime = (float)Clock.RealTime;
        currentTaskBehaviour = Object.Parent.Get<TaskBehaviour>();
        result = LessonResult.GetTaskResult(task);
        if (_LessonScene) _LessonScene.infoStr = $" L:{task.lesson.number} T:{task.taskId}";
        task.SetVisibilityAnswerItems();
        InitTaskHints(task);
        SetScorePanels(isForceHide: false);
        answerAreaHeight = 1.3f * padding;
        if (task.viewStr == "quiz") ShowTimer();
        if (LetterCheck.ProblemOf(task) is not { } problem) return task;
        Quit(problem);
        return null;
    }

    /// <summary>Tells the lesson that the screen is built.</summary>
    protected void SetTask()
    {
        InputS.SubscribeOnInterruptEvent(OnSimulationInterrupt);
        if (currentTask is not { } task)
        {
            Dbg.LogWarning("####!=> CurrentTask == null");
            return;
        }

        SilenceLastDoneCheck();
        if (isVisibleNavigationBar && !IsSystemLesson && !(IsMovieMode && task.isAnimatedStory)) _NavigationBar?.ShowPanel(0);
        RestoreStatus(task);
        minAnswerCount = task.minAnswerCount;
        if (NaviPanel.IsInstance) NaviPanel.Instance.SubscribeOnHiddenPanelEvent(OnNaviPanelHidden);
        CreateAnswerItem();
        RenewBibleHintPanel(task);
        SetBgMusic();
        PrepareSpeakAnim(task);

        if (!HasDemonstration) task.hintsProp.RemoveAll(hint => hint.name == HintsPanel.HintButtonName.HelpHand);
        isTaskSet = true;
        JoinAutoTest();
        task.timeOnInit = (float)Clock.RealTime - task.initBeginTime;
        SendTaskStart(task);
        StopLoadingProcess(isPause: false);
    }

    /// <summary>Ends the lesson's wait for this screen.</summary>
    public void StopLoadingProcess(bool isPause)
    {
        StopLoadingProcess();
        SetPause(isPause);
    }

    void RestoreStatus(Task task)
    {
        task.isScoreAdded = false;
        if (result is null) return;
        currStatus = currStatusFromResult = result.status;
        taskAdditionalScore = result.a_score;
        if (result.status == Status.Done) isRewardWasShown = task.isScoreAdded = true;
    }

    void JoinAutoTest()
    {
        if (screenType == ScreenType.task && !IsSystemLesson && Settings.isAutoTest && AutoTest.IsInstance)
            AutoTest.Instance.InitAutoTestInTask(this);
    }

    void SendTaskStart(Task task)
    {
        var properties = new Dictionary<string, object>
        {
            ["taskID"] = $"{task.taskId}",
            ["taskType"] = task.type,
            ["lessonID"] = $"{task.lesson.number}",
            ["language"] = task.lesson.language,
            ["taskStatus"] = $"{currStatus}",
            ["timeOnInit"] = Main.Fixed(task.timeOnInit, 1),
            ["teamTag"] = task.lesson.CurrentTag,
        };
        task.lesson.AddPartnerTo(properties);
        if (task.lesson.TaskReplaysGetCount(task.taskId) is > 0 and var replays) properties["replays"] = replays;
        Main.SendEvent("taskStart", properties);
    }
}
