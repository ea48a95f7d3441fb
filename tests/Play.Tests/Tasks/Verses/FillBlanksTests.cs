using Quendrix.Models.Results;
using Quendrix.TaskScripts;

namespace Quendrix.Tests;

public class FillBlanksTests : PlayedTask
{
    const int Pictures = 46, Words = 341;

    static SceneObject Item(int answer) => TaskScreen.Object.GetAllBelow<AnswerItem>(inactiveToo: true).Single(item => item.idx == answer).Object;
    static SceneObject Box(int blank) => TaskScreen.Object.GetAllBelow<HideTextScript>(inactiveToo: true)[blank].Object;
    static void Put(int answer, int blank) => Drag(At(Item(answer)), At(Box(blank)), then: 30);

    IEnumerable<string?> Fills => ((TaskFillBlanksResult)Stored!).fills;

    [Fact]
    public void A_wrong_picture_goes_home_and_costs_its_blank_a_diamond()
    {
        OpenTask(Pictures);
        var home = At(Item(4));
        Put(4, 0);
        Assert.Equal(home, At(Item(4)));
        AssertNotSolved();

        for (int i = 0; i < 4; i++) Put(i, i);
        Assert.True(Sees("lions"));
        AssertSolvedAndPaid(diamonds: 2 + 3 * 3);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_picture_over_a_blank_is_no_answer_yet_when_the_other_hand_grips_the_tablet_or_the_system_takes_the_finger(bool isTaken)
    {
        OpenTask(Pictures);
        Vec2 home = At(Item(4)), edge = new(5, 300);
        DeviceInput.TouchBegan(1, home);
        Frames(2);
        DeviceInput.TouchMoved(1, At(Box(0)));
        Seconds(2);
        if (isTaken) DeviceInput.TouchCancelled(1, At(Box(0)));
        DeviceInput.TouchBegan(2, edge);
        Frames(5);
        DeviceInput.TouchMoved(1, home);
        DeviceInput.TouchEnded(1, home);
        DeviceInput.TouchEnded(2, edge);
        Seconds(1);
        for (int i = 0; i < 4; i++) Put(i, i);
        AssertSolvedAndPaid(diamonds: 4 * 3);
    }

    [Fact]
    public void A_wrong_word_stays_until_it_is_taken_out_or_pushed_out()
    {
        const int say = 0, light = 1, water = 2;
        UseMainEdition();
        OpenTask(Words);
        Put(water, 0);
        Assert.False(Item(water).Active);
        Reopen();
        Assert.Equal(["water", "", ""], Fills);

        Press(At(Box(0)));
        MoveTo(At(Box(1)), frames: 5);
        Shot("blanks-held");
        Release();
        Put(light, 1);
        Assert.True(Item(water).Active && Item(light).Active);
        Put(light, 2);
        Assert.False(Item(light).Active);
        AssertNotSolved();

        Put(say, 0);
        AssertSolvedAndPaid(diamonds: 3 + 0 + 3);
        Assert.Equal(["said", "light", "light"], Fills);
    }

    [Fact]
    public void A_short_text_lies_in_the_middle_of_its_area_as_the_words_do()
    {
        ChangeTask(Words, task =>
        {
            task["data"]["text"] = "[light] [water] [said]";
            task["data"]["areas"].Items.Last().Remove("items_alignment");
        });
        OpenTask(Words);
        Shot("blanks-short");
        Assert.Equal(At(TaskScreen.oWorkArea2!).Y, At(Box(1)).Y, tolerance: 20f);
        Assert.Equal(At(TaskScreen.oWorkArea2!).X, At(Box(1)).X, tolerance: 60f);
    }

    [Fact]
    public void A_long_text_with_links_scrolls_to_each_blank()
    {
        string filler = string.Concat(Enumerable.Repeat("In {Genesis 1:3} und Schöpfungs\u00ADgeschichte steht es. ", 5));
        ChangeTask(Words, task => task["data"]["text"] = $"{filler}[light] {filler}[water] {filler}[said]");
        OpenTask(Words);
        Seconds(1);
        Shot("blanks-long");
        PlayToTheEnd();
        Assert.Equal(["light", "water", "said"], Fills);
    }

    [Theory]
    [InlineData("a [(b)read] c", "a |Bread| c")]
    [InlineData("[go(es)] ", "|goES|")]
    [InlineData("[ab(c]", "|ab(c|")]
    [InlineData("[] x [ y [z] ]", "[] x [ y |z| ]")]
    [InlineData("[red\u00AD sea][a]", "|red\u00A0sea||a|")]
    public void The_scanner_finds_blanks_and_their_hints(string text, string hintsInCapitals)
    {
        var blanks = Blank.Scan(text, out string tail);
        Assert.Equal(hintsInCapitals, string.Concat(blanks.Select(blank =>
            $"{blank.textFromLeft}|{string.Concat(blank.correctText.Select((c, i) => blank.IsHint[i] ? char.ToUpperInvariant(c) : c))}|")) + tail);
    }

    [Fact]
    public void Forms_of_one_word_make_one_answer_that_fits_only_their_blanks()
    {
        var rules = new BlankRules("[Go] [gone] [ran]",
            [new() { word = "go", wordForms = ["go", "went"] }, new() { word = "went", wordForms = ["gone"] }, new()]);
        Assert.Equal("go", Assert.Single(rules.Answers).Word);
        Assert.Equal(2, rules.HowManyAnswersLeft(0));
        Assert.Equal([true, true, false], rules.Blanks.Select(blank => rules.Drop(0, blank)).ToArray());
        Assert.Equal("ran", rules.Unanswerable?.correctText);
    }
}
