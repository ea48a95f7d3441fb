using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

public class StickerAlbumTests : PlayedTask
{
    const int Album = 800;

    static SceneObject Sticker(int index) => TaskScreen.oWorkArea!.Find($"item_{index}")!;
    static bool IsGrey(int index) => Sticker(index).GetBelow<SkeletonFigure>()!.Grey > 0;

    /// <summary>Stores every task of a lesson as done.</summary>
    void Finish(int lesson, int anyTask)
    {
        OpenTask(anyTask, lesson);
        foreach (var task in _LessonScene!.lesson!.tasks!.Where(task => task.isVisible && task != TaskModel))
            LessonResult.AddTaskResult(task, new() { taskId = task.taskId, status = TaskResult.Status.Done });
        PlayToTheEnd();
        LessonResult.currentLessonResult!.isBonusTaskDone = AppConfig.isBonusTasks;
        LessonResult.currentLessonResult.SaveToLocal();
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_finished_lesson_colours_its_sticker_which_stays_where_it_is_put(bool isMainEdition)
    {
        if (isMainEdition) UseMainEdition();
        Finish(lesson: 2, anyTask: 1);
        OpenTask(1, Album);
        Shot($"album-{isMainEdition}");
        Assert.Equal([true, false, true], Enumerable.Range(0, 3).Select(IsGrey));

        Assert.True(Sees("Put your stickers into the picture!"));

        var grey = At(Sticker(0));
        Drag(grey, ScreenMiddle, then: 20);
        Assert.Equal(grey, At(Sticker(0)));
        Drag(At(Sticker(1)), ScreenMiddle, then: 20);
        Assert.Equal(ScreenMiddle, At(Sticker(1)));
        Assert.True(Sees(isMainEdition ? "Finish a lesson to win its sticker!" : "Finish a lesson and one extra game to win its sticker!"));

        Press(ScreenMiddle);
        MoveTo(grey);
        Frames(10);
        Shot("album-covering");
        Release();
        Frames(20);
        Assert.Equal(ScreenMiddle, At(Sticker(1)));

        Reopen();
        Assert.True((ScreenMiddle - At(Sticker(1))).Length < 0.1f);
        Assert.True(Lesson.GetLessonByNumber(Album)!.isStickersScene);
        Tap("Back");
        Until(() => !_LessonScene);
        Assert.Empty(Exceptions);
    }

    [Theory, InlineData(false, "[album]WinStickerWithGame"), InlineData(true, "[album]WinSticker")]
    public void A_tap_on_a_grey_sticker_says_how_to_win_it(bool isMainEdition, string expected)
    {
        if (isMainEdition) UseMainEdition();
        OpenTask(1, Album);
        Until(voiceOver4Answers.IsPlaying);
        Until(() => !voiceOver4Answers.IsPlaying());
        Tap(At(Sticker(0)));
        Until(voiceOver4Answers.IsPlaying);
        Assert.EndsWith(EncourageData.taskD!.dummyAudios[expected], voiceOver4Answers.audioSource!.Url);
    }

    [Fact]
    public void In_a_picture_of_another_shape_the_tray_is_in_order_and_stickers_stay_in_the_picture()
    {
        Vec2[] sizes = [.. Enumerable.Repeat(new Vec2(100, 100), 8)];
        bool[] isShown = [.. sizes.Select(_ => true)];
        AlbumTray wide = new(8, new(1700, 860)), upright = wide.On(new(540, 860));
        var before = new AlbumPage(wide, sizes, isShown);
        Assert.True(before.TryMove(0, new(0, 100)) && before.TryMove(1, wide.SlotOf(1) + new Vec2(30, 20)) && before.TryMove(2, new(600, -300)));

        var after = new AlbumPage(upright, sizes, isShown);
        after.Read(before.Write(), usual: upright.Page);
        Assert.Equal(new(0, 100), after.Places[0]);
        Assert.True(after.Places[2].Y > upright.Box.Top && after.Places[2].X < 270);
        foreach (int i in new[] { 1, 3, 4, 5, 6, 7 }) Assert.Equal(upright.SlotOf(i), after.Places[i]);

        var again = new AlbumPage(wide, sizes, isShown);
        again.Read(before.Write(), usual: upright.Page);
        Assert.Equal(before.Places[1], again.Places[1], (a, b) => (a - b).Length < 0.01f);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_look_at_the_album_in_a_picture_of_another_shape_changes_nothing_in_the_first_one(bool isMoved)
    {
        Screen.Shape(1.6f, 1);
        Finish(lesson: 2, anyTask: 1);
        OpenTask(1, Album);
        var atTheEdge = new Vec2(200, ScreenMiddle.Y);
        Drag(At(Sticker(1)), atTheEdge, then: 20);
        Screen.Shape(540 / 960f, 1);
        Reopen();
        Assert.InRange(At(Sticker(1)).X, 0, 100);
        // A tap, which slips a little, only wakes the sticker.
        Drag(At(Sticker(1)), At(Sticker(1)) + new Vec2(isMoved ? 150 : 10, 0), then: 20);
        var moved = At(Sticker(1));
        Reopen();
        if (isMoved) Assert.Equal(moved, At(Sticker(1)), (a, b) => (a - b).Length < 0.1f);
        Screen.Shape(1.6f, 1);
        Reopen();
        Assert.Equal(!isMoved, (atTheEdge - At(Sticker(1))).Length < 0.1f);
    }

    [Fact]
    public void A_sticker_can_be_smaller_than_its_place()
    {
        ChangeTask(1, album => album["data"]["answers"].Items[0]["skel_scale"] = 0.5);
        OpenTask(1, Album);
        float[] scales = [.. Enumerable.Range(0, 2).Select(sticker => Sticker(sticker).GetBelow<SkeletonFigure>()!.Object.LocalScale.X)];
        Assert.Equal(scales[1] / 2, scales[0], tolerance: 0.01f * scales[1]);
    }

    [Fact]
    public void Where_a_lesson_is_not_translated_the_place_of_its_sticker_stays_empty()
    {
        UseMainEdition();
        OpenTask(1, Album);
        var place = At(Sticker(1));
        Settings.switchToLanguage("es", isInitScores: true);
        Assert.True(Lesson.InitializeLessonsFromJson(Storage.CatalogueOf("es"), forceLessonRefresh: true));
        Finish(lesson: 2, anyTask: 1);
        OpenTask(1, Album);
        Shot("album-spanish");
        Assert.Equal([false, true, false], Enumerable.Range(0, 3).Select(sticker => Sticker(sticker).Active));
        Assert.Equal(place, At(Sticker(1)));
        Drag(place, ScreenMiddle, then: 20);
        Assert.True(Sees("Mis pegatinas"));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void The_hand_shows_how_to_drag_and_the_sticker_goes_back_to_its_tray(bool isInterrupted)
    {
        Finish(lesson: 2, anyTask: 1);
        OpenTask(1, Album);
        var tray = At(Sticker(1));
        Until(() => (At(Sticker(1)) - tray).Length > 300);
        Shot("album-hand");
        if (isInterrupted) Tap(new Vec2(20, 500));
        else Until(() => !HandHelper.isAnimation);
        Seconds(1);
        Assert.True((At(Sticker(1)) - tray).Length < 1);
    }

    [Fact]
    public void After_the_last_sticker_the_hand_shows_the_way_out()
    {
        Finish(lesson: 2, anyTask: 1);
        OpenTask(1, Album);
        Drag(At(Sticker(1)), ScreenMiddle, then: 20);
        Until(() => voiceOver4Answers.IsPlaying());
        Until(() => HandHelper.isAnimation);
        Seconds(1.2);
        Assert.True((At(HandHelper.Instance.GetFingerPointPos()) - At("Back")).Length < 60);
    }

    [Fact]
    public void A_game_that_is_closed_while_the_hand_shows_how_to_drag_leaves_the_sticker_in_its_tray()
    {
        Finish(lesson: 2, anyTask: 1);
        OpenTask(1, Album);
        var tray = At(Sticker(1));
        Until(() => (At(Sticker(1)) - tray).Length > 300);
        Reopen();
        Assert.True((At(Sticker(1)) - tray).Length < 1);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Playing_again_takes_no_sticker_away(bool isWholeLesson)
    {
        Finish(lesson: 2, anyTask: 1);
        OpenTask(1, lesson: 2);
        if (isWholeLesson) _LessonNavigation!.GoReplayLesson();
        else _LessonNavigation!.GoReplayTask(_LessonScene!.lesson!.currentTaskIdx);
        Seconds(2);
        Assert.True(LessonResult.GetProgress(2) < 100);
        OpenTask(1, Album);
        Assert.False(IsGrey(1));
    }

    [Fact]
    public void A_sticker_stays_in_colour_on_a_level_where_its_lesson_is_not_finished()
    {
        OpenTask(1, Album);
        Settings.LevelOfDifficulty = 3;
        Finish(lesson: 2, anyTask: 8);
        Settings.LevelOfDifficulty = 0;
        OpenTask(1, Album);
        Assert.True(LessonResult.GetProgress(2) < 100);
        Assert.False(IsGrey(1));
    }

    [Fact]
    public void A_game_that_is_closed_during_the_praise_for_an_extra_game_keeps_the_sticker()
    {
        const int Ark = 2, Dots = 10;
        OpenTask(Dots, Ark);
        foreach (var task in _LessonScene!.lesson!.tasks!.Where(task => task is { isVisible: true, isBouns: false }))
            LessonResult.AddTaskResult(task, new() { taskId = task.taskId, status = TaskResult.Status.Done });
        PlayToTheEnd();
        Restart();
        Assert.Equal(1, Main.totalTasksDone);
        OpenTask(1, Album);
        Assert.False(IsGrey(1));
    }

    [Fact]
    public void From_an_album_that_a_link_opened_the_way_home_ends_at_the_next_lesson()
    {
        OpenTask(1, Album);
        Tap("Back");
        Until(() => !_LessonScene);
        Seconds(1);
        var list = HomeScene.Instance.List!;
        Assert.True(list.IsInSight(list.Next!));
    }

    [Fact]
    public void From_an_album_that_was_half_covered_on_the_home_screen_the_way_leads_back_to_it()
    {
        StartGame();
        Seconds(2);
        var (list, album) = (HomeScene.Instance.List!, HomeScene.Instance.List!.PlaceOf(Album)!);
        list.Position = -album.Middle.Y + 20;
        Seconds(1);
        Tap("My stickers");
        WaitForTask(1);
        Tap("Back");
        Until(() => !_LessonScene);
        Seconds(1);
        Assert.True(HomeScene.Instance.List!.IsInSight(HomeScene.Instance.List.PlaceOf(Album)!));
    }

    [Fact]
    public void After_a_crash_the_game_opens_the_album_again_with_the_sticker_where_it_was_put()
    {
        Finish(lesson: 2, anyTask: 1);
        OpenTask(1, Album);
        Drag(At(Sticker(1)), ScreenMiddle, then: 20);
        Kill();
        WaitForTask(1);
        Assert.Equal(ScreenMiddle, At(Sticker(1)));
    }

    [Fact]
    public void An_album_that_an_update_changed_opens_anew_after_the_question()
    {
        OpenTask(1, Album);
        LeaveLesson();
        ChangeTask(1, task => task["data"]["title"] = "A new page");
        Reopen();
        Seconds(1);
        Tap("OK", then: 120);
        Assert.True(Sees("Back") && !Sees("This task is new"));
    }

    [Fact]
    public void Who_does_not_want_the_changed_album_comes_home()
    {
        OpenTask(1, Album);
        LeaveLesson();
        ChangeTask(1, task => task["data"]["title"] = "A new page");
        Reopen();
        Seconds(1);
        Tap("Cancel");
        Until(() => !_LessonScene);
    }

    [Fact]
    public void The_page_is_shared_as_a_picture()
    {
        OpenTask(1, Album);
        Tap("Share", then: 90);
        Shot("album-share");
        Tap("SaveToDisk");
        PassGate();
        Until(() => !Scene.Find("SharingDialog"));
        Assert.EndsWith(".png", Assert.Single(Directory.GetFiles(SharedFolder)));
        MessageBox.DestroyAll();
        Seconds(1);
        Tap("Back");
        Until(() => !_LessonScene);
    }

    [Fact]
    public void Albums_do_not_keep_the_progress_of_all_lessons_below_100()
    {
        Finish(lesson: 2, anyTask: 1);
        int stories = Lesson.lessons.Count(lesson => lesson is { published: true, IsVisible: true, number: < Album });
        Assert.Equal(100f / stories, LessonResult.GetProgressTotalLessons(), 2);
        Assert.Equal(100f / stories, LessonResult.GetProgressForRegularLessons(), 2);
    }
}
