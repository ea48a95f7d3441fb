namespace Quendrix;

/// <summary>Keys and gestures that work in developer mode.</summary>
public partial class Main
{
    const double AutoTestHold = 1.5;

    static readonly string[] testLanguages = ["en-us", "ru-ru", "en-gb", "uk-ua"];
    static readonly int[] testTasks = [4783, 1546, 1077, 885, 1542, 1046, 1118];

    /// <summary>Good ones, and some that must not do any harm.</summary>
    static readonly string[] testLinks =
    [
        "", "#", "#stage/", "#prod/en-us", "#/ru-ru", "#/ru-ru?file_ts=1", "#/uk-ua/level2", "#/ru-ru/levelA", "#/uk-ua/level1/97",
        "#/ru-ru/level1/96", "#/uk-ua/level1/97/1269", "#stage/ru-ru/level1/96/1546", "#prod/uk-ua/level1/97/1271?file_ts=2",
        "#/uk-ua/level1/97/1271?file_ts=3", "#/ru-ru/level1/105", "#/ru-ru/level1/105/1099", "#/en-us/level1/340/6042", "#/ru-ru//414/6029",
    ];

    int testTask, testLanguage, testLink = -1;

    // The most fingers of the touch that is under way, and since when there were so many.
    int fingers;
    double fingersSince;

    // After all screens: by now those that read the keyboard have said so.
    protected override void OnLateFrame()
    {
        if (!Settings.isDeveloperMode) return;
        if (didMainStartCompleted && !IsTyping) ServeKeys();
        ServeFingers();
        if (DeviceInput.KeyWentDown("Right")) iNumEff += iNumEff > 4 ? 0 : 1;
        else if (DeviceInput.KeyWentDown("Left")) iNumEff -= iNumEff < 4 ? 0 : 1;
    }

    /// <summary>A field that reads the keyboard gets the letters. In the automatic test the hand types, and T has to end it.</summary>
    static bool IsTyping =>
        DeviceInput.IsTextExpected && !Settings.isAutoTest || CustomDialog.isInstance || WebViewScreen.IsInstance || DevPanel.IsShown
        || lastActiveScene == LessonSearch.SceneName || objectsTrf.Find("Chat") || Utils.LoginDialog.IsInstance || DBChat.currentRoom is not null
        || _LessonScene && _LessonScene!.lesson is { CurrentTaskScript: { } } lesson
            && (lesson.isSystem || lesson.GetTaskByIndex(lesson.currentTaskIdx)?.type is "crossword" or "input_text");

    void ServeKeys()
    {
        if (DeviceInput.KeyWentDown("P"))
        {
            // With the right shift key time stands still, and goes on.
            if (DeviceInput.KeyIsHeld("Right Shift")) Clock.Scale = 1 - Clock.Scale;
            else LoadPaperScene();
        }
        if (DeviceInput.KeyWentDown("C")) LogConsole.ShowConsole(showWarningErrorOnly: false);
        if (DeviceInput.KeyWentDown("V")) VideoScreen.ToggleTestVideo();
        if (DeviceInput.KeyWentDown("B")) LoadLabScene();
        // In the mini-world this key climbs.
        if (DeviceInput.KeyWentDown("W") && !isMiniGameMode) ShowWelcomeIfNeeded(afterTap: false, forceShow: true, isDelay: false, null);
        if (DeviceInput.KeyWentDown("E"))
        {
            if (DeviceInput.KeyIsHeld("Left Shift")) MaybeShowSystemScene_ResetAllCounters();
            MaybeShowSystemScene(mustShow: true);
        }
        if (DeviceInput.KeyWentDown("T"))
        {
            if (DeviceInput.KeyIsHeld("Left Shift")) Settings.AccelerateTest = !Settings.isAutoTest;
            AutoTest.SwitchAutoTest(!Settings.isAutoTest);
        }
        if (DeviceInput.KeyWentDown("G")) GoToTestTask(testTask = (testTask + 1) % testTasks.Length, testLanguage);
        else if (DeviceInput.KeyWentDown("L")) GoToTestTask(testTask, testLanguage = (testLanguage + 1) % testLanguages.Length);
        if (DeviceInput.KeyWentDown("J")) deepLinkCtrl.Goto(testLinks[testLink = (testLink + 1) % testLinks.Length]);
    }

    void GoToTestTask(int task, int language) => deepLinkCtrl.Goto($"#/{testLanguages[language]}/level/96/{testTasks[task]}");

    /// <summary>Four fingers, held for a while, switch the automatic test.</summary>
    void ServeFingers()
    {
        int now = DeviceInput.Touches.Count;
        if (now is 4 or 5 && now > fingers) (fingers, fingersSince) = (now, Clock.RealTime);
        if (now > 0 || fingers == 0) return;
        double held = Clock.RealTime - fingersSince;
        if (fingers == 4 && held >= AutoTestHold) AutoTest.SwitchAutoTest(!Settings.isAutoTest);
        fingers = 0;
    }
}
