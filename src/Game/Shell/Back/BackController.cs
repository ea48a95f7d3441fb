using Quendrix.Utils;

namespace Quendrix;

/// <summary>Answers the back key: remembers the last three screens, newest first, and returns to the one before.</summary>
public static class BackController
{
    const int Longest = 3;

    /// <summary>A link to a task of this number or a higher one means the lesson's last screen.</summary>
    public const int taskIdForResultScreen = 7777777;

    public static readonly List<SceneProp> scenesList = [];

    /// <summary>The key is ignored while a task loads. The task allows it again.</summary>
    public static bool isBackPrevent;

    /// <summary>No screen lies behind this one: the key leaves the game.</summary>
    public static bool isNextExit { get; private set; }

    public static bool isLastResultScene => scenesList is [{ type: SceneType.LessonResult }, _, ..];

    /// <summary>Notes that this screen is shown now. All tasks of a lesson count as one screen.</summary>
    public static void Push(SceneType type, int lessonId = -1, int taskId = -1)
    {
        var entry = EntryFor(type, lessonId);
        isNextExit = entry.type == SceneType.Home;
        if (scenesList is [var newest, ..] && newest == entry with { type = type }) return;
        scenesList.Insert(0, entry);
        if (scenesList.Count > Longest) scenesList.RemoveAt(Longest);
    }

    static SceneProp EntryFor(SceneType type, int lessonId)
    {
        if (lessonId < 0 || Lesson.GetLessonByNumber(lessonId) is not { } lesson) return new(type);
        var shown = lesson.isSystem ? SceneType.Dummy : type;
        switch (type)
        {
            case SceneType.LessonInfo or SceneType.LessonResult:
                if (type == SceneType.LessonInfo && scenesList is [{ type: SceneType.LessonInfo }, _, ..]) scenesList.RemoveAt(0);
                return new(shown, lessonId, -1);
            default:
                return new(shown, lesson.isSystem ? lessonId : 0);
        }
    }

    /// <summary>The screen before this one, which takes its place; an empty entry when there is none.</summary>
    public static SceneProp Pop()
    {
        if (scenesList.Count < 2) return default;
        scenesList.RemoveAt(0);
        return scenesList[0];
    }

    public static void Clear() => scenesList.Clear();

    public static void DoBack()
    {
        if (isBackPrevent || QuendrixController.isLoadingProcess || CloseWhatIsOpen() || QuendrixController.isMiniGameMode) return;
        if (MenuScreen.Top is { } menu)
        {
            menu.GoBack();
            return;
        }
        // The questions of the first start have no screen behind them.
        if (QuendrixController.mainScript is { isShowingWizard: true }) return;
        if (isNextExit)
        {
            Clear();
            scenesList.Add(new(SceneType.Home));
            PlatformAPIs.ExitFromApp(false);
            return;
        }
        var before = Pop();
        Dbg.Log($"Back to {before.type}");
        Show(before);
    }

    static bool CloseWhatIsOpen()
    {
        if (Captcha.IsInstance) Captcha.Close();
        else if (MessageBox.CloseBox() || ColorPicker.CloseIfOpen()) return true;
        else if (BugSelectDialog.Instance is { } report) report.Cancel();
        // A report dialog may lie over the dialog that opened it.
        else if (DialogM.isShown() && !(CustomDialog.isInstance && CustomDialog.Instance is ReportDialog)) DialogM.GoBack();
        else if (PrivacyScene.IsInstance) PrivacyScene.Close();
        else if (SharingDialog.IsOpen) SharingDialog.Cancel();
        else if (CustomDialog.isInstance) CustomDialog.Instance.HideAndDestroy(0.3f);
        else if (QuendrixController.achievementHandler is { panelIsShown: true } achievements) achievements.HideAndDestroyAchievementsTable();
        else if (QuendrixController._LessonScene?.GetCurrentTaskScript() is { } task && task && task.CloseWhatIsOpen()) return true;
        else if (NaviPanel.IsOpen) NaviPanel.HideIfOpen();
        else return OfferScene.LeaveForNextLesson() || HomeScene.CloseWhatIsOpen();
        return true;
    }

    static void Show(SceneProp screen)
    {
        var lesson = QuendrixController._LessonScene ? QuendrixController._LessonScene!.lesson : null;
        bool isItsLesson = lesson?.number == screen.lessonId;
        switch (screen.type)
        {
            // Songs and stories go on playing, so they end in their own way.
            case SceneType.Home when lesson != null && Main.lastActiveScene is "MusicScene" or "StoryScene" && lesson!.CurrentTaskScript:
                lesson.CurrentTaskScript!.OnExitTask();
                isNextExit = true;
                break;
            case SceneType.About:
                QuendrixController.LoadAbout();
                break;
            case SceneType.Settings:
                QuendrixController.LoadSettings(false);
                break;
            case SceneType.UserInfo:
                break;
            case SceneType.Lesson when isItsLesson && QuendrixController._LessonNavigation:
                isBackPrevent = true;
                QuendrixController._LessonNavigation!.GoToTask(lesson!.GetIndexByTaskNum(screen.taskId), isSaveResult: true,
                    isThmbnailEffect: true, QuendrixController.TransitionMode.None, isShowDonePanelOnDone: true);
                break;
            case SceneType.LessonInfo when isItsLesson:
                QuendrixController._LessonScene!.ShowLessonInfo(QuendrixController.TransitionMode.None);
                break;
            case SceneType.LessonInfo:
            case SceneType.LessonResult when !isItsLesson:
                if (!QuendrixController.mainScript.StartSpecificLesson(screen.lessonId, screen.taskId, isDirectToTask: true))
                    QuendrixController.LoadHome();
                break;
            default:
                QuendrixController.LoadHome();
                break;
        }
    }
}
