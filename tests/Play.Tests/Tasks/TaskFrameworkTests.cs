using Quendrix.Models.Results;
using Quendrix.TaskScripts;
using Quendrix.Utils;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

public class TaskFrameworkTests : PlayedTask
{
    const int Quiz = 1, TimedQuiz = 4;

    Dictionary<string, object> LastEvent(string name) => Events.Last(e => e.Name == name).Properties;

    [Theory]
    [InlineData(40, "Task loaded with error!")]
    [InlineData(78, "Task loaded with error!")]
    [InlineData(73, "This page can’t be shown here.")]
    public void A_task_without_a_screen_says_so_counts_as_done_and_lets_the_child_go_on(int taskId, string text)
    {
        OpenTask(taskId, SamplerScreens);
        var screen = TaskScreen;
        Assert.True(Sees(text));
        Shot($"page-{taskId}");
        Assert.Equal(TaskResult.Status.Done, Stored?.status);
        TapForward();
        Until(() => !screen, atMost: 11);
        Assert.Empty(Exceptions);
    }

    [Theory]
    [InlineData(2, "CellArea_1", "CellArea_0")]
    [InlineData(7, "Cloud_0", null)]
    [InlineData(7, "Cloud_0", "Cloud_1")]
    [InlineData(9, "Knob", null)]
    [InlineData(11, "CellArea_1", "CellArea_0")]
    [InlineData(41, "KeyBtn_000", null)]
    public void When_a_resting_thumb_gives_way_what_it_lay_on_is_not_chosen_and_what_was_chosen_stays(int taskId, string thing, string? chosen)
    {
        OpenTask(taskId);
        Seconds(3);
        if (chosen is not null) Tap(chosen, then: 150);
        string before = Answers();
        Vec2 place = At(thing), top = new(Screen.Width / 2, Screen.Height - 5);
        DeviceInput.TouchBegan(1, place);
        Seconds(1.2);
        DeviceInput.TouchBegan(2, top);
        DeviceInput.TouchEnded(2, top);
        Seconds(2);
        Assert.Equal(before, Answers());

        static string Answers() => TaskScreen.SelectedAnswCount + ": " + string.Join(' ',
            TaskScreen.Object.GetAllBelow<ItemAnim>().Where(item => item.isSelected).Select(item => item.Object.Name).Concat(
                from text in TaskScreen.Object.GetAllBelow<IShowsText>()
                where text is Visual { Enabled: true }
                orderby text.ShownText
                select text.ShownText));
    }

    [Fact]
    public void A_thumb_that_has_slid_far_and_holds_nothing_leaves_the_answers_to_the_other_hand()
    {
        OpenTask(1);
        Vec2 edge = new(5, 300), answer = At("Noah");
        DeviceInput.TouchBegan(1, edge);
        Frames(2);
        DeviceInput.TouchMoved(1, edge + new Vec2(0, 100));
        Seconds(1.2);
        DeviceInput.TouchBegan(2, answer);
        Frames(3);
        DeviceInput.TouchEnded(2, answer);
        Until(() => TaskScreen.CurrStatus == TaskResult.Status.Done, atMost: 2);
    }

    [Fact]
    public void A_text_page_is_done_when_it_is_shown_and_the_watchdog_leaves_it_alone()
    {
        OpenTask(68);
        Seconds(14);
        Shot("page-68");
        Assert.True(Sees("Let there be light"));
        Assert.False(DialogM.isShown());
        Assert.Equal(TaskResult.Status.Done, Stored?.status);
    }

    [Fact]
    public void A_quiz_without_answers_takes_the_error_exit_to_the_next_task()
    {
        ChangeTask(Quiz, task => task["data"]["answers"] = Json.Array([]));
        OpenTask(Quiz);
        Assert.Equal(TaskResult.Status.Done, Stored?.status);
        Tap("OK");
        WaitForTask(2);
    }

    [Theory]
    [InlineData(44, "verse", 1000, "GOD")]
    [InlineData(44, "verse", 600, "GOD ")]
    [InlineData(33, "text", 2500, "GOD ")]
    [InlineData(43, "verse", 5000, "GOD ")]
    [InlineData(48, "text", 50_000, "[GOD] ")]
    public void A_board_with_more_letters_than_it_can_show_takes_the_error_exit_at_once(int taskId, string key, int times, string word)
    {
        ChangeTask(taskId, task => task["data"][key] = string.Concat(Enumerable.Repeat(word, times)));
        StartGame();
        long start = System.Diagnostics.Stopwatch.GetTimestamp();
        OpenTask(taskId);
        Assert.True(TaskScreen.isSomethingWrong);
        Assert.InRange(System.Diagnostics.Stopwatch.GetElapsedTime(start).TotalSeconds, 0, 5);
    }

