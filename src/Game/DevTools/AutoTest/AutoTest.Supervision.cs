using Quendrix.Models.Tasks;
using Quendrix.TaskScripts;

namespace Quendrix;

// Restarts a hand that stands still, and forces the game out of a task that takes too long.
public partial class AutoTest
{
    const double TimeLimit = 180, AcceleratedTimeLimit = 120, IdleLimit = 15, StoryIdleLimit = 120;

    /// <summary>Lessons that got a try back because their report was not accepted. Each gets one, or it would be played for ever.</summary>
    static readonly HashSet<int> lessonsWithExtraTry = [];

    /// <summary>The running task is being watched.</summary>
    public bool isCheckOnNotDone;

    /// <summary>The app's active time when the task, or its latest slide or story frame, began.</summary>
    public double timeSinceTaskStarted;

    /// <summary>Seconds in which the hand stood still since the last forced step.</summary>
    double timeFromStartOfAutoTest;

    TaskScript? currentTaskScrpt;

    /// <summary>Raised when the test makes the game leave a task, done or not.</summary>
    public event Action<Task>? ForcedOn;

    /// <summary>Seconds until the next forced step, and until the task is left.</summary>
    public string Countdowns => FormattableString.Invariant($"force answ: {IdleSecondsLeft:f1}  force skip: {SecondsLeft:f1}");

    double SecondsOnTask => Main.AppTimeActive() - timeSinceTaskStarted;
    double SecondsLeft => (Settings.AccelerateTest ? AcceleratedTimeLimit : TimeLimit) - SecondsOnTask;

    double IdleSecondsLeft =>
        (currentTaskScrpt?.currentTask is { isAnimatedStory: true } ? StoryIdleLimit : IdleLimit) - timeFromStartOfAutoTest;

    public void InitAutoTestInTask(TaskScript? taskScript)
    {
        currentTaskScrpt = taskScript;
        isCheckOnNotDone = true;
        timeSinceTaskStarted = Main.AppTimeActive();
        ResetTimeFromStart();
    }

    public void ResetTimeFromStart() => timeFromStartOfAutoTest = 0;

    protected override void OnFrame()
    {
        if (countdownBox) countdownBox!.SetBoxText(currentTaskScrpt ? Countdowns : "");
        if (!isCheckOnNotDone || !Settings.isAutoTest || !currentTaskScrpt || IsMovieMode || DevPanel.IsShown) return;
        bool isDone = currentTaskScrpt.currStatus == TaskResult.Status.Done;
        if (SecondsLeft < 0)
        {
            CloseDialog();
            SetWrong(isDone);
            return;
        }
        // A picture, an album or a map to tap on: the hand has no way to solve it, so nothing can fail.
        bool isPassedOver = currentTaskScrpt is { HasDemonstration: false, IsLoaded: true, isSomethingWrong: false };
        // A task that was found solved starts no demonstration, and is left like one that the hand has solved.
        if (!isPassedOver && (HandHelper.isAnimation || !HandHelper.isInAutoTest && !isDone)) return;
        timeFromStartOfAutoTest += Clock.Delta;
        if (IdleSecondsLeft >= 0) return;

        ResetTimeFromStart();
        CloseDialog();
        if (isPassedOver) PassOver(currentTaskScrpt);
        else if (isDone) _LessonNavigation?.AnimHelperToFwd(0, false);
        else if (currentTaskScrpt.isSomethingWrong) SetWrong(isTaskDone: false);
        else currentTaskScrpt.StartAutoTestByHelper();
    }

    /// <summary>What counts for the lesson is taken as done: else the test would come back to the lesson again and again.</summary>
    static void PassOver(TaskScript screen)
    {
        Dbg.Log($"AutoTest passes over task {screen.currentTask?.lesson.number}/{screen.currentTask?.taskId}, which the hand can't solve");
        if (screen.GetTaskPoints() > 0) screen.currStatus = TaskResult.Status.Done;
        ExitFromTask();
    }

    static void CloseDialog()
    {
        if (DialogM.isShown()) DialogM.Destroy();
    }

    /// <summary>Notes the running task as unfinished, unless it is done, and leaves it.</summary>
    void SetWrong(bool isTaskDone)
    {
        if (!_LessonNavigation || !_LessonScene) return;
        isCheckOnNotDone = false;
        if (_LessonScene.lesson is not { } lesson || lesson.GetTaskByIndex(lesson.currentTaskIdx) is not { } task) return;
        ForcedOn?.Invoke(task);
        int number = lesson.number;
        if (!isTaskDone)
        {
            tryCountListOfAutoTest[number] = tryCountListOfAutoTest.GetValueOrDefault(number) + 1;
            _LessonScene.notDoneTasksAutoTestList.TryAdd(task.taskId, task.type);
            notDoneLessonAutoTestList[number] = _LessonScene.notDoneTasksAutoTestList;
        }
        HandHelper.AnimHelperStop();
        if (!isTaskDone && tryCountListOfAutoTest[number] >= tryCount) FailLesson(number, task);
        else ExitFromTask();
    }

    void FailLesson(int number, Task task)
    {
        failedTasksList.Add(task.taskId);
        failedLessonsList.Add(number);
        failedLanguagesList.Add(Settings.Language);
        if (!Settings.SendFailedTasksScreens)
        {
            SendCurrentAutoTestReport(isFinal: false);
            ExitFromTask();
            return;
        }
        DoTaskScreenshot("fail", task, callback: isAccepted =>
        {
            if (!isAccepted && tryCountListOfAutoTest.ContainsKey(number) && lessonsWithExtraTry.Add(number)) tryCountListOfAutoTest[number]--;
            ExitFromTask();
        });
    }

    static void ExitFromTask()
    {
        if (!_LessonNavigation || !_LessonScene) return;
        if (isLoadingProcess) _LessonNavigation.GoHome();
        else if (_LessonScene.ShowingResult()) _LessonNavigation.AnimHelperToFwd(0, false);
        else _LessonNavigation.GoForward(false);
    }
}
