using System.Numerics;

namespace Quendrix.Engine;

/// <summary>A ball. It grows with the largest scale of its object and never loses its shape.</summary>
public sealed class SphereCollider : Collider3D
{
    Vec3 center;
    float radius = 0.5f, worldRadius;
    Vector3 worldCenter;

    public Vec3 Center { get => center; set => Set(ref center, value); }
    public float Radius { get => radius; set => Set(ref radius, value); }

    public override Box Bounds
    {
        get
        {
            Update();
            return new(worldCenter, Vec3.One * (2 * worldRadius));
        }
    }

    internal override bool IsHit(Vector3 from, Vector3 direction, out RayHit hit)
    {
        Update();
        hit = default;
        var toCenter = worldCenter - from;
        var along = Vector3.Dot(toCenter, direction);
        var beside = toCenter.LengthSquared() - along * along;
        if (worldRadius < Tiny / 2 || !(beside <= worldRadius * worldRadius)) return false;
        var distance = along - MathF.Sqrt(worldRadius * worldRadius - beside);
        if (distance <= 0) return false;
        var point = from + direction * distance;
        hit = new(this, distance, point, (point - worldCenter) / worldRadius, Vec2.Zero);
        return true;
    }

    public override bool Overlaps(Collider other)
    {
        Update();
        if (worldRadius < Tiny / 2) return false;
        switch (other)
        {
            case BlockCollider b:
                return b.InWorld.Overlaps(worldCenter, worldRadius);
            case SphereCollider s:
                s.Update();
                return s.worldRadius >= Tiny / 2 && Vector3.Distance(worldCenter, s.worldCenter) < worldRadius + s.worldRadius;
            default:
                return false;
        }
    }

    void Update()
    {
        if (!HasMoved()) return;
        var m = Object.WorldMatrix;
        worldCenter = Vector3.Transform(center, m);
        float x = new Vector3(m.M11, m.M12, m.M13).Length(), y = new Vector3(m.M21, m.M22, m.M23).Length(),
            z = new Vector3(m.M31, m.M32, m.M33).Length();
        // What is squeezed to a line is not seen either.
        worldRadius = radius * MathF.Min(x, y) < Tiny / 2 ? 0 : radius * MathF.Max(MathF.Max(x, y), z);
    }
}
