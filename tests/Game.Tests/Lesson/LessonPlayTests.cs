using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>The way through a lesson, with a child's finger.</summary>
public class LessonPlayTests : PlayedLesson
{
    [Theory]
    [InlineData("main")]
    [InlineData("partner")]
    public void The_bar_works_on_a_solved_task_that_the_child_comes_back_to(string edition)
    {
        Begin(edition, [Quiz(1), Quiz(2), Quiz(3)]);
        Push(Forward);
        SolveAndGoOn();
        SolveAndGoOn();
        Push(Back);
        Seconds(2);
        Assert.Equal((2, true), (TaskId, _NavigationBar!.IsDoneMode));
        Push(Back);
        Assert.Equal(1, TaskId);
    }

    [Theory]
    [InlineData("main")]
    [InlineData("partner")]
    public void A_lesson_is_played_from_its_picture_to_its_result_and_found_done_the_next_day(string edition)
    {
        Begin(edition, [Quiz(1), Quiz(2)]);
        Assert.Equal((0, QuendrixController.additionalScoreOnOpenLesson), Totals);
        Tap(ScreenMiddle);
        Settle();

        Tap("Wrong");
        Tap(Forward);
        Until(() => DonePanel.IsInstance && DonePanel.Instance.IsPanelShown);
        Assert.Equal((0, 1), (Totals.Stars, Played.mistakesCurrent));
        if (edition == "partner")
        {
            Tap(new Vec2(270, 250), then: 50);
            Assert.False(DonePanel.IsOpen);
        }
        // Beside the panel a tap closes it and chooses the answer that it hits.
        SolveAndGoOn();
        Solve();
        // Nobody touches anything: the lesson goes on by itself.
        Until("LessonResult");
        Assert.Equal("true", Events.Single(e => e.Name == "endLesson").Properties["doneNow"]);
        var earned = Totals;
        Assert.Equal(4, earned.Stars);
        Seconds(1);
        Push(Home);
        Assert.Null(OpenLesson);
        Assert.Empty(Exceptions);

        Restart();
        Assert.Null(OpenLesson);
        OpenAt("/2");
        Assert.True(DonePanel.IsOpen);
        Seconds(5);
        Assert.Equal(earned, Totals);
        Assert.True(LessonResult.IsDoneOrEmpty(Number));
    }

    [Theory, InlineData("main"), InlineData("partner")]
    public void Who_comes_too_late_for_the_check_mark_still_gets_the_praise(string edition)
    {
        Begin(edition, [Quiz(1), Quiz(2)]);
        Push(Forward);
        Tap("Right", then: 1);
        var checkMark = At(_NavigationBar!.FwdButtonScrt.Object);
        Until(() => DonePanel.IsOpen);
        Seconds(1);
        Tap(checkMark, then: 60);
        Assert.Equal((1, true), (TaskId, DonePanel.IsOpen));
        Push(Forward);
        Assert.Equal(2, TaskId);
    }

    [Fact]
    public void After_a_wrong_answer_only_the_ring_or_a_new_answer_frees_the_arrow()
    {
        Begin("partner", [Quiz(1), Quiz(2)]);
        Push(Forward);
        Tap("Wrong");
        Tap(Forward);
        Until(() => DonePanel.IsAskingAgain);
        Tap(new Vec2(270, 250), then: 60);
        Push(Pause);
        Push(Pause);
        Seconds(1);
        Assert.False(_NavigationBar!.IsFwdButtonEnabled());

        Tap("Wrong");
        Tap(Forward, then: 10);
        // The tap that closed the last panel is over: a finger that rests on the arrow doesn't drag this one away.
        Press(At(Forward));
        Until(() => DonePanel.IsAskingAgain);
        Seconds(1);
        Assert.True(DonePanel.IsAskingAgain);
        Release();
        Until(() => _NavigationBar.IsFwdButtonEnabled());
        Push(Forward);
        Assert.Equal(2, TaskId);
    }

