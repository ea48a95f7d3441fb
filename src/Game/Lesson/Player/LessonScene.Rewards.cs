using Quendrix.Models.Tasks;
using Quendrix.TaskScripts;

namespace Quendrix;

// A reward is booked in the frame in which it is earned. Stars and badges that fly later only show it.
public sealed partial class LessonScene
{
    /// <summary>Diamonds of the running task that are booked, and that no badge has shown yet.</summary>
    public int diamondsToShow;

    /// <summary>The running task has added stars to the total in this visit. A task that is played again pays none.</summary>
    public bool HasEarnedStars { get; private set; }

    TaskVisit? visit;
    bool isDoneSaved;

    /// <summary>Solving the running task has made the lesson done.</summary>
    public bool HasFinishedLesson => ShowingTask() && visit is { HasFinishedLesson: true };

    public bool HasSolvedTask => ShowingTask() && visit is { HasSolvedTask: true };

    void BeginVisit(Task task)
    {
        visit = new(lesson!, task);
        diamondsToShow = 0;
        HasEarnedStars = false;
        isDoneSaved = LessonResult.GetTaskResult(task)?.IsDone() == true;
    }

    public void BookDiamonds(int diamonds)
    {
        if (diamonds == 0) return;
        diamondsToShow += diamonds;
        Scores.currLangScores.CurrentLangTotalAdditionalScore += diamonds;
    }

    /// <summary>Called at every save of a done task. It pays only what has not been paid.</summary>
    public void SaveTaskScoreToTotal(Task task)
    {
        // In a system lesson the points are a price.
        if (lesson is null || lesson.isSystem) return;
        var scores = Scores.currLangScores;
        if (!IsGroupMember(task) && scores.StarReceipts.Add(lesson.number, task.taskId))
        {
            bool isInEntry = lesson.somePropertiesOfTasks.Any(known => known.taskId == task.taskId && known.CountsSomewhere);
            int unpaid = scores.UnpaidOf(lesson.number, task.points, isInEntry);
            scores.CurrentLangTotalScore += unpaid;
            HasEarnedStars = unpaid == task.points;
        }
        task.isScoreAdded = true;
        if (task == RunningTask) BookDiamonds(visit!.TakeUnpaidDiamonds());
    }

    /// <summary>True for the tasks of a group other than its head.</summary>
    public static bool IsGroupMember(Task task) => task.belongsToGroupId >= 0 && task.belongsToGroupId != task.taskId;

    static bool EndsGroup(Task task) => IsGroupMember(task) && task.gotoTaskId == -1;

    /// <summary>The result of the group's head takes the status of this member's screen.</summary>
    public void SaveTaskGroupResult(Task task, TaskScript taskScript)
    {
        if (lesson?.GetTaskById(task.belongsToGroupId) is not { } head) return;
        var result = LessonResult.GetTaskResult(head) ?? TaskResultTypes.Create(head.type, head.viewStr);
        (result.taskId, result.taskType) = (head.taskId, head.type);
        result.taskVersion ??= head.version;
        bool isDone = result.IsDone() || taskScript.currStatus == TaskResult.Status.Done;
        result.status = isDone ? TaskResult.Status.Done : TaskResult.Status.FullyViewed;
        LessonResult.AddTaskResult(head, result);
        if (isDone) SaveTaskScoreToTotal(head);
    }

    /// <param name="isAmimate">The counters count up.</param>
    /// <param name="forceNotShow">Only saves.</param>
    public void UpdateScoreAndPanels(TaskScript taskScript, bool isAmimate, bool forceNotShow)
    {
        if (taskScript.currentTask is { } task && EndsGroup(task)) SaveTaskGroupResult(task, taskScript);
        LessonResult.currentLessonResult?.UpdateScoreAndIsDone();
        LessonResult.currentLessonResult?.SaveToLocal();
        if (forceNotShow) return;
        if (taskScript.bShowStarScoreOnExit) UpdateCounter(StarScorePanel.Instance, Scores.TotalScores, isAmimate);
        if (taskScript.bShowCrystallScoreOnExit) UpdateCounter(DiamondScorePanel.Instance, Scores.TotalAdditionalScores, isAmimate);
        taskScript.bShowStarScoreOnExit = taskScript.bShowCrystallScoreOnExit = false;
    }

    static void UpdateCounter(ScorePanel counter, int total, bool isAnimated)
    {
        if (isAnimated) counter.UpdateScore();
        else counter.SetScoreText(total);
        counter.AddAdditionalScore(0);
    }

    /// <summary>A group's result is saved together with its solved last task.</summary>
    void SaveRunningTask()
    {
        if (GetCurrentTaskScript() is { currStatus: TaskResult.Status.Done, currentTask: { } task } screen && EndsGroup(task))
            SaveTaskGroupResult(task, screen);
        LessonResult.SaveTaskResultToLocal();
    }

    /// <summary>A solved task is saved at once: its done check may be ten seconds away.</summary>
    protected override void OnLateFrame()
    {
        if (!ShowingTask() || GetCurrentTaskScript() is not { } screen) return;
        // Some screens let the child take a right answer back, and solve the task again.
        if (screen.currStatus == TaskResult.Status.FullyViewed) isDoneSaved = false;
        if (isDoneSaved || screen.currStatus != TaskResult.Status.Done) return;
        isDoneSaved = true;
        SaveRunningTask();
        if (behaviour) behaviour.CountForBadges();
    }

    protected override void OnEnable() => AppStateController.OnAppStateChangeEvent += OnAppStateChange;
    protected override void OnDisable() => AppStateController.OnAppStateChangeEvent -= OnAppStateChange;
    protected override void OnQuit() => SaveRunningTask();

    void OnAppStateChange(bool isBackground, string flavor)
    {
        if (!isBackground || !this) return;
        SaveRunningTask();
        if (Settings.isAutoTest && ShowingTask()) AutoTest.isInterupt = true;
    }
}
