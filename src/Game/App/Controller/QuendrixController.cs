namespace Quendrix;

/// <summary>What all screens share, at hand for every behaviour that derives from it.</summary>
public partial class QuendrixController : TouchBehaviourS
{
    // The roots of everything that is built.
    public static Main mainScript = null!;
    public static Camera mainCamera = null!;
    /// <summary>Every screen is built below it.</summary>
    public static SceneObject objectsTrf = null!;
    /// <summary>The parent of objects that are being destroyed.</summary>
    public static SceneObject forDestroyTrf = null!;
    /// <summary>Carries the running downloads.</summary>
    public static SceneObject tempObj = null!;
    public static SceneObject? homeBackgroundObj;

    // Only while a lesson runs.
    public static LessonScene? _LessonScene;
    public static LessonNavigation? _LessonNavigation;
    public static INaviBar? _NavigationBar;

    public static LogConsole? console;
    public static AchievementsHandler? achievementHandler;
    public static OrientationHandler? _OrientationHandler;

    /// <summary>A screen or a lesson is loading: the back key has to wait.</summary>
    public static bool isLoadingProcess;
    public static void ActivateLoadingProcess() => isLoadingProcess = true;
    public static void StopLoadingProcess() => isLoadingProcess = false;

    public static bool isMiniGameMode, isVolumeTooLowTest, cloudReady;
    /// <summary>The data folder is the one that this installation wrote.</summary>
    public static bool isSandboxExist;
    /// <summary>The home screen's icons show outdated labels.</summary>
    public static bool NeedIconsLabelUpdate;

    public static float delayBeforeHighlightNaviButton = 5;
    /// <summary>How often the hand pointed at a button that ends a task.</summary>
    public static int handShownOnDoneCount;
    /// <summary>How message boxes appear; developers can try others.</summary>
    public static int iNumEff;

    /// <summary>Under the icons of lessons that are not out yet.</summary>
    public static string soonStr = "";
    public static string avatarStr = "";

    /// <summary>With this flag music goes on in lessons.</summary>
    public const string ForceBgMusicFlag = "ForceMusic";

    /// <summary>Called once, before the first screen.</summary>
    public static void InitBaseObjs()
    {
        objectsTrf = new SceneObject("Objects");
        forDestroyTrf = new SceneObject("forDestroyObj");
    }

    public static void LogLowMemoryEvent(string scene) =>
        Dbg.LogDevWarning($"{scene}: Low memory! {Environment.WorkingSet >> 20} MB used", "LowMemory", scene, forceShowOnScreen: true);

    /// <summary>Children of a class don't sign in to the games service.</summary>
    public static bool IsShowGamesServicePrompt { get; private set; } = true;
    public static void SetShowGamesServicePrompt() => IsShowGamesServicePrompt = Settings.UserCode == "";
}
