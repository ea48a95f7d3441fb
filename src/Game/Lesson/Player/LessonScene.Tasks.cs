using Quendrix.Handlers;
using Quendrix.Models.Tasks;
using Quendrix.TaskBehaviours;

namespace Quendrix;

public sealed partial class LessonScene
{
    /// <summary>The index of the screen that was left last.</summary>
    public int taskIdxPrev = -1;

    /// <summary>The running task was entered from the result screen.</summary>
    public bool isPrevResultScene;

    readonly Stack<int> tasksStack = new();
    bool followsPop;

    Sequence? loadingTask;
    DownloadScript? voiceOverDownload;
    TaskBehaviour? behaviour;

    /// <summary>False while a task is being left without its result.</summary>
    public bool isSaveResult { get; private set; } = true;

    /// <summary>The task that is shown; null on the info and result screens.</summary>
    public Task? RunningTask => taskObj.Active ? taskObj.Get<CurrentTask>()!.task : null;

    public bool IsStartingTask => loadingTask is { IsRunning: true };

    /// <summary>The id of the task that was visited before; -1 when there is none.</summary>
    public int TasksStackPop()
    {
        followsPop = tasksStack.TryPop(out int taskId);
        return followsPop ? taskId : -1;
    }

    /// <summary>Notes a move from one task to another for <see cref="TasksStackPop"/>.</summary>
    public void TasksStackPush(Task left)
    {
        if (!followsPop) tasksStack.Push(left.taskId);
        followsPop = false;
    }

    /// <summary>The running task must have been left. <see cref="IsStartingTask"/> tells when the new one runs.</summary>
    public void StartTask(int taskIdx, TransitionMode mode, bool isShowDonePanelOnDone)
    {
        StopTaskStarting();
        loadingTask = StartSequence(DoLoadingTask(taskIdx, mode, isShowDonePanelOnDone));
    }

    public void StopTaskStarting()
    {
        loadingTask?.Stop();
        if (voiceOverDownload) voiceOverDownload.StopDownloadingAudio();
    }

    IEnumerator<Wait> DoLoadingTask(int taskIdx, TransitionMode mode, bool isShowDonePanelOnDone)
    {
        ActivateLoadingProcess();
        BackController.isBackPrevent = true;
        if (mode != TransitionMode.Empty) TransitionScreen.Instance.Show(isDonePos: false);
        var task = MakeCurrent(taskIdx);
        yield return Wait.For(LoadVoiceOver(task.voiceoverAudioPath));

        behaviour = TaskBehaviour.AddTo(taskObj);
        behaviour.InitTb();
        _NavigationBar?.ResetButtonsMode();
        yield return Wait.Until(() => !isLoadingProcess, LongestLoading);
        BackController.isBackPrevent = false;
        if (isLoadingProcess || GetCurrentTaskScript() is not { } screen)
        {
            _LessonNavigation!.GoHome();
            yield break;
        }
        _LessonNavigation!.currentTaskScrpt = screen;
        screen.isShowDonePanelOnDone = isShowDonePanelOnDone;
        Uncover();
        screen.RunTaskSafe(true);
    }

    Task MakeCurrent(int taskIdx)
    {
        isPrevResultScene = BackController.isLastResultScene;
        CloseLessonScreen();
        var task = lesson!.tasks![taskIdx];
        lesson.currentTaskIdx = taskIdx;
        RenewClock(lesson);
        Task.CurrentTask = taskObj.Get<CurrentTask>()!.task = task;
        taskObj.Active = true;
        BackController.Push(SceneType.Lesson, lesson.number, task.taskId);
        if (lesson.TaskReplaysGetCount(task.taskId) > 0) task.additionalPoints = 0;
        BeginVisit(task);
        return task;
    }

    /// <summary>Replaces the source of the voice-over channel. Without a path, or when loading fails, the channel stays empty.</summary>
    public IEnumerator<Wait> LoadVoiceOver(string path)
    {
        if (voiceOverDownload) voiceOverDownload.StopDownloadingAudio();
        voiceOverAudio.audioSource?.Destroy();
        voiceOverAudio.audioSource = null;
        if (path == "") yield break;
        bool isAnswered = false;
        voiceOverDownload = Storage.GetAudioSource(path, source =>
        {
            isAnswered = true;
            if (source is not null) source.outputGroup = soundControl?.voiceGroup;
            voiceOverAudio.audioSource = source;
        });
        if (!isAnswered) yield return Wait.Until(() => isAnswered, LongestLoading);
    }

    /// <summary>Ends the visit of the running task within this frame. Does nothing without one.</summary>
    /// <param name="withResult">False drops the answers, as for a replay.</param>
    public void LeaveTask(bool withResult = true)
    {
        if (RunningTask is not { } task) return;
        NaviPanel.CloseAtOnce();
        isSaveResult = withResult;
        var screen = GetCurrentTaskScript();
        screen?.BeforeLeavingTask();
        if (_LessonNavigation) _LessonNavigation.StopRewardAndDonePanelCo();

        if (withResult) SaveRunningTask();
        else if (screen is { TaskAdditionalScoreForGlobal: not 0 })
        {
            Scores.currLangScores.CurrentLangTotalAdditionalScore += screen.TaskAdditionalScoreForGlobal;
            screen.TaskAdditionalScoreForGlobal = 0;
        }
        lesson!.StopCurrentTask();
        screen?.BeforeDestroyTaskObj();
        CleanupTask();
        isSaveResult = true;

        taskIdxPrev = lesson.currentTaskIdx;
        if (!Settings.isAutoTest) return;
        AutoTest.tasksList.Add(task.taskId);
        AutoTest.lessonsList.Add(lesson.number);
    }

    void CleanupTask()
    {
        if (behaviour)
        {
            behaviour.CleanUp(isTaskReplaying: !isSaveResult);
            behaviour.Destroy();
        }
        foreach (var leftOver in taskObj.Children.ToArray()) leftOver.Destroy();
        DonePanel.DestroyInstance();
        HintsPanel.DestroyInstance();
        if (NaviPanel.IsInstance) NaviPanel.Instance.SubscribeOnHiddenPanelEvent(null);
        Task.CurrentTask = null;
        taskObj.Active = false;
        ForgetScreen();
    }

    /// <summary>The part of the clean-up that tasks share with the info and result screens.</summary>
    void ForgetScreen()
    {
        BibleHintPanel.DestroyInstance();
        MessageBox.DestroyAll();
        lesson!.CurrentTaskScript = null;
        if (!_LessonNavigation) return;
        _LessonNavigation.currentTaskScrpt = null;
        _LessonNavigation.StopHelperToFwd();
    }
}
