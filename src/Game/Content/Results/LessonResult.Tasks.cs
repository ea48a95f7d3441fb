using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>The task results of the running lesson. A change reaches the file with the next save.</summary>
public sealed partial class LessonResult
{
    /// <summary>Null when the task has none, or one of another type.</summary>
    public static TaskResult? GetTaskResult(Task? task) => task is null ? null
        : currentLessonResult?.taskResults.Find(result => result.taskId == task.taskId && (result.taskType == "" || result.taskType == task.type));

    public TaskResult? GetTaskResult_(int taskId_) => taskResults.Find(result => result.taskId == taskId_);

    /// <summary>The highest value that the task ever reached; 0 when it has none.</summary>
    public int GetTaskBestResult(int taskId) =>
        Math.Max(bestResults.Find(best => best.taskId == taskId).value, GetTaskResult_(taskId)?.currentBestResult ?? 0);

    /// <summary>How many task results are done.</summary>
    public int GetTasksProgress() => taskResults.Count(result => result.IsDone());

    /// <summary>Takes the place of the task's earlier result.</summary>
    /// <param name="forceNotAddScore">Has no effect.</param>
    public static void AddTaskResult(Task? task, TaskResult taskResult_, bool forceNotAddScore = false)
    {
        if (task is null) Dbg.LogWarning($"AddTaskResult --- Task with ID {taskResult_.taskId} not found.");
        else currentLessonResult?.Replace(task, taskResult_);
    }

    public static void DeleteTaskResult(Task task)
    {
        ForgetPaintings([task], task.syLesson.number);
        task.isScoreAdded = false;
        currentLessonResult?.Replace(task, null);
    }

    /// <summary>Deletes the results of the other members of the task's group. The head keeps its own.</summary>
    public static void DeleteTaskGroupResult(Task task)
    {
        int group = task.belongsToGroupId;
        if (group == -1) return;
        foreach (var member in task.syLesson.tasks ?? [])
            if (member != task && member.belongsToGroupId == group && member.taskId != group) DeleteTaskResult(member);
    }

    /// <summary>Drops the results that were made for an older major version of their task.</summary>
    public static void CheckTasksVersion(Lesson lesson)
    {
        if (currentLessonResult is not { } current) return;
        int dropped = current.taskResults.RemoveAll(result => IsOutdated(result, lesson.GetTaskById(result.taskId)));
        if (dropped == 0) return;
        current.published = true;
        current.SaveToLocal();
    }

    static bool IsOutdated(TaskResult? result, Task? task) => result is not null && task?.version is { } version
        && (result.taskVersion is null || result.taskVersion.major < version.major);

    /// <summary>Has the running task screen hand in its result, and saves the lesson result.</summary>
    public static void SaveTaskResultToLocal()
    {
        if (QuendrixController._LessonScene?.GetCurrentTaskScript() is { } screen && screen)
        {
            if (screen.isCorrectAllAnswers) screen.currStatus = TaskResult.Status.Done;
            screen.SaveResult();
        }
        currentLessonResult?.SaveToLocal();
    }

    void Replace(Task task, TaskResult? newResult)
    {
        KeepBestResults();
        taskResults.RemoveAll(result => result.taskId == task.taskId);
        if (newResult != null)
        {
            newResult.taskId = task.taskId;
            taskResults.Add(newResult);
        }
        // In the order of the lesson; results of tasks that it no longer has drop out.
        taskResults = [.. (task.syLesson.tasks ?? []).Select(known => GetTaskResult_(known.taskId)).OfType<TaskResult>().Distinct()];
        KeepBestResults();
        UpdateScoreAndIsDone();
        published = true;
    }

    /// <summary>Screens may change their stored result in place, so its best value is looked at again before it goes or is written.</summary>
    void KeepBestResults()
    {
        foreach (var result in taskResults)
        {
            var stored = bestResults.Find(best => best.taskId == result.taskId);
            if (result.currentBestResult <= stored.value) continue;
            bestResults.Remove(stored);
            bestResults.Add(new(result.taskId, result.currentBestResult));
        }
    }
}
