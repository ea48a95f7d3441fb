namespace Quendrix;

/// <summary>Opens the screens. Each one tells its name, and what the back key returns to.</summary>
public partial class QuendrixController
{
    static void Announce(string name, bool isOverlay = true, SceneType back = SceneType.None)
    {
        mainScript.SetSceneNameAndSendEvent(name, isOverlay, isHidden: false);
        if (back != SceneType.None) BackController.Push(back);
    }

    /// <summary>Takes the place of all that was open.</summary>
    static void MakeRoom(SceneObject? excluded = null)
    {
        HomeScene.HideScene(true);
        mainScript.CleanScene(excluded);
    }

    public static void UnloadTopScene() => mainScript.UnloadTopSceneAndReturnToPrevious();

    /// <summary>Leaves whatever is open.</summary>
    /// <param name="forceNotLoadSysScene">No offer comes in between.</param>
    public static void LoadHome(bool forceNotLoadSysScene = false)
    {
        Announce("HomeScene", isOverlay: false, SceneType.Home);
        if (voiceOverAudio) voiceOverAudio.StopAudio();
        bool wasSystem = (_LessonScene ? _LessonScene!.lesson : Lesson.GetCurrent()) is { isSystem: true };
        if (_LessonScene) mainScript.ResetLastLessonId();
        mainScript.CleanScene();
        HomeScene.MaybeRefreshLessons(isOnlyInHome: false);
        mainScript.LoadHome_noClearScene();
        Host.Current?.ReturnMemory();
        StopLoadingProcess();
        if (!forceNotLoadSysScene && !mainScript.ShowWaitingWelcome() && !wasSystem) mainScript.MaybeShowSystemScene(false);
        BackController.isBackPrevent = false;
    }

    /// <summary>Opens the current lesson, or the one that a link asked for.</summary>
    public static void LoadLesson(bool isSysLesson = false)
    {
        if (isSysLesson || Settings.HasFlag(Settings.KeepHomeScene)) HomeScene.HideScene(true);
        else HomeScene.DestroyInstance();
        mainScript.CleanScene();
        if (isSysLesson || mainScript.jumpToLessonNo > 0) Lesson.currentNumber = mainScript.jumpToLessonNo;
        LessonScene.CreateInstance(objectsTrf, isSysLesson);
        Announce("LessonScene", isOverlay: false);
    }

    public static void LoadSettings(bool developerMode = false)
    {
        Announce(developerMode ? "DeveloperSettingsScene" : "SettingsScene", isOverlay: false, SceneType.Settings);
        if (homeBackgroundObj) homeBackgroundObj.Active = true;
        mainScript.PlaceFrameForSettings();
        MakeRoom();
        if (developerMode) ConsoleScene.Create();
        else SettingsScene.CreateSceneInstance(Localization.Translate("SettingsScene"));
    }

    public static void LoadInfoScene()
    {
        Announce("InfoScene", back: SceneType.Info);
        MakeRoom();
        InfoScene.CreateSceneInstance(Localization.Translate("InfoScene"));
    }

    public static void LoadDonateScene()
    {
        Announce(DonateScene.SceneName, back: SceneType.TextStory);
        DonateScene.CreateSceneInstance();
    }

    public static void LoadHowToPlay() =>
        LoadInfoText("HowToPlay", SceneType.HowToPlay, "HowToPlay", "InfoLessonsText",
            (title, text) => TextScene.CreateTextScene("HowToPlayScene", title, text)).AddButtonToAbout();

    public static void LoadAbout() => LoadInfoText("AboutScene", SceneType.About, "About", "AboutLessonsText",
        (title, text) => AboutScene.Open("AboutScene", title, text));

    /// <summary>How to play and the page about the game take each other's place.</summary>
    static MenuScreen LoadInfoText(string sceneName, SceneType back, string titleKey, string textKey, Func<string, List<string>, MenuScreen> open)
    {
        (MenuScreen.Top as TextScene)?.Remove();
        Announce(sceneName, back: back);
        HomeScene.HideScene(true);
        return open(Localization.Translate(titleKey), Localization.ArrayTranslate(textKey));
    }

    /// <param name="isSearch">With a field to look for lessons.</param>
    public static SceneObject LoadTextScene(string nameScene, string titleStr, List<string> infoItems,
        int fontSize = 36, float verticalStep = 0, bool isSearch = false)
    {
        Announce(nameScene, back: SceneType.TextStory);
        return TextScene.CreateTextScene(nameScene, titleStr, infoItems, fontSize, verticalStep, isSearch).Object;
    }

    public static void LoadAccount()
    {
        Announce("AccountScene", back: SceneType.UserInfo);
        MakeRoom();
        UserInfoScript.Instance.InitScene();
    }

    /// <param name="previous">Stays behind the languages.</param>
    public static LangSelectionScene LoadLangScene(SceneObject? previous = null)
    {
        Announce("LangScene", back: SceneType.Language);
        MakeRoom(previous);
        return LangSelectionScene.CreateSceneInstance(previous);
    }

    public static void LoadAvatars()
    {
        Announce("AvatarsScene", back: SceneType.Avatars);
        MakeRoom();
        mainScript.SetFlavorFrame();
        AvatarsScene.Instance.InitScene();
    }

    public static void LoadChatList()
    {
        Announce("ChatList", back: SceneType.Chat);
        mainScript.OpenChatList();
    }

    // Screens that are played as lessons.
    public static void LoadStore() => LoadSystemScreen("StoreScene", SystemLesson.Shop);
    public static void LoadAudioStory() => LoadSystemScreen("StoryScene", SystemLesson.StoryScene);
    public static void LoadWelcomeScene() => LoadSystemScreen("WelcomeScene", SystemLesson.WelcomeScene);
    public static void LoadNotifyScene() => LoadSystemScreen("NotifyScene", SystemLesson.NotifyScene);
    public static void LoadPaperScene() => LoadSystemScreen("PaperScene", SystemLesson.PaperScene);
    public static void LoadLabScene() => LoadSystemScreen("LabScene", SystemLesson.LabScene);
    public static void LoadShareScene() => LoadSystemScreen("ShareScene", SystemLesson.ShareScene);
    public static void LoadRateScene() => LoadSystemScreen("RateScene", SystemLesson.RateScene);

    static void LoadSystemScreen(string name, SystemLesson screen)
    {
        Announce(name);
        if (screen is SystemLesson.ShareScene or SystemLesson.RateScene) mainScript.isRateAppQuestion = screen == SystemLesson.RateScene;
        HomeScene.HideScene(true);
        mainScript.LoadSystemScene(screen);
    }

    public static void HideLoadingIndicator()
    {
        if (LoadingProgress.IsInstance) LoadingProgress.Instance.Diactivate();
    }
}
