namespace Quendrix.Engine;

/// <summary>A circle, an ellipse where its object is squeezed or turned away.</summary>
public sealed class CircleCollider2D : Collider2D
{
    /// <summary>Enough corners to feel like a circle.</summary>
    const int CornerCount = 32;

    static readonly Vec2[] unitCircle =
        [.. Enumerable.Range(0, CornerCount).Select(i => new Vec2(MathF.Cos(i * MathF.Tau / CornerCount), MathF.Sin(i * MathF.Tau / CornerCount)))];

    readonly Vec2[] corners = new Vec2[CornerCount];
    float radius = 0.5f;

    public float Radius { get => radius; set => Set(ref radius, value); }

    private protected override ReadOnlySpan<Vec2> Corners
    {
        get
        {
            for (var i = 0; i < CornerCount; i++) corners[i] = unitCircle[i] * radius;
            return corners;
        }
    }
}
