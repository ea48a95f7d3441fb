using System.Diagnostics;
using Quendrix.Models;

namespace Quendrix;

/// <summary>The way from the first frame to the first screen, behind the loading picture.</summary>
public partial class Main
{
    /// <summary>Everything is loaded, and the back key works.</summary>
    public bool didMainStartCompleted;

    /// <summary>The first screen is up.</summary>
    public bool didMainStartCompletedWithHome;

    public DeepLinkCtrl deepLinkCtrl = null!;

    /// <summary>Called once, for an empty scene.</summary>
    public static void Begin()
    {
        var main = new SceneObject("Main").Add<Main>();
        main.CreateBase();
        main.StartSequence(main.StartIe());
    }

    void CreateBase()
    {
        mainScript = this;
        mainCamera = Camera.Main;
        tempObj = new SceneObject("Temp");
        scenesStack.Clear();
        scenesStack.Push("init");
        BackController.Clear();
        AppConfig.Init();
        Host.Current?.BarColor = ColorUtils.BesidePicture;
        console = Object.Add<LogConsole>();
        InstallationCheck.Run();
        InitBaseObjs();
        InitFontPref();
        Settings.UpdateCachedFlags();
        if (!AppConfig.isShowHomeBackGrd) mainCamera.Clear = Color.Parse("36A7DF");
        InitSafeArea();
        LoadingProgress.Instance.Show(isSimple: false, indLocalYPos: 0);
    }

    IEnumerator<Wait> StartIe()
    {
        // The child sees the picture before any work begins.
        yield return Wait.EndOfFrame;
        stepStart = Clock.RealTime;
        LogSinceLaunch("The first picture came");
        var puppy = Aside.Do(() => HomePuppy.Load());
        deepLinkCtrl = Object.Add<DeepLinkCtrl>();
        LoadingProgress.Instance.LogarithmProgress = true;
        if (LoadingProgress.Instance.IsPartnerSplashNeedDwn()) LoadingProgress.Instance.DownloadAndShowPartnerSplash();
        Settings.StartGPUSpeedEstimation();
        UpdateAppLifecycleFlags();
        yield return Wait.For(GetAdditionalDataJsonIe());
        yield return Wait.For(ReachProgress(30));
        yield return Wait.For(GetLanguagesJsonIe());
        yield return Wait.For(ReachProgress(35));
        yield return Wait.For(GetAppTextsAndInitIe());
        yield return Wait.For(ReachProgress(40));
        InitFont();
        yield return Wait.For(ReachProgress(50));
        Init(this);
        yield return Wait.For(ReachProgress(70));
        UpdateTotalsForLessons();
        yield return Wait.For(ReachProgress(85));

        AddHelpers();
        InitializeCloud();
        ReportStart();
        if (isFreshAppUpdate) MigrateVersion();
        CheckStorage();
        if (!isFreshAppInstall && !AppConfig.IsPartner) yield return Wait.For(MigrateData());
        Lesson.LoadStickersLessonsIdxs();
        Lesson.LoadPurchasedLessons();
        Models.Tasks.Task.LoadTasksViews();
        PlayCounts.LoadPlaysCount();
        Object.Add<GamesServiceScript>().Init();
        yield return Aside.Do(() => Storage.UnpackPreloaded());
        isShowingWizard = !isWizardShown;
        yield return puppy;
        // Behind the loading picture: when that goes, everything is drawn already.
        HomeScene.HideScene(false);
        HomeScene.InitLessonsIdxForScroll();
        yield return Wait.For(ReachProgress(100));
        LoadingProgress.Instance.SetProgress(100);
        yield return Wait.Frame;
        Finish();
    }

    void AddHelpers()
    {
        UpdateLocalizableTexts();
        Object.Add<InputS>();
        Object.Add<NeverSleep>();
        TextLinkObjsController.ShowInBible = (text, reference) => BibleHintPanel.Open("link", text, reference);
        _OrientationHandler = Object.Add<OrientationHandler>();
    }

    void Finish()
    {
        LoadingProgress.Instance.LogarithmProgress = false;
        SetShowGamesServicePrompt();
        if (AppConfig.EnableLocalNotification) PlatformAPIs.ClearAllDeliveredNotifications();
        didMainStartCompleted = true;
        backgrdMusicController.Init(isFreshAppUpdate, isGetAddDataJson && isGetLanguagesJson && isGetAppTextsAndInit);
        if (!isFreshAppInstall && Settings.isAutoTest) AutoTest.SwitchAutoTest(true);
        // A dialog that came up meanwhile stays.
        DialogM.isPreventDestroy = true;
        ShowFirstScreen();
        LoadingProgress.Instance.FadeAway();
        DialogM.isPreventDestroy = false;
        DevPanel.CreateIfWanted();
        Account.Current.RefreshEmailToken(forceRefresh: false);
        ABTesting.SetABtestingExperiments();
        didMainStartCompletedWithHome = true;
        SaveWarning.TellAtStart();
        LogSinceLaunch("The first screen came");
    }

    static void LogSinceLaunch(string what)
    {
        using var process = Process.GetCurrentProcess();
        Dbg.Log(FormattableString.Invariant($"{what} {(DateTime.Now - process.StartTime).TotalSeconds:f2} s after the program was started."));
    }
}
