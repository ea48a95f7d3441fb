using Quendrix.Models.Results;
using Quendrix.Painting;
using Quendrix.TaskScripts;
using Quendrix.TaskScripts.Common;
using Quendrix.Testing;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

public sealed class ColouringTests : PlayedTask
{
    const int Sheep = 69, Drawing = 142, NoahsArk = 2, ArkPages = 6;

    /// <summary>Places on the first page of the ark, from its lower left corner.</summary>
    static readonly Vec2 sky = new(0.03f, 0.97f), sea = new(0.5f, 0.05f);

    static TaskColorizeImageScript Colouring => (TaskColorizeImageScript)TaskScreen;
    static CanvasView View => Colouring.Object.GetAllBelow<CanvasView>()[Colouring.selectedSlide];

    static Vec2 On(Vec2 uv) => At(View.Object.ToWorld((uv - Vec2.One / 2) * View.Texture.Size));
    static bool IsPainted(Vec2 uv) => !Color32.Of(View.Texture.Sample(uv.X, uv.Y)).IsWhite;

    static void Settle()
    {
        Frames(2);
        Until(() => !BackgroundWork.IsPending);
        Frames(2);
    }

    static void TurnPage()
    {
        int page = Colouring.selectedSlide;
        TapForward();
        Until(() => Colouring.selectedSlide > page);
        Seconds(3);
    }

    [Fact]
    public void Painting_every_page_solves_the_task_and_pays_for_the_painted_share_once()
    {
        OpenTask(ArkPages, NoahsArk);
        for (int page = 0; page < 3; page++)
        {
            AssertNotSolved();
            if (page > 0) TurnPage();
            Tap(On(sky));
            Settle();
            Assert.Equal(page + 1, TaskScreen.SelectedAnswCount);
        }
        TapForward();
        int paid = Earned.Diamonds;
        Assert.InRange(paid, 3, 6);
        AssertSolvedAndPaid(paid);

        Reopen();
        Assert.Equal((3, true), (TaskScreen.SelectedAnswCount, IsPainted(sky)));
        // The bar of a solved task has the button for sharing, on each page.
        for (int page = 0; page < 3; page++)
        {
            if (page > 0) TurnPage();
            Until(() => _NavigationBar!.IsDoneMode);
        }
        LeaveLesson();
        Assert.Equal((0, 0), Earned);
    }

    [Fact]
    public void Who_paints_on_still_hears_from_the_hint_button_what_to_paint()
    {
        const int WoollyFriend = 6;
        OpenTask(WoollyFriend, lesson: 9);
        Until(() => voiceOverAudio.IsPlaying());
        Tap(On(Vec2.One / 2));
        Settle();
        Assert.Equal(TaskResult.Status.Done, TaskScreen.currStatus);
        Until(() => !voiceOverAudio.IsPlaying(), atMost: 15);
        Tap(_NavigationBar!.HintButtonScrt!.Object);
        Until(() => voiceOverAudio.IsPlaying(), atMost: 1);
    }

    [Fact]
    public void The_check_mark_turns_the_page_and_closes_the_hints()
    {
        UseMainEdition();
        OpenTask(ArkPages, NoahsArk);
        Tap(On(sky));
        Settle();
        Tap(_NavigationBar!.HintButtonScrt!.Object, then: 60);
        Assert.True(HintsPanel.IsInSight);
        TurnPage();
        Assert.False(HintsPanel.IsInSight);
    }

    [Fact]
    public void What_was_solved_stays_solved_and_only_more_paint_than_ever_earns_diamonds()
    {
        OpenTask(Sheep);
        Tap(On(sky));
        Settle();
        Tap("MenuButton", then: 30);
        Tap("tool_undo");
        Settle();
        Assert.False(IsPainted(sky));
        LeaveLesson();
        Assert.Equal(TaskResult.Status.Done, Stored?.status);

        // The painting is on the pupil's other computer.
        PaintingFiles.Flush();
        Storage.DeleteFile(Storage.GetColoringPath(imageId: 5));
        Reopen();
        Tap(On(sky));
        Settle();
        LeaveLesson();
        Assert.Equal((0, 0), Earned);
        Assert.Equal(TaskResult.Status.Done, Stored?.status);
    }

