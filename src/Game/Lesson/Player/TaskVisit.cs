using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>The diamonds of one visit to a task. Only a visit that began without a receipt pays any.</summary>
sealed class TaskVisit(Lesson lesson, Task task)
{
    readonly bool mayPay = !Scores.currLangScores.DiamondReceipts.Has(lesson.number, task.taskId);
    readonly bool wasDone = IsDone(task), wasLessonDone = LessonResult.IsDoneOrEmpty(lesson.number);
    bool isCounted;
    int paid;

    static bool IsDone(Task task) => LessonResult.GetTaskResult(task)?.IsDone() == true;

    /// <summary>The task became done in this visit.</summary>
    public bool HasSolvedTask => !wasDone && IsDone(task);

    /// <summary>The lesson became done in this visit.</summary>
    public bool HasFinishedLesson => !wasLessonDone && LessonResult.currentLessonResult is { isDone: true };

    /// <summary>For a done task: what it has earned since the last call. The first call also counts it as solved in a row.</summary>
    public int TakeUnpaidDiamonds()
    {
        if (!mayPay) return 0;
        int bonus = isCounted ? 0 : Count();
        int unpaid = Math.Max(0, task.additionalPoints - paid);
        paid += unpaid;
        return bonus + unpaid;
    }

    /// <summary>Returns the bonus for tasks in a row.</summary>
    int Count()
    {
        isCounted = true;
        Scores.currLangScores.DiamondReceipts.Add(lesson.number, task.taskId);
        if (!task.IsNeedToResolve) return 0;
        lesson.tasksInRow++;
        return lesson.IsRowRewarded && lesson.TaskReplaysGetCount(task.taskId) == 0 ? lesson.tasksInRow : 0;
    }
}
