using Quendrix.Handlers;
using Quendrix.Models.Tasks;
using Quendrix.TaskScripts;

namespace Quendrix;

/// <summary>
/// The lesson that is open. It shows one screen at a time: the info screen, a task, or the result screen.
/// <see cref="LessonNavigation"/> decides which.
/// </summary>
public sealed partial class LessonScene : QuendrixController
{
    /// <summary>The longest wait for a lesson's JSON, and for a task's screen.</summary>
    const float LongestLoading = 120;

    public Lesson? lesson;

    /// <summary>The info or result screen, while it is shown.</summary>
    public DisplayLessonScreen? lessonScreen;

    public ThumbnailsWidgetBase? thumbnailsWidget;

    /// <summary>Tells developers what is on the screen.</summary>
    public string infoStr = "";

    /// <summary>The info screen still has to note the diamonds for opening the lesson.</summary>
    public bool isCreateNewResult;

    /// <summary>The diamonds of earlier runs. They are recorded in the result of a replay, and never paid again.</summary>
    public int lastAllAdditionalScore;

    /// <summary>The tasks that the automatic test could not finish: their types by task id.</summary>
    public readonly Dictionary<int, string> notDoneTasksAutoTestList = [];

    SceneObject taskObj = null!;

    /// <summary>True while a dialog covers the lesson.</summary>
    public bool IsPaused { get; private set; }

    public SceneObject? SystemBackground => BackgroundImageScript.isSceneObject;

    /// <summary>Opens the current lesson.</summary>
    public static LessonScene CreateInstance(SceneObject parent, bool isSystemLesson)
    {
        DestroyInstance(cleanFlags: false);
        var scene = _LessonScene = new SceneObject("LessonScene", parent).Add<LessonScene>();
        scene.taskObj = new SceneObject("Task", scene.Object) { Active = false };
        scene.taskObj.Add<CurrentTask>();
        scene.StartSequence(scene.InitializeScene(isSystemLesson));
        return scene;
    }

    /// <summary>Saves and closes the open lesson, if there is one.</summary>
    /// <param name="cleanFlags">False only when the same lesson is opened again at once.</param>
    public static void DestroyInstance(bool cleanFlags)
    {
        if (_LessonScene is not { } scene || !scene) return;
        scene.StopTaskStarting();
        scene.LeaveTask();
        scene.CloseLessonScreen();
        LessonResult.currentLessonResult?.SaveToLocal();
        Scores.currLangScores.CatchUpWithLessons();
        if (cleanFlags) scene.CleanFlags();

        TransitionScreen.DestroyInstance();
        NaviBar.DestroyInstance();
        LessonNavigation.DestroyInstance();
        scene.Object.Destroy();
        ScorePanel.ShowLessonProgressInd(false);
        LessonResult.currentLessonResult = null;
        (_LessonScene, _LessonNavigation, _NavigationBar) = (null, null, null);
    }

    void CleanFlags()
    {
        StopLoadingProcess();
        HideLoadingIndicatorSimple();
        BackController.isBackPrevent = false;
        if (lesson is null) return;
        lesson.showCantReadHiddenTasks = false;
        if (hasOwnMusic)
        {
            // PlayBackgrdMusic keeps it while music is off.
            backgrdMusicController.ClearMusicByPath();
            backgrdMusicController.PlayBackgrdMusic();
        }
        if (User.IsDnldValid) LessonResult.TryUploadLessonResultFromQuery(null);
    }

    /// <summary>The running task's screen, or the info or result screen.</summary>
    public TaskScript? GetCurrentTaskScript() => lessonScreen ? lessonScreen : lesson?.CurrentTaskScript is { } screen && screen ? screen : null;

    public bool ShowingTask() => taskObj.Active;
    public bool ShowingLessonInfo() => lessonScreen && lessonScreen.screenType == TaskScript.ScreenType.LessonInfo;
    public bool ShowingResult() => lessonScreen && lessonScreen.screenType == TaskScript.ScreenType.ResultInfo;

    /// <summary>Counts the done tasks among those that have a thumbnail.</summary>
    public int DoneTasksCount(out int allCount)
    {
        int[] counted = Task.GetTaskHasStarIdxs(lesson?.showCantReadHiddenTasks ?? false);
        allCount = counted.Length;
        return counted.Count(i => LessonResult.GetTaskResult(lesson!.tasks![i])?.IsDone() == true);
    }

    public void SetPauseTask(bool paused) => GetCurrentTaskScript()?.SetPause(paused);

    /// <summary>A task under the open thumbnail panel stays paused.</summary>
    public void SetPauseTaskAndNavi(bool value)
    {
        IsPaused = value;
        SetPauseTask(value || NaviPanel.IsOpen);
        if (TransitionScreen.IsInstance) TransitionScreen.Instance.SetPause(value);
    }

    /// <summary>A lesson in a minimised window opens its pause menu. Where that can't open, only the time stands still.</summary>
    protected override void OnPause(bool paused)
    {
        if (!paused || Settings.isAutoTest || !ShowingTask() || lesson is not { isSystem: false } || IsPaused || isLoadingProcess) return;
        if (GetCurrentTaskScript() is not { IsLoaded: true, IsPaused: false } screen || DonePanel.IsOpen) return;
        if (_LessonNavigation is not { IsSwitching: false, IsShowingReward: false }) return;
        InputS.InterruptSim();
        screen.BringBackBar();
        _NavigationBar?.OpenPauseMenu();
    }

    /// <summary>A video or a game may have turned the screen to landscape. Waits until the measures are upright again.</summary>
    public static IEnumerator<Wait> TurnUpright()
    {
        if (!isAutoRotation) yield break;
        SetScreenAutoRotation(false, false);
        yield return Wait.Frame;
        yield return Wait.Frame;
    }
}
