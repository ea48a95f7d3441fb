namespace Quendrix.Engine;

/// <summary>A box around a place of its object. It may be flat.</summary>
public sealed class BoxCollider : BlockCollider
{
    Vec3 center, size = Vec3.One;

    public Vec3 Center { get => center; set => Set(ref center, value); }
    public Vec3 Size { get => size; set => Set(ref size, value); }

    private protected override Vec3 Middle => center;
    private protected override Vec3 Extent => size;
}
