using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>What the last screen of a lesson invites a child to who can't read.</summary>
public class LastScreenTests : PlayedTask
{
    const int Ark = 2, Quiz = 10, Album = 800;
    const string Home = "btn1";
    const int Pairs = 8, Dove = 9, Dots = 10, Riddles = 12;

    /// <summary>Opens the last screen of a lesson in which these tasks are done.</summary>
    static void OpenResult(int lesson, params int[] done)
    {
        if (!Game) StartGame();
        Settings.SetFlag("cant_read", true);
        Open(lesson, "");
        foreach (int id in done)
            LessonResult.AddTaskResult(_LessonScene!.lesson!.GetTaskById(id)!, new() { taskId = id, status = TaskResult.Status.Done });
        LessonResult.currentLessonResult!.SaveToLocal();
        Open(lesson, $"/{BackController.taskIdForResultScreen}");
        if (lesson == Quiz) Tap("OK");
    }

    static void Open(int lesson, string task)
    {
        var before = _LessonScene;
        Game.deepLinkCtrl.Goto($"#///{lesson}{task}", withoutDialogs: true);
        Until(() => _LessonScene && _LessonScene != before && !isLoadingProcess && TaskScreen.IsLoaded);
        Seconds(1);
    }

    /// <summary>Waits until the voice has ended and the hand stands still.</summary>
    static Vec2 PlaceOfHand()
    {
        Until(() => voiceOver4Answers.IsPlaying());
        Until(() => HandHelper.isAnimation);
        Seconds(1.6);
        return At(HandHelper.Instance.GetFingerPointPos());
    }

    static bool IsAt(Vec2 hand, string name) => (hand - At(name)).Length < 60;

    static string MarkerOf(int task) => $"scoreStar_{_LessonScene!.lesson!.GetIndexByTaskNum(task)}";

    [Theory]
    [InlineData("open-task", "There is more to find!", "OpenTask", Ark, 20, 1, 7, 9, 6)]
    [InlineData("sticker-to-win", "One more game!", "Button_0", Ark, 20, 1, 7, 8, 9, 6)]
    [InlineData("sticker-new", "You got a sticker!", "Sticker", Ark, 20, 1, 7, 8, 9, 6, Dots)]
    [InlineData("no-sticker", "You did it!", Home, Quiz, 1, 2, 3, 4, 5, 6, 7, 8, 9)]
    [InlineData("open-question", "There is more to find!", "OpenTask", Quiz, 1, 2, 4)]
    public void The_hand_shows_what_comes_next(string name, string title, string target, int lesson, params int[] done)
    {
        OpenResult(lesson, done);
        Assert.True(Sees(title));
        var hand = PlaceOfHand();
        Shot(name);
        Assert.True(IsAt(hand, target), $"The hand is at {hand}, {target} at {At(target)}");
        Assert.Empty(Exceptions);
    }

    [Fact]
    public void A_task_that_was_left_out_finishes_the_lesson_and_its_result_comes_next()
    {
        OpenResult(Ark, 20, 1, 7, 9, 6);
        Tap("OpenTask");
        WaitForTask(Pairs);
        PlayToTheEnd();
        TapForward();
        Until("One more game!");
    }

    [Fact]
    public void A_title_that_an_author_wrote_under_an_open_task_is_no_missing_translation()
    {
        ChangeTask(Pairs, task => task["data"]["thumbnail_title"] = "Two by two");
        OpenTask(Pairs, Ark);
        OpenResult(Ark, 20, 1, 7, 9, 6);
        Assert.True(Sees("Two by two"));
        Assert.DoesNotContain(Lines, line => line.Text.Contains("`Two by two`"));
    }

    [Fact]
    public void The_main_edition_shows_a_new_sticker_once()
    {
        Open("""{ "edition": "main" }""");
        OpenResult(Ark, 20, 1, 7, 8, 9, 6);
        Until("Sticker");
        Assert.True(IsAt(PlaceOfHand(), "Sticker"));
        Shot("main-sticker");
        Open(Ark, $"/{BackController.taskIdForResultScreen}");
        Seconds(5);
        Assert.False(Sees("Sticker"));
    }

    [Fact]
    public void The_main_edition_points_at_the_marker_of_an_open_task()
    {
        Open("""{ "edition": "main" }""");
        OpenResult(Ark, 20, 1, 7, 9, 6);
        Until(() => HandHelper.isAnimation);
        Seconds(1);
        Shot("main-open");
        Assert.True(IsAt(At(HandHelper.Instance.GetFingerPointPos()), MarkerOf(Pairs)));
    }

