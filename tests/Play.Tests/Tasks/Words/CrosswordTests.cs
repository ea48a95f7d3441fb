using Quendrix.TaskScripts;

namespace Quendrix.Tests;

/// <summary>Task 28 has {N}OAH in the cells 0 to 3, OTTER down from cell 1, and RAVEN from cell 25.</summary>
public class CrosswordTests : PlayedTask
{
    const int OwnKeyboard = 28, RealKeyboard = 281;

    static string Letters(params int[] cells) =>
        string.Concat(cells.Select(cell => TaskScreen.Object.GetAllBelow<CrosswordTile>().Single(tile => tile.Cell == cell).Letter));

    static void TapKeys(string letters)
    {
        var keys = TaskScreen.Object.GetBelow<CustomKeyboard>()!.GetButtonsObjs();
        foreach (char letter in letters)
            if (letter == '\b') Tap("Backspace", then: 5);
            else Tap(keys.Single(key => key.Get<ItemAnim>()!.text == $"{letter}"), then: 5);
    }

    void OpenWithDiamonds(int taskId, int diamonds)
    {
        StartGame();
        Scores.currLangScores.CurrentLangTotalAdditionalScore = diamonds;
        OpenTask(taskId);
    }

    [Fact]
    public void A_child_fills_it_with_taps_and_typing_and_each_cell_pays_once()
    {
        OpenTask(OwnKeyboard);
        Tap("CellObj_0");
        Assert.True(Sees("He built the ark."));
        TapKeys("NOT");
        Assert.Equal("NOT ", Letters(0, 1, 2, 3));
        Shot("crossword-typing");
        TapKeys("\b\bOA");
        Assert.Equal(2, TaskScreen.TaskAdditionalScore);
        AssertNotSolved();
        TapKeys("H");

        Until("brown fur");
        Type("otx\btar");
        Assert.Equal("OTTER", Letters(1, 7, 13, 19, 25));
        Until("black bird");
        Seconds(0.5);
        Shot("crossword-last-word");
        Type("raven");
        AssertSolvedAndPaid(diamonds: 2 + 2 + 3 + 3 * 5);
    }

    [Fact]
    public void A_word_that_is_tapped_anywhere_takes_its_letters_from_the_first_open_box()
    {
        OpenTask(OwnKeyboard);
        Tap("CellObj_19");
        TapKeys("OT");
        Assert.Equal("OT ", Letters(1, 7, 13));
        Tap("CellObj_19");
        TapKeys("E");
        Assert.Equal("OT E ", Letters(1, 7, 13, 19, 25));
        // The N is given, and may be typed all the same.
        Tap("CellObj_3");
        TapKeys("NOA");
        Assert.Equal("NOA ", Letters(0, 1, 2, 3));
    }

    [Fact]
    public void A_bought_letter_may_be_typed_again_with_its_word()
    {
        OpenWithDiamonds(OwnKeyboard, 50);
        Tap("CellObj_19");
        Tap("FindLetter", then: 240);
        Assert.Equal("O ", Letters(1, 7));
        TapKeys("OTTER");
        Assert.Equal("OTTER", Letters(1, 7, 13, 19, 25));

        // RAVEN is selected by itself. The first tap on it means the word, and only a further one the box.
        Until("black bird");
        Seconds(1);
        Tap("CellObj_28");
        TapKeys("A");
        Assert.Equal("RA   ", Letters(25, 26, 27, 28, 29));
    }

    [Theory]
    [InlineData("OT", "TER")]
    [InlineData("OT", "OTTER")]
    [InlineData("OR", "TTER")]
    [InlineData("OR", "OTTER")]
    public void After_the_hand_has_shown_a_word_it_can_be_continued_or_begun_anew(string before, string after)
    {
        OpenTask(OwnKeyboard);
        Tap("CellObj_7");
        TapKeys(before);
        TaskScreen.ShowHelper(isHint: true);
        Until(() => HandHelper.isAnimation);
        Until(() => !HandHelper.isAnimation);
        TapKeys(after);
        Assert.Equal("OTTER", Letters(1, 7, 13, 19, 25));
    }

