namespace Quendrix;

/// <summary>
/// The first screen: the lessons to choose from, between the counters and a bar of buttons. There is one at a time; while other
/// screens are open it is hidden or gone.
/// </summary>
public partial class HomeScene : QuendrixController
{
    const float ListPosZ = -2, BarPosZ = -140, PuppyPosZ = -150;

    static HomeScene? instance;

    /// <summary>The lesson that was opened last, by its icon or by a link.</summary>
    public static int lessonNumberLast;

    /// <summary>Null while there is none.</summary>
    public static SceneObject? isSceneObject => instance ? instance.Object : null;

    public static bool IsHidden => !instance || !instance.Object.IsActive;

    public static HomeScene Instance => instance ? instance : Create(isHidden: false);

    /// <param name="hide">False also makes it, if it isn't there.</param>
    public static void HideScene(bool hide)
    {
        if (instance && hide) instance.Hide();
        else if (instance) instance.Show();
        else if (!hide) Create(isHidden: false);
    }

    public static void DestroyInstance()
    {
        if (!instance) return;
        instance.Hide();
        instance.Object.Destroy();
        instance = null;
    }

    /// <summary>Builds it anew, hidden if it was.</summary>
    public static void RecreateInstance()
    {
        bool wasHidden = IsHidden;
        DestroyInstance();
        Create(wasHidden);
    }

    /// <summary>Builds the list and the bar anew for the current language and level.</summary>
    /// <param name="force">Reads the catalogue again, and asks the server even if it is fresh.</param>
    public void RefreshScene(bool isHidden, bool force)
    {
        if (force) ReadCatalogue(force: true);
        ShowLessons();
        SetupBottomBarButtons();
        if (isHidden) Hide();
        else Show();
        InviteChatGuest();
    }

    /// <summary>Asks for one test whether there is a newer game, as soon as the home screen is shown.</summary>
    /// <param name="lessonMinAppVer">What a tapped lesson needs; the child is told of that at once.</param>
    public static void TestForAppUpdate(string lessonMinAppVer)
    {
        if (lessonMinAppVer != "") UpdateNotice.TellOfLesson(lessonMinAppVer);
        else UpdateNotice.IsWanted = true;
    }

    /// <summary>Closes an offer to buy, the grouped lessons or the bubble of a level. False when none of them is shown.</summary>
    public static bool CloseWhatIsOpen()
    {
        if (IsHidden) return false;
        if (!MessageBox.instances.Exists(box => box.isShown)) return LessonsGroup.Close() || DifficultySelector.CloseBubble();
        MessageBox.HideAllPanel();
        return true;
    }

    static HomeScene Create(bool isHidden)
    {
        var home = instance = new SceneObject("Home", objectsTrf).Add<HomeScene>();
        home.Init();
        home.RefreshScene(isHidden, force: false);
        return home;
    }

    void Init()
    {
        if (Features.HasFlag("enableBackController")) Settings.SetFlag(Settings.IsBackController, true);
        var waiting = LessonIconController.iconOptimResolutionDnld;
        if (waiting.Count == 0 && Storage.DeSerealizeListInResult(Storage.iconsFullResDnldFileName, Settings.Language,
            out List<string> stored))
            waiting.AddRange(stored);
        ReadCatalogue(force: false);
        AddBars();
        Object.Add<HomeGuide>();
        Scores.Reloaded += RefreshIcons;
    }

    void Show()
    {
        RememberPosition();
        secondsShown = 0;
        newInSight.Clear();
        Object.Active = true;
        LoadHomeBackground();
        ShowCounters(true);
        if (mainScript.didMainStartCompleted) backgrdMusicController.PlayBackgrdMusic();
        DifficultySelector.Instance?.ShowLevels();
        NeedIconsLabelUpdate = false;
        // Teacher mode, labels and locks may have changed in the settings.
        if (isListForTeacher != IsTeacherMode) ShowLessons();
        else List?.Refresh();
        ReturnToLastLesson();
    }

    void Hide()
    {
        if (!Object.Active) return;
        RememberPosition();
        LessonsGroup.Close();
        DifficultySelector.CloseBubble();
        HandHelper.AnimHelperStop(isImmediately: true);
        ShowCounters(false);
        Object.Active = false;
        DownloadLessonAssetsController.SendDnldAnalytics();
        IconStatistics.ResetDnldAnalyticsProp();
    }

    protected override void OnFrame()
    {
        UpdateBars();
        EndWaiting();
        UpdateSecondsShown();
        LeadOnAfterStart();
        PointOutNew();
        if (NeedIconsLabelUpdate) RefreshIcons();
        NeedIconsLabelUpdate = false;
        UpdateNotice.ShowIfWanted();
    }

    protected override void OnDestroy() => Scores.Reloaded -= RefreshIcons;

    protected override void OnQuit() => RememberPosition();
}