    [Theory, InlineData("main"), InlineData("partner")]
    public void A_second_tap_on_the_last_arrow_clears_nothing(string edition)
    {
        if (edition == "main") Open("""{ "edition": "main" }""");
        OpenResult(Ark, 20, 1, 7, 8, 6);
        OpenTask(Dove, Ark);
        PlayToTheEnd();
        Until(() => DonePanel.IsInstance && DonePanel.Instance.IsPanelShown);
        var arrow = At(_NavigationBar!.FwdButtonScrt.Object);
        Tap(arrow);
        Until("LessonResult");
        Tap(arrow, then: 30);
        Assert.True(Sees("LessonResult") && !DialogM.isShown());

        Seconds(2);
        Tap("btn3");
        Shot("again-" + edition);
        Assert.True(Sees("Play it all again?") && voiceOver4Answers.IsPlaying());
        Tap("Keep my answers");
        Assert.True(LessonResult.IsDoneOrEmpty(Ark) && Sees("LessonResult"));
    }

    [Fact]
    public void The_first_screen_of_a_lesson_that_was_begun_shows_where_it_goes_on()
    {
        OpenResult(Ark, 20, 1, 7, 9);
        Open(Ark, "");
        Until(() => HandHelper.isAnimation);
        Seconds(1);
        Shot("begun");
        Assert.True(IsAt(At(HandHelper.Instance.GetFingerPointPos()), MarkerOf(Pairs)));
    }

    [Fact]
    public void The_first_screen_of_a_finished_lesson_shows_the_game_that_wins_its_sticker()
    {
        OpenResult(Ark, 20, 1, 7, 8, 9, 6);
        Open(Ark, "");
        Until(() => HandHelper.isAnimation);
        Seconds(1);
        Shot("sticker-left-behind");
        Assert.True(IsAt(At(HandHelper.Instance.GetFingerPointPos()), MarkerOf(Dots)));
    }

    [Fact]
    public void The_second_of_two_quick_taps_does_not_tell_the_story_of_a_begun_lesson_again()
    {
        OpenResult(Ark, 20, 1, 7, 9);
        LeaveLesson();
        var icon = At($"Lesson {Ark}");
        Tap(icon, then: 30);
        TapAtOnce(icon, then: 120);
        Assert.True(Sees("LessonInfo"));
        Tap(At(Vec3.Zero));
        Until(() => _LessonScene!.RunningTask?.taskId == 20);
    }

    [Fact]
    public void The_hand_shows_a_waiting_child_how_a_new_lesson_begins()
    {
        StartGame();
        Open(Ark, "");
        Until(() => HandHelper.isAnimation);
        Seconds(1.6);
        Shot("new-lesson");
        Assert.True(IsAt(At(HandHelper.Instance.GetFingerPointPos()), "btn4"));
    }

    [Fact]
    public void The_hand_stays_away_while_the_Bible_is_read()
    {
        StartGame();
        Open(Ark, "");
        Tap("buttonBibleSpr", then: 60);
        EachFrame = () => Assert.False(HandHelper.isAnimation);
        Seconds(25);
        Shot("reading");
        Tap("BibleClose", then: 120);
        EachFrame = null;
        Until(() => HandHelper.isAnimation);
    }

    [Fact]
    public void A_sticker_takes_its_colours_once_and_a_tap_on_it_opens_the_album()
    {
        OpenResult(Ark, 20, 1, 7, 8, 9, 6);
        Until(IsThere);
        Assert.Equal(1, Grey());
        Tap("Sticker");
        Assert.Equal(Ark, OpenLesson);

        LessonResult.AddTaskResult(_LessonScene!.lesson!.GetTaskById(Riddles)!, new() { taskId = Riddles, status = TaskResult.Status.Done });
        Open(Ark, $"/{BackController.taskIdForResultScreen}");
        Until(() => Grey() is > 0 and < 1);
        Until(() => Grey() == 0);

        Open(Ark, $"/{BackController.taskIdForResultScreen}");
        Until(IsThere);
        Assert.True(Grey() == 0 && Sees("What would you like to do now?"));
        Assert.True(IsAt(PlaceOfHand(), Home));
        Shot("sticker-won");
        Tap("Sticker");
        Until(() => OpenLesson == Album);

        static bool IsThere() => Scene.Find("Sticker")?.GetBelow<SkeletonFigure>() is not null;
        static float Grey() => Scene.Find("Sticker")?.GetBelow<SkeletonFigure>()?.Grey ?? -1;
    }
}
