namespace Quendrix.Engine;

/// <summary>Any outline, with dents too.</summary>
public sealed class PolygonCollider2D : Collider2D
{
    Vec2[] points = [];

    /// <summary>The corners in order, in the object's space. Who changes some of them sets them again.</summary>
    public Vec2[] Points { get => points; set => Set(ref points, value); }

    private protected override ReadOnlySpan<Vec2> Corners => points;
}
