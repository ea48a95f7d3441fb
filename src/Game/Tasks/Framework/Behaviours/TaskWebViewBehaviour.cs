using Quendrix.TaskScripts;

namespace Quendrix.TaskBehaviours;

/// <summary>A task that is a web page. The game has no browser, so it shows a notice and reports nothing of the visit.</summary>
public class TaskWebViewBehaviour : TaskBehaviour
{
    protected override void Init() => taskObj = new SceneObject("WebViewDisabledMessage", Object).Add<TaskWebViewScript>().Object;

    public override void CleanUp(bool isTaskReplaying) => taskObj?.Destroy();
}