    [Fact]
    public void All_languages_paint_on_one_sheet_until_the_task_is_begun_anew()
    {
        UseMainEdition();
        OpenTask(ArkPages, NoahsArk);
        Tap(On(sea));
        Settle();
        LeaveLesson();
        Follow("#/es");
        OpenTask(ArkPages, NoahsArk);
        Assert.Equal("es", TaskModel.lesson.language);
        Assert.Equal(1, Colouring.selectedSlide);
        Assert.True(Colouring.PrevSlide() && IsPainted(sea));

        _LessonNavigation!.GoReplayTask(TaskModel.lesson.GetIndexByTask(TaskModel));
        WaitForTask(ArkPages);
        Assert.False(IsPainted(sea));
        LeaveLesson();
        Follow("#/gb");
        OpenTask(ArkPages, NoahsArk);
        Assert.False(IsPainted(sea));

        static void Follow(string link)
        {
            foreach (int _ in Main.FollowLink([link])) Frames(1);
        }
    }

    [Theory]
    [InlineData(0.1)]
    [InlineData(2)]
    public void Escape_closes_the_colour_wheel_before_it_leaves_the_lesson(double seconds)
    {
        OpenTask(Drawing);
        Tap("paint_2", then: 60);
        Tap("paint_2", then: 3);
        Tap("paint_2", then: 1);
        Seconds(seconds);
        Key("Escape");
        Seconds(1);
        Assert.Null(Scene.Find("ColorPicker"));
        Assert.Equal(Drawing, TaskModel.taskId);
        Key("Escape");
        Until(() => !_LessonScene);
    }

    [Fact]
    public void Who_taps_on_after_the_check_mark_doesnt_skip_the_page_that_it_brought()
    {
        OpenTask(ArkPages, NoahsArk);
        var screen = TaskScreen;
        Tap(On(sky));
        Settle();
        TurnPage();
        Tap(On(sky));
        Settle();
        TapForward();
        for (int i = 0; i < 3; i++)
        {
            Seconds(0.8);
            Tap("btn4", then: 20);
        }
        Seconds(1);
        Assert.Equal((screen, 2), (TaskScreen, Colouring.selectedSlide));
    }

    [Fact]
    public void A_done_check_turns_to_the_pages_that_are_still_white_and_then_praises()
    {
        OpenTask(ArkPages, NoahsArk);
        while (Colouring.NextSlide()) Seconds(0.7);
        Tap(On(sky));
        Settle();
        TapForward();
        Until("There is still a picture to finish.");
        Assert.Equal(0, Colouring.selectedSlide);
        AssertNotSolved();

        Until(() => !DonePanel.IsOpen && !_LessonNavigation!.IsShowingReward);
        Seconds(1);
        Tap(On(sky));
        Settle();
        TurnPage();
        Tap(On(sky));
        Settle();
        TapForward();
        AssertSolvedAndPaid(Earned.Diamonds);
        Assert.Equal(1, Colouring.selectedSlide);
    }

    [Fact]
    public void Paint_that_is_stored_is_paid_even_when_the_game_is_killed()
    {
        OpenTask(ArkPages, NoahsArk);
        int before = Scores.TotalAdditionalScores;
        Tap(On(sky));
        Settle();
        Kill();
        Assert.True(Scores.TotalAdditionalScores > before);
    }

    [Fact]
    public void A_painting_for_which_there_is_no_room_is_told_and_saved_later()
    {
        OpenTask(Drawing);
        // A folder in the place of the file refuses it, as a full disk does.
        string path = Storage.GetColoringPath(TaskScreen.CurrentTask is Models.Tasks.TaskColorizeImage { images: [var image, ..] } ? image.imageId : 0);
        string file = Installation.Data.FileOf(path)!;
        Directory.CreateDirectory(Path.Join(file, "full"));
        Drag(On(new(0.1f, 0.5f)), On(new(0.9f, 0.5f)), frames: 1, then: 0);
        Settle();
        Until("Not saved yet");
        MessageBox.DestroyAll();

        LeaveLesson();
        OpenTask(Drawing);
        Assert.True(IsPainted(Vec2.One / 2));
        LeaveLesson();
        Directory.Delete(file, recursive: true);
        OpenTask(1);
        LeaveLesson();
        Until(() => !BackgroundWork.IsPending);
        Kill();
        OpenTask(Drawing);
        Assert.True(IsPainted(Vec2.One / 2));
    }

