namespace Quendrix;

/// <summary>
/// The game plays itself: the hand demonstrates every task for real, and the home screen picks lesson after lesson and
/// language after language.
/// </summary>
public partial class AutoTest : QuendrixController
{
    /// <summary>A lesson has failed when this many of its tasks were left unfinished.</summary>
    public const int tryCount = 2;

    /// <summary>A looping test with failures rests for thirty days, so that they can be looked at.</summary>
    const double RestAfterFailure = 2.592e6;

    /// <summary>In the current language: lesson number → task id → task type.</summary>
    public static readonly Dictionary<int, Dictionary<int, string>> notDoneLessonAutoTestList = [];

    /// <summary>In the current language: lesson number → how often a task of it was left unfinished.</summary>
    public static readonly Dictionary<int, int> tryCountListOfAutoTest = [];

    /// <summary>Numbers and ids of all that was played in the current language.</summary>
    public static readonly HashSet<int> lessonsList = [], tasksList = [];

    /// <summary>Somebody touched the screen, or the game went to the background.</summary>
    public static bool isInterupt;

    static LogConsoleLocal? countdownBox;

    // These last for the whole test.
    static readonly HashSet<string> langugesList = [], failedLanguagesList = [];
    static readonly HashSet<int> failedLessonsList = [], failedTasksList = [];

    static AutoTest? instance;
    static double testStartTime, testEndTime;
    static long testStartTimeUnix;
    static int testNumber, testEventNumber;

    Sequence? restartWait;

    public static bool IsInstance => instance;
    public static AutoTest Instance => instance ? instance : instance = mainScript.Object.Add<AutoTest>();

    /// <summary>Seconds since the test began; 0 before the first one.</summary>
    static double TestDuration => testNumber == 0 ? 0 : (Settings.isAutoTest ? Main.AppTimeActive() : testEndTime) - testStartTime;

    public static void SwitchAutoTest(bool enable)
    {
        if (enable) SwitchOn();
        else SwitchOff();
        soundControl?.PlayNewAudioOnce(soundControl.bubbleApear);
        ScoreFly.Show(objectsTrf, enable ? "AUTO-TEST ON" : "AUTO-TEST OFF", Vec3.Zero, color: enable ? new(0, 1, 0) : new(1, 0, 0));
    }

    static void SwitchOn()
    {
        Instance.Enabled = true;
        Settings.AutoTest = true;
        isInterupt = false;
        ClearOnCurrLang();
        ResetTest();
        if (!countdownBox && !IsDisableDevPanel) countdownBox = LogConsoleLocal.CreateNewInstance("AutotestBox");
        NeverSleep.SetNeverSleep();
        langugesList.Add(Settings.Language);
        if (!_LessonScene || _LessonScene.lesson is null) return;
        var screen = _LessonScene.GetCurrentTaskScript();
        Instance.InitAutoTestInTask(screen);
        if (screen) screen.StartAutoTestByHelper();
    }

    static void SwitchOff()
    {
        if (instance) instance.Destroy();
        instance = null;
        if (countdownBox) countdownBox!.Object.Destroy();
        Settings.AutoTest = false;
        testEndTime = Main.AppTimeActive();
        if (!HandHelper.isInAutoTest) return;
        // What the hand has begun would still answer the task.
        HandHelper.AnimHelperStop();
        HandHelper.isInAutoTest = false;
        if (_LessonScene && _LessonScene!.GetCurrentTaskScript() is { IsAlive: true } screen) screen.EndAutoTestByHelper();
    }

    /// <summary>Begins the next test number.</summary>
    public static void ResetTest()
    {
        failedLessonsList.Clear();
        failedTasksList.Clear();
        failedLanguagesList.Clear();
        langugesList.Clear();
        (testStartTimeUnix, testStartTime) = (TimeUtils.EpochSeconds, Main.AppTimeActive());
        (testNumber, testEventNumber) = (testNumber + 1, -1);
    }

    static void ClearOnCurrLang()
    {
        notDoneLessonAutoTestList.Clear();
        tryCountListOfAutoTest.Clear();
        lessonsWithExtraTry.Clear();
        lessonsList.Clear();
        tasksList.Clear();
    }

    public static bool isAllLangTested() => langugesList.Count >= Localization.GetAvailableLangShortCodes().Length;

    public static void OnChangeLanguage()
    {
        ClearOnCurrLang();
        langugesList.Add(Settings.Language);
    }

    /// <summary>Called when no lesson is left to play. True when the caller is to change the language, false at the test's end.</summary>
    public static bool CheckToChangeLanguage()
    {
        if (instance && instance.restartWait is { IsRunning: true } && Settings.RestartAutotest) return false;
        SendAnalytics();
        if (isAllLangTested() && !EndCycle()) return false;
        ClearOnCurrLang();
        return true;
    }

    /// <returns>True when the next cycle begins at once.</returns>
    static bool EndCycle()
    {
        SendCurrentAutoTestReport(isFinal: true);
        Dbg.LogDebug("AutoTest cycle end, test number = " + testNumber);
        if (!Settings.RestartAutotest)
        {
            SwitchAutoTest(false);
            return false;
        }
        if (failedLessonsList.Count > 0 && instance)
        {
            instance.restartWait = instance.StartSequence(WaitSomeBeforeRestartAutoTestIe());
            return false;
        }
        ResetTest();
        return true;
    }

    static IEnumerator<Wait> WaitSomeBeforeRestartAutoTestIe()
    {
        yield return Wait.Seconds(RestAfterFailure);
        if (Settings.RestartAutotest) ResetTest();
    }
}
