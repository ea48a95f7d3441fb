using Quendrix.TaskScripts;

namespace Quendrix.Tests;

/// <summary>Switches, sorting and the buttons at the edges, played with a finger.</summary>
public class ListQuizTests : PlayedTask
{
    const int Days = 3, Edges = 5, Statements = 9, Sizes = 23;

    static ToggleS Switch(int row) => TaskScreen.Object.GetAllBelow<ToggleS>().ElementAt(row);
    static string[] Labels => [.. TaskScreen.Object.GetAllBelow<ToggleS>().Select(toggle => toggle.Object.GetBelow<IQenText>()!.text)];
    static AwButtonAnim Button(int idx) => TaskScreen.Object.GetAllBelow<AwButtonAnim>().ElementAt(idx);

    [Fact]
    public void Switches_keep_their_labels_over_a_restart_and_solve_when_all_are_right()
    {
        UseMainEdition();
        ChangeTask(Statements, task => task["data"]["toggle_texts"] = "True;False");
        OpenTask(Statements);
        Tap(At(Switch(0).Object) + new Vec2(30, 0), then: 40);
        Tap(At(Switch(1).Object) + new Vec2(30, 0), then: 40);
        Reopen();
        Assert.Equal(["True", "True", "?"], Labels);

        Drag(At(Switch(2).Knob), At(Switch(2).Knob) + new Vec2(80, 0), then: 40);
        AssertNotSolved();
        // The empty end of the track is tapped, not the knob.
        Tap(At(Switch(1).Object) - new Vec2(50, 0));
        AssertSolvedAndPaid(diamonds: 3);

        Reopen();
        Switch(1).Object.Position = new(0, 0, -800);
        Tap(Switch(1).Knob, then: 40);
        Assert.Equal(["True", "False", "True"], Labels);
    }

    [Fact]
    public void The_hand_scrolls_a_long_list_of_switches()
    {
        ChangeTask(Statements, task => task["data"]["answers"] =
            Json.Array(Enumerable.Range(1, 9).Select(i => new Json { ["id"] = i, ["text"] = $"Noah had {i} sons.", ["is_correct"] = i == 3 })));
        OpenTask(Statements);
        Seconds(1);
        var hidden = TaskScreen.Object.GetAllBelow<ToggleS>().First(toggle => At(toggle.Object).Y < QuendrixController.NaviBarHeight);
        Assert.False(hidden.Knob.Get<BoxCollider>()!.Enabled, "A switch behind the bar takes touches.");
        PlayToTheEnd();
        Shot("switch-list");
        Assert.Equal(8, Labels.Count(label => label == "No"));
    }

    [Fact]
    public void Pictures_stay_within_their_rows_in_a_long_list_on_a_wide_screen()
    {
        Screen.Shape(16 / 9f, 1);
        ChangeTask(Statements, task => task["data"]["answers"] = Json.Array(Enumerable.Range(1, 6).Select(i =>
            new Json { ["id"] = i, ["text"] = "Noah had a staff.", ["is_correct"] = true, ["image"] = new Json { ["raster"] = "noah.png" } })));
        OpenTask(Statements);
        var pictures = TaskScreen.Object.GetAllBelow<Visual>().Where(visual => visual.Object.Name == "icon").ToArray();
        Assert.Equal(6, pictures.Length);
        Assert.All(pictures, picture => Assert.True(picture.Bounds.Height < TaskUtils.GetAreaSize(picture.Object.Parent!).Y));
    }

    [Theory]
    [InlineData(Days, 30)]
    [InlineData(Sizes, 1)]
    [InlineData(Sizes, 0)]
    public void Plates_are_sorted_by_slow_and_by_quick_drags(int taskId, int frames)
    {
        OpenTask(taskId);
        Vec2[] slots = [.. Enumerable.Range(0, 4).Select(Plate).OrderByDescending(place => place.Y)];
        Drag(Plate(1), Plate(1) + new Vec2(150, 0), then: 30);
        AssertNotSolved();
        Assert.Equal(QuendrixController.ButtonTypes.CheckMark, ((ButtonS_UI)QuendrixController._NavigationBar!.FwdButtonScrt).ButtonType);
        for (int i = 0; i < 3; i++)
            if (Plate(i) != slots[i]) Drag(Plate(i), slots[i], frames, then: 30);
        // The right order rests while its praise is on the way.
        Drag(slots[0], slots[3], then: 30);
        Assert.Equal(slots, Enumerable.Range(0, 4).Select(Plate));
        AssertSolvedAndPaid(diamonds: 3);
    }

    static Vec2 Plate(int answer) => At(TaskScreen.Object.GetAllBelow<AnswerPlate>().ElementAt(answer).Object);

