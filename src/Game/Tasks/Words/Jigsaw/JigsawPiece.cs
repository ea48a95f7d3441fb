namespace Quendrix.TaskScripts;

/// <summary>A piece of a jigsaw as its rules see it. Places are in the world.</summary>
public sealed class JigsawPiece
{
    public JigsawPiece(int id, Vec2 homePos) => (Id, HomePos, Group) = (id, homePos, [this]);

    /// <summary>Counts row by row from the upper left corner.</summary>
    public int Id { get; }

    /// <summary>The middle of its cell in the picture on the board.</summary>
    public Vec2 HomePos { get; }

    public Vec2 Position { get; set; }

    /// <summary>Quarter turns against the clock, from 0 to 3.</summary>
    public int Turns { get; set => field = value & 3; }

    /// <summary>The pieces that are joined with it, itself among them. They all share this list.</summary>
    public List<JigsawPiece> Group { get; set; }

    public bool IsNearHome(float distance) =>
        Turns == 0 && Math.Abs(Position.X - HomePos.X) < distance && Math.Abs(Position.Y - HomePos.Y) < distance;

    public bool IsHome => IsNearHome(0.1f);

    public static Vec2 Turned(Vec2 way, int turns) =>
        (turns & 3) switch { 0 => way, 1 => new(-way.Y, way.X), 2 => -way, _ => new(way.Y, -way.X) };
}
