using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>Stands for a task that can't be read or has no screen. If the child stays, the watchdog's dialog leads on.</summary>
public sealed class TaskErrorScript : TaskPageScript
{
    protected override void OnFirstFrame()
    {
        if (InitCurrentTask() is not { } task) return;
        isSomethingWrong = true;
        if (Settings.isDeveloperMode && task is TaskError error) ShowPage(error.title, error.description);
        else ShowPage(Localization.Translate("TaskErrorTitle"), "", "Lessons/Animals/sheep");
    }
}
