namespace Quendrix.Engine;

/// <summary>What a ray met. The texture coordinate counts from the lower left, 0 to 1, and is (0, 0) where there is no texture.</summary>
public readonly record struct RayHit(Collider3D Collider, float Distance, Vec3 Point, Vec3 Normal, Vec2 TextureCoordinate)
{
    public SceneObject Object => Collider.Object;
}
