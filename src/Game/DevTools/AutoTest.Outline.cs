using Quendrix.Models.Tasks;
using Quendrix.TaskScripts;

namespace Quendrix;

public partial class AutoTest : QuendrixController
{
    public const int tryCount = 2;

    /// <summary>Lesson number → task id → task type.</summary>
    public static readonly Dictionary<int, Dictionary<int, string>> notDoneLessonAutoTestList = [];
    public static readonly Dictionary<int, int> tryCountListOfAutoTest = [];
    public static readonly HashSet<int> lessonsList = [], tasksList = [];
    public static bool isInterupt;

    public bool isCheckOnNotDone;
    public double timeSinceTaskStarted;

    public static bool IsInstance => false;
    public static AutoTest Instance => mainScript.Object.GetOrAdd<AutoTest>();

    public static void SwitchAutoTest(bool enable) => Settings.AutoTest = enable;
    public static bool CheckToChangeLanguage() => false;
    public static void OnChangeLanguage() { }
    public static bool isAllLangTested() => false;
    public static void SendCurrentAutoTestReport(bool isFinal) { }

    public void InitAutoTestInTask(TaskScript? taskScript) { }
    public void ResetTimeFromStart() { }
    public bool CheckNotDoneLessons() => false;
    public void DoTaskScreenshot(string prefix, Task? currentTask, float delay = 0, Action<bool>? callback = null) { }
}
