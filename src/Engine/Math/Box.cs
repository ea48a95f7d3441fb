namespace Quendrix.Engine;

/// <summary>An upright box in space.</summary>
public readonly record struct Box(Vec3 Center, Vec3 Size)
{
    public Vec3 Min => Center - Size / 2;
    public Vec3 Max => Center + Size / 2;

    /// <summary>As the camera sees it.</summary>
    public Rect Rect => Rect.FromCenter(Center, Size);

    public bool Contains(Vec3 p)
    {
        Vec3 min = Min, max = Max;
        return p.X >= min.X && p.Y >= min.Y && p.Z >= min.Z && p.X <= max.X && p.Y <= max.Y && p.Z <= max.Z;
    }
}
