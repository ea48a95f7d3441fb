using Quendrix.Models.Results;
using Quendrix.TaskScripts;

namespace Quendrix.Tests;

public class StickerTests : PlayedTask
{
    const int Stickers = 25, Images = 26, Puzzle = 27, Decoy = 4;

    static Vec2 Place(int id) => At(TaskScreen.Object.GetAllBelow<StickerPhScript>()[id - 1].middle);
    static void Stick(int sticker, int place) => Drag(At($"sticker-{sticker}"), Place(place), then: 20);
    (int Place, int Sticker)[] StoredMatches => [.. ((TaskMatchResult)Stored!).matches.Select(match => (match.part1Id, match.part2Id))];

    [Theory]
    [InlineData(Stickers, 3)]
    [InlineData(Images, 3)]
    [InlineData(Puzzle, 4)]
    public void A_wrong_sticker_ends_up_at_home_and_the_right_ones_solve_it(int taskId, int count)
    {
        OpenTask(taskId);
        var home = At("sticker-2");
        Stick(2, 1);
        Assert.Equal(taskId == Puzzle, Vec2.Distance(home, At("sticker-2")) < 1);
        Stick(1, 1);
        Assert.True(Vec2.Distance(home, At("sticker-2")) < 1);
        AssertNotSolved();

        for (int id = 2; id <= count; id++) Stick(id, id);
        AssertSolvedAndPaid(QuendrixController.diamondsRewardForMatch);
    }

    [Fact]
    public void A_sticker_that_was_taken_away_neither_counts_nor_comes_back()
    {
        OpenTask(Stickers);
        Stick(1, 1);
        Drag(At("sticker-1"), new(-50, 200), then: 20);
        Stick(2, 2);
        Stick(3, 3);
        AssertNotSolved();
        Reopen();
        Assert.Equal([(2, 2), (3, 3)], StoredMatches);
        Assert.True(Vec2.Distance(Place(2), At("sticker-2")) < 1);

        Stick(Decoy, 1);
        AssertNotSolved();
    }

    [Theory]
    [InlineData(7, 5, 4, 2)]
    [InlineData(7, 7, 4, 2)]
    [InlineData(4, 4, 4, 1)]
    public void A_puzzle_has_few_spare_cells_and_no_long_single_row(int count, int mostColumns, int columns, int rows) =>
        Assert.Equal((columns, rows), PuzzleCut.GridFor(count, mostColumns));

    [Fact]
    public void A_puzzle_of_one_picture_keeps_its_columns_on_a_wide_screen_and_is_as_large_as_its_pieces()
    {
        Screen.Shape(16 / 9f, 1);
        ChangeTask(Puzzle, task => task["data"]["areas"].Items.First(area => area["name"].AsText() == "work")["items_grid_cols"] = 2);
        OpenTask(Puzzle);
        Assert.Equal((Place(1).X, Place(2).Y), (Place(3).X, Place(1).Y));
        float cell = TaskScreen.Object.GetBelow<StickerPhScript>()!.height;
        float piece = TaskScreen.Object.GetBelow<StickerPiece>()!.Object.Get<BoxCollider>()!.Size.Y;
        Assert.InRange(piece / cell, 0.9f, 1.05f);
    }

    [Fact]
    public void Puzzle_pieces_interlock_and_the_border_is_straight()
    {
        var pieces = PuzzleCut.CreatePuzzles(columns: 3, rows: 2);
        Assert.Equal(2 * 7, pieces.Sum(piece => new[] { piece.Top, piece.Right, piece.Bottom, piece.Left }.Count(side => side != 0)));

        // The points along the first piece's right side all lie on its neighbour's outline.
        var cell = new Vec2(300, 210);
        var neighbour = pieces[1].Points(cell).Select(point => point + cell.WithY(0)).ToArray();
        Assert.All(pieces[0].Points(cell).Where(point => point.X > 90),
            point => Assert.Contains(neighbour, other => Vec2.Distance(point, other) < 0.01f));
    }
}