    [Fact]
    public void The_hand_does_not_stay_on_the_screen_while_the_developer_panel_is_open()
    {
        Settings.DeveloperMode = true;
        OpenTask(Quiz);
        LogConsoleLocal.Instance.HideOnSession = true;
        Tap(At("btnSpr").WithX(20), then: 60);
        Assert.True(DevPanel.IsShown);
        TaskScreen.ShowHelper(isHint: false);
        Frames(10);
        Assert.False(HandHelper.isAnimation);
        Assert.False(InputS.IsSimulationMode);
    }

    sealed class SlowScreen : TaskScript
    {
        public Action<bool> Deliver = null!;

        protected override void OnFirstFrame() => Deliver = WhenLoaded<bool>(_ => { });
    }

    [Fact]
    public void The_watchdog_counts_only_the_time_in_which_nothing_is_loading()
    {
        StartGame();
        var screen = new SceneObject("Slow").Add<SlowScreen>();
        Seconds(20);
        screen.Deliver(true);
        Seconds(11);
        Assert.False(screen.isSomethingWrong);
        Seconds(2);
        Assert.True(Sees("Oh dear!"));
        Assert.Empty(Exceptions);
    }

    [Fact]
    public void A_visit_is_reported_with_its_answers_and_hints()
    {
        UseMainEdition();
        OpenTask(TimedQuiz);
        Assert.Equal(("4", "Opened"), (LastEvent("taskStart")["taskID"], LastEvent("taskStart")["taskStatus"]));
        TaskScreen.HintRequested("Hand");
        TaskScreen.HintRequested("Hand");
        Tap("Forty");
        LeaveLesson();

        var report = LastEvent("taskEnd");
        Assert.Equal(("FullyViewed", 50, 2), (report["taskStatus"], report["taskProgress"], report["hint_Hand"]));
        Assert.Equal("[3]", Json.Parse((string)report["result"])["answer_ids"].ToString());
    }

    [Fact]
    public void An_event_plays_its_sound_and_a_looped_one_ends_with_the_task()
    {
        ChangeTask(Quiz, task => task["event_handlers"] = Json.Parse("""{ "task_started": [{ "object_id": "bell", "parameters": "looped" }] }"""));
        OpenTask(Quiz);
        Seconds(5);
        Assert.True(soundControl!.IsPlaying());
        LeaveLesson();
        Assert.False(soundControl.IsPlaying());
    }

    [Fact]
    public void The_sound_of_leaving_a_task_plays_once_also_when_it_is_looped()
    {
        ChangeTask(Quiz, task => task["event_handlers"] = Json.Parse("""{ "task_before_leave": [{ "object_id": "bell", "parameters": "looped" }] }"""));
        OpenTask(Quiz);
        LeaveLesson();
        Until(soundControl!.IsPlaying, atMost: 1);
        Seconds(4);
        Assert.False(soundControl.IsPlaying());
    }

    [Fact]
    public void The_event_of_a_finished_task_comes_once_after_the_sound_of_success()
    {
        ChangeTask(Quiz, task => task["event_handlers"] = Json.Parse("""{ "task_finished": [{ "object_id": "bell", "parameters": "looped" }] }"""));
        OpenTask(Quiz);
        Tap("Noah");
        Until(() => DonePanel.IsInstance && DonePanel.Instance.IsPanelShown);
        Assert.False(soundControl!.IsPlaying());
        Until(soundControl.IsPlaying, atMost: 4);
        Reopen();
        Seconds(4);
        Assert.False(soundControl.IsPlaying());
    }

    [Fact]
    public void A_title_that_an_author_wrote_under_a_picture_is_no_missing_translation()
    {
        OpenTask(Quiz);
        LookAtBar();
        Tap("btn2", then: 60);
        Assert.Contains(TaskScreen.CurrentTask!.thumbnailTitle, Scene.All.SelectMany(o => o.GetAllBelow<TaskThumbnailControllerBase>()).Select(thumbnail => thumbnail.text));
        Assert.DoesNotContain(Lines, line => line.Text.Contains("`Noah`"));
    }

    [Fact]
    public void The_highlight_colour_of_a_title_is_for_its_links_not_for_the_part_in_brackets()
    {
        ChangeTask(Quiz, task => task["data"]["areas"].Items.Single(area => area["name"].AsText() == "bubble")["highlighted_items_font_color"] = "#E4574CFF");
        OpenTask(Quiz);
        Shot("title-highlight");
        var title = TaskScreen.Object.GetBelow<BubbleUI_Script>()!;
        Assert.Equal(("Genesis 6", title.TextColor), (title.SubTitleText, title.SubTitleTextMesh!.color));
        Assert.Equal("#E4574CFF", title.TitleTextMesh!.TextLinkColor);
    }