    [Fact]
    public void Two_quick_taps_on_back_go_back_one_game_and_calm_ones_as_many()
    {
        Begin("main", [Quiz(1), Quiz(2), Quiz(3), Quiz(4), Quiz(5)]);
        OpenAt("/5");
        Seconds(1);
        Tap(Back, then: 30);
        Tap(Back, then: 60);
        Assert.Equal(4, TaskId);
        foreach (int next in (int[])[3, 2, 1])
        {
            Tap(Back, then: 76);
            Assert.Equal(next, TaskId);
        }
    }

    [Fact]
    public void Each_calm_tap_opens_or_closes_the_pause_menu()
    {
        Begin("partner", [Quiz(1)]);
        Push(Forward);
        foreach (bool isOpen in (bool[])[true, false, true, false])
        {
            Tap(Pause, then: 54);
            Assert.Equal(isOpen, NaviPanel.IsOpen);
        }
    }

    [Fact]
    public void The_back_key_leads_on_from_a_task_that_has_changed_and_from_one_that_fails()
    {
        Begin("partner", [Quiz(1), Quiz(2), Quiz(3), Quiz(4), Quiz(5)]);
        Push(Forward);
        foreach (int _ in (int[])[1, 2, 3]) SolveAndGoOn();
        string broken = Quiz(4).Replace("\"answers\": [", "\"answers\": [], \"others\": [");
        Rewrite(Played, [Quiz(1), Quiz(2), Quiz(3, "\"changed\": 1,"), broken, Quiz(5)]);
        OpenAt("/2");
        Push(Forward);
        foreach (string dialog in (string[])["TaskHasChanged", "Oops"])
        {
            Until(Localization.Translate(dialog));
            Seconds(1);
            Key("Escape");
        }
        Until(() => TaskId == 5);
        Settle();
        Push(Back);
        Assert.NotEqual(5, TaskId);
    }

    [Fact]
    public void After_a_game_that_was_made_up_for_the_next_open_one_comes()
    {
        Begin("partner", [Quiz(1), Quiz(2), Quiz(3), Quiz(4)]);
        Push(Forward);
        Skip();
        SolveAndGoOn();
        Skip();
        SolveAndGoOn();
        OpenAt("/1");
        SolveAndGoOn();
        Assert.Equal(3, TaskId);
        SolveAndGoOn();
        Assert.True(Sees("LessonResult"));
    }

