using Quendrix.Models.Results;
using Quendrix.TaskScripts;
using Quendrix.TaskScripts.UnjumbleLetters;

namespace Quendrix.Tests;

public class UnjumbleTests : PlayedTask
{
    const int Letters = 33, Words = 34, Images = 35, Traffic = 36, Lock = 37, LockGame = 137;

    static List<WordRowScript2> Rows => TaskScreen.Object.GetAllBelow<WordRowScript2>();
    static CodeLock TheLock => TaskScreen.Object.GetBelow<CodeLock>()!;

    static void DragLetter(WordRowScript2 row, int from, int to) => Drag(At(row.SlotPosition(from)), At(row.SlotPosition(to)), then: 10);

    [Theory]
    [InlineData(Letters)]
    [InlineData(Images)]
    [InlineData(Images, "WILD LION")]
    [InlineData(Traffic)]
    public void Letters_are_dragged_into_order(int taskId, string? shown = null)
    {
        if (shown != null) ChangeTask(taskId, task => task["data"]["images"][0]["word"] = shown);
        OpenTask(taskId);
        if (shown != null) Assert.Equal(shown.Split(' '), Rows.Take(2).Select(row => row.Word.Word));
        var first = Rows[0];
        // Any letter but the word's first one goes to the front.
        int wrong = Enumerable.Range(1, 3).First(i => first.Word.Letters[i] != first.Word.Word[..1]);
        string moved = first.Word.Letters[wrong];
        DragLetter(first, wrong, 0);
        Assert.Equal(moved, first.Object.Children.MinBy(tile => tile.Position.X)!.GetBelow<IQenText>()!.text);
        AssertNotSolved();

        foreach (var row in Rows)
        {
            for (int i = 0; i < 9 && row.Word.NextMove() is var (from, to); i++) DragLetter(row, from, to);
            DragLetter(row, 0, 2);
            Assert.True(row.Word.IsRight);
        }
        AssertSolvedAndPaid(diamonds: 5);
    }

    [Fact]
    public void A_long_line_breaks_between_its_words_so_that_the_tiles_stay_large()
    {
        ChangeTask(Letters, task => task["data"]["text"] = "JESUS {IS THE} GOOD SHEPHERD\nAMEN");
        OpenTask(Letters);
        Shot("letters-wrapped");
        Assert.Equal(["JESUS", "IS THE", "GOOD", "SHEPHERD", "AMEN"],
            Rows.OrderBy(row => (-row.Object.Position.Y, row.Object.Position.X)).Select(row => row.Word.Word));
        Assert.All(Rows, row => Assert.InRange(row.SlotPosition(1).X - row.SlotPosition(0).X, 60, 140));
    }

    [Theory]
    [InlineData(Letters)]
    [InlineData(Words)]
    public void The_hand_shows_a_child_the_move_and_leaves_it_to_be_made(int taskId)
    {
        OpenTask(taskId);
        string before = SavedAnswers();
        TaskScreen.ShowHelper(isHint: true);
        Until(() => HandHelper.isAnimation);
        Until(() => !HandHelper.isAnimation);
        Assert.Equal(before, SavedAnswers());

        string SavedAnswers()
        {
            LessonResult.SaveTaskResultToLocal();
            return Stored!.ToJsonNode()["result"].ToString();
        }
    }

    [Fact]
    public void Who_stops_the_hand_over_the_right_word_has_still_to_spell_it()
    {
        ChangeTask(Letters, task => task["data"]["text"] = "GO");
        OpenTask(Letters);
        var word = Rows[0].Word;
        TaskScreen.ShowHelper(isHint: true);
        Until(() => word.IsRight);
        Tap(ScreenMiddle.WithY(Screen.Height - 5), then: 60);
        Assert.Equal("OG", word.Shown);
        AssertNotSolved();
        DragLetter(Rows[0], 0, 1);
        AssertSolvedAndPaid(diamonds: 5);
    }

    [Fact]
    public void Words_flow_around_the_dragged_one_and_stay_on_their_side_of_a_given_word()
    {
        ChangeTask(Words, task => task["data"]["text"] = "Бог есть {всегда} и везде");
        OpenTask(Words);
        Assert.Equal("есть Бог всегда везде и", Reading());
        Drag(At(Tile("всегда")), At(Tile("есть")), then: 20);
        Drag(At(Tile("есть")), At(Tile("и")) + new Vec2(150, 0), then: 20);
        Assert.Equal("Бог есть всегда везде и", Reading());
        AssertNotSolved();

        Press(At(Tile("и")));
        MoveTo(At(Tile("везде")), frames: 20);
        Shot("words-dragged");
        Release();
        AssertSolvedAndPaid(diamonds: 10);

        static SceneObject Tile(string word) => TaskScreen.Object.GetAllBelow<WordTile>().Single(tile => tile.Word.Text == word).Object;
        static string Reading() => string.Join(' ', TaskScreen.Object.GetAllBelow<WordTile>()
            .OrderBy(tile => (-MathF.Round(tile.Object.Position.Y), tile.Object.Position.X)).Select(tile => tile.Word.Text));
    }

