using Quendrix.Models.Results;
using Quendrix.TaskScripts;

namespace Quendrix.Tests;

public class KeyboardVerseTests : PlayedTask
{
    const int Keyboard = 41;

    static TextByLetters Verse => TaskScreen.Object.GetBelow<TextByLetters>()!;
    static string NextLetter => Verse.selLtrObj!.Get<ItemAnim>()!.text;

    /// <returns>What the key was worth.</returns>
    static int TapKey(Func<string, bool> fits)
    {
        var keys = TaskScreen.Object.GetBelow<CustomKeyboard>()!.GetButtonsObjs().Select(key => key.Get<ItemAnim>()!);
        var key = keys.First(key => key.text != " " && fits(key.text));
        int points = key.itemScore + 1;
        Tap(key.Object, then: 40);
        return points;
    }

    [Fact]
    public void A_finger_types_the_verse_mends_a_wrong_letter_and_gets_the_points_of_its_keys()
    {
        OpenTask(Keyboard);
        var score = new KeyScore();
        score.Right(TapKey(letter => letter == NextLetter));
        TapKey(letter => letter != NextLetter);
        score.Wrong();
        Shot("keyboard-wrong");
        Tap("Backspace");
        AssertNotSolved();

        // The points are not paid yet, and wait for the child's return.
        score.Right(TapKey(letter => letter == NextLetter));
        Reopen();
        score.Restore(score.Diamonds, letters: 2);
        Shot("keyboard-again");

        while (Verse.selLtrObj) score.Right(TapKey(letter => letter == NextLetter));
        Assert.True(Sees($"New record! {score.Diamonds}"));
        Shot("keyboard-record");
        AssertSolvedAndPaid(score.Diamonds + TaskModel.additionalPoints);
        Assert.Equal("__________ELOVE_____E____E_E_____LOVE____", ((TaskMemorizeKeyVerseResult)Stored!).text);
        Reopen();
        Assert.True(Sees($"Best score: {score.Diamonds}"));
    }

    [Fact]
    public void The_key_verse_of_a_built_in_lesson_is_typed_on_the_real_keyboard()
    {
        OpenTask(5, lesson: 1);
        Seconds(2);
        for (int i = 0; Verse.selLtrObj; i++)
        {
            if (i == 20) Shot("keyboard-lesson");
            Type(NextLetter.ToLowerInvariant());
            Frames(8);
        }
        Assert.Equal(TaskResult.Status.Done, Stored?.status);
    }

    [Fact]
    public void Letters_that_are_right_already_may_be_typed_again_with_their_word()
    {
        OpenTask(5, lesson: 1);
        Seconds(2);
        // All but the first G stand in their places, and stay there.
        Type("inthebgginning\b");
        Frames(8);
        Assert.Equal("E", NextLetter);
        Type("beginninggodc");
        Frames(8);
        Assert.Contains("INTHEBEGINNINGGODC_", Verse.CreateResultStr());
    }

    [Fact]
    public void Remaining_letters_leave_a_key_for_each_open_tile()
    {
        ChangeTask(Keyboard, task => task["data"]["remaining_letters"] = "WELOVHIMBCAUS");
        OpenTask(Keyboard);
        Assert.Equal("ELOVFRTD", Verse.GetAskedLetters());
        PlayToTheEnd();
    }

    [Theory, InlineData(Keyboard), InlineData(42), InlineData(43), InlineData(44)]
    public void In_each_view_a_verse_that_asks_for_nothing_takes_the_error_exit(int taskId)
    {
        ChangeTask(taskId, task => task["data"]["verse"] = "[John 11:35] ...");
        OpenTask(taskId);
        Assert.True(TaskScreen.isSomethingWrong);
        Assert.Empty(Exceptions);
    }

    [Theory]
    [InlineData(new[] { 12, 12, 3 }, "3X3", 33)]
    [InlineData(new[] { 12, 12, 12, 12, 1 }, "3X1", 75)]
    [InlineData(new[] { 12, 0, 12, 3 }, "3", 26)]
    [InlineData(new[] { 0 }, "", 0)]
    public void Two_top_keys_triple_the_next_and_a_wrong_one_ends_the_run(int[] keys, string lastText, int diamonds)
    {
        var score = new KeyScore();
        string[] texts = [.. keys.Select(points => points == 0 ? score.Wrong() : score.Right(points))];
        Assert.Equal((lastText, diamonds), (texts[^1], score.Diamonds));
    }
}
