namespace Quendrix.TaskScripts;

/// <summary>A task of files that doesn't say which screen they are for. It takes the error exit.</summary>
public sealed class TaskDummyScript : TaskScript
{
    protected override void OnFirstFrame()
    {
        if (InitCurrentTask() is null) return;
        Dbg.LogWarning("TaskDummy: Not set 'task_type' in additional Json on backend!");
        Quit();
    }
}