    [Fact]
    public void Who_stops_the_hand_over_the_right_order_has_still_to_find_it()
    {
        ChangeTask(Days, task => task["data"]["answers"] = Json.Array(task["data"]["answers"].Items.Take(2)));
        OpenTask(Days);
        Vec2 upper = Plate(1), lower = Plate(0);
        TaskScreen.ShowHelper(isHint: true);
        Until(() => Plate(1) == lower);
        Tap(ScreenMiddle.WithY(Screen.Height - 5), then: 60);
        Assert.Equal((lower, upper), (Plate(0), Plate(1)));
        AssertNotSolved();
        Drag(upper, lower, then: 30);
        AssertSolvedAndPaid(diamonds: 3);
    }

    [Theory]
    [InlineData(new[] { 1, 0, 2 }, true)]
    [InlineData(new[] { 1, 0 }, false)]
    [InlineData(new[] { 1, 1, 2 }, false)]
    [InlineData(new[] { 3, 0, 2 }, false)]
    public void Only_a_complete_stored_order_is_used(int[] stored, bool isUsed)
    {
        var order = new SortOrder(3, stored);
        Assert.Equal([0, 1, 2], order.Answers.Order());
        Assert.Equal(isUsed, order.Answers.SequenceEqual(stored));
        Assert.False(order.IsSolved);
    }

    [Fact]
    public void An_edge_button_is_opened_by_a_tap_or_a_drag_and_then_ticked()
    {
        OpenTask(Edges);
        Seconds(2.5);
        TapMark(1);
        Assert.Equal((true, false), (Button(1).IsOpen, Button(1).IsChecked));
        // The finger may slip.
        var mark = At(Button(1).RadioPosition);
        Drag(mark, mark + new Vec2(14, 0), frames: 3, then: 60);
        Assert.True(Button(1).IsChecked);

        mark = At(Button(0).RadioPosition);
        Press(mark);
        MoveTo(mark + new Vec2(60, 0), 6);
        Assert.Equal(mark.X + 60, At(Button(0).RadioPosition).X, 0.1f);
        Release();
        Seconds(0.5);
        Assert.True(IsSwollen(0));
        Tap(new Vec2(270, 930), then: 1);
        Assert.False(IsSwollen(0));
        TapMark(0);
        Shot("edge-buttons");
        AssertNotSolved();

        Reopen();
        Assert.Equal([true, true, false, false], Enumerable.Range(0, 4).Select(i => Button(i).IsChecked));
        foreach (int idx in new[] { 1, 1, 3, 3 }) TapMark(idx);
        AssertSolvedAndPaid(diamonds: 3);

        static bool IsSwollen(int idx) => Button(idx).Object.Find(AwButtonAnim.RadioName)!.LocalScale.X > 1;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void One_tick_too_many_takes_the_oldest_away(bool isMainEdition)
    {
        if (isMainEdition) UseMainEdition();
        OpenTask(3, lesson: 4);
        Seconds(2.5);
        foreach (int idx in new[] { 2, 2, 4, 4 }) TapMark(idx);
        AssertNotSolved();
        foreach (int idx in new[] { 1, 1 }) TapMark(idx);
        Assert.Equal([false, true, false, false, true], Enumerable.Range(0, 5).Select(i => Button(i).IsChecked));
        AssertSolvedAndPaid(diamonds: 3);
    }

    [Theory]
    [InlineData(Sampler, Edges)]
    [InlineData(4, 3)]
    public void A_tap_on_the_picture_shows_where_the_edge_buttons_are(int lesson, int task)
    {
        OpenTask(task, lesson);
        Seconds(3);
        float closed = Button(0).X;
        Tap(new Vec2(270, 420), then: 40);
        Shot($"edge-shown-{lesson}");
        Assert.NotEqual(closed, Button(0).X);
        Seconds(1.5);
        Assert.Equal(closed, Button(0).X);
        TapMark(0);
        Tap(new Vec2(270, 420), then: 40);
        Shot($"edge-open-{lesson}");
        Assert.True(Button(0).IsOpen && !Button(0).IsChecked && Button(1).X != Button(1).startPosition.X);
    }

    [Fact]
    public void An_opening_button_pushes_back_the_one_in_its_way()
    {
        ChangeTask(Edges, task =>
        {
            task["data"]["answers"][0]["text"] = "A rainbow in the sky";
            task["data"]["answers"][1]["button"]["offset"] = 25;
        });
        OpenTask(Edges);
        Seconds(2.5);
        TapMark(1);
        TapMark(0);
        Assert.Equal((true, false), (Button(0).IsOpen, Button(1).IsOpen));
    }

    static void TapMark(int idx) => Tap(At(Button(idx).RadioPosition), then: 40);
}