    [Fact]
    public void Diamonds_that_fly_twice_are_paid_once_each_with_the_result()
    {
        OpenTask(TimedQuiz);
        for (int i = 0; i < 2; i++)
        {
            TaskScreen.AddAdditionalPointsScore(5, isAnimEffect: true);
            Seconds(0.4);
            Shot("diamond");
            Until("Diamond_fly", atMost: 2);
            Seconds(0.7);
            Shot("diamonds");
            Until(() => !Scene.FindAny<DiamondShower>(), atMost: 4);
        }
        LessonResult.SaveTaskResultToLocal();
        LeaveLesson();
        Assert.Equal(((0, 10), 10), (Earned, Stored?.a_score));
    }

    [Fact]
    public void Each_area_keeps_its_picture_and_a_short_background_is_continued_to_the_top()
    {
        ChangeTask(Quiz, task =>
        {
            task["data"]["background_image"] =
                Json.Parse("""{ "background": { "image": { "raster": "scene.png" } }, "fit": "width", "anchor": "s" }""");
            task["data"]["areas"] = Json.Parse("""
                [{ "name": "blank", "height": 15, "bg_image": "dove.png" }, { "name": "bubble", "height": 15 },
                 { "name": "work", "height": 40 }, { "name": "work", "height": 15, "bg_image": "fish.png" }]
                """);
        });
        OpenTask(Quiz);
        Shot("areas");
        Assert.True(At("Area0_BgImage").Y > 800 && At("Area3_BgImage").Y < 300);
        var strip = Scene.Find("bgdExTop")!.Get<MeshVisual>()!;
        Assert.True(strip.Color.B > strip.Color.R, "The strip is as blue as the sky.");
        Assert.InRange(At("bgdExTop").Y, 660, 700);
    }

    [Fact]
    public void When_the_time_of_a_quiz_lesson_is_up_its_results_come()
    {
        ChangeLesson(lesson => lesson["additional_data"] = new Json { ["quiz"] = true, ["timer"] = 5 });
        OpenTask(TimedQuiz);
        Until("0:03", atMost: 2);
        Shot("countdown");
        Until(() => _LessonScene!.ShowingResult(), atMost: 8);
        Frames(2);
        Assert.Null(Scene.FindAny<BestResult>());
    }

    [Theory]
    [InlineData(true, new[] { 7, 14, 21, 28 })]
    [InlineData(false, new[] { 2, 17 })]
    public void The_hand_points_at_help_again_and_again(bool isMainEdition, int[] seconds)
    {
        if (isMainEdition) UseMainEdition();
        var timers = new HintTimers();
        timers.Reset(isBibleFirst: false);
        Assert.Equal(seconds, Enumerable.Range(1, 30).Where(_ => timers.IsHandDue(1)).ToArray());
    }

    [Fact]
    public void A_child_who_waits_is_shown_the_hint_button_and_the_hand_goes_again()
    {
        OpenTask(Quiz);
        Until(() => HandHelper.isAnimation && HandHelper.Instance.isHintHelper, atMost: 3);
        var button = At(_NavigationBar!.HintButtonPos);
        Until(() =>
        {
            // A child trusts that finger, so it points at nothing else on its way.
            Assert.InRange(Vec2.Distance(At(HandHelper.Instance.GetFingerPointPos()), button), 0, 40);
            return !HandHelper.isAnimation;
        }, atMost: 5);
        AssertNotSolved();
    }

    [Theory]
    [InlineData("""[{"name":"bubble","height":20},{"name":"work","height":60}]""", new[] { 192, 576 })]
    [InlineData("""[{"name":"bubble","height":20}]""", new[] { 182, 662 })]
    [InlineData("""[{"name":"blank","height":10},{"name":"work","height":85}]""", new[] { 76, 816 })]
    [InlineData("""[{"name":"blank","height":1},{"name":"work","height":90}]""", new[] { 0, 854 })]
    [InlineData("[]", new[] { 134, 288, 288 })]
    public void Areas_that_reach_under_the_bar_give_up_the_strip_of_the_answer_stars(string areas, int[] heights)
    {
        var task = new Models.Tasks.Task { lesson = new() };
        task.UpdateFromJson(Json.Parse($$"""{ "data": { "areas": {{areas}} } }"""));
        var placed = AreaPlan.InUnits(task);
        AreaPlan.Place(placed, strip: 20);
        Assert.Equal(heights, placed.Select(area => (int)Math.Round(area.rect.Height)));
    }
}
