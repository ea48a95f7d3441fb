using Quendrix.Models.Results;
using Quendrix.TaskScripts;

namespace Quendrix.Tests;

public class TracedVerseTests : PlayedTask
{
    const int Arrows = 43, Gems = 44;

    static readonly string[] verse = ["WE", "LOVE", "HIM", "BECAUSE", "HE", "FIRST", "LOVED", "US"];

    static ItemAnim[] Cells => [.. TaskScreen.Object.GetAllBelow<ItemAnim>().Where(item => item.Object.Name.StartsWith("coloredLetters"))];
    static int Columns => Cells.Count(cell => cell.Object.LocalPosition.Y == Cells[0].Object.LocalPosition.Y);
    string StoredText => ((TaskMemorizeKeyVerseResult)Stored!).text;

    static void Trace(IEnumerable<int> path, int then, string shot = "")
    {
        Vec2[] places = [.. path.Select(cell => At(Cells[cell].Object))];
        Press(places[0]);
        foreach (var place in places[1..]) MoveTo(place, frames: 3);
        if (shot != "") Shot(shot);
        Release();
        Frames(then);
    }

    /// <summary>Looks for a word among the gems as a child does: from neighbour to neighbour.</summary>
    static int[] Find(string word)
    {
        var (cells, columns) = (Cells, Columns);
        IEnumerable<int[]> paths = [[]];
        foreach (char letter in word)
            paths = from path in paths from cell in Enumerable.Range(0, cells.Length).Except(path)
                    where cells[cell].text == $"{letter}" && (path is [] || AreNeighbours(path[^1], cell))
                    select (int[])[.. path, cell];
        return paths.First();

        bool AreNeighbours(int a, int b) => Math.Abs(a / columns - b / columns) + Math.Abs(a % columns - b % columns) == 1;
    }

    [Fact]
    public void Along_the_arrows_words_count_in_their_order_and_a_letter_too_many_costs_a_diamond()
    {
        OpenTask(Arrows);
        var paths = new SnakeGrid(new VerseWords(string.Join(' ', verse)).Words, Cells.Length / Columns).Paths;
        Trace(paths[1], then: 50);
        Shot("arrows-wrong");
        Assert.Equal(0, TaskScreen.SelectedAnswCount);
        Trace([.. paths[0], paths[1][0]], then: 2);
        Trace(paths[1], then: 0, "arrows-tracing");

        // It is left while the second word is being written.
        LeaveLesson();
        Assert.Equal(("1 JOHN 4:19 WE LOVE ____ _______ __ _____ _____ ___", 1 + 4), (StoredText, Earned.Diamonds));
        Reopen();
        AssertNotSolved();
        foreach (var path in paths[2..]) Trace(path, then: 2);
        AssertSolvedAndPaid(verse[2..].Sum(word => word.Length) + TaskModel.additionalPoints);
    }

    [Fact]
    public void Among_the_gems_each_next_word_is_there_and_earns_a_diamond_a_letter()
    {
        OpenTask(Gems);
        Trace(Find("LOVE"), then: 50, "gems-tracing");
        Assert.Equal(0, TaskScreen.SelectedAnswCount);
        AssertNotSolved();
        // The second word is traced while the letters of the first still fly.
        Trace(Find("WE"), then: 25);
        Shot("gems-flying");
        foreach (string word in verse[1..]) Trace(Find(word), then: 70);
        AssertSolvedAndPaid(verse.Sum(word => word.Length) + TaskModel.additionalPoints);
        Assert.Equal("1 JOHN 4:19 WE LOVE HIM, BECAUSE HE FIRST LOVED US.", StoredText);
    }

    [Fact]
    public void Gems_spell_nothing_rude_by_chance()
    {
        ChangeTask(Gems, task => task["data"]["verse"] = "BIT");
        // One opening in five has no such word anyway.
        for (int opening = 0; opening < 4; opening++)
        {
            OpenTask(Gems);
            string[] rows = [.. Cells.Select(cell => cell.text).Chunk(Columns).Select(row => string.Concat(row))];
            var columns = Enumerable.Range(0, Columns).Select(i => string.Concat(rows.Select(row => row[i])));
            Assert.DoesNotContain(rows.Concat(columns), line => line.Contains("TIT"));
        }
    }

    [Theory]
    [InlineData("[JOHN 11:35]\nJESUS WEPT.", "JESUS WEPT", "JOHN 11:35 JESUS _____")]
    [InlineData("“GO — (AND SEE) BETH-EL’S WELL ,”", "GO AND SEE BETHELS WELL", "“GO _ ___ ___ _________ ____ __")]
    [InlineData("GOD'S  СЛО\u0301ВО", "GOD'S СЛО\u0301ВО", "GOD'S  _____")]
    public void A_verse_is_cut_into_words_and_its_first_word_is_stored_and_read(string text, string traced, string stored)
    {
        var words = new VerseWords(text) { Found = 1 };
        Assert.Equal((traced, stored), (string.Join(' ', words.Words.Select(word => word.Text)), words.Write()));
        var again = new VerseWords(text);
        again.Read(stored);
        Assert.Equal(1, again.Found);
    }

    [Theory]
    [InlineData(new[] { 0, 3 }, new[] { 0, 1, 2, 3 })]
    [InlineData(new[] { 0, 3, 1 }, new[] { 0, 1 })]
    [InlineData(new[] { 0, 5, 8 }, new[] { 0, 4, 8 })]
    [InlineData(new[] { 3, 4 }, new[] { 3 })]
    [InlineData(new[] { 2, 10 }, new[] { 2 })]
    public void A_trace_runs_straight_shrinks_on_the_way_back_and_crosses_no_closed_cell(int[] finger, int[] cells)
    {
        var trace = new LetterTrace(columns: 4, isOpen: cell => cell != 6);
        foreach (int cell in finger) trace.MoveTo(cell);
        Assert.Equal(cells, trace.Cells);
    }

    [Fact]
    public void The_snake_runs_down_and_up() =>
        Assert.Equal("AFGBE CD ", string.Concat(new SnakeGrid(new VerseWords("ABCD, EFG").Words, rows: 3).Letters));

    [Fact]
    public void A_long_word_gets_a_larger_grid_and_one_bend_and_waits_while_there_is_no_room()
    {
        var grid = new PhraseGrid(6, 5, wordLengthMax: 14);
        Assert.Equal((9, 8), (grid.Columns, grid.Rows));
        Assert.Equal(3, LetterTrace.Corners(grid.Lay(0, 16)!).Length);
        Assert.Null(grid.Lay(1, 16));
        grid.Remove(0);
        Assert.NotNull(grid.Lay(1, 16));
    }
}
