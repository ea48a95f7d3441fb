/*
 * Gives each switch a constant, so that callers of HasFlag and SetFlag need not spell the string.
 * The string is what those calls receive, and it can differ from the constant's name: AutoTestFlag
 * is "Enable AutoTest(AT)". Keep the strings distinct, or two constants would name the same
 * switch.
 */
namespace Quendrix;

/// <summary>The names of the switches for <see cref="HasFlag"/> and <see cref="SetFlag"/>.</summary>
public static partial class Settings
{
    // Set by parents and teachers.
    public const string TeacherMode = "TeacherMode";
    public const string UnlockAllLessons = "UnlockAllLessons";
    public const string NaviThumbCarousel = "Navi_thumbCarousel";
    public const string NaviDarkTheme = "Navi_dark_theme";
    /// <summary>
    /// Here and in IsNewFont the string drops the "Is", so a search for one spelling can miss the
    /// other.
    /// </summary>
    public const string IsBackController = "BackController";
    public const string IsNewFont = "NewFont";

    // Noted by the game.
    public const string OwnsAllSongs = "OwnsAllSongs";

    // Set in the developer settings.
    public const string AcceleratedEngagementFlag = "AcceleratedEngagement";
    public const string EngagementDuringAutoTestFlag = "EnableEngagementDuringAutoTest";
    public const string CameraCountdownFlag = "Camera Countdown";
    public const string AccelerateTestFlag = "AT_Accelerate option";
    public const string AutoTestOnlyOneLessonFlag = "AT_OneLesson option";
    public const string AutoTestFlag = "Enable AutoTest(AT)";
    public const string RestartAutotestFlag = "LoopedAutotest";
    public const string SendFailedTasksScreensFlag = "SendFailedTasksScreens";
    public const string SendAllTaskScreensFlag = "SendAllTaskScreens";
    public const string ShowSyntheticFlag = "ShowSynthetic";
    public const string DemoMode = "DemoMode";
    public const string BrenloMode = "BrenloMode";
    public const string DisableHandHelper = "DisableHandHelper";
    public const string DisableBiblePanel = "DisableBiblePanel";
    public const string EnableChat = "EnableChat";
    public const string MovieMode = "MovieMode";
    /// <summary>
    /// QuendrixController.SafeArea asks for this after DisableSafeArea, so with both on the full
    /// screen is used and nothing is simulated.
    /// </summary>
    public const string SimulateSafeArea = "SimulateSafeArea";
    /// <summary>
    /// Makes the safe area the whole screen, a Rect of (0, 0, 1, 1), so that both margins become 0.
    /// </summary>
    public const string DisableSafeArea = "DisableSafeArea";
    public const string EnableDebugLogs = "EnableDebugLogs";
    public const string KeepHomeScene = "KeepHomeScene";
    public const string ShowMemPanel = "ShowMemPanel";
    public const string DebugStickers = "DebugStickers";
    public const string CalcBrushSize = "CalcBrushSize";
    public const string DrawLineUseCircles = "DrawLineUseCircles";
}
