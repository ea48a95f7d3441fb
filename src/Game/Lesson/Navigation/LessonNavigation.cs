using Quendrix.Models.Tasks;
using Quendrix.TaskScripts;

namespace Quendrix;

/// <summary>
/// Moves the running lesson between its screens. An index below 0 is the info screen, one from the task count on is the
/// result screen.
/// </summary>
public sealed partial class LessonNavigation : QuendrixController
{
    /// <summary>Stands for the result screen where one index is needed.</summary>
    public const int resultScreenTaskIdx = 100000;

    static LessonNavigation? instance;

    public Lesson _lesson = null!;
    public TaskScript? currentTaskScrpt;

    /// <summary>A done check ran, or a move was dropped. The next task then stops the voices that still play.</summary>
    public bool isCheckDone;

    /// <summary>The whole lesson is being played again.</summary>
    public bool isReplay;

    public static LessonNavigation Instance => instance ? instance : instance = new SceneObject("LessonNavigation").Add<LessonNavigation>();

    static LessonScene Player => _LessonScene!;

    public static void DestroyInstance()
    {
        if (instance) instance.Object.Destroy();
        instance = null;
    }

    /// <summary>Every move starts here. One that is asked for during another is dropped.</summary>
    /// <param name="isSaveResult">Keeps the result of the running task, and shows its reward on the way.</param>
    /// <param name="isThmbnailEffect">The open thumbnail panel slides to the task first.</param>
    /// <param name="isShowDonePanelOnDone">The next task shows its done panel when it is done already.</param>
    public void GoToTask(int inxTask, bool isSaveResult, bool isThmbnailEffect, TransitionMode transMode, bool isShowDonePanelOnDone)
    {
        if (!this || GetTasksListForThumnails().Length == 0 && !_lesson.isSystem && !Player.ShowingTask()) return;
        if (IsSwitching)
        {
            isCheckDone = true;
            return;
        }
        if (isSaveResult && !_lesson.isSystem && inxTask == _lesson.currentTaskIdx && (Player.ShowingTask() || NaviPanel.IsOpen))
        {
            StayOnScreen();
            return;
        }
        SwitchToTask(inxTask, isSaveResult, isThmbnailEffect, transMode, isShowDonePanelOnDone);
    }

    void SwitchToTask(int inxTask, bool isSaveResult, bool isThmbnailEffect, TransitionMode transMode, bool isShowDonePanelOnDone)
    {
        Player.lastAllAdditionalScore = 0;
        Player.StopTaskStarting();
        _NavigationBar?.DisableAllButtons();
        _NavigationBar?.DisableFwdButtonTimer();
        goToTaskCoId = StartSequence(GoToTaskCo(inxTask, isSaveResult, isThmbnailEffect, transMode, isShowDonePanelOnDone));
    }

    void StayOnScreen()
    {
        BackController.isBackPrevent = false;
        if (NaviPanel.IsOpen) NaviPanel.Instance.GoToSelectedTask(_lesson.currentTaskIdx);
        else _NavigationBar?.SetModeOnHideDonePanel();
    }

    /// <param name="isForce">Leaves at once, without the reward.</param>
    public void GoForward(bool isForce)
    {
        if (!this) return;
        var screen = Player.GetCurrentTaskScript();
        if (screen?.currentTask is { isBouns: true } && AppConfig.goHomeAfterBonusTask)
        {
            GoHome();
            return;
        }
        if (screen?.currentTask is { IsNeedToResolve: true } task && LessonResult.GetTaskResult(task)?.IsDone() != true) _lesson.tasksInRow = 0;
        if (NaviPanel.IsOpen)
        {
            Player.thumbnailsWidget?.GoToNextItem();
            return;
        }
        if (isLoadingProcess) return;

        int next = TaskAfter(_lesson.currentTaskIdx);
        if (Player.ShowingTask())
        {
            if (screen && !screen.NextSlide()) LeaveForward(screen, next, isForce ? TransitionMode.ForceOverlay : TransitionMode.Norm);
        }
        else if (Player.ShowingLessonInfo()) GoToTask(next, true, true, TransitionMode.Norm, true);
        else GoHome();
    }

    /// <summary>An answer or a group may lead to another task than the next.</summary>
    void LeaveForward(TaskScript screen, int next, TransitionMode mode)
    {
        int usual = next;
        if (screen.currentTask is { } task)
        {
            bool isDone = screen.currStatus == TaskResult.Status.Done;
            if (AppConfig.forceFinalizingTask && !isDone) mode = TransitionMode.ForceOverlay;
            if (screen.answerGotoTaskId >= 0 && !isDone) (next, mode) = (IndexOr(screen.answerGotoTaskId, next), TransitionMode.ForceOverlay);
            else if (LessonScene.IsGroupMember(task)) (next, mode) = AfterGroupMember(task, screen, next);
        }
        if (next == usual && !IsMovieMode)
            next = Player.HasFinishedLesson ? GetClosingTask(next) : Player.HasSolvedTask ? GetOpenTask(next) : next;
        GoToTask(next, true, false, mode, true);
    }

    (int, TransitionMode) AfterGroupMember(Task task, TaskScript screen, int next)
    {
        if (task.gotoTaskId != -1) return (IndexOr(task.gotoTaskId, next), TransitionMode.None);
        Player.SaveTaskGroupResult(task, screen);
        return (next, TransitionMode.GroupScore);
    }

    int IndexOr(int taskId, int fallback) => _lesson.GetTaskIdxByTaskId(taskId) is >= 0 and var index ? index : fallback;

    public void GoBack()
    {
        if (!this) return;
        if (NaviPanel.IsOpen) Player.thumbnailsWidget?.GoToPrevItem();
        else if (!isLoadingProcess && !Player.ShowingLessonInfo() && Player.GetCurrentTaskScript()?.PrevSlide() != true)
            GoToTask(TaskBefore(_lesson.currentTaskIdx), true, false, TransitionMode.ForceOverlay, true);
    }

    /// <summary>An extra task is opened from the result screen and leads back there, wherever it stands in the lesson.</summary>
    int TaskAfter(int taskIdx) => IsExtra(taskIdx) ? Tasks.Length : GetNextRelevantTask(taskIdx + 1, IsMovieMode);

    bool IsExtra(int taskIdx) => Tasks.ElementAtOrDefault(taskIdx) is { isOptional: true };

    /// <summary>
    /// An extra task can be played before the others. Back from it, or from the result after it, then leads to the first screen,
    /// not into a locked task.
    /// </summary>
    int TaskBefore(int taskIdx)
    {
        bool isAfterAll = IsExtra(taskIdx) && LessonResult.currentLessonResult is { isDone: true };
        int previous = GetPrevRelevantTask((isAfterAll ? Tasks.Length : taskIdx) - 1, false);
        if (Tasks.ElementAtOrDefault(taskIdx) is { isOptional: false } || TaskStatuses.MayOpenLocked) return previous;
        int[] counted = GetTasksListForThumnails();
        bool isLocked = counted.Zip(TaskStatuses.Of(_lesson, counted)).Contains((previous, DoneStatus.Locked));
        return isLocked ? -1 : previous;
    }

    public void GoToResults() => GoToTask(resultScreenTaskIdx, true, false, TransitionMode.ForceOverlay, false);
}
