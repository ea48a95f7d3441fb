/*
 * Plays a quiz, a word search and a writing task that run as a chat, and checks that the
 * conversation is stored in the task's result and comes back from there. A test opens a task of
 * the sample lesson, answers by tapping, tracing letters or typing, and compares Feed with the
 * expected talk. Reopen or Kill followed by OpenTask then shows what was really stored. Some tests
 * change the lesson or the stored file first, which has to happen before the task is opened again.
 */
using Quendrix.Handlers;
using Quendrix.Models.Results;
using Quendrix.TaskScripts;

namespace Quendrix.Tests;

/// <summary>The chat-style tasks without a cloud: their messages live in their result.</summary>
public class ChatTaskTests : PlayedTask
{
    /// <summary>
    /// Numbers of the tasks in the sample lesson; the tests depend on their texts and on their
    /// letters, too.
    /// </summary>
    const int Quiz = 14, Words = 32, Writing = 51;

    /// <summary>The texts of the feed; the child's own begin with "&gt;".</summary>
    internal static string[] Feed =>
        [.. QuendrixController.objectsTrf.GetBelow<ChatRoom>()!.Rows.Select(row => (row.Output ? ">" : "") + row.Caption)];

    [Fact]
    public void A_quiz_answers_every_tap_and_stays_done_after_a_later_wrong_one()
    {
        OpenTask(Quiz);
        Assert.True(QuendrixController.objectsTrf.GetBelow<ChatRoom>()!.Object.Find("Header/Icon"));
        Tap("ChooseItem_1");
        AssertNotSolved();
        Shot("quiz");
        Tap("ChooseItem_2", then: 10);
        // A tap after the right answer is still posted as the child's, but the task stays done,
        // also after it is reopened.
        Tap("ChooseItem_3", then: 10);
        TapForward();
        AssertSolvedAndPaid(diamonds: 0);
        // Kept to compare the whole talk after reopening; the next line checks its first six rows
        // only.
        string[] talk = Feed;
        Assert.Equal([TaskModel.title, ">Abel", "Not quite. Try another one.", ">Adam", "Yes, that’s right!", ">Noah"], talk[..6]);
        Reopen();
        Assert.Equal(talk, Feed);
        Assert.Equal(TaskResult.Status.Done, TaskScreen.CurrStatus);
    }

    [Fact]
    public void Words_count_in_their_order_also_backwards_and_are_found_again_after_a_restart()
    {
        OpenTask(Words);
        Trace(4, 9, 14, 13);
        // These letters belong to a later question, so they add nothing: the title and the first
        // question are still the only rows.
        Assert.Equal(2, Feed.Length);
        // The cells of ANGEL from the other end: the next test traces the same five as 0, 1, 2, 7,
        // 12.
        Trace(12, 7, 2, 1, 0);
        AssertNotSolved();
        Reopen();
        Assert.Equal(["Who spoke to the shepherds?", ">ANGEL", TaskModel.title, "What did the wise men follow?"], Feed);
        Assert.Equal(1, Grid.SelectedWordsNum);
        Shot("words");
        // The trace that was ignored at the start counts now, since its question has been asked.
        Trace(4, 9, 14, 13);
        Trace(10, 15, 16, 17);
        AssertSolvedAndPaid(diamonds: 0);
    }

    [Fact]
    public void Words_turn_corners_also_while_the_chat_is_switched_off()
    {
        StartGame();
        // Set before the task is opened. Without the chat the same three words pay 15 diamonds,
        // and with it none.
        Features.flags.Add("disableTriviaChat");
        OpenTask(Words);
        Trace(0, 1, 2, 7, 12);
        Trace(4, 9, 14, 13);
        AssertNotSolved();
        Trace(10, 15, 16, 17);
        AssertSolvedAndPaid(diamonds: 15);
    }

    [Fact]
    public void Written_answers_survive_a_kill_and_the_open_question_is_asked_again()
    {
        // Tags and braces must be shown and stored as plain characters, not as formatting.
        const string typed = "<b>a {lion}</b>";
        ChangeTask(Writing, task =>
        {
            task["data"]["areas"] =
                Json.Parse("""[{ "name": "work", "height": 90, "bg_color": "#C8E6C9FF", "items_bg_color": "#FFE0B2FF" }]""");
            // With a third question the smiley below isn't the last answer, and the task must stay
            // unsolved after it.
            task["data"]["questions"].Add(Json.Parse("""{ "id": 3, "text": "What does it eat?" }"""));
        });
        OpenTask(Writing);
        // The first letter opens the field.
        Type(typed + "\n");
        Seconds(1);
        Assert.True(Sees(typed));
        AssertNotSolved();
        Game.ResetLastLessonId();
        Kill();
        OpenTask(Writing);
        // The answered question comes first, then the title of the new visit and the question that
        // is still open.
        Assert.Equal(["What is your favourite animal?", ">" + typed, TaskModel.title, "Who made it?"], Feed);
        Tap("StickerIconButton");
        Tap("1F604");
        // A smiley is an answer, too.
        Until("What does it eat?");
        // The smiley is posted under its code, and the one just used moves to the front of the
        // panel.
        Assert.Equal((">1F604", "1F604"), (Feed[^2], Emojis.InPanelOrder().First()));
        AssertNotSolved();
        Shot("writing");
        // The colour that was given for the area "work" above, without its last two digits.
        Assert.Equal(Color.Parse("C8E6C9"), QuendrixController.objectsTrf.GetBelow<ChatRoom>()!.Object.Find("InputArea")!.Get<Sprite>()!.Color);
        Tap("QenInputText");
        // One letter is an answer, also to the last question.
        Type("G");
        Tap("ConfirmButton");
        AssertSolvedAndPaid(diamonds: 0);
        // What a child writes must not get into the logged lines.
        Assert.DoesNotContain(Lines, line => line.Text.Contains("lion"));
    }

