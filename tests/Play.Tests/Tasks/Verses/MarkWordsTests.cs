using Quendrix.Models.Results;
using Quendrix.Models.Tasks;
using Quendrix.TaskScripts;

namespace Quendrix.Tests;

public class MarkWordsTests : PlayedTask
{
    const int Choice = 48, Counting = 343, Colouring = 49;

    static List<WordMark> Marks => TaskScreen.Object.GetAllBelow<WordMark>();
    static string[] Looks => [.. Marks.Select(mark => mark.Object.Get<Sprite>()!.SpriteName)];
    static SceneObject[] Letters => [.. TaskScreen.Object.SelfAndBelow().Where(o => o.Name.StartsWith("ink_Letter"))];

    [Fact]
    public void A_choice_strikes_out_the_other_words_and_survives_a_crash()
    {
        OpenTask(Choice);
        Tap("ink_2");
        AssertNotSolved();
        Game.ResetLastLessonId();
        Kill();
        OpenTask(Choice);
        Assert.Equal(["strike-out", "strike-out", "inkMark", "strike-out"], Looks);

        var middle = At("ink_1");
        Drag(middle - new Vec2(25, 0), middle + new Vec2(25, 0));
        Assert.Equal(["strike-out", "inkMark", "strike-out", "strike-out"], Looks);
        AssertSolvedAndPaid(diamonds: 10);
        Assert.False(QuendrixController.soundControl!.IsPlaying());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_hand_takes_its_mark_off_the_last_word_too(bool isStopped)
    {
        OpenTask(10, lesson: 6);
        LetHandPlay(() => TaskScreen.SelectedAnswCount == 2);
        var before = Inks();
        TaskScreen.ShowHelper(isHint: true);
        Until(() => !Inks().SequenceEqual(before));
        if (isStopped) Tap(new Vec2(270, 880), then: 30);
        Until(() => !HandHelper.isAnimation);
        Seconds(1);
        Assert.Equal(before, Inks());
        AssertNotSolved();

        static Color[] Inks() => [.. Marks.Select(mark => mark.Object.Get<Sprite>()!.Color)];
    }

    [Fact]
    public void One_answer_over_several_lines_is_solved_when_the_wheel_rests_on_one()
    {
        ChangeTask(Counting, task => task["data"]["text"] = "And [God said, Let there be light: and there] was light.");
        OpenTask(Counting);
        Assert.True(Marks.Count > 1);
        Tap(Marks[1].Object, then: 30);
        AssertNotSolved();

        var wheel = TaskScreen.Object.GetBelow<WheelAiming>()!;
        for (int i = 0; i < 6 && wheel.strSelected != "1"; i++) Tap(At(wheel.Object) + new Vec2(0, 48), then: 30);
        AssertSolvedAndPaid(diamonds: 10);
    }

    [Fact]
    public void All_letters_have_to_be_painted_and_keep_their_colours()
    {
        ChangeTask(Colouring, task => task["data"]["text"] = "In [] the [beginning] was the {Word}.");
        OpenTask(Colouring);
        Assert.True(Sees("In  the"));
        Assert.Equal(13, Letters.Length);
        // The stroke is so quick that most letters lie between two frames, and the last ones before its release.
        Press(At(Letters[0]));
        MoveTo(At(Letters[4]));
        Release(At(Letters[8]));
        Frames(2);
        var colours = Letters.Select(letter => letter.GetBelow<IQenText>()!.color.ToHex()).ToArray();
        Assert.Equal(10, colours.Distinct().Count());
        AssertNotSolved();

        Reopen();
        Assert.Equal(1, TaskScreen.SelectedAnswCount);
        Assert.Equal(colours, Letters.Select(letter => letter.GetBelow<IQenText>()!.color.ToHex()));
        foreach (var letter in Letters[9..]) Tap(letter);
        AssertSolvedAndPaid(diamonds: 10);
        Assert.DoesNotContain(false, ((TaskMarkWordsResult)Stored!).selects);
    }

    [Theory]
    [InlineData(Choice)]
    [InlineData(Colouring)]
    public void A_verse_that_is_longer_than_its_sheet_scrolls(int taskId)
    {
        ChangeTask(taskId, task =>
        {
            string filler = string.Concat(Enumerable.Repeat("и сказал Бог, да будет свет, ", 7));
            task["data"]["text"] = $"[И] {filler}[da] {filler}[es] <Бытие 1:3>";
            task["data"]["areas"].Items[^1]["items_scrollable"] = true;
            task["data"]["areas"].Items[^1]["items_font_size"] = 5;
        });
        OpenTask(taskId);
        Seconds(1);
        Assert.Contains(TaskScreen.Object.GetAllBelow<IQenText>(), text => text.fontSize == 48);
        var content = TaskScreen.Object.GetBelow<ScrollingHelper>()!;
        Drag(new(270, 400), new(270, 550), rest: 10, then: 30);
        Assert.InRange(content.Position.Y, 100, 200);
        Shot($"long-verse-{taskId}");
        PlayToTheEnd();
        AssertSolvedAndPaid(diamonds: 10);
    }

    /// <param name="marks">For each passage: X marked by the child, o automatically, - not at all.</param>
    [Theory]
    [InlineData("[a] [b]. [c]", "0 2", "X-X", false)]
    [InlineData("[a] [b]. [c]", "0 1 2", "XXX", true)]
    [InlineData("[a] {b} {c}", "1", "oXo", false)]
    [InlineData("[a] {b} {c}", "1 0", "Xoo", true)]
    [InlineData("[a] {b} {c}", "1 1", "---", false)]
    [InlineData("[a] [b] {c}", "0 2", "XoX", false)]
    [InlineData("[a] [b] {c}", "0 2 1", "---", false)]
    [InlineData("[a] [b] {c}", "0 2 2 1", "XXo", true)]
    [InlineData("[a] {b}\n{c} [d]", "0", "Xo--", false)]
    [InlineData("{a} {b}", "1", "oX", true)]
    public void Each_segment_is_a_choice_of_as_many_passages_as_it_has_answers(string verse, string taps, string marks, bool isSolved)
    {
        var task = new TaskMarkWords { lesson = new() };
        task.UpdateFromJson(new Json { ["data"] = new Json { ["text"] = verse } });
        var rules = new MarkRules(VersePart.Of(task));
        foreach (string tap in taps.Split(' ')) rules.Toggle(int.Parse(tap));
        Assert.Equal(marks, string.Concat(Enumerable.Range(0, rules.Count).Select(i => rules.IsMarked(i) ? 'X' : rules.IsAutoMarked(i) ? 'o' : '-')));
        Assert.Equal(isSolved, rules.IsSolved);
    }
}
