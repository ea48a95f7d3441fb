namespace Quendrix.Engine;

/// <summary>
/// Something to see. All visuals are drawn back to front by their depth in the world, those at equal depth in the order
/// of the hierarchy. A change of what it shows is told with <see cref="Changed"/>: a picture in which nothing changed
/// is not drawn again.
/// </summary>
public abstract class Visual : Behaviour, ISeeThrough
{
    Color color = Color.White;
    bool ownCanvas;

    /// <summary>Grows with every change of the look.</summary>
    internal int LookVersion { get; private set; }

    /// <summary>Multiplied with what it shows, alpha included.</summary>
    public Color Color { get => color; set => Set(ref color, value); }

    public float Alpha
    {
        get => color.A;
        set => Color = color.WithAlpha(value);
    }

    bool ISeeThrough.IsSeeThrough => color.A < 1;

    /// <summary>Drawn over others at equal depth; no more than that.</summary>
    public bool OwnCanvas { get => ownCanvas; set => Set(ref ownCanvas, value); }

    /// <summary>What it covers, in the object's own space; right before the first drawing, too.</summary>
    public abstract Rect LocalBounds { get; }

    /// <summary>How far it may draw beyond <see cref="LocalBounds"/>.</summary>
    internal virtual float Overhang => 0;

    /// <summary>Reaches out of its plane or its bounds: it is drawn wherever its object is.</summary>
    internal virtual bool IsUnbounded => false;

    /// <summary>
    /// It is drawn on a layer of its own. Software OpenGL shears what reaches past a corner of a layer, so it is drawn whole or not at all.
    /// </summary>
    internal virtual bool IsIndivisible => false;

    /// <summary>The upright rectangle around it in the world.</summary>
    public virtual Rect Bounds
    {
        get
        {
            var b = LocalBounds;
            Vec3 p0 = Object.ToWorld(new Vec2(b.Left, b.Bottom)), p1 = Object.ToWorld(new Vec2(b.Right, b.Bottom)),
                p2 = Object.ToWorld(new Vec2(b.Left, b.Top)), p3 = Object.ToWorld(new Vec2(b.Right, b.Top));
            return Rect.FromEdges(
                Math.Min(Math.Min(p0.X, p1.X), Math.Min(p2.X, p3.X)), Math.Min(Math.Min(p0.Y, p1.Y), Math.Min(p2.Y, p3.Y)),
                Math.Max(Math.Max(p0.X, p1.X), Math.Max(p2.X, p3.X)), Math.Max(Math.Max(p0.Y, p1.Y), Math.Max(p2.Y, p3.Y)));
        }
    }

    /// <summary>Draws itself in its own space, y up, around the object's origin.</summary>
    protected internal abstract void Draw(DrawContext to);

    protected void Changed()
    {
        LookVersion++;
        Scene.PictureChanged();
    }

    /// <summary>Sets a part of the look. False: it was like that already.</summary>
    private protected bool Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return false;
        field = value;
        Changed();
        return true;
    }
}
