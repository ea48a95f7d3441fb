using Quendrix.Models.Tasks;
using Quendrix.TaskScripts;

namespace Quendrix;

public partial class LessonScene
{
    public DisplayLessonScreen? lessonScreen;
    public string infoStr = "";
    public int taskIdxPrev = -1, lastAllAdditionalScore, diamondsToShow;
    public bool isPrevResultScene, isSaveResult = true, isCreateNewResult;
    public readonly Dictionary<int, string> notDoneTasksAutoTestList = [];
    public SceneObject? SystemBackground => null;

    public TaskScript? GetCurrentTaskScript() => lesson?.CurrentTaskScript;
    public bool ShowingTask() => false;
    public bool ShowingLessonInfo() => true;
    public bool ShowingResult() => false;
    public int DoneTasksCount(out int allCount) => allCount = 0;
    public void SetPauseTask(bool paused) { }
    public int TasksStackPop() => -1;
    public void StopTaskStarting() { }
    public void ShowResult(TransitionMode transitionMode) { }
    public void SaveTaskScoreToTotal(Task task) { }
    public void BookDiamonds(int diamonds) { }
    public void SaveTaskGroupResult(Task task, TaskScript taskScript) { }
    public void UpdateScoreAndPanels(TaskScript taskScript, bool isAmimate, bool forceNotShow) { }
}
