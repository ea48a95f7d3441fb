namespace Quendrix.TaskScripts;

/// <summary>The screen of a task.</summary>
public partial class TaskScript : QuendrixController
{
    public virtual void StopTask(bool isStopHelperAutoTest) { }

    /// <summary>Leaves the task for good.</summary>
    public virtual void OnExitTask() { }

    /// <summary>The child has begun to answer.</summary>
    public virtual void SetViewed() { }

    /// <summary>Diamonds besides those for answers.</summary>
    public virtual void AddAdditionalPointsScore(int score, bool isAnimEffect) { }
}