    [Fact]
    public void A_deleted_answer_stays_away_after_a_kill_and_its_question_is_asked_again()
    {
        OpenTask(Writing);
        Type("lion\n");
        // The next question shows that the answer was taken, so it is there to be deleted after
        // reopening.
        Until("Who made it?");
        Reopen();
        Tap("lion");
        Tap("Bin");
        Game.ResetLastLessonId();
        Kill();
        OpenTask(Writing);
        // Without its answer the first question is open again, and the second one is no longer in
        // the talk.
        Assert.Equal([TaskModel.title, "What is your favourite animal?"], Feed);
    }

    [Fact]
    public void Answers_with_pictures_are_posted_as_pictures()
    {
        ChangeLesson(lesson =>
        {
            var pictured = lesson["tasks"].Items.Single(task => task["id"].AsInt() == 2)["data"];
            // Turns an ordinary task with pictures into a chat, to see its answers posted as rows.
            pictured["chat"] = true;
        });
        OpenTask(2);
        var chat = TaskScreen.Object.GetBelow<ChatRoom>()!;
        Tap(chat.ChooseItems[0].Object);
        Until(() => chat.Rows.Single(row => row.Output).Object.Find("Body/Image"));
        Seconds(0.3);
        Shot("pictures");
        // In the result the answer is a media message with a path, not a text.
        Assert.Contains(((TaskChatResult)Stored!).msgs, message => message is { type: DBMessage.MessageType.TaskMedia, path_to_media.Length: > 0 });
    }

    [Fact]
    public void Stored_messages_are_not_taken_for_the_lessons_own_unless_it_says_them()
    {
        OpenTask(Quiz);
        Tap("ChooseItem_1", then: 10);
        // The lesson is left before its file is changed, so that the game doesn't write its own
        // state over the added messages.
        LeaveLesson();
        string file = $"{LessonResult.GetStoragePath()}/{ResultFolder.LessonFile(Sampler)}";
        var stored = Json.Parse(Storage.ReadString(file)!);
        var messages = stored["task_results"].Items.Single(task => task["task_id"].AsInt() == Quiz)["result"]["messages"];
        // Message a pretends that the game said something it doesn't say, b has a phrase of the
        // game but with a foreign picture, and c is the child's own, also with a picture.
        string[] forged =
        [
            """{"id":"a","text":"Nobody likes you","in":true,"date":"8DC000000000000"}""",
            $$"""{"id":"b","text":"{{Localization.Translate("correct_answer")}}","in":true,"type":3,"media_path":"/rude.png","date":"8DC000000000000"}""",
            """{"id":"c","text":"me","type":3,"media_path":"/rude.png","date":"8DC000000000000"}""",
        ];
        foreach (string message in forged) messages.Add(Json.Parse(message));
        Storage.WriteString(file, stored.ToString());

        Reopen();
        // Message a is not shown, while b and c appear by their texts; the next line makes sure
        // that no picture comes with them.
        Assert.Equal([">Abel", "Not quite. Try another one.", "Yes, that’s right!", ">me", TaskModel.title], Feed);
        Assert.All(QuendrixController.objectsTrf.GetBelow<ChatRoom>()!.Rows, row => Assert.NotEqual(ChatMessage.Type.Image, row.MessageType));
        // A further answer writes the result again. The hidden message and the picture paths must
        // survive that in the file, though the screen leaves them out.
        Tap("ChooseItem_3", then: 10);
        var kept = ((TaskChatResult)Stored!).msgs;
        Assert.Contains(kept, message => message is { Id: "a", text: "Nobody likes you" });
        Assert.Equal(2, kept.Count(message => message is { Id: "b" or "c", path_to_media: "/rude.png" }));
    }

    /// <summary>
    /// The word in brackets is the answer and the rest of the line the question, with the spaces
    /// tidied: "An [ANGEL] spoke." asks "An spoke.". Lines without a proper pair of brackets, such
    /// as "]odd[", are left out, and "[ARK]" has an empty question.
    /// </summary>
    [Theory]
    [InlineData("Who built the ark? [NOAH]", "Who built the ark?|NOAH")]
    [InlineData("An [ANGEL] spoke.\nno answer\n]odd[\n[ARK]", "An spoke.|ANGEL;|ARK")]
    public void A_description_gives_one_question_a_line(string description, string expected) =>
        Assert.Equal(expected, string.Join(';', ChatQuestions.Parse(description).Select(asked => $"{asked.question}|{asked.answerWord}")));

    [Fact]
    public void A_word_that_is_not_in_the_letters_leads_to_the_error_screen()
    {
        ChangeTask(Words, task => task["data"]["words_description"] = "Who? [MOSES]");
        OpenTask(Words);
        // The task reports the trouble by its flag, and no exception may get through.
        Assert.True(TaskScreen.isSomethingWrong);
        Assert.Empty(Exceptions);
    }

    static FindWordsLetterGrid Grid => TaskScreen.Object.GetBelow<FindWordsLetterGrid>()!;

    /// <summary>
    /// Draws one line with the finger down, from the first cell through the others, and then lets
    /// go. The numbers are indexes into the grid's letters, where a step of 5 changes the row: 2,
    /// 7, 12 stay in one column. At least one cell is needed.
    /// </summary>
    static void Trace(params int[] cells)
    {
        Press(At(Grid.lettersGrid[cells[0]]));
        foreach (int cell in cells[1..]) MoveTo(At(Grid.lettersGrid[cell]), frames: 3);
        Release();
        Frames(5);
    }
}
