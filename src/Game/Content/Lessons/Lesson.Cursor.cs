using Quendrix.Models.Tasks;
using Quendrix.TaskScripts;

namespace Quendrix;

/// <summary>The task that is being played, and how to find others.</summary>
public sealed partial class Lesson
{
    public int currentTaskIdx = -1;

    /// <summary>The screen of the running task; it sets itself.</summary>
    public TaskScript? CurrentTaskScript { get; set; }

    public void StopCurrentTask()
    {
        if (CurrentTaskScript) CurrentTaskScript.StopTask(true);
    }

    public int TaskCount => tasks?.Length ?? 0;

    public Task? GetTaskByIndex(int idx)
    {
        if (tasks == null) Dbg.LogWarning($"tasks == null  lessons.number = {number}");
        return idx >= 0 && idx < TaskCount ? tasks![idx] : null;
    }

    public Task? GetTaskById(int id) => tasks?.FirstOrDefault(task => task.taskId == id);
    public int GetIndexByTaskNum(int taskNum) => Array.FindIndex(tasks ?? [], task => task.taskId == taskNum);
    public int GetTaskIdxByTaskId(int taskId) => GetIndexByTaskNum(taskId);

    /// <summary>-100 for a task of another lesson.</summary>
    public int GetIndexByTask(Task task) => GetIndexByTaskNum(task.taskId) is >= 0 and var idx ? idx : -100;

    public void ResetCurrentTask() => currentTaskIdx = -1;

    public bool isThereViewedTask() => tasks?.Any(task => task.HasResult && LessonResult.GetTaskResult(task)?.status > 0) ?? false;
}
