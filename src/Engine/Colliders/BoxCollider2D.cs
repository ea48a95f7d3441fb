/*
 * Gives Collider2D a rectangle's outline in one reused buffer, so each read of Corners overwrites
 * the last.
 */
namespace Quendrix.Engine;

public sealed class BoxCollider2D : Collider2D
{
    readonly Vec2[] corners = new Vec2[4];
    Vec2 size = Vec2.One;

    public Vec2 Size { get => size; set => Set(ref size, value); }

    private protected override ReadOnlySpan<Vec2> Corners
    {
        get
        {
            // Half sizes: a Size of (2, 1) reaches from (-1, -0.5) to (1, 0.5).
            var (x, y) = (size.X / 2, size.Y / 2);
            (corners[0], corners[1], corners[2], corners[3]) = (new(-x, -y), new(x, -y), new(x, y), new(-x, y));
            return corners;
        }
    }
}
