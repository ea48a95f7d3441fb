using System.Numerics;

namespace Quendrix.Engine;

/// <summary>The area of a picture: a hit tells where on the texture it is. Both faces can be hit.</summary>
public sealed class QuadCollider : BlockCollider
{
    Vec2 center, size = Vec2.One;

    public Vec2 Center { get => center; set => Set(ref center, value); }
    public Vec2 Size { get => size; set => Set(ref size, value); }

    private protected override Vec3 Middle => center;
    private protected override Vec3 Extent => size;

    private protected override Vec2 TextureCoordinate(Vector3 place) =>
        new(Math.Clamp((place.X + 1) / 2, 0, 1), Math.Clamp((place.Y + 1) / 2, 0, 1));
}
