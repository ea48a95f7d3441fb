namespace Quendrix.Tests;

public sealed class DeveloperScreenTests : PlayedGame
{
    public DeveloperScreenTests()
    {
        Settings.DeveloperMode = true;
        StartGame();
        LogConsoleLocal.Instance.HideOnSession = true;
        // Until the loading picture has faded.
        Seconds(1);
    }

    [Fact]
    public void The_panel_adds_diamonds_and_opens_a_lesson_by_its_number()
    {
        Tap(At("btnSpr").WithX(20), then: 60);
        Shot("developer-panel");
        Assert.True(DevPanel.IsShown);
        Tap("AddDiamonds");
        Assert.Equal(100, Scores.TotalAdditionalScores);
        Tap("Deeplink");
        Type("1000");
        Tap("GoTo");
        if (DialogM.isShown()) Tap("Go there");
        Until(() => OpenLesson == 1000);
        Assert.False(DevPanel.IsShown);
    }

    [Fact]
    public void In_a_task_the_gear_closes_the_panel_too_and_a_typed_verse_presses_no_developer_keys()
    {
        Game.deepLinkCtrl.Goto("#///1000/1", withoutDialogs: true);
        Until("Who built the ark?");
        Seconds(1);
        Tap(At("btnSpr").WithX(20), then: 60);
        Assert.True(DevPanel.IsShown);
        Tap("btnSpr", then: 60);
        Assert.False(DevPanel.IsShown);

        Game.deepLinkCtrl.Goto("#///1000/41", withoutDialogs: true);
        Until(() => DeviceInput.IsTextExpected);
        Key("T");
        Assert.False(Settings.isAutoTest);

        AutoTest.SwitchAutoTest(true);
        Seconds(1);
        Key("T");
        Assert.False(Settings.isAutoTest);
    }

    [Fact]
    public void Clearing_all_assets_leaves_a_game_that_plays()
    {
        Scores.currLangScores.CurrentLangTotalAdditionalScore = 40;
        QuendrixController.LoadSettings(developerMode: true);
        Frames(10);
        Shot("developer-settings");
        Tap("Clear assets");
        Tap("Cancel");
        Assert.Contains("Just a test error!!", Warnings);
        Assert.Equal(40, Scores.TotalAdditionalScores);

        Tap("Clear assets");
        Tap("OK");
        Assert.Equal(0, Scores.TotalAdditionalScores);
        Tap("Home");
        Until("Lesson 1");
        Assert.True(Lesson.GetLessonByNumber(1)!.IsDownloaded);
    }

    static void ScrollTo(string name)
    {
        for (int i = 0; i < 30 && At(Scene.Find(name)!).Y < 150; i++) Drag(new(20, 150), new(20, 300), rest: 10, then: 30);
    }

    [Theory]
    [InlineData("SendLogs")]
    [InlineData("SendTestReport")]
    [InlineData("ClearPrefs")]
    [InlineData("ResetMigrateFlag")]
    [InlineData("ResetToPreloaded")]
    [InlineData("SwitchStage")]
    [InlineData("OnlineOffline")]
    public void After_each_action_the_first_lesson_still_opens(string button)
    {
        QuendrixController.LoadSettings(developerMode: true);
        Frames(10);
        ScrollTo(button);
        Tap(button);
        Tap("OK");
        Tap("Home");
        Until("Lesson 1");
        Game.StartSpecificLesson(1, 0, isDirectToTask: false);
        Until("LessonInfo");
        Assert.Empty(Warnings);
    }

    [Theory]
    [InlineData("Find broken bible ref", "Wrong ")]
    [InlineData("Test Encouragements", "Running...")]
    public void The_tools_of_the_panel_run(string button, string shown)
    {
        Tap(At("btnSpr").WithX(20), then: 60);
        Tap(button);
        Seconds(8);
        Shot("tool-" + button.Replace(' ', '-'));
        Assert.True(Sees(shown));
        Assert.Empty(Warnings);
    }

    [Fact]
    public void A_switch_takes_effect_when_the_screen_is_left()
    {
        QuendrixController.LoadSettings(developerMode: true);
        Frames(10);
        ScrollTo("TeacherModeCheckBox");
        Shot("developer-switches");
        Tap("TeacherModeCheckBox");
        Tap("Home");
        Assert.True(QuendrixController.IsTeacherMode);
    }

    [Fact]
    public void The_log_window_hides_plain_lines_on_request()
    {
        Log.Info("a plain line");
        Log.Warning("a warning");
        Key("C");
        Assert.True(Sees("a plain line"));
        Shot("log-window");
        Tap("ShowAll");
        Assert.Equal((false, true), (Sees("a plain line"), Sees("a warning")));
        Tap("Close");
        Assert.False(LogWindow.IsOpen);

        LogConsoleLocal.Instance.HideOnSession = false;
        Until("Warning: a warning");
        Shot("log-box");
        Tap("HIDE");
        Assert.False(Sees("a warning"));
    }
}