    [Fact]
    public void A_painting_is_kept_however_the_task_ends()
    {
        Action[] ends =
        [
            LeaveLesson,
            () => { },
            // Killed after the brush has rested.
            () => KillUntold(() => Seconds(2.5)),
            // Killed while more strokes follow without a rest.
            () => KillUntold(() =>
            {
                for (int i = 0; i < 6; i++) Drag(On(new(0.1f, 0.05f)), On(new(0.2f, 0.05f)), frames: 1, then: 60);
            }),
        ];
        OpenTask(Drawing);
        foreach (var (i, end) in ends.Index())
        {
            Vec2 from = new(0.1f, 0.2f + 0.2f * i), to = from.WithX(0.9f);
            Drag(On(from), On(to), frames: 1, then: 0);
            end();
            Reopen();
            Assert.True(IsPainted(Vec2.Lerp(from, to, 0.5f)), $"end {i} lost the stroke");
        }

        void KillUntold(Action paint)
        {
            paint();
            Settle();
            Game.ResetLastLessonId();
            Installation.Preferences.Save();
            Kill();
        }
    }

    [Fact]
    public void A_stored_picture_that_does_not_fit_starts_fresh_and_the_others_stay()
    {
        OpenTask(ArkPages, NoahsArk);
        Tap(On(sea));
        TurnPage();
        Tap(On(sea));
        LeaveLesson();
        PaintingFiles.Flush();
        Storage.WriteBytes("/results/images/ColoringSaveResults201.png", Texture.Solid(new(1, 0, 0), 64, 64).ToPng());
        const string second = "/results/images/ColoringSaveResults202.png";
        Storage.WriteBytes(second, [.. new byte[27], .. Storage.ReadBytes(second)!, 11]);

        OpenTask(ArkPages, NoahsArk);
        Assert.Equal((1, false), (TaskScreen.SelectedAnswCount, IsPainted(sea)));
        Assert.True(Colouring.NextSlide() && IsPainted(sea));
    }

