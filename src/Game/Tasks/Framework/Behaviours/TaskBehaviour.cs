using Quendrix.Handlers;
using Quendrix.Models.Tasks;

namespace Quendrix.TaskBehaviours;

/// <summary>
/// One visit to one task, on the lesson's "Task" object: makes the screen and its background, raises the task's events,
/// counts the hints and reports the visit. The subclasses only name the types; <see cref="TaskScreens"/> chooses the screen.
/// </summary>
public partial class TaskBehaviour : Behaviour
{
    readonly Dictionary<string, int> hintsShowCount = [];
    double timeOnTask, hintPanelFirstShownTime = -1;
    int hintPanelShowCount;
    bool isCounted;

    /// <summary>The screen's object.</summary>
    public SceneObject? taskObj { get; protected set; }

    public Task CurrentTask => field ??= Object.Get<CurrentTask>()!.task!;

    double SecondsOnTask => Main.AppTimeActive() - timeOnTask;

    /// <summary>Adds the behaviour of the task that the object's CurrentTask holds.</summary>
    public static TaskBehaviour AddTo(SceneObject taskObject) =>
        (TaskBehaviour)taskObject.Add(OfType(taskObject.Get<CurrentTask>()!.task!.type));

    /// <summary>Begins the visit. There is always a screen afterwards: the task's own, or else the error or notice screen.</summary>
    public void InitTb()
    {
        Init();
        InitBackground();
        if (CurrentTask.lesson.isSystem) return;
        isFinishKnown = LessonResult.GetTaskResult(CurrentTask)?.status == TaskResult.Status.Done;
        TEventManager.InvokeEvent(CurrentTask, TEventManager.Started);
        timeOnTask = Main.AppTimeActive();
        Main.TaskStarted(CurrentTask);
    }

    /// <summary>Ends the visit.</summary>
    /// <param name="isTaskReplaying">The task is left without its result.</param>
    public virtual void CleanUp(bool isTaskReplaying)
    {
        if (!CurrentTask.lesson.isSystem) BeforeCleanUp(isTaskReplaying);
        taskObj?.Destroy();
    }

    /// <summary>Raises the event "task_finished".</summary>
    public void TaskDone() => TEventManager.InvokeEvent(CurrentTask, TEventManager.Finished, mayLoop: !isLeft);

    public void HintPanelShown()
    {
        if (hintPanelShowCount++ == 0) hintPanelFirstShownTime = SecondsOnTask;
    }

    public void HintRequested(string hintType) => hintsShowCount[hintType] = hintsShowCount.GetValueOrDefault(hintType) + 1;

    protected virtual void Init() => taskObj = TaskScreens.Create(CurrentTask, Object);

    void InitBackground()
    {
        if (CurrentTask.backgroundImage is null) BackgroundImageScript.DestroyGO();
        else if (!CurrentTask.isAnimatedStory || !BackgroundImageScript.isSceneObject)
            BackgroundImageScript.Instance.InitWithTask(CurrentTask.backgroundImage, Vec3.Zero);
    }

    void BeforeCleanUp(bool isTaskReplaying)
    {
        var task = CurrentTask;
        isLeft = true;
        StopLoopedEventSound();
        TellFinish();
        TEventManager.InvokeEvent(task, TEventManager.BeforeLeave, mayLoop: false);
        Main.TaskFinished(task);
        var result = LessonResult.GetTaskResult(task);
        CountForBadges();
        SendTaskEnd(task, result, isTaskReplaying);
        if (result is not null && isTaskReplaying) LessonResult.DeleteTaskResult(task);
    }

    /// <summary>Called when a solved result has been stored, since the game may be closed before the task is left, and on leaving.</summary>
    public void CountForBadges()
    {
        if (CurrentTask.lesson.isSystem || LessonResult.GetTaskResult(CurrentTask) is not { } result) return;
        if (result.status == TaskResult.Status.Done && !isCounted)
        {
            isCounted = true;
            Main.TaskDone(CurrentTask);
            if (QuendrixController.achievementHandler) QuendrixController.achievementHandler.TaskDone(CurrentTask);
        }
        GamesServiceScript.SetAchivements();
    }

    /// <summary>A looped event sound would otherwise go on through the rest of the lesson and on the home screen.</summary>
    void StopLoopedEventSound()
    {
        if (CurrentTask.eventHandlers.Count > 0 && QuendrixController.soundControl is { audioSource: { IsValid: true, loop: true } } channel)
            channel.StopAudio();
    }
}
