using Quendrix.Models.Tasks;

namespace Quendrix;

public sealed partial class LessonNavigation
{
    Task[] Tasks => _lesson.tasks ?? [];

    /// <summary>Forward and Back stop at a task that is visible, not optional, and no member of another task's group.</summary>
    bool IsRelevant(Task task) =>
        (task.isVisible || task.isHiddenByCantRead && _lesson.showCantReadHiddenTasks) && !task.isOptional && !LessonScene.IsGroupMember(task);

    static bool IsViewed(Task task) => LessonResult.GetTaskResult(task)?.status > TaskResult.Status.Opened;

    /// <summary>The first relevant index from this one on; the task count when there is none.</summary>
    /// <param name="isMovie">Only stories and slideshows count.</param>
    public int GetNextRelevantTask(int taskIdx, bool isMovie)
    {
        for (int i = Math.Max(taskIdx, 0); i < Tasks.Length; i++)
            if (IsRelevant(Tasks[i]) && (!isMovie || Tasks[i].isAnimatedStory || Tasks[i].type == "slideshow")) return i;
        return Tasks.Length;
    }

    /// <summary>The nearest relevant index at or below this one; -1 when there is none.</summary>
    public int GetPrevRelevantTask(int taskIdx, bool isHasThumbnail)
    {
        for (int i = Math.Min(taskIdx, Tasks.Length - 1); i >= 0; i--)
            if (IsRelevant(Tasks[i]) && (!isHasThumbnail || Tasks[i].isHasThumbnail)) return i;
        return -1;
    }

    /// <summary>
    /// After the task that made the lesson done: the next unseen one that closes the lesson, or that was hidden and doesn't count;
    /// the task count when there is none.
    /// </summary>
    int GetClosingTask(int taskIdx)
    {
        int lastCounted = Array.FindLastIndex(Tasks, task => IsRelevant(task) && task.points > 0);
        return Enumerable.Range(0, Tasks.Length).Skip(taskIdx)
            .FirstOrDefault(i => IsRelevant(Tasks[i]) && !IsViewed(Tasks[i]) && (i > lastCounted || Tasks[i].points > 0), Tasks.Length);
    }

    /// <summary>
    /// After a task that was made up for, those that follow may be done already: the next one that isn't, or else the first one that
    /// was left out. After the last task comes the result in any case.
    /// </summary>
    int GetOpenTask(int taskIdx)
    {
        if (taskIdx == Tasks.Length) return taskIdx;
        int open = taskIdx;
        while (open < Tasks.Length && IsPassed(Tasks[open])) open = GetNextRelevantTask(open + 1, false);
        return open == Tasks.Length && LessonResult.currentLessonResult?.FirstOpenTask is { } first ? _lesson.GetIndexByTask(first) : open;
    }

    static bool IsPassed(Task task) => task.points > 0 ? LessonResult.GetTaskResult(task)?.IsDone() == true : IsViewed(task);

    public int[] GetTasksListForThumnails() => Task.GetTaskHasStarIdxs(_lesson.showCantReadHiddenTasks);

    public bool IsAnyViewedTask() => Tasks.Any(IsViewed);

    public bool isNextPostrollLastAndNotViewed()
    {
        int next = GetNextRelevantTask(_lesson.currentTaskIdx + 1, false);
        return next < Tasks.Length && GetNextRelevantTask(next + 1, false) == Tasks.Length && !IsViewed(Tasks[next]);
    }

    /// <summary>
    /// A pre-roll introduces the task after it, a post-roll closes the one before it. One without a thumbnail is shown once,
    /// and only on the way forward.
    /// </summary>
    int CorrectForRolls(int target)
    {
        int left = _lesson.currentTaskIdx;
        bool isBack = target < left;
        while (Tasks.ElementAtOrDefault(target) is { flow: not Task.Flow.Normal, isHasThumbnail: false } roll && (isBack || IsViewed(roll)))
            target = isBack ? GetPrevRelevantTask(target - 1, false) : GetNextRelevantTask(target + 1, false);
        bool skipsPreroll = target - 1 > left && target < Tasks.Length
            && Tasks[target - 1] is { flow: Task.Flow.Preroll } preroll && IsRelevant(preroll) && !IsViewed(preroll);
        return skipsPreroll ? target - 1 : target;
    }
}
