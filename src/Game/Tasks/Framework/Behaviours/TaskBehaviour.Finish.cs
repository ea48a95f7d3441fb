using Quendrix.TaskScripts;

namespace Quendrix.TaskBehaviours;

/// <summary>Raises the event "task_finished" when the task becomes done.</summary>
public partial class TaskBehaviour
{
    /// <summary>The sound of success, which comes with the done panel, is heard first.</summary>
    const float SuccessSoundSeconds = 3;

    /// <summary>The task was done before this visit, or the event was raised.</summary>
    bool isFinishKnown = true;
    bool isLeft;
    float doneSeconds;
    TaskScript? screen;

    bool IsDone => (screen ??= taskObj?.GetBelow<TaskScript>()) is { IsLoaded: true, isSomethingWrong: false, currStatus: TaskResult.Status.Done };

    protected override void OnFrame()
    {
        if (isFinishKnown) return;
        // The child may take an answer back.
        doneSeconds = IsDone && !screen!.IsDoneCheckWaiting ? doneSeconds + Clock.Delta : 0;
        if (doneSeconds >= SuccessSoundSeconds) TellFinish();
    }

    void TellFinish()
    {
        if (isFinishKnown || !IsDone) return;
        isFinishKnown = true;
        TaskDone();
    }
}