    [Fact]
    public void A_painting_stays_when_its_page_comes_in_another_size()
    {
        OpenTask(ArkPages, NoahsArk);
        Tap(On(sea));
        Settle();
        string page = Storage.GetPathWoTs(Colouring.Sheet.Image.rasterImagePath);
        int width = Colouring.Sheet.Picture.Width, percent = ColorizeHelper.PercentPainted(Colouring.Sheet.Picture);
        LeaveLesson();
        foreach (int size in new[] { width * 3 / 4, width * 3 / 2 })
        {
            Storage.WriteBytes(page, Resized(Storage.ReadBytes(page)!, size));
            OpenTask(ArkPages, NoahsArk);
            Assert.True(Colouring.PrevSlide());
            Assert.Equal((size, true, false), (Colouring.Sheet.Picture.Width, IsPainted(sea), IsPainted(sky)));
            Assert.InRange(ColorizeHelper.PercentPainted(Colouring.Sheet.Picture), percent - 1, percent + 1);
            LeaveLesson();
        }

        // A white sheet has no page to follow, and stays as it is.
        OpenTask(Drawing);
        Drag(On(new(0.1f, 0.5f)), On(new(0.9f, 0.5f)), frames: 1, then: 0);
        Settle();
        width = Colouring.Sheet.Picture.Width;
        LeaveLesson();
        Kill();
        Open("""{ "pictureWidth": 640 }""");
        OpenTask(Drawing);
        Assert.Equal((width, true), (Colouring.Sheet.Picture.Width, IsPainted(Vec2.One / 2)));

        static byte[] Resized(byte[] png, int width)
        {
            var old = Texture.Decode(png, keepPixels: true);
            var resized = new Texture(width, old.Height * width / old.Width);
            for (int y = 0; y < resized.Height; y++)
                for (int x = 0; x < width; x++) resized.SetPixel(x, y, old.GetPixel(x * old.Width / width, y * old.Width / width));
            return resized.ToPng();
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_painting_stays_while_another_program_holds_it_or_the_result_that_names_it(bool isDiskFailing)
    {
        OpenTask(ArkPages, NoahsArk);
        string painting = Storage.GetColoringPath(Colouring.Sheet.Image.imageId);
        Tap(On(sea));
        LeaveLesson();
        PaintingFiles.Flush();
        foreach (var (path, pagesThere) in new[] { (painting, 2), (LessonResult.GetStorageResultPath(NoahsArk), 3) })
            using (isDiskFailing ? new FailingFile(Storage.GetAbsolutePath(path)!) : (IDisposable)HeldFile.Open(Storage.GetAbsolutePath(path)!))
            {
                OpenTask(ArkPages, NoahsArk);
                Assert.Equal(pagesThere, Colouring.Object.GetAllBelow<CanvasView>().Count);
                LeaveLesson();
            }
        OpenTask(ArkPages, NoahsArk);
        Assert.True(Colouring.PrevSlide() && IsPainted(sea));
    }

    [Fact]
    public void A_painting_outlasts_a_damaged_result_until_the_game_is_begun_anew()
    {
        OpenTask(ArkPages, NoahsArk);
        Tap(On(sea));
        LeaveLesson();
        Kill();
        Storage.WriteString(LessonResult.GetStorageResultPath(NoahsArk), "{");
        for (int visit = 0; visit < 2; visit++)
        {
            OpenTask(ArkPages, NoahsArk);
            Assert.True(Colouring.PrevSlide() && IsPainted(sea));
            LeaveLesson();
        }
        OpenTask(ArkPages, NoahsArk);
        _LessonNavigation!.GoReplayTask(TaskModel.lesson.GetIndexByTask(TaskModel));
        WaitForTask(ArkPages);
        Assert.False(IsPainted(sea));
    }

    [Fact]
    public void The_question_whether_to_play_again_tells_of_the_paintings_that_would_go()
    {
        OpenTask(ArkPages, NoahsArk);
        int pages = TaskModel.lesson.GetIndexByTask(TaskModel);
        Assert.False(Tells(pages) || Tells(-1));
        Tap(On(sea));
        LeaveLesson();
        OpenTask(ArkPages, NoahsArk);
        Assert.True(Tells(pages) && Tells(-1));
        Assert.False(Tells(0));

        // A link leads away from the open question.
        _LessonNavigation!.ShowReplayDialog(pages);
        LeaveLesson();
        Seconds(6);
        Assert.False(voiceOver4Answers.IsPlaying());

        static bool Tells(int taskIdx)
        {
            _LessonNavigation!.ShowReplayDialog(taskIdx);
            // The first sentence is over.
            Seconds(8);
            bool tells = Sees(Localization.Translate("PaintingsWillBeLost"));
            Assert.Equal(tells, voiceOver4Answers.IsPlaying());
            Key("Escape");
            Seconds(1);
            return tells;
        }
    }

    [Fact]
    public void A_stroke_that_ends_beside_the_picture_falls_silent_and_can_be_undone()
    {
        OpenTask(Drawing);
        Press(On(new(0.5f, 0.5f)));
        MoveTo(At("paint_3"), 2);
        Assert.True(IsPainted(new(0.5f, 0.49f)));
        Assert.True(soundControl!.IsPlaying());
        Release();
        Assert.False(soundControl.IsPlaying());
        Tap("MenuButton");
        Tap("tool_undo");
        Assert.False(ColorizeHelper.CheckPainted(Colouring.Sheet.Picture));
    }

    [Fact]
    public void A_stroke_over_the_panel_paints_nothing_under_it()
    {
        OpenTask(Drawing);
        Tap("MenuButton");
        Tap("tool_zoom", then: 60);
        Tap("MenuButton", then: 30);
        Vec2 above = new(270, 400), panel = At("paint_3");
        Press(above);
        MoveTo(panel, 6);
        MoveTo(panel.WithX(150), 6);
        MoveTo(above.WithX(150), 6);
        Release();
        Shot("stroke-panel");
        Vec2 Uv(Vec2 point) => View.CoordinateAt(point);
        Assert.True(IsPainted(Uv(above)) && IsPainted(Uv(above.WithX(150))));
        foreach (float x in (float[])[150, 200, 240, panel.X]) Assert.False(IsPainted(Uv(panel.WithX(x))));
        // The stroke reaches the panel's edge on its way down, and begins there on its way back.
        float edge = DrawPanel.Elevation + 45;
        Assert.True(IsPainted(Uv(Vec2.Lerp(above, panel, (above.Y - edge - 12) / (above.Y - panel.Y)))));
        Assert.True(IsPainted(Uv(new(150, edge + 12))));
    }

    [Fact]
    public void A_map_beside_the_picture_gives_the_regions_if_it_fits()
    {
        OpenTask(Sheep);
        string path = Storage.GetPathWoTs(Colouring.Sheet.Image.rasterImagePath);
        int pixels = Colouring.Sheet.Picture.Width * Colouring.Sheet.Picture.Height;
        LeaveLesson();
        // Everything is one region here.
        byte[] map = new byte[pixels];
        Array.Fill(map, (byte)1);
        Storage.WriteBytes(path + ".col", [0, 0, 0, 0, 255, 255, 0, 0]);
        foreach (var (length, isRead) in new[] { (pixels - 1, false), (pixels, true) })
        {
            Storage.WriteBytes(path + ".map", map[..length]);
            OpenTask(Sheep);
            Tap(On(sky));
            Settle();
            Assert.Equal((true, isRead), (IsPainted(sky), Colouring.Sheet.Picture.Map!.All(region => region == 1)));
            LeaveLesson();
        }
    }

    [Theory]
    [InlineData(0.2, false)]
    [InlineData(0.4, true)]
    public void A_pinch_takes_back_a_stroke_that_just_began(double delay, bool stays)
    {
        OpenTask(Drawing);
        Vec2 first = new(0.4f, 0.5f), later = new(0.2f, 0.2f);
        DeviceInput.TouchBegan(1, On(first));
        Seconds(delay);
        DeviceInput.TouchBegan(2, On(new(0.6f, 0.5f)));
        Frames(2);
        DeviceInput.TouchEnded(2, On(new(0.6f, 0.5f)));
        Frames(2);
        DeviceInput.TouchMoved(1, On(later));
        Frames(2);
        Assert.Equal((stays, false), (IsPainted(first), IsPainted(later)));
    }

    [Fact]
    public void While_a_thumb_rests_at_the_edge_one_finger_paints_and_two_zoom()
    {
        OpenTask(Drawing);
        Vec2 edge = new(5, 500), place = new(0.4f, 0.5f), other = new(0.6f, 0.5f);
        DeviceInput.TouchBegan(1, edge);
        Frames(5);
        // So soon they are a pinch.
        TapWithFinger(2);
        Seconds(1);
        Assert.False(IsPainted(place));
        TapWithFinger(3);
        Assert.True(IsPainted(place));

        DeviceInput.TouchBegan(4, edge);
        Seconds(1.2);
        DeviceInput.TouchBegan(2, On(place));
        DeviceInput.TouchBegan(3, On(other));
        Frames(4);
        DeviceInput.TouchMoved(3, On(other) + new Vec2(60, 0));
        Frames(2);
        Assert.True(View.Object.Get<PinchZoom>()!.Factor > 1.2f);

        void TapWithFinger(int finger)
        {
            DeviceInput.TouchBegan(finger, On(place));
            Frames(5);
            DeviceInput.TouchEnded(finger, On(place));
            Frames(5);
        }
    }

    [Fact]
    public void While_a_thumb_rests_the_other_finger_zooms_in_steps_and_paints_with_the_next_colour()
    {
        OpenTask(Drawing);
        Vec2 thumb = On(new(0.4f, 0.4f)), from = thumb + new Vec2(70, 70), to = from + new Vec2(45, 45);
        DeviceInput.TouchBegan(1, thumb);
        Frames(5);
        foreach (float factor in (float[])[1.2f, 1.6f, 2, 2.6f])
        {
            Stroke(from, to, pause: 0.3f);
            Assert.True(View.Object.Get<PinchZoom>()!.Factor > factor);
        }
        Assert.False(ColorizeHelper.CheckPainted(Colouring.Sheet.Picture));

        Stroke(At("paint_3"), At("paint_3") + new Vec2(0, 15));
        Stroke(from, to);
        Assert.True(ColorizeHelper.CheckPainted(Colouring.Sheet.Picture));
    }

    [Theory, InlineData(0), InlineData(90)]
    public void The_ball_of_a_hand_that_lies_there_or_glides_along_costs_one_stroke_at_most(float way)
    {
        OpenTask(Drawing);
        Vec2 ball = On(new(0.7f, 0.1f)), from = On(new(0.2f, 0.7f)), to = On(new(0.5f, 0.7f));
        DeviceInput.TouchBegan(1, ball);
        Seconds(0.2);
        Stroke(from, to);
        DeviceInput.TouchMoved(1, ball + new Vec2(way, 0));
        Seconds(1.2);
        Stroke(from, to);
        Assert.True(IsPainted(new(0.35f, 0.7f)));
    }

    [Fact]
    public void Two_hands_that_have_shifted_and_tremble_leave_the_picture_to_another_finger()
    {
        OpenTask(Drawing);
        Vec2 left = new(20, 500), right = new(520, 500), from = On(new(0.2f, 0.7f)), to = On(new(0.5f, 0.7f));
        DeviceInput.TouchBegan(1, left);
        DeviceInput.TouchBegan(3, right);
        Frames(3);
        for (int i = 0; i < 90; i++)
        {
            DeviceInput.TouchMoved(3, right - new Vec2(20 + i % 2, 0));
            Frames(1);
        }
        Stroke(from, to);
        Assert.True(IsPainted(new(0.35f, 0.7f)));
    }

    [Fact]
    public void The_ball_of_a_hand_paints_nothing_beside_a_finger_that_pauses()
    {
        OpenTask(Drawing);
        Vec2 from = On(new(0.2f, 0.7f)), ball = new(0.7f, 0.3f);
        DeviceInput.TouchBegan(1, from);
        Frames(1);
        DeviceInput.TouchMoved(1, from + new Vec2(80, 0));
        Seconds(1.2);
        for (int i = 0; i < 2; i++) Stroke(On(ball), On(ball));
        Assert.Equal((true, false), (IsPainted(new(0.2f, 0.7f)), IsPainted(ball)));
    }

    /// <summary>With a second finger, and a rest after it.</summary>
    static void Stroke(Vec2 from, Vec2 to, float pause = 1.2f)
    {
        DeviceInput.TouchBegan(2, from);
        Frames(3);
        for (int i = 1; i <= 10; i++)
        {
            DeviceInput.TouchMoved(2, Vec2.Lerp(from, to, i / 10f));
            Frames(1);
        }
        Seconds(0.2);
        DeviceInput.TouchEnded(2, to);
        Seconds(pause);
    }

    [Fact]
    public void A_picture_that_cannot_be_loaded_is_left_out()
    {
        ChangeTask(Sheep, task => task["data"]["images"] = Json.Array([Json.Parse("""{ "id": 5 }"""), task["data"]["images"][0]]));
        OpenTask(Sheep);
        Tap(On(sky));
        Assert.True(IsPainted(sky));
    }

    [Fact]
    public void A_painting_outlasts_a_visit_without_its_picture_and_one_on_another_computer()
    {
        OpenTask(ArkPages, NoahsArk);
        string page = Storage.GetPathWoTs(Colouring.Sheet.Image.rasterImagePath), painting = Storage.GetColoringPath(Colouring.Sheet.Image.imageId);
        Tap(On(sea));
        LeaveLesson();
        PaintingFiles.Flush();
        // The other computer has the result, and no painting.
        foreach (var (path, pagesThere) in new[] { (page, 2), (painting, 3) })
        {
            byte[] file = Storage.ReadBytes(path)!;
            Storage.WriteBytes(path, file[..40]);
            OpenTask(ArkPages, NoahsArk);
            Assert.Equal(pagesThere, Colouring.Object.GetAllBelow<CanvasView>().Count);
            LeaveLesson();
            Storage.WriteBytes(path, file);
        }
        OpenTask(ArkPages, NoahsArk);
        Assert.True(Colouring.PrevSlide() && IsPainted(sea));
    }
}
