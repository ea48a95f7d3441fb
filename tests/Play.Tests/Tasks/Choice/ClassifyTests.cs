using Quendrix.Models.Results;
using Quendrix.Models.Tasks;
using Quendrix.TaskScripts;

namespace Quendrix.Tests;

public class ClassifyTests : PlayedTask
{
    const int Animals = 21, Smileys = 22, Books = 122;

    static List<GroupCell> Cells => TaskScreen.Object.GetAllBelow<GroupCell>();

    /// <summary>Waits for the next card, and drags it into its group or into the next one.</summary>
    static void SortCard(bool isRight = true)
    {
        Until("questArea");
        Seconds(0.5);
        string text = TaskScreen.oWorkArea!.Find("questArea")!.GetBelow<IQenText>()!.text;
        int group = Array.FindIndex(((TaskClassify)TaskModel).itemGroups, each => each.items.Any(item => item.text == text));
        Drag(At("questArea"), At(Cells[(group + (isRight ? 0 : 1)) % Cells.Count].Object), then: 25);
    }

    [Theory]
    [InlineData(Animals, "2we", false)]
    [InlineData(Books, "2ns", true)]
    [InlineData(Books, "2we", true)]
    [InlineData(Books, "2ns", false)]
    [InlineData(Animals, "2ns", false, "center,top")]
    [InlineData(Animals, "2we", false, "center,bottom")]
    public void Only_its_own_group_takes_a_card(int taskId, string layout, bool scrolls, string place = "")
    {
        ChangeTask(taskId, task => (task["data"]["layout"], task["data"]["h_scroll"], task["additional_data"]["question_alignment"]) =
            (layout, scrolls, place));
        OpenTask(taskId);
        SortCard(isRight: false);
        Assert.Empty(Cells.SelectMany(cell => cell.Cards));
        Assert.Equal(Screen.Width / 2, At("questArea").X, tolerance: 1f);
        Assert.InRange(At("questArea").Y / Screen.Height, 0.15f, 0.8f);
        var card = TaskScreen.oWorkArea!.Find("questArea")!.Get<Sprite>()!.Bounds;
        Assert.DoesNotContain(Cells, cell => cell.Object.Get<Sprite>()!.Bounds.Overlaps(card));
        AssertNotSolved();

        for (int i = 1; i < TaskModel.AnswerStarsCount; i++) SortCard();
        Seconds(1.2);
        Shot($"classify-{taskId}-{layout}-{scrolls}");
        SortCard();
        Assert.Equal(((TaskClassify)TaskModel).itemGroups.Select(group => group.items.Length), Cells.Select(cell => cell.Cards.Count));
        AssertSolvedAndPaid(QuendrixController.diamondsRewardForClassify);
    }

    [Fact]
    public void Groups_keep_their_size_under_a_card_that_its_offset_puts_among_them()
    {
        ChangeTask(Animals, task =>
            (task["additional_data"]["question_alignment"], task["additional_data"]["question_v_offset"]) = ("center,top", -80));
        OpenTask(Animals);
        Assert.All(Cells, cell => Assert.True(cell.Object.Get<Sprite>()!.Bounds.Height > Screen.Height / 2));
    }

    [Fact]
    public void A_sorted_card_outlasts_a_kill()
    {
        OpenTask(Animals);
        SortCard();
        Kill();
        OpenTask(Animals);
        Assert.Single(Cells.SelectMany(cell => cell.Cards));
    }

    [Fact]
    public void An_area_that_gives_columns_but_no_rows_takes_the_rows_of_the_layout()
    {
        ChangeTask(Animals, task => task["data"]["areas"].Items.Single(area => area["name"].AsText() == "work")["items_grid_cols"] = 2);
        OpenTask(Animals);
        Assert.Equal(2, Cells.Count);
    }

