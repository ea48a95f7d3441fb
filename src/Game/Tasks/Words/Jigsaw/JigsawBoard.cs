using System.Globalization;
using System.Text.RegularExpressions;

namespace Quendrix.TaskScripts;

/// <summary>The rules of a jigsaw: where its pieces lie, and how neighbours that touch join into groups.</summary>
public sealed partial class JigsawBoard
{
    /// <summary>The widest gap over which two neighbours join.</summary>
    const float Reach = 36;

    readonly int columns;
    List<JigsawPiece> placed = [];

    /// <param name="picture">Where the finished picture lies.</param>
    public JigsawBoard(int columns, int rows, Rect picture)
    {
        this.columns = columns;
        Cell = new(picture.Width / columns, picture.Height / rows);
        Pieces = [.. Enumerable.Range(0, columns * rows).Select(id =>
            new JigsawPiece(id, new Vec2(picture.Left, picture.Top) + Cell * new Vec2(id % columns + 0.5f, -(id / columns) - 0.5f)))];
    }

    public Vec2 Cell { get; }
    public JigsawPiece[] Pieces { get; }

    /// <summary>The pieces on the board, from the bottom of the heap to its top.</summary>
    public IReadOnlyList<JigsawPiece> Placed => placed;

    public bool IsComplete => Pieces[0].Group.Count == Pieces.Length;

    /// <summary>A piece lies roughly where it belongs or is joined with another, and some are not on the board yet.</summary>
    public bool IsWellBegun => placed.Count < Pieces.Length
        && placed.Exists(piece => piece.IsNearHome(Math.Min(Cell.X, Cell.Y) / 2) || piece.Group.Count > 1);

    /// <summary>Puts a piece on the board, or its group on top of the others of its size.</summary>
    public void Raise(JigsawPiece piece)
    {
        placed.RemoveAll(piece.Group.Contains);
        placed.AddRange(piece.Group);
        SortHeap();
    }

    /// <summary>Pieces at home and larger groups lie lowest, so that no loose piece gets lost under them.</summary>
    void SortHeap() => placed = [.. placed.OrderByDescending(piece => piece.IsHome ? int.MaxValue : piece.Group.Count)];

    public void Remove(JigsawPiece piece) => placed.Remove(piece);

    /// <summary>Moves a piece with its group.</summary>
    public static void MoveTo(JigsawPiece piece, Vec2 position)
    {
        var way = position - piece.Position;
        foreach (var member in piece.Group) member.Position += way;
    }

    /// <summary>Turns a piece with its group about their middle.</summary>
    public void Turn(JigsawPiece piece, int turns)
    {
        if ((turns & 3) == 0) return;
        var middle = Bounds(piece).Center;
        foreach (var member in piece.Group)
            (member.Position, member.Turns) = (middle + JigsawPiece.Turned(member.Position - middle, turns), member.Turns + turns);
    }

    /// <summary>The rectangle around the cells of a piece's group.</summary>
    public Rect Bounds(JigsawPiece piece) => piece.Group
        .Select(member => Rect.FromCenter(member.Position, member.Turns % 2 == 0 ? Cell : new(Cell.Y, Cell.X))).Aggregate((a, b) => a.Union(b));

    /// <summary>Pulls a group back so that it lies above the area's lower edge, and at least half of it between the other edges.</summary>
    public void KeepWithin(JigsawPiece piece, Rect area)
    {
        var bounds = Bounds(piece);
        float lift = Math.Max(area.Bottom - bounds.Bottom, Math.Min(0, area.Top - bounds.Center.Y));
        var pull = new Vec2(Math.Clamp(bounds.Center.X, area.Left, area.Right) - bounds.Center.X, lift);
        if (pull.Length > 0.1f) MoveTo(piece, piece.Position + pull);
    }

