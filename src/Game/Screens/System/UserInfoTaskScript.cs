using Quendrix.TaskScripts;

namespace Quendrix;

/// <summary>The task "user_info": it leaves the lesson for the screen that the user button of the home screen opens.</summary>
public sealed class UserInfoTaskScript : TaskScript
{
    public override bool HasDemonstration => false;

    public override void SaveResult() { }

    protected override void OnFirstFrame()
    {
        if (InitCurrentTask() is null) return;
        // Otherwise every start would reopen the lesson at this task.
        mainScript.ResetLastLessonId();
        LoadHome(forceNotLoadSysScene: true);
        HomeScene.OpenUser();
    }
}
