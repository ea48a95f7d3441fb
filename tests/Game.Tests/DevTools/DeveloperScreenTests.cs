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

    [Fact]
    public void A_switch_takes_effect_when_the_screen_is_left()
    {
        QuendrixController.LoadSettings(developerMode: true);
        Frames(10);
        for (int i = 0; i < 10 && At(Scene.Find("TeacherModeCheckBox")!).Y < 150; i++) Drag(new(20, 150), new(20, 300), rest: 10, then: 30);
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
