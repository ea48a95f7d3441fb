using Quendrix.Models.Results;

namespace Quendrix;

/// <summary>Which tasks of a lesson are locked. Thumbnails and markers share this rule.</summary>
public static class TaskStatuses
{
    public static bool MayOpenLocked => Settings.isDeveloperMode || Settings.HasFlag(Settings.TeacherMode);

    /// <summary>For the listed tasks, from the current result.</summary>
    public static DoneStatus[] Of(Lesson lesson, int[] taskIdxs) =>
        Of([.. taskIdxs.Select(i => LessonResult.currentLessonResult is null ? null : LessonResult.GetTaskResult(lesson.tasks![i])?.status)]);

    /// <summary>A task without a result is locked until the one before it was viewed to its end.</summary>
    public static DoneStatus[] Of(TaskResult.Status?[] results) =>
    [
        .. results.Select((result, i) => result == TaskResult.Status.Done ? DoneStatus.Done
            : result is not null || i == 0 || results[i - 1] > TaskResult.Status.Opened ? DoneStatus.Viewed
            : DoneStatus.Locked),
    ];
}
