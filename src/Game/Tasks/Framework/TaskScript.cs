namespace Quendrix.TaskScripts;

/// <summary>The screen of a task.</summary>
public partial class TaskScript : QuendrixController
{
    public virtual void StopTask(bool isStopHelperAutoTest) { }

    /// <summary>Leaves the task for good.</summary>
    public virtual void OnExitTask() { }
}