    [Theory]
    [InlineData("", 50)]
    [InlineData("On land", 40)]
    public void Cards_of_a_small_group_beside_a_large_one_are_not_tiny(string name, float least)
    {
        ChangeTask(Animals, task =>
        {
            Json data = task["data"], animal = data["groups"][0]["items"][0];
            data["layout"] = "3";
            data["groups"] = Json.Array(new[] { 1, 1, 7 }.Select(count =>
                new Json { ["title"] = name, ["items"] = Json.Array(Enumerable.Range(0, count).Select(_ => animal.Clone())) }));
        });
        OpenTask(Animals);
        Seconds(2);
        Shot("classify-unequal");
        Assert.All(Cells, cell => Assert.InRange(cell.CardSize.Y, least, 200));
    }

    [Fact]
    public void The_background_of_a_smileys_group_is_found_among_the_pictures_of_the_lesson()
    {
        ChangeTask(Smileys, task => task["data"]["groups"][1]["image"]["bg_raster"] = "ground-land.png");
        OpenTask(Smileys);
        Assert.Equal([false, true, false, false], Cells.Select(cell => cell.Object.Children.Any(part => part.Name == "picture")));
    }

    static SortingRules Rules(string options, params int[] counts)
    {
        var groups = counts.Select(count => $$"""{ "items": [{{string.Join(',', Enumerable.Repeat("{}", count))}}] }""");
        var task = new TaskClassify { lesson = new() };
        task.UpdateFromJson(Json.Parse($$"""{ "data": { {{options}} "groups": [{{string.Join(',', groups)}}] } }"""));
        return new(task);
    }

    [Fact]
    public void Groups_in_order_take_turns_and_skip_those_with_nothing_left()
    {
        var rules = Rules("\"show_in_order\": true,", 2, 0, 1, 2);
        string asked = "";
        while (rules.NextQuestion() is var (group, item))
        {
            rules.Sort(group, item);
            asked += group;
        }
        Assert.Contains(asked, (string[])["02303", "23030", "30230"]);
    }

    [Theory]
    [InlineData("\"h_scroll\": true,", "0||2||", "0||2||")]
    [InlineData("", "0||2||", "0|1|||")]
    [InlineData("", "x|1|2|3|4|5|", "|1|2|3|")]
    public void Stored_answers_keep_their_gaps_only_in_scroll_mode(string options, string stored, string restored)
    {
        var rules = Rules(options, 4);
        Assert.True(rules.Load([stored]));
        Assert.Equal([restored], rules.Answers);
        // A group without items has no text.
        var saved = new TaskClassifyResult(1) { answers = Rules("", 1, 0).Answers };
        Assert.Equal("""["|",null]""", saved.ToJsonNode()["result"]["answers"].ToString());
    }

    static void TapFace(int group, string face)
    {
        var region = Cells[group].Object.SelfAndBelow().First(o => o.Name == face + "1_box");
        Tap(At(region.ToWorld(TaskUtils.GetCenterOfPolygon(region.Get<PolygonCollider2D>()!.Points))), then: 40);
    }

    [Fact]
    public void Each_thing_is_rated_with_a_face_and_its_picture_or_question_takes_the_rating_back()
    {
        OpenTask(Smileys);
        TapFace(0, "easy");
        TapFace(0, "hard");
        TapFace(1, "cant");
        Assert.True(Sees("Not yet"));
        Tap("img_1");
        TapFace(2, "easy");
        TapFace(2, "question");
        Seconds(1);
        Assert.False(Sees("Not yet") || Sees("Easy!"));
        AssertNotSolved();
        Reopen();
        Assert.Equal(["hard1_box|", "", "", ""], ((TaskClassifyResult)Stored!).answers!);
        Assert.True(Sees("A bit hard"));
        Shot("smileys-restored");

        for (int group = 1; group < 4; group++) TapFace(group, "easy");
        AssertSolvedAndPaid(QuendrixController.diamondsRewardForClassify);
    }
}