    /// <summary>Joins a group with all neighbours that touch it. The group moves to the first; further ones move to it.</summary>
    /// <returns>Whether any joined, and whether one touches that is turned another way.</returns>
    public (bool IsJoined, bool IsTurnedWrongly) CheckConnection(JigsawPiece dropped)
    {
        bool isJoined = false;
        while (Touching(dropped.Group).FirstOrDefault(pair => pair.Piece.Turns == pair.Neighbour.Turns) is ({ } piece, { } neighbour))
        {
            // What lies at home stays there.
            if (neighbour.IsHome || !isJoined && !piece.IsHome) Attach(piece, neighbour);
            else Attach(neighbour, piece);
            isJoined = true;
        }
        return (isJoined, Touching(dropped.Group).Any());
    }

    /// <summary>The pieces on the board for the result: "id;(x,y);angle", with places in hundredths of a unit.</summary>
    public string[] Stored => IsComplete ? [] : [.. placed.Select(piece =>
        FormattableString.Invariant($"{piece.Id};({Hundredths(piece.Position.X)},{Hundredths(piece.Position.Y)});{90 * piece.Turns}"))];

    static int Hundredths(float units) => (int)Math.Round(units * 100);

    /// <summary>Lays the stored pieces down and forms their groups again. Entries that can't be read are skipped.</summary>
    public void Restore(IEnumerable<string> stored)
    {
        foreach (var entry in stored.Select(text => Entry().Match(text)).Where(entry => entry.Success))
        {
            int[] numbers = [.. entry.Groups.Values.Skip(1).Select(group => int.Parse(group.Value, CultureInfo.InvariantCulture))];
            if (Pieces.ElementAtOrDefault(numbers[0]) is not { } piece) continue;
            (piece.Position, piece.Turns) = (new Vec2(numbers[1], numbers[2]) / 100, (int)MathF.Round(numbers[3] / 90f));
            Raise(piece);
        }
        // All pairs are found before any moves: in a window of another shape the cells have another size.
        foreach (var (piece, neighbour) in Touching(placed).Where(pair => pair.Piece.Turns == pair.Neighbour.Turns).ToArray())
            if (piece.Group != neighbour.Group) Attach(neighbour, piece);
        SortHeap();
    }

    /// <summary>Neighbours of other groups that lie at the side of a piece where they belong.</summary>
    IEnumerable<(JigsawPiece Piece, JigsawPiece Neighbour)> Touching(IEnumerable<JigsawPiece> pieces) =>
        from piece in pieces
        from other in placed
        where other.Group != piece.Group && Touches(piece, other)
        select (piece, other);

    bool Touches(JigsawPiece piece, JigsawPiece other)
    {
        int across = Math.Abs(piece.Id % columns - other.Id % columns), down = Math.Abs(piece.Id / columns - other.Id / columns);
        if (across + down != 1) return false;
        var miss = JigsawPiece.Turned(other.Position - piece.Position, -piece.Turns) - (other.HomePos - piece.HomePos);
        var allowed = across == 1 ? new Vec2(Math.Min(Reach, Cell.X / 2), Cell.Y / 2) : new Vec2(Cell.X / 2, Math.Min(Reach, Cell.Y / 2));
        return Math.Abs(miss.X) < allowed.X && Math.Abs(miss.Y) < allowed.Y;
    }

    static void Attach(JigsawPiece moved, JigsawPiece target)
    {
        var place = target.Position + JigsawPiece.Turned(moved.HomePos - target.HomePos, target.Turns);
        // Restored pieces are off by their rounding only, and stay as they were stored.
        if (Vec2.Distance(place, moved.Position) > 0.05f) MoveTo(moved, place);
        target.Group.AddRange(moved.Group);
        foreach (var member in target.Group) member.Group = target.Group;
    }

    [GeneratedRegex(@"^([0-9]{1,4});\((-?[0-9]{1,7}), ?(-?[0-9]{1,7})\);(-?[0-9]{1,3})$")]
    private static partial Regex Entry();
}
