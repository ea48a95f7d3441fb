using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>A text to read.</summary>
public sealed class TaskTextScript : TaskPageScript
{
    protected override void OnFirstFrame()
    {
        if (InitCurrentTask() is not TaskTextsMap task) return;
        ShowPage(task.title, task.text);
        _loaded = true;
    }
}
