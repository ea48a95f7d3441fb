using System.Numerics;

namespace Quendrix.Engine;

/// <summary>
/// A shape on the picture, known by its outline. Its depth only says what lies in front: overlaps don't ask for it.
/// </summary>
public abstract class Collider2D : Collider
{
    static readonly List<Collider2D> on = [];

    Vec2 offset;
    Vec2[] outline = [];
    Rect rect;
    float depth;

    private protected Collider2D() { }

    /// <summary>The colliders that can be hit, in no order.</summary>
    internal static List<Collider2D> AllOn => on;

    public Vec2 Offset { get => offset; set => Set(ref offset, value); }

    public override Box Bounds
    {
        get
        {
            Update();
            return new(new(rect.Center.X, rect.Center.Y, depth), rect.Size);
        }
    }

    /// <summary>The corners in the object's space, without the offset.</summary>
    private protected abstract ReadOnlySpan<Vec2> Corners { get; }

    /// <summary>Whether a point of the world lies on it.</summary>
    public bool Contains(Vec2 point)
    {
        Update();
        return Exists && rect.Contains(point) && IsInside(point);
    }

    public override bool Overlaps(Collider other)
    {
        if (other is not Collider2D o) return false;
        Update();
        o.Update();
        if (!Exists || !o.Exists || !rect.Inflated(-Tiny / 10).Overlaps(o.rect)) return false;
        foreach (var corner in outline)
            if (o.IsInside(corner)) return true;
        foreach (var corner in o.outline)
            if (IsInside(corner)) return true;
        for (int i = 0, last = outline.Length - 1; i < outline.Length; last = i++)
            for (int j = 0, lastOther = o.outline.Length - 1; j < o.outline.Length; lastOther = j++)
                if (Cross(outline[last], outline[i], o.outline[lastOther], o.outline[j])) return true;
        return false;
    }

    protected internal override void OnEnable() => on.Add(this);
    protected internal override void OnDisable() => on.Remove(this);

    bool Exists => rect.Width >= Tiny && rect.Height >= Tiny;

    void Update()
    {
        if (!HasMoved()) return;
        var world = Object.WorldMatrix;
        var corners = Corners;
        if (outline.Length != corners.Length) outline = new Vec2[corners.Length];
        Vector3 min = new(float.PositiveInfinity), max = new(float.NegativeInfinity);
        for (var i = 0; i < corners.Length; i++)
        {
            var p = Vector3.Transform((Vec3)(corners[i] + offset), world);
            outline[i] = new(p.X, p.Y);
            min = Vector3.Min(min, p);
            max = Vector3.Max(max, p);
        }
        depth = world.M43;
        rect = corners.Length > 0 ? Rect.FromEdges(min.X, min.Y, max.X, max.Y) : new(world.M41, world.M42, 0, 0);
    }

    /// <summary>Inside when a line to the right leaves the outline an odd number of times.</summary>
    bool IsInside(Vec2 p)
    {
        var inside = false;
        for (int i = 0, last = outline.Length - 1; i < outline.Length; last = i++)
        {
            Vec2 a = outline[last], b = outline[i];
            if (a.Y > p.Y != b.Y > p.Y && p.X < a.X + (b.X - a.X) * (p.Y - a.Y) / (b.Y - a.Y)) inside = !inside;
        }
        return inside;
    }

    static bool Cross(Vec2 a, Vec2 b, Vec2 c, Vec2 d) =>
        Vec2.Cross(b - a, c - a) * Vec2.Cross(b - a, d - a) < 0 && Vec2.Cross(d - c, a - c) * Vec2.Cross(d - c, b - c) < 0;
}