    /// <summary>Turns each wheel on, a symbol at a time, until it shows its block.</summary>
    static void TurnTo(Vec2 way, params string[] blocks)
    {
        foreach (var (wheel, block) in blocks.Index())
            for (int i = 0; i < 6 && TheLock.GetItemSelectedText(wheel) != block; i++)
            {
                Until(() => !TheLock.IsTurning);
                Drag(At(TheLock.WheelPosition(wheel)) - way / 2, At(TheLock.WheelPosition(wheel)) + way / 2, rest: 6);
            }
        Assert.Equal(blocks, blocks.Select((_, wheel) => TheLock.GetItemSelectedText(wheel)));
        Seconds(3);
    }

    [Fact]
    public void The_lock_lists_each_name_but_not_the_decoy()
    {
        OpenTask(Lock);
        TurnTo(new(0, 115), "J", "U", "T", "E");
        Assert.False(Sees("JUTE"));
        TurnTo(new(0, 115), "M", "A", "R", "Y");
        Assert.True(Sees("3: MARY."));
        AssertNotSolved();
        TurnTo(new(0, 115), "A", "D", "A", "M");
        TurnTo(new(0, 115), "N", "O", "A", "H");
        AssertSolvedAndPaid(diamonds: 5);
        Assert.Equal(5, Stored?.currentBestResult);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_touch_while_the_hand_helps_leaves_the_wheel_on_its_letter(bool isOnThatWheel)
    {
        ChangeTask(Lock, task => task["data"]["text"] = "[A][D][A][M]\n{[J][U][T][E]}\n{[N][O][S][Y]}");
        OpenTask(Lock);
        int wheel = Enumerable.Range(0, 4).First(i => TheLock.GetItemSelectedText(i) != "ADAM"[i..(i + 1)]);
        TaskScreen.ShowHelper(isHint: true);
        Until(() => TheLock.IsTurning);
        Tap(isOnThatWheel ? At(TheLock.WheelPosition(wheel)) : new(270, 600), then: 60);
        Assert.False(HandHelper.isAnimation);
        Assert.Equal("ADAM"[wheel..(wheel + 1)], TheLock.GetItemSelectedText(wheel));
    }

    [Fact]
    public void A_wheel_with_more_symbols_than_places_reaches_each_of_them()
    {
        ChangeTask(LockGame, task => task["data"]["text"] = string.Join('\n', "ABCDEFGH".Select(letter => $"[{letter}{letter}] [{letter}]")));
        OpenTask(LockGame);
        var seen = new HashSet<string?>();
        for (int i = 0; i < 8; i++)
        {
            Drag(At(TheLock.WheelPosition(0)) - new Vec2(115, 0), At(TheLock.WheelPosition(0)) + new Vec2(115, 0), rest: 6, then: 40);
            seen.Add(TheLock.GetItemSelectedText(0));
        }
        Assert.Equal(8, seen.Count);
    }

    [Fact]
    public void In_game_mode_each_answer_pays_more_also_on_a_later_visit_and_three_of_four_are_enough()
    {
        OpenTask(LockGame);
        TurnTo(new(230, 0), "Moses", "parted", "the sea");
        TurnTo(new(230, 0), "Noah", "built", "an ark");
        AssertNotSolved();
        Reopen();
        Shot("lock-two-found");
        TurnTo(new(230, 0), "Peter", "caught", "fish");
        AssertSolvedAndPaid(diamonds: 1 + 2 + 4);
        Reopen();
        Assert.True(Sees(": 7"));
    }

    [Theory]
    [InlineData(Letters, "{ALL GIVEN}")]
    [InlineData(Words, "")]
    [InlineData(Traffic, "[ONE] line for three groups")]
    [InlineData(Lock, "[A][B][C][D][E][F][G]")]
    public void A_text_that_cannot_be_played_takes_the_error_exit(int taskId, string text)
    {
        ChangeTask(taskId, task => task["data"]["text"] = text);
        OpenTask(taskId);
        Assert.True(TaskScreen.isSomethingWrong);
        Assert.Empty(Exceptions);
    }
}
