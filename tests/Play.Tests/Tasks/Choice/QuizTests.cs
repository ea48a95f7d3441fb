using Quendrix.Models.Results;
using Quendrix.TaskScripts;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

public class QuizTests : PlayedTask
{
    const int WhoBuiltTheArk = 1;

    static string[] Picked => [.. TaskScreen.Object.GetAllBelow<ItemAnim>().Where(item => item.isSelected).Select(item => item.text)];
    static string FrameOf(int answer) => TaskScreen.Object.GetAllBelow<AnswerPlate>().ElementAt(answer).Object.Find("Card")!.Get<Sprite>()!.SpriteName;
    static int[] Ids(TaskResult? result) => ((TaskChooseAnswersResult)result!).answerIds ?? [];

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_quiz_is_solved_paid_once_and_found_solved_after_a_restart(bool isMainEdition)
    {
        if (isMainEdition) UseMainEdition();
        OpenTask(WhoBuiltTheArk);
        Tap("Jonah");
        Assert.Equal(["Jonah"], Picked);
        AssertNotSolved();

        Tap("Noah");
        Assert.Equal(["Noah"], Picked);
        Assert.Equal("texture_blue_stroke1", FrameOf(0));
        AssertSolvedAndPaid(diamonds: 2);
        Assert.Equal("texture_ylw_stroke1", FrameOf(0));
        var totals = Totals;

        Reopen();
        Tap("Moses");
        Assert.Equal(["Noah"], Picked);
        Assert.Equal("texture_ylw_stroke1", FrameOf(0));
        LeaveLesson();
        Assert.Equal(TaskResult.Status.Done, Stored?.status);
        Assert.Equal(totals, Totals);
    }

    void AskForTwoOf(params string[] answers) => Ask(atLeast: 2, answers);

    void Ask(int atLeast, params string[] answers) => ChangeTask(WhoBuiltTheArk, task =>
    {
        var data = task["data"];
        data["choice"] = "multiple";
        data["answers_in_title"] = true;
        data["choice_options"] = new Json { ["min_correct_answers"] = atLeast, ["max_correct_answers"] = 2 };
        data["answers"] =
            Json.Array(answers.Select((text, i) => new Json { ["id"] = i + 1, ["text"] = text, ["is_correct"] = text.Contains("Mary") }));
    });

    [Fact]
    public void One_pick_too_many_drops_the_oldest_and_the_title_lists_the_rest()
    {
        AskForTwoOf("Mary", "Mary Magdalene", "Martha");
        OpenTask(WhoBuiltTheArk);
        foreach (int cell in new[] { 0, 2, 1 }) Tap($"CellArea_{cell}");
        Assert.Equal(["Mary Magdalene", "Martha"], Picked);
        Assert.Equal("- Martha\n- Mary Magdalene", TaskScreen.titleBubbleScript!.GetAnswerText.Trim());
        AssertNotSolved();

        Tap("CellArea_0");
        AssertSolvedAndPaid(diamonds: 2);
    }

    [Theory]
    [InlineData(false, new[] { 1, -1 }, new[] { "Mary" })]
    [InlineData(true, new[] { 1, 3 }, new[] { "Mary", "Martha" })]
    public void Only_the_main_edition_keeps_a_wrong_pick(bool isMainEdition, int[] stored, string[] restored)
    {
        if (isMainEdition) UseMainEdition();
        AskForTwoOf("Mary", "Mary Magdalene", "Martha");
        OpenTask(WhoBuiltTheArk);
        Tap("CellArea_0");
        Tap("CellArea_2");
        Reopen();
        Assert.Equal(stored, Ids(Stored));
        Assert.Equal(restored, Picked);
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void After_the_reply_the_right_picks_that_are_left_solve_the_task_or_leave_the_way_on(int atLeast, bool isSolved)
    {
        Ask(atLeast, "Mary", "Mary Magdalene", "Martha");
        OpenTask(WhoBuiltTheArk);
        Tap("CellArea_2");
        Tap("CellArea_0");
        TapForward();
        Until(() => DonePanel.IsAskingAgain);
        Tap(new Vec2(270, 250), then: 60);
        Assert.Equal(["Mary"], Picked);
        Assert.Equal(1, TaskScreen.SelectedAnswCount);
        if (isSolved) AssertSolvedAndPaid(diamonds: 2);
        else Until(() => _NavigationBar!.FwdButtonScrt is ButtonS_UI { ButtonType: ButtonTypes.Forward, Enabled: true });
    }

    [Fact]
    public void Scrolling_a_list_leaves_the_picks_as_they_were()
    {
        ChangeTask(WhoBuiltTheArk, task =>
        {
            task["data"]["answers"] =
                Json.Array(Enumerable.Range(1, 24).Select(i => new Json { ["id"] = i, ["text"] = $"Son {i}", ["is_correct"] = i == 3 }));
            task["data"]["areas"].Items[^1]["items_scrollable"] = true;
        });
        OpenTask(WhoBuiltTheArk);
        Seconds(2);
        Tap("Son 2");
        Shot("list");
        var before = At("Son 8");
        Drag(At("Son 3"), At("Son 3") + new Vec2(0, 120), rest: 10, then: 60);
        Assert.True(At("Son 8").Y > before.Y + 60);
        Assert.Equal(["Son 2"], Picked);
        AssertNotSolved();
    }

    [Fact]
    public void An_answer_with_a_link_leads_to_its_task_and_solves_nothing()
    {
        ChangeTask(WhoBuiltTheArk, task => task["data"]["answers"][0]["goto_task_id"] = 4);
        OpenTask(WhoBuiltTheArk);
        Tap("Noah");
        WaitForTask(4);
        Assert.Equal(TaskResult.Status.FullyViewed, Stored?.status);
        Assert.Equal((0, 0), Earned);
    }

    [Theory]
    [InlineData(2, 2, 2, 2, true)]
    [InlineData(2, 2, 2, 1, false)]
    [InlineData(2, 3, 2, 2, true)]
    [InlineData(2, 3, 3, 2, false)]
    [InlineData(2, 3, 1, 1, false)]
    [InlineData(0, 4, 0, 0, true)]
    [InlineData(1, 4, 1, 0, false)]
    [InlineData(1, 4, 2, 1, true)]
    public void Picks_among_four_answers_are_judged_by_how_many_are_asked_for(int min, int max, int picked, int correct, bool isSolved)
    {
        var quiz = new Models.Tasks.TaskChooseAnswers { lesson = new() };
        quiz.UpdateFromJson(Json.Parse($$"""
            { "data": { "choice_options": { "min_correct_answers": {{min}}, "max_correct_answers": {{max}} }, "answers": [{}, {}, {}, {}] } }
            """));
        Assert.Equal(isSolved, ChoiceRules.IsSolved(quiz, picked, correct));
    }
}
