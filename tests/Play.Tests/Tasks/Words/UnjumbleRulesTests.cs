using Quendrix.TaskScripts;
using Quendrix.TaskScripts.UnjumbleLetters;

namespace Quendrix.Tests;

public class UnjumbleRulesTests : GameTest
{
    [Theory]
    [InlineData("In the {beginning} God", "In the *beginning God")]
    [InlineData("{in the} end\r\n\nAmen", "*in the end/Amen")]
    [InlineData("Бог {есть\nлюбовь} и свет", "Бог *есть/*любовь и свет")]
    public void Braces_give_words_of_a_text(string text, string expected) => Assert.Equal(expected, string.Join('/',
        JumbledWord.ReadLines(text.Split('\n')).Select(line => string.Join(' ', line.Select(word => (word.IsGiven ? "*" : "") + word.Word)))));

    [Theory]
    [InlineData("SHEEP", null)]
    [InlineData("КОВЧЕГ", "КОВЧЕ")]
    [InlineData("NOE\u0308L", "XXXX")]
    public void A_word_is_mixed_keeps_its_letters_and_is_put_right_by_its_moves(string text, string? stored)
    {
        var word = new JumbledWord(text, isGiven: false, stored);
        Assert.False(word.IsRight);
        Assert.Equal(TextUtils.SplitLetters(text).Order(), word.Letters.Order());
        for (int i = 0; i < text.Length && word.NextMove() is var (from, to); i++) word.Move(from, to);
        Assert.Equal(text, word.Shown);
    }

    [Theory]
    [InlineData("In {the} beginning God\ncreated", "In {the} beginning God created")]
    [InlineData("God so loved the world <John 3:16>", "God so loved the world {<John 3:16>}")]
    [InlineData("Бог есть любовь, {и свет}", "Бог есть любовь, {и} {свет}")]
    public void A_verse_is_mixed_between_its_given_words_and_restored_as_it_stood(string text, string solved)
    {
        var verse = new JumbledVerse(text, stored: "{In} other words");
        Assert.False(verse.IsSolved || verse.IsRestored);
        Assert.Equal($"{verse}", $"{new JumbledVerse(text, $"{verse}")}");
        for (int i = 0; i < verse.Order.Count && verse.NextMove() is var (from, to); i++) verse.Move(from, to);
        Assert.Equal((solved, true), ($"{verse}", verse.IsSolved));
    }

    [Fact]
    public void No_word_moves_past_a_given_one()
    {
        var verse = new JumbledVerse("a b {c} d e", stored: "b a {c} e d");
        verse.Move(0, 4);
        Assert.Equal("a b {c} e d", $"{verse}");
    }

    const string Sentences = "[God] [is] [lo\u00ADve]\n{[Sun] [was] [hot]}\n[Бог] [ ] [свет]\n[Jesus] [wept]";

    [Theory]
    [InlineData("God is lo\u00ADve", "0;")]
    [InlineData("Бог   свет", "1;")]
    [InlineData("Jesus wept  ", "2;")]
    [InlineData("Sun was hot", "")]
    [InlineData("God is свет", "")]
    public void Only_a_whole_answer_opens_the_lock_and_only_once(string combination, string stored)
    {
        var puzzle = new LockPuzzle(Sentences, " ");
        Assert.Equal(stored != "", puzzle.Find(combination) is not null);
        Assert.Null(puzzle.Find(combination));
        Assert.Equal(stored, puzzle.Stored);
    }

    [Fact]
    public void The_lock_lists_what_is_found_and_may_need_only_some_answers()
    {
        var puzzle = new LockPuzzle(Sentences, " ", minAnswerCount: 2);
        puzzle.Restore("2;2;7;-1;x;");
        Assert.Equal(($"1: {LockPuzzle.OpenLine}\n2: {LockPuzzle.OpenLine}\n3: Jesus wept.", false), (puzzle.ListText(keepOrder: true), puzzle.IsSolved));
        puzzle.Find("God is love");
        Assert.Equal(("1: Jesus wept;\n2: God is love.", true), (puzzle.ListText(keepOrder: false), puzzle.IsSolved));
    }

    [Fact]
    public void The_hand_goes_for_the_answer_that_needs_the_fewest_turns()
    {
        var puzzle = new LockPuzzle("[David] [was] [brave]\n[Soldiers] [were] [in rows]", " ");
        Assert.Equal("Soldiers", puzzle.NearestAnswer(["Soldiers", "was", "in rows"])![0]);
        puzzle.Find("Soldiers were in rows");
        Assert.Equal("David", puzzle.NearestAnswer(["Soldiers", "were", "in rows"])![0]);
        puzzle.Find("David was brave");
        Assert.Null(puzzle.NearestAnswer(["David", "was", "brave"]));
    }

    [Theory]
    [InlineData("[a][x]\n{[b][ ]}", "x")]
    [InlineData("[a][x]\n[b][ ]", null)]
    public void A_wheel_with_one_symbol_is_fixed_unless_an_answer_needs_its_blank(string text, string? symbol) =>
        Assert.Equal(symbol, new LockPuzzle(text, "").FixedSymbol(1));

    [Fact]
    public void Wheels_without_duplicates_keep_every_symbol_and_are_filled_up()
    {
        var wheels = new LockPuzzle("[A][X]\n[A][Y]\n[B][Z]", "").CreateWheels(cleanDuplicates: true);
        Assert.Equal(["AB", "XYZ"], wheels.Select(wheel => string.Concat(wheel.Select(point => point.text).Distinct().Order())));
        Assert.All(wheels, wheel => Assert.Equal(4, wheel.Length));
    }
}