    [Fact]
    public void After_a_close_on_the_last_page_the_game_begins_at_home()
    {
        Begin("partner", [Quiz(1), Quiz(2)]);
        Push(Forward);
        SolveAndGoOn();
        Restart();
        Assert.Equal(Number, OpenLesson);
        OpenAt("/2");
        Solve();
        Until("LessonResult");
        Restart();
        Assert.Null(OpenLesson);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_pause_menu_opens_tasks_up_to_the_first_locked_one(bool isWheel)
    {
        Settings.SetFlag(Settings.NaviThumbCarousel, isWheel);
        Begin("main", [Quiz(1), Quiz(2), Quiz(3)]);
        Push(Forward);
        Solve();
        Push(Pause);
        Assert.True(NaviPanel.IsOpen && !DonePanel.IsOpen && _LessonScene!.GetCurrentTaskScript()!.IsPaused);

        Push(Forward);
        Push(Forward);
        Push("widgetThumb_3");
        Push("scoreStar_2");
        Assert.Equal((1, true), (TaskId, NaviPanel.IsOpen));
        Push(Back);
        Push("widgetThumb_2");
        Assert.Equal((2, false), (TaskId, NaviPanel.IsOpen));

        // Closing it brings back the task, and the check mark of an answer that waits.
        Tap("Wrong");
        Push(Pause);
        Push(Pause);
        Seconds(0.5);
        Assert.False(_LessonScene!.GetCurrentTaskScript()!.IsPaused);
        Assert.Equal(ButtonTypes.CheckMark, ((ButtonS_UI)_NavigationBar!.FwdButtonScrt).ButtonType);

        // The icon of the pause button turns back, even when another screen comes meanwhile.
        Push(Pause);
        Tap(Pause);
        Until(() => !_LessonScene!.GetCurrentTaskScript()!.IsPaused);
        _NavigationBar.SetResultMode();
        Seconds(1);
        var pause = _NavigationBar.sceneObject.GetAllBelow<ButtonS_UI>().First(button => button.Object.Name == Pause);
        Assert.Equal(0, pause.IconSprite!.Object.LocalEulerAngles.Z, tolerance: 0.1f);
        Assert.Empty(Exceptions);
    }

    [Fact]
    public void Rolls_are_shown_once_and_optional_tasks_only_from_their_marker()
    {
        Begin("main", [Quiz(1), Quiz(2, """ "tags": ["level-0-opt", "level-1-opt", "level-2-opt", "level-3-opt"], """),
            Quiz(3, """ "flow": "preroll", """), Quiz(4)]);
        Push("scoreStar_1");
        Assert.Equal(2, TaskId);
        Push(Back);
        SolveAndGoOn();
        Assert.Equal(3, TaskId);
        Skip();
        Assert.Equal(4, TaskId);
        Push(Back);
        Assert.Equal(1, TaskId);
        Push(Forward);
        Assert.Equal(4, TaskId);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_touch_on_a_solved_task_only_delays_the_next_one(bool opensPauseMenu)
    {
        Begin("partner", [Quiz(1), Quiz(2)]);
        Push(Forward);
        Solve();
        Until(() => !DonePanel.IsOpen && !_LessonNavigation!.IsShowingReward);
        Seconds(5);
        if (opensPauseMenu)
        {
            Push(Pause);
            Seconds(10);
            Push(Pause);
        }
        else Tap(new Vec2(270, 700));
        Seconds(5);
        Assert.Equal(1, TaskId);
        Until(() => TaskId == 2, atMost: 5);
    }

    [Fact]
    public void A_solved_painting_waits_for_the_child_and_the_hand_shows_the_arrow_after_a_rest()
    {
        const int Ark = 2, Painting = 6;
        OpenTask(Painting, Ark);
        PlayToTheEnd();
        Tap(_NavigationBar!.FwdButtonScrt.Object);
        Until(() => DonePanel.IsOpen);
        Until(() => !DonePanel.IsOpen && !_LessonNavigation!.IsShowingReward);
        Seconds(1);
        Tap(ScreenMiddle);
        Seconds(19);
        Assert.False(HandHelper.isAnimation);
        Until(() => HandHelper.isAnimation, atMost: 2);
        Assert.Equal(Painting, TaskId);
    }

    [Fact]
    public void An_impatient_second_tap_before_a_lessons_cover_came_opens_no_task()
    {
        Begin("partner", [Quiz(1), Quiz(2)]);
        var star = At("scoreStar_0");
        Push(Forward);
        TapAtOnce(star);
        Key("Escape");
        Until(() => Sees("LessonInfo"));
        TapAtOnce(star);
        Settle();
        Assert.True(Sees("LessonInfo"));
        Push("scoreStar_0");
        Assert.Equal(1, TaskId);
    }

    [Fact]
    public void Back_from_an_extra_task_opens_no_locked_one()
    {
        Begin("partner", [Quiz(1), Quiz(2), Quiz(3, """ "tags": ["level-0-opt", "level-1-opt", "level-2-opt", "level-3-opt"], """)]);
        Push("scoreStar_2");
        Assert.Equal(3, TaskId);
        SolveAndGoOn();
        Assert.True(Sees("LessonResult"));
        Push(Back);
        Assert.True(Sees("LessonInfo"));
        Push("scoreStar_2");
        Push(Back);
        Assert.True(Sees("LessonInfo"));
        Push(Forward);
        SolveAndGoOn();
        Key("Escape");
        Settle();
        Push("scoreStar_2");
        Push(Back);
        Assert.Equal(2, TaskId);
    }

    [Fact]
    public void After_all_others_an_extra_task_stands_before_the_result_wherever_it_is_in_the_file()
    {
        Begin("partner", [Quiz(1), Quiz(2, """ "tags": ["level-0-opt", "level-1-opt", "level-2-opt", "level-3-opt"], """), Quiz(3)]);
        Push(Forward);
        SolveAndGoOn();
        SolveAndGoOn();
        OpenAt("/2");
        SolveAndGoOn();
        Assert.True(Sees("LessonResult"));
        OpenAt("/2");
        Push(Back);
        Assert.Equal(3, TaskId);
    }

    [Fact]
    public void The_pause_menu_of_an_extra_task_offers_no_replay_of_the_one_before_it()
    {
        Begin("partner", [Quiz(1), Quiz(2, """ "tags": ["level-0-opt", "level-1-opt", "level-2-opt", "level-3-opt"], """)]);
        Push(Forward);
        SolveAndGoOn();
        foreach (int task in (int[])[2, 1])
        {
            OpenAt($"/{task}");
            Push(Pause);
            Assert.Equal(task == 1, Sees("Button_replayIcon"));
        }
    }

    [Fact]
    public void The_back_key_leads_from_a_task_to_the_first_screen_and_then_home()
    {
        Begin("main", [Quiz(1), Quiz(2)]);
        Push(Forward);
        Push(Pause);
        Key("Escape");
        Settle();
        Assert.Equal((1, false), (TaskId, NaviPanel.IsOpen));
        Key("Escape");
        Settle();
        Assert.True(Sees("LessonInfo") && Sees("scoreStar_0") && !NaviPanel.IsOpen);
        Key("Escape");
        Assert.Equal((null, 0), (OpenLesson, Settings.LastLessonId));
        Assert.Empty(Exceptions);
    }

    [Fact]
    public void A_lesson_that_cannot_be_read_leads_home_and_writes_nothing()
    {
        StartGame();
        Played.jsonString = """{"title":"No tasks","tasks":[]}""";
        Played.SetCurrent();
        LoadLesson();
        Frames(5);
        Assert.Equal((null, "HomeScene", false), (OpenLesson, Main.lastActiveScene, isLoadingProcess));
        Assert.False(Storage.FileExists(LessonResult.GetStorageResultPath(Number)));
    }

    [Theory]
    [InlineData("main", 1)]
    [InlineData("partner", 2)]
    public void Random_taps_never_leave_the_child_stuck(string edition, int seed)
    {
        Begin(edition, [Quiz(1), Quiz(2), Quiz(3)]);
        var random = new Random(seed);
        string[] targets =
            [Back, Pause, Pause, Replay, Forward, Forward, "Right", "Wrong", "Play again", "scoreStar_1", "widgetThumb_1", "widgetThumb_2"];
        for (int i = 0; i < 400; i++)
        {
            if (OpenLesson != Number) OpenAt("");
            string target = targets[random.Next(targets.Length)];
            if (random.Next(25) == 0) Key("Escape");
            else Tap(Sees(target) ? At(target) : new(random.Next(540), random.Next(80, 960)), then: random.Next(30));
            Assert.InRange(Totals.Stars, 0, 6);
        }
        DialogM.Destroy();
        Seconds(15);
        if (OpenLesson == Number)
        {
            Assert.False(isLoadingProcess || _LessonNavigation!.IsSwitching || BackController.isBackPrevent);
            Assert.Equal(NaviPanel.IsOpen, _LessonScene!.GetCurrentTaskScript()!.IsPaused);
        }
        Assert.Empty(Exceptions);
    }

    [Theory]
    [InlineData("-,-,-", "Viewed,Locked,Locked")]
    [InlineData("Opened,-,-", "Viewed,Locked,Locked")]
    [InlineData("FullyViewed,-,-", "Viewed,Viewed,Locked")]
    [InlineData("-,Done,-", "Viewed,Done,Viewed")]
    [InlineData("-,-,Opened", "Viewed,Locked,Viewed")]
    public void A_task_is_locked_until_the_one_before_was_viewed(string results, string expected) =>
        Assert.Equal(expected, string.Join(',', TaskStatuses.Of(
            [.. results.Split(',').Select(r => r == "-" ? (TaskResult.Status?)null : Enum.Parse<TaskResult.Status>(r))])));
}