    [Theory]
    [InlineData("WATER PIT")]
    [InlineData("WATER PITY QUOD")]
    [InlineData("ABCDEFGHI JKLMNOPQR STUVWXYZ")]
    public void The_keys_are_large_however_many_letters_there_are(string words)
    {
        var horizontal = words.Split(' ').Select((word, i) => $$$"""{"word_v2": "{{{word}}}", "position": {"col": 1, "row": {{{2 * i + 1}}}}}""");
        ChangeTask(OwnKeyboard,
            task => task["data"]["words"] = Json.Parse($$"""{"vertical": [], "horizontal": [{{string.Join(',', horizontal)}}]}"""));
        OpenTask(OwnKeyboard);
        Tap("CellObj_0", then: 30);
        Shot($"crossword-keys-{words.Length}");
        Assert.InRange(TaskScreen.Object.GetBelow<CustomKeyboard>()!.GetButtonsObjs()[0].Get<Sprite>()!.Bounds.Width, 60, 120);
        TapKeys("TW\bI");
        Assert.Equal("TI", Letters(0, 1));
    }

    [Fact]
    public void The_real_keyboard_alone_solves_it_and_a_tap_beside_the_words_closes_the_clue()
    {
        OpenTask(RealKeyboard);
        // The first letter opens the first word.
        Type("f");
        Assert.Equal("F", Letters(3));
        Seconds(0.5);
        Shot("crossword-real-keyboard");
        Tap(new Vec2(20, Screen.Height - 745), then: 40);
        Assert.False(Sees("FindLetter") || TouchScreenKeyb.Active);
        Tap("CellObj_5");
        Type("david");
        Until("stones");
        Type("fiv");
        AssertSolvedAndPaid(diamonds: 4 + 2 + 2 * 5);
    }

    [Theory]
    [InlineData(OwnKeyboard, 1, "O", 3, 0)]
    [InlineData(RealKeyboard, 5, "D", 5, 1)]
    public void A_letter_is_sold_only_while_the_diamonds_last(int taskId, int cell, string letter, int price, int reward)
    {
        OpenWithDiamonds(taskId, 0);
        Scores.currLangScores.CurrentLangTotalAdditionalScore = price;
        Tap($"CellObj_{cell}");
        Tap("FindLetter", then: 240);
        Assert.Equal((letter, reward - price), (Letters(cell), TaskScreen.TaskAdditionalScore));
        Tap("FindLetter");
        Assert.True(Sees(Localization.Translate("NotEnoughPoints")));
        Shot($"crossword-no-diamonds-{taskId}");
        Seconds(3);
        Assert.Equal(reward - price, TaskScreen.TaskAdditionalScore);
    }

    [Fact]
    public void A_letter_that_the_hand_never_typed_costs_nothing()
    {
        OpenWithDiamonds(OwnKeyboard, 50);
        Tap("CellObj_0");
        Tap("FindLetter", then: 50);
        TapKeys("T");
        Seconds(3);
        Assert.Equal(("NT", 0), (Letters(0, 1), TaskScreen.TaskAdditionalScore));
    }

    [Theory]
    [InlineData(OwnKeyboard, 2, 'A', 25, 'R')]
    [InlineData(RealKeyboard, 6, 'A', 3, 'F')]
    public void Demonstrated_letters_go_again_and_first_letters_stay(int taskId, int shownCell, char shown, int firstCell, char first)
    {
        OpenTask(taskId);
        TaskScreen.ShowHelper(isHint: true);
        Until(() => Letters(shownCell) == $"{shown}");
        Until(() => !HandHelper.isAnimation);
        Assert.Equal((" ", 0), (Letters(shownCell), TaskScreen.TaskAdditionalScore));

        TaskScreen.StartTaskHintsEffect(0);
        Seconds(1);
        Reopen();
        Assert.Equal($" {first}", Letters(shownCell, firstCell));
    }

    [Fact]
    public void First_letters_are_sold_only_while_one_is_missing()
    {
        UseMainEdition();
        OpenWithDiamonds(RealKeyboard, 50);
        Type("f");
        Tap("CellObj_5");
        Type("x");
        Assert.True(TaskScreen.HasTaskHintsEffect);
        Tap(QuendrixController._NavigationBar!.HintButtonScrt.Object, then: 40);
        Tap("First letters");
        // The child finds it while the question is open.
        Type("\bd");
        int diamonds = TaskScreen.TaskAdditionalScore;
        Tap("ButtonHintOk");
        Assert.Equal((diamonds, "FD"), (TaskScreen.TaskAdditionalScore, Letters(3, 5)));
        Tap(QuendrixController._NavigationBar!.HintButtonScrt.Object, then: 40);
        Tap("First letters");
        Assert.True(Sees("Done!") && !Sees("ButtonHintOk"));
    }
}
