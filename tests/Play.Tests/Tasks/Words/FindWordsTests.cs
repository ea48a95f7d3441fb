using Quendrix.Models.Results;

namespace Quendrix.Tests;

public class FindWordsTests : PlayedTask
{
    const int Straight = 29, Angled = 30, Wall = 31;

    string? Selections => (Stored as TaskFindWordsResult)?.selections;

    static void Stroke(params string[] objects)
    {
        Press(At(objects[0]));
        foreach (string name in objects[1..]) MoveTo(At(name), frames: 8);
        Shot("stroke-" + objects[0].Replace(':', '-'));
        Release();
        Frames(5);
    }

    static void Stroke(params int[] cells) => Stroke([.. cells.Select(cell => $"gridLetter_{cell:000}")]);

    [Fact]
    public void Words_are_found_in_any_direction_and_the_first_stroke_may_end_on_the_first_cell()
    {
        OpenTask(Straight);
        Stroke(24, 0);
        Stroke(5, 9);
        Stroke(0, 24);
        Assert.Equal(1, TaskScreen.SelectedAnswCount);
        AssertNotSolved();
        Stroke(1, 4);
        Stroke(23, 20);
        AssertSolvedAndPaid(diamonds: 15);
        Assert.Equal("24,0;1,4;23,20", Selections);
    }

    [Fact]
    public void Words_turn_corners_and_a_bad_stored_entry_costs_no_other()
    {
        OpenTask(Angled);
        Stroke(0, 2, 6, 7, 11);
        LeaveLesson();
        Assert.Equal("0-2-6-7-11", Selections);
        string path = LessonResult.GetStorageResultPath(Sampler);
        Storage.WriteString(path, Storage.ReadString(path)!.Replace("0-2-6-7-11", "0-5;12-15;0-2-6-7-11"));
        OpenTask(Angled);
        Assert.Equal(1, TaskScreen.SelectedAnswCount);
        Stroke(8, 9, 13);
        AssertSolvedAndPaid(diamonds: 15);
    }

    [Fact]
    public void A_word_that_is_not_in_the_letters_takes_the_error_exit()
    {
        ChangeTask(Straight, task => task["data"]["words_description"] = "The [WHALE]");
        OpenTask(Straight);
        Assert.True(TaskScreen.isSomethingWrong);
    }

    [Theory]
    [InlineData("zh")]
    [InlineData("hi")]
    public void Underscores_mark_the_empty_boxes_also_in_languages_whose_texts_lose_them(string language)
    {
        OpenTask(Wall);
        var wall = (Models.Tasks.TaskFindWords)TaskModel;
        Settings.Language = language;
        wall.UpdateFromJson(Json.Parse("""{"data": {"view": "reveal_text", "geometry": {"width": 3, "height": 1}, "letters": "_X_"}}"""));
        Assert.Equal([false, true, false], wall.matrix);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void First_letters_are_offered_only_where_the_dots_of_a_wall_blink(int level, bool isOffered)
    {
        UseMainEdition();
        Settings.LevelOfDifficulty = level;
        OpenTask(9, lesson: 6);
        Assert.Equal(isOffered, TaskModel.hintsProp.Exists(hint => hint.name == HintsPanel.HintButtonName.FirstLetter));
    }

    [Fact]
    public void A_wall_is_scrolled_by_its_map_and_solved_when_the_finger_leaves_its_mistakes()
    {
        ChangeTask(Wall, task =>
        {
            task["data"]["geometry"] = new Json { ["width"] = 20, ["height"] = 3 };
            task["data"]["letters"] = "XX__________________" + "____________________" + "___________________X";
        });
        OpenTask(Wall);
        Stroke("gridLetter_0:2", "gridLetter_3:2");
        Assert.False(Sees("gridLetter_19:0"));
        Tap("mapLetter_19:1");
        AssertNotSolved();
        Stroke("gridLetter_16:2", "gridLetter_19:2", "gridLetter_19:0");
        AssertSolvedAndPaid(diamonds: 0);
        Assert.Equal(new string('.', 19) + "x" + new string('.', 20) + "xx" + new string('.', 18), Selections);
    }

    [Fact]
    public void The_check_mark_scrolls_a_wall_to_the_first_letter_that_is_still_dark()
    {
        ChangeTask(Wall, task =>
        {
            task["data"]["geometry"] = new Json { ["width"] = 20, ["height"] = 3 };
            task["data"]["letters"] = "XX______X________X__" + "____________________" + "____________________";
        });
        OpenTask(Wall);
        Stroke("gridLetter_0:2", "gridLetter_1:2");
        Shot("wall-before");
        Tap(QuendrixController._NavigationBar!.FwdButtonScrt.Object, then: 60);
        Until(() => Sees("Not quite"));
        Seconds(1);
        Shot("wall-missing");
        Assert.Equal(Screen.Width / 2, At("gridLetter_8:2").X, tolerance: 5f);
    }

    [Fact]
    public void A_stroke_over_a_wall_counts_to_its_end_also_within_one_frame()
    {
        ChangeTask(Wall, task =>
        {
            task["data"]["geometry"] = new Json { ["width"] = 6, ["height"] = 3 };
            task["data"]["letters"] = "______" + "_XXXX_" + "______";
        });
        OpenTask(Wall);
        Tap(At("gridLetter_1:1"), then: 30);
        Drag(At("gridLetter_2:1"), At("gridLetter_4:1"), frames: 0);
        // A quick child presses the check mark while the text is still being shown.
        Tap(QuendrixController._NavigationBar!.FwdButtonScrt.Object, then: 60);
        Shot("wall-checked");
        Assert.False(Sees("Not quite"));
        AssertSolvedAndPaid(diamonds: 0);
    }
}
