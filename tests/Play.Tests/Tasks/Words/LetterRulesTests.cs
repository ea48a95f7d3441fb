using Quendrix.TaskScripts;

namespace Quendrix.Tests;

/// <summary>The rules of the word search and of the hidden text.</summary>
public class LetterRulesTests
{
    /// <summary>Six columns, four rows.</summary>
    static readonly LetterField field = new("ABCDEF" + "GHIJKL" + "MNO'PQR" + "КОВЧЕГ", rows: 4);

    static int[] Cells(string list) => [.. list.Split(' ').Select(int.Parse)];

    [Theory]
    [InlineData(SelectionMode.Straight, "0 3", "ABCD")]
    [InlineData(SelectionMode.Straight, "0 4 2", "ABC")]
    [InlineData(SelectionMode.Straight, "0 9", "ABCD")]
    [InlineData(SelectionMode.Straight, "0 8", "AHO")]
    [InlineData(SelectionMode.Straight, "0 19", "AGMК")]
    [InlineData(SelectionMode.Straight, "13 22", "NВ")]
    [InlineData(SelectionMode.Straight, "23 18", "ГЕЧВОК")]
    [InlineData(SelectionMode.Angled, "0 3 15", "ABCDJP")]
    [InlineData(SelectionMode.Angled, "0 7", "A")]
    [InlineData(SelectionMode.Angled, "1 3 0 9", "BCDJ")]
    public void A_stroke_selects_letters_and_is_restored_from_its_record(SelectionMode mode, string touched, string letters)
    {
        int[] stroke = Cells(touched)[..1];
        foreach (int cell in Cells(touched)[1..]) stroke = LetterStrokes.Continue(field, mode, stroke, cell);
        Assert.Equal(letters, field.Read(stroke));
        Assert.Equal(stroke, LetterStrokes.Read(field, mode, LetterStrokes.Write(field, mode, stroke)));
    }

    [Fact]
    public void Records_name_ends_and_corners_and_those_of_another_field_are_skipped()
    {
        Assert.Equal("0-3-15", LetterStrokes.Write(field, SelectionMode.Angled, Cells("0 1 2 3 9 15")));
        Assert.Equal("12,15", LetterStrokes.Write(field, SelectionMode.Straight, Cells("12 13 14 15")));
        Assert.All((string[])["0-7", "0-24", "x-3", "3", ""], entry => Assert.Null(LetterStrokes.Read(field, SelectionMode.Angled, entry)));
    }

    [Fact]
    public void Words_are_located_and_found_once_from_either_end()
    {
        Assert.Equal("O'", field.Cells[14]);
        Assert.Equal(Cells("8 14 20 21"), field.FindAngled("IOВЧ"));
        Assert.Null(field.FindAngled("AHO"));
        Assert.Equal(Cells("14 7 0"), field.FindStraight("OHA"));

        var search = new WordSearch([new([], "КОВЧЕГ"), new([], "ON"), new([], "NO"), new([], "КОВЧЕГ")]);
        Assert.Equal([0, 3], search.Offer("ГЕЧВОК"));
        Assert.Empty(search.Offer("КОВЧЕГ"));
        Assert.Equal([2], search.Offer("NO"));
        Assert.Equal("ON", search.Open.Single().word);
    }

    [Theory]
    [InlineData(0, "xxxxx.", true)]
    [InlineData(2, "xxxxx.", false)]
    [InlineData(2, "xxxx", true)]
    [InlineData(4, "xxxx..", false)]
    [InlineData(4, "xxx...xxxx", true)]
    [InlineData(0, "xx....", false)]
    public void A_hidden_text_forgives_mistakes_by_level_and_is_stored_from_the_bottom_row(int level, string stored, bool isSolved)
    {
        var text = new HiddenText([false, false, false, true, true, true], columns: 3, level);
        text.Restore(stored);
        Assert.Equal((isSolved, stored.PadRight(6, '.')[..6]), (text.IsSolved, text.Save()));
    }

    [Fact]
    public void The_hands_path_covers_one_letter_and_retraces_its_branches()
    {
        var text = new HiddenText([.. ("XXX_X" + "_X__X").Select(box => box == 'X')], columns: 5, difficulty: 0);
        Assert.Equal(Cells("1 6 5 6 7"), text.PathFrom(1, _ => true));
    }
}
