using Quendrix.Models.Tasks;

namespace Quendrix;

public sealed partial class LessonScene
{
    bool hasOwnMusic;

    IEnumerator<Wait> InitializeScene(bool isSystemLesson)
    {
        ActivateLoadingProcess();
        lesson = Lesson.GetCurrent();
        var (isJump, taskId) = (mainScript.jumpToLessonNo > 0, mainScript.jumpToTaskId);
        (mainScript.jumpToLessonNo, mainScript.jumpToTaskId) = (0, 0);

        string? json = null;
        if (lesson is not null) yield return Wait.For(FetchJson(lesson, text => json = text));
        if (lesson is null || string.IsNullOrEmpty(json)
            || !lesson.UpdateFromJson(json, Lesson.TaskParsing.FullTaskParsing) || lesson.TaskCount == 0)
        {
            // LoadLesson announces the lesson screen after this call returns, so going home waits a frame.
            yield return Wait.Frame;
            GiveUp();
            yield break;
        }
        if (lesson is { isSystem: false, isStickersScene: false }) Storage.ReadTextureAhead(FirstPicture(lesson, isJump ? taskId : 0));
        ReadResult(lesson);
        BuildObjects(lesson);
        StartMusic(lesson);
        if (!lesson.isSystem && !isSystemLesson) NoteStart(lesson);
        ShowFirstScreen(lesson, isJump ? taskId : null);
        if (!Clock.IsStepped) Aside.Do(LoadSounds);
    }

    /// <param name="taskId">The task that a link asked for; 0 stands for the lesson's first page.</param>
    static string FirstPicture(Lesson lesson, int taskId) => taskId <= 0 ? lesson.imagePath
        : BackgroundImageScript.PathOf(lesson.tasks!.FirstOrDefault(task => task.taskId == taskId)?.backgroundImage, lesson);

    /// <summary>They would hold up the child's first answer.</summary>
    static void LoadSounds()
    {
        foreach (string name in Assets.NamesIn("Sounds", AssetKind.Sound)) Assets.Sound("Sounds/" + name);
    }

    static IEnumerator<Wait> FetchJson(Lesson lesson, Action<string?> take)
    {
        bool isAnswered = false;
        lesson.GetLessonJson(text =>
        {
            isAnswered = true;
            take(text);
        });
        if (isAnswered) yield break;
        ShowLoadingIndicatorSimple();
        yield return Wait.Until(() => isAnswered, LongestLoading);
        HideLoadingIndicatorSimple();
    }

    void GiveUp()
    {
        string what = $"lesson {lesson?.number}";
        mainScript.ResetLastLessonId();
        LoadHome(forceNotLoadSysScene: true);
        DownloadScript.DownloadFailedCheckNetworkMessage(what, force: true);
    }

    void ReadResult(Lesson lesson)
    {
        // The lesson model may still hold the counters of another child.
        lesson.mistakesCurrent = lesson.mistakesTotal = lesson.tasksInRow = lesson.replays = 0;
        lesson.taskReplays.Clear();
        lesson.ResetCurrentTask();
        (Lesson.timer, Lesson.timeOnSolveLesson) = (-1, 0);

        if (!LessonResult.ReadFromLocalByLesson(lesson.number)) LessonResult.CreateNewLessonResult(lesson.number);
        LessonResult.CheckTasksVersion(lesson);
        RenewClock(lesson);
        if (LessonResult.currentLessonResult is not { } result) return;
        if (!Scores.currLangScores.HasLesson(lesson.number)) result.SaveToLocal();
        // A result from another device has been paid there.
        Scores.currLangScores.AddReceiptsForDoneTasks(result);
        isCreateNewResult = result is { additionalScoreOnStart: 0, IsAddition: false } && lesson.replays == 0;
    }

    /// <summary>After a time-out the open questions of a quiz get the full time again; with 0:00 they could never be answered.</summary>
    static void RenewClock(Lesson lesson)
    {
        if (lesson.quizMode && Lesson.timer <= 0) Lesson.timer = lesson.timerDefault;
    }

    static void BuildObjects(Lesson lesson)
    {
        _LessonNavigation = LessonNavigation.Instance;
        _LessonNavigation._lesson = lesson;
        NaviBar.DestroyInstance();
        _NavigationBar = NaviBar.Instance;
        _NavigationBar.lesson = lesson;
        Task.LoadTasksViews();
        StarScorePanel.Instance.SetScoreText(Scores.TotalScores);
        ScorePanel.ShowLessonProgressInd(!lesson.isSystem);
        if (!lesson.isSystem) RewardCharacter.Preload();
    }

    void StartMusic(Lesson lesson)
    {
        backgrdMusicController.FixMusicOnState();
        hasOwnMusic = lesson.backgroundMusicName != "" && !lesson.BringsDefaultMusic && !Settings.HasFlag(ForceBgMusicFlag);
        if (hasOwnMusic) backgrdMusicController.PlayBackgrdMusicByPath(lesson.audiosPath + lesson.backgroundMusicName);
    }

    static void NoteStart(Lesson lesson)
    {
        Main.lastActiveLesson = Settings.LastLessonId = lesson.number;
        lesson.lessonStartTime = (float)Clock.Time;
        // Who has looked at the stickers is still shown the first lesson.
        if (!lesson.isStickersScene) Main.LessonStarted(lesson);
        lesson.IsNew = lesson.IsNewlyPublished = false;
        Lesson.SavePreviouslyPublishedList();
        lesson.PredownloadNextLesson();
        Main.SendEvent("startLesson", EventProperties(lesson));
    }

    /// <summary>What "startLesson" and "endLesson" have in common.</summary>
    public static Dictionary<string, object> EventProperties(Lesson lesson)
    {
        var properties = new Dictionary<string, object>
        {
            ["lessonID"] = $"{lesson.number}",
            ["language"] = lesson.language,
            ["teamTag"] = lesson.CurrentTag,
        };
        lesson.AddPartnerTo(properties);
        return properties;
    }

    /// <param name="taskId">The task that a link asked for.</param>
    void ShowFirstScreen(Lesson lesson, int? taskId)
    {
        int first = taskId is { } id ? lesson.GetIndexByTaskNum(id) : -1;
        // An album has no first page.
        if (first < 0 && lesson.isStickersScene)
            first = Array.FindIndex(lesson.tasks!, task => task is TaskChooseAnswers { view: TaskChooseAnswers.View.Stickers });
        if (taskId >= BackController.taskIdForResultScreen) ShowResult(TransitionMode.Empty);
        else if (first >= 0 || lesson.isSystem) StartTask(Math.Max(first, 0), TransitionMode.Empty, isShowDonePanelOnDone: true);
        else ShowLessonInfo(TransitionMode.Empty);
    }
}
