using Quendrix.Models.Results;
using Quendrix.TaskScripts;

namespace Quendrix.Tests;

public class CrosswordRulesTests : GameTest
{
    static CwData Word(string word, int column, int row, int number = 0) => new() { word = word, iCol = column, iRow = row, number = number };

    /// <summary>NOAH across; from its O down OTTER; and from that one's end RAVEN across. Six columns.</summary>
    static Crossword Ark() => Crossword.Create([Word("NOAH", 1, 1, 3), Word("RAVEN", 2, 5, 1)], [Word("OTTER", 2, 1, 2)])!;

    static void Fill(Crossword crossword, int word, string letters)
    {
        foreach (var (cell, letter) in crossword.Words[word].Cells.Zip(letters)) crossword.Enter(cell, letter);
    }

    [Theory]
    [InlineData("ARK", "ARX", false)]
    [InlineData("NOAH", "NOAX", true)]
    [InlineData("NOAH", "NOA", false)]
    [InlineData("ANGEL", "ANGXX", false)]
    [InlineData("ANGEL", "ángel", true)]
    [InlineData("SHEPHERD", "SHEPHEXX", true)]
    [InlineData("КОВЧЕГ", "ковчег", true)]
    [InlineData("КОВЧЕГ", "ковшик", false)]
    [InlineData("RED SEA", "RED?SEA", true)]
    public void A_filled_word_is_solved_with_three_right_letters_in_four(string word, string typed, bool isSolved)
    {
        var crossword = Crossword.Create([Word(word, 1, 1)], [])!;
        Fill(crossword, 0, typed);
        Assert.Equal(isSolved, crossword.IsSolved(0));
        crossword.CompleteSolvedWords();
        Assert.Equal(isSolved, crossword.Save(1).GetWord(0)!.word == word);
    }

    [Fact]
    public void The_grid_spans_all_words_and_refuses_those_that_make_no_crossword()
    {
        var crossword = Crossword.Create([Word("ARK", 1, 1)], [Word("DOVE", 5, 2)])!;
        Assert.Equal([9, 14, 19, 24], crossword.Words[1].Cells);
        Assert.Null(Crossword.Create([Word("ARK", 1, 1)], [Word("DOVE", 1, 1)]));
        Assert.Null(Crossword.Create([Word("ARK", 0, 1)], []));
        Assert.Null(Crossword.Create([], []));
    }

    [Fact]
    public void Taps_and_solved_words_choose_the_next_word()
    {
        var crossword = Ark();
        Assert.Equal((2, 0), (crossword.WordAt(1), crossword.WordAt(1, other: 2)));
        Assert.Equal((1, 2), (crossword.WordAt(25), crossword.WordAt(25, other: 1)));
        Fill(crossword, 0, "NOAH");
        Assert.Equal(2, crossword.WordAt(1, other: 2));
        Assert.Equal((2, 1), (crossword.NearestOpenWord(0), crossword.OpenWordByNumber(0)));
    }

    [Fact]
    public void A_typed_letter_passes_a_given_one_and_goes_over_a_bought_one()
    {
        var crossword = Ark();
        crossword.Reveal(1);
        Assert.Equal((2, 1, 1), (crossword.CellToWrite(0, 1, 'a'), crossword.CellToWrite(0, 1, 'o'), crossword.CellToWrite(0, 1, 'x')));
        crossword.Enter(0, 'N');
        Assert.Equal((2, 0), (crossword.CellToWrite(0, 2, 'n'), crossword.CellToWrite(0, 2, 'n', isLetterBought: true)));
    }

    [Fact]
    public void A_corrected_letter_can_solve_the_crossing_word()
    {
        var crossword = Ark();
        Fill(crossword, 2, "XTTXR");
        Fill(crossword, 0, "NXAH");
        Assert.Equal([0, 2], crossword.CompleteSolvedWords());
    }

    [Fact]
    public void Restored_right_letters_are_locked_and_backspace_passes_them()
    {
        var (crossword, stored) = (Ark(), new TaskCrosswordResult());
        stored.AddWord(1, "XA E and more");
        crossword.Restore(stored);
        Assert.Equal("XA E ", crossword.Save(1).GetWord(1)!.word);
        Assert.Equal((25, -1), (crossword.EditableCellBefore(1, 27), crossword.EditableCellBefore(1, 25)));
        Fill(crossword, 1, "XXXXX");
        Assert.Equal(29, crossword.EditableCellBefore(1, 25));
    }
}
