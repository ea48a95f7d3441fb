namespace Quendrix.Brivo2d;

/// <summary>One short ray with which a character feels for ground, ceilings and walls.</summary>
public class RaycastCollider
{
    /// <summary>
    /// A smaller overlap is a rounding error. Without this limit, standing would count as landing in every frame, and no ladder could
    /// be climbed.
    /// </summary>
    const float SmallestOverlap = 0.0005f;

    public SceneObject? transform;
    public Vec3 offset;
    public float distance = 1;
    public RC_Direction direction;

    public static uint Mask(int layer) => 1u << layer;

    public bool IsColliding(uint layerMask = uint.MaxValue, float skinSize = 0) => GetCollision(layerMask, skinSize) is not null;

    public RayHit? GetCollision(uint layerMask = uint.MaxValue, float extraDistance = 0)
    {
        var turn = transform!.LocalRotation;
        return Rays.Nearest(transform.Position + turn * offset, turn * GetVectorForDirection(), distance + extraDistance, layerMask);
    }

    /// <summary>The move that takes the probe's tip back to the surface that it hit; zero without a hit.</summary>
    public Vec3 Overlap(RayHit? hit) =>
        hit is { } found && Math.Abs(distance - found.Distance) >= SmallestOverlap ? found.Normal * (distance - found.Distance) : Vec3.Zero;

    public Vec3 GetVectorForDirection() => direction switch
    {
        RC_Direction.UP => new(0, 1),
        RC_Direction.DOWN => new(0, -1),
        RC_Direction.LEFT => new(-1, 0),
        RC_Direction.RIGHT => new(1, 0),
        _ => Vec3.Zero,
    };
}
