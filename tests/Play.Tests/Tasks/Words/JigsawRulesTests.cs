using Quendrix.TaskScripts;

namespace Quendrix.Tests;

public class JigsawRulesTests : GameTest
{
    public static TheoryData<int, int> Grids =>
        new() { { 2, 2 }, { 3, 3 }, { 4, 4 }, { 5, 5 }, { 6, 6 }, { 2, 3 }, { 4, 6 }, { 6, 9 }, { 4, 3 }, { 8, 6 }, { 1, 3 }, { 4, 1 } };

    static JigsawBoard Board(int columns, int rows, float cell = 80) => new(columns, rows, new(0, 0, cell * columns, 1.1f * cell * rows));

    static void Lay(JigsawBoard board, int id, Vec2 position, int turns = 0)
    {
        (board.Pieces[id].Position, board.Pieces[id].Turns) = (position, turns);
        board.Raise(board.Pieces[id]);
    }

    [Theory]
    [InlineData(1, 6, true, 2, 4, 4)]
    [InlineData(1, 3, true, 2, 3, 3)]
    [InlineData(1, 0, true, 3, 5, 5)]
    [InlineData(1, 6, true, 4, 6, 6)]
    [InlineData(0.75f, 5, false, 0, 8, 6)]
    [InlineData(1.5f, 6, false, 0, 6, 9)]
    [InlineData(1, 7, false, 0, 7, 7)]
    [InlineData(1.5f, 0, false, 3, 4, 6)]
    [InlineData(1, 0, false, 4, 4, 4)]
    public void The_grid_follows_the_picture_the_task_and_the_level(float aspect, int wanted, bool force, int level, int columns, int rows) =>
        Assert.Equal((columns, rows), JigsawGrid.Choose(new(100, 100 * aspect), (wanted, wanted), force, level));

    [Theory, MemberData(nameof(Grids))]
    public void Each_tab_meets_a_notch_and_the_outer_edges_are_straight(int columns, int rows)
    {
        var outlines = JigsawGrid.Cut(columns, rows);
        foreach (var (id, outline) in outlines.Index())
        {
            Assert.Equal((id % columns == 0, id < columns), (outline.Left == 0, outline.Top == 0));
            Assert.Equal(id % columns == columns - 1 ? 0 : -outlines[id + 1].Left, outline.Right);
            Assert.Equal(-outlines.ElementAtOrDefault(id + columns).Top, outline.Bottom);
        }
    }

    [Fact]
    public void A_start_is_good_while_a_piece_lies_right_and_others_wait()
    {
        var board = Board(2, 2, cell: 240);
        // One piece lies wrong, then another roughly right, then the last two lie wrong.
        Lay(board, 0, board.Pieces[1].HomePos);
        Assert.False(board.IsWellBegun);
        Lay(board, 3, board.Pieces[3].HomePos + new Vec2(60, -60));
        Assert.True(board.IsWellBegun);
        Lay(board, 1, board.Pieces[2].HomePos);
        Lay(board, 2, board.Pieces[0].HomePos);
        Assert.False(board.IsWellBegun);
    }

    [Theory, MemberData(nameof(Grids))]
    public void Pieces_joined_in_any_order_and_rotation_end_in_one_whole_picture(int columns, int rows)
    {
        var board = Board(columns, rows);
        foreach (var piece in board.Pieces) Lay(board, piece.Id, new(2000 * (piece.Id + 1), 0), Chance.Below(4));
        var pairs = (from a in board.Pieces from b in board.Pieces where Vec2.Distance(a.HomePos, b.HomePos) < 90 select (a, b)).ToList();
        TaskUtils.MixInPlace(pairs);
        foreach (var (piece, target) in pairs.Where(pair => pair.a.Group != pair.b.Group))
        {
            board.Turn(target, Chance.Below(4));
            board.Turn(piece, target.Turns - piece.Turns);
            JigsawBoard.MoveTo(piece, Beside(target, piece) + new Vec2(Chance.Range(-25f, 25), Chance.Range(-25f, 25)));
            Assert.True(board.CheckConnection(piece).IsJoined);
        }
        Assert.True(board.IsComplete);
        Assert.All(board.Pieces, piece => Assert.InRange(Vec2.Distance(Beside(board.Pieces[0], piece), piece.Position), 0, 0.5f));

        static Vec2 Beside(JigsawPiece target, JigsawPiece piece) =>
            target.Position + JigsawPiece.Turned(piece.HomePos - target.HomePos, target.Turns);
    }

    [Theory]
    [InlineData(1, 90, 0, true, false)]
    [InlineData(1, 130, 0, false, false)]
    [InlineData(1, -80, 0, false, false)]
    [InlineData(1, 80, 1, false, true)]
    [InlineData(3, 80, 0, false, false)]
    public void Only_the_right_neighbour_on_the_right_side_and_turned_alike_joins(int id, float x, int turns, bool isJoined, bool isTurnedWrongly)
    {
        var board = Board(3, 3);
        Lay(board, id, new(x, 0), turns);
        Lay(board, 0, Vec2.Zero);
        Assert.Equal((isJoined, isTurnedWrongly), board.CheckConnection(board.Pieces[0]));
    }

    [Fact]
    public void A_loose_piece_is_never_covered_by_a_group_or_a_piece_at_home()
    {
        var board = Board(3, 3);
        Lay(board, 8, board.Pieces[0].HomePos);
        Lay(board, 3, new(500, 0));
        Lay(board, 4, new(580, 0));
        Assert.True(board.CheckConnection(board.Pieces[4]).IsJoined);
        board.Raise(board.Pieces[4]);
        Lay(board, 0, board.Pieces[0].HomePos);
        Assert.Equal([0, 3, 4, 8], board.Placed.Select(piece => piece.Id));
    }

    [Fact]
    public void Groups_are_restored_in_a_window_with_larger_cells_and_bad_entries_are_skipped()
    {
        var board = Board(4, 3);
        foreach (int id in (int[])[0, 1, 2, 3, 11]) Lay(board, id, board.Pieces[id].HomePos);
        var restored = Board(4, 3, cell: 105);
        restored.Restore([.. board.Stored, "99;(0,0);0", "5;(x,1);0", ""]);
        Assert.Equal([4, 4, 4, 4, 1], restored.Placed.Select(piece => piece.Group.Count));
    }
}
