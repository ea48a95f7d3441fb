using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>
/// A slab that can't be seen and hides what is in it: whatever lies from <see cref="Thickness"/> before it up to its own
/// depth, both ends counted, texts too. What lies further back or nearer shows. Scroll views, progress bars and
/// half-filled stars are cut this way.
/// </summary>
public sealed class Mask : Behaviour
{
    /// <summary>What sums of depths may be off by.</summary>
    const float Hair = 0.001f;

    static readonly List<Mask> all = [];

    Vec2 size = new(100, 100);
    Anchor anchor = Anchor.MiddleCenter;
    float thickness = 6, corner;

    public Vec2 Size { get => size; set => Set(ref size, value); }

    public Anchor Anchor { get => anchor; set => Set(ref anchor, value); }

    /// <summary>In units of the world, towards the camera.</summary>
    public float Thickness { get => thickness; set => Set(ref thickness, value); }

    /// <summary>How round the corners are: 0 square, 1 as round as the shorter side allows.</summary>
    public float Corner { get => corner; set => Set(ref corner, value); }

    public Rect LocalBounds => anchor.Place(size);

    internal static List<Mask> All => all;

    internal int Version { get; private set; }

    internal bool Hides(float z)
    {
        var own = Object.WorldMatrix.M43;
        return z <= own + Hair && z >= own - thickness - Hair;
    }

    /// <summary>Takes the rectangle out of what can be drawn on; the canvas is in the mask's own space.</summary>
    internal void CutOut(SKCanvas canvas)
    {
        var r = LocalBounds;
        var rect = r.ToSkia();
        if (corner <= 0)
        {
            canvas.ClipRect(rect, SKClipOperation.Difference, true);
            return;
        }
        var radius = Math.Min(r.Width, r.Height) / 2 * Math.Min(corner, 1);
        using var round = new SKRoundRect(rect, radius, radius);
        canvas.ClipRoundRect(round, SKClipOperation.Difference, true);
    }

    protected internal override void OnEnable()
    {
        all.Add(this);
        Scene.PictureChanged();
    }

    protected internal override void OnDisable()
    {
        all.Remove(this);
        Scene.PictureChanged();
    }

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Version++;
        Scene.PictureChanged();
    }
}
