using Quendrix.Models.Tasks;
using static Quendrix.Models.Results.TaskResult;

namespace Quendrix.TaskScripts;

/// <summary>The stored result, the diamonds for single answers, and the score panels.</summary>
public partial class TaskScript
{
    /// <summary>The counter counts up when the task is left.</summary>
    public bool bShowStarScoreOnExit, bShowCrystallScoreOnExit;

    int taskAdditionalScore;

    /// <summary>Diamonds that were earned and spent in this task, in all visits.</summary>
    public int TaskAdditionalScore => taskAdditionalScore;

    /// <summary>The diamonds of this task that are not in the child's total yet. They get there with the next result.</summary>
    public int TaskAdditionalScoreForGlobal { get; set; }

    /// <summary>A screen with a result fills a new one and passes it to <see cref="SaveCurrentResult"/>, once it <see cref="IsLoaded"/>.</summary>
    public virtual void SaveResult() { }

    /// <summary>Adds what all results have, pays what is due and stores it.</summary>
    public void SaveCurrentResult(TaskResult? newResult)
    {
        if (newResult is null || !_LessonScene || currentTask is not { } task) return;
        if (currStatus == Status.Done) _LessonScene.SaveTaskScoreToTotal(task);
        if (TaskAdditionalScoreForGlobal != 0)
        {
            Scores.currLangScores.CurrentLangTotalAdditionalScore += TaskAdditionalScoreForGlobal;
            TaskAdditionalScoreForGlobal = 0;
        }

        var stored = LessonResult.GetTaskResult(task);
        Complete(newResult, task, stored);
        if (stored is null || stored == newResult || stored.ToJson() != newResult.ToJson()) LessonResult.AddTaskResult(task, newResult, false);
    }

    /// <summary>Writes the answers of an unfinished task to the disk, so that a crash doesn't cost a long task's work.</summary>
    protected void SaveProgress()
    {
        if (!isCorrectAllAnswers) LessonResult.SaveTaskResultToLocal();
    }

    void Complete(TaskResult newResult, Task task, TaskResult? stored)
    {
        newResult.taskId = task.taskId;
        newResult.lesson = OpenLesson;
        newResult.a_score = taskAdditionalScore;
        newResult.status = currStatus;
        newResult.selectedAnswCount = selectedAnswCount;
        if (newResult.taskProgressPc == 0)
            newResult.taskProgressPc = task.AnswerStarsCount > 0 ? Math.Min(100, 100 * selectedAnswCount / task.AnswerStarsCount)
                : currStatus == Status.Done ? 100 : 0;
        if (stored is not null) newResult.selectedThumbStarsCount = stored.selectedThumbStarsCount;
        // The hash stays that of the task as it was first played, so that a change is noticed.
        newResult.taskJsonHash = stored is { taskJsonHash: { Length: > 0 } hash } ? hash : task.jsonHash;
    }

    /// <summary>From now on a solved task takes no more input.</summary>
    public void SetResultStatus() => currStatusFromResult = currStatus;

    /// <summary>A first play pays the task's own diamonds, or the usual ones when it names none. A replay pays nothing.</summary>
    protected void SetDiamondsForSolving(int usual)
    {
        if (currentTask is not { } task) return;
        if (task.lesson.TaskReplaysGetCount(task.taskId) > 0) task.additionalPoints = 0;
        else if (task.additionalPoints < 1) task.additionalPoints = usual;
    }

    /// <summary>Diamonds for a single answer, or the price of a hint when it is negative.</summary>
    public void AddTaskAdditionalScore(int value)
    {
        taskAdditionalScore += value;
        TaskAdditionalScoreForGlobal += value;
    }

    /// <summary>The price of a thing that stays the child's own, also when the lesson is begun anew.</summary>
    protected void Buy(string thing, int price)
    {
        taskAdditionalScore -= price;
        Scores.currLangScores.Buy(thing, price);
    }

    /// <param name="isAnimEffect">A large diamond shows the number, and small ones fly to the counter.</param>
    public void AddAdditionalPointsScore(int score, bool isAnimEffect)
    {
        AddTaskAdditionalScore(score);
        if (isAnimEffect) DiamondShower.Show(Object, score);
    }

    public void EffectStarsFly(SceneObject? parentTransf = null)
    {
        DoStopEffects();
        EffectTaskSequence = StartSequence(EffectStarsFlyCo(parentTransf));
    }

    /// <summary>In a task the counters come only when they change.</summary>
    protected void SetScorePanels(bool isForceHide)
    {
        var stars = StarScorePanel.Instance;
        foreach (var panel in new ScorePanel[] { DiamondScorePanel.Instance, stars })
        {
            panel.SetVisibilityMode(IsMovieMode ? ScorePanel.NEVER_VISIBLE : ScorePanel.VISIBLE_ON_NEW_SCORE);
            if (!IsMovieMode) panel.SetBarShownPosition(ScreenHeight / 2, false);
        }
        stars.SetFullHiddenMode(IsSystemLesson || currentTask is { } task && (isForceHide || task.isAnswerItemsHidden));
        stars.SetBgFill(currentTask is { isAnswerItemsHidden: false });
        // Either counter would bring the bar in for a change that it showed on the screen before.
        DiamondScorePanel.Instance.ForceHidePanel();
        stars.ForceHidePanel();
    }

    /// <param name="scrShotBounds">What is shared, in the world.</param>
    public virtual void ShowShareDialogForPicture(Rect scrShotBounds, bool isAfterGoFwd)
    {
        DiamondScorePanel.Instance.ForceHidePanel();
        SharingDialog.ShareScreenShot(scrShotBounds).titleTextForSend = currentTask?.title ?? "Screenshot";
    }
}
