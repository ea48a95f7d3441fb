using System.Numerics;

namespace Quendrix.Engine;

/// <summary>A box in the world, turned, mirrored and squeezed like its object. One of its edges may have no length.</summary>
readonly struct Block
{
    /// <summary>Neighbours that only touch do not overlap.</summary>
    const float Touch = 0.001f;

    readonly Vector3 center, x, y, z;

    /// <summary>The edge without length: 0 to 2, or 3 for none.</summary>
    readonly int flat;

    /// <summary>Of a ball around it.</summary>
    readonly float radius;

    /// <summary>Large enough to be hit.</summary>
    public readonly bool Exists;

    public Block(Matrix4x4 world, Vec3 middle, Vec3 size)
    {
        center = Vector3.Transform(middle, world);
        // Half edges.
        x = new Vector3(world.M11, world.M12, world.M13) * (size.X / 2);
        y = new Vector3(world.M21, world.M22, world.M23) * (size.Y / 2);
        z = new Vector3(world.M31, world.M32, world.M33) * (size.Z / 2);
        bool isFlatX = IsTiny(x), isFlatY = IsTiny(y), isFlatZ = IsTiny(z);
        flat = isFlatX ? 0 : isFlatY ? 1 : isFlatZ ? 2 : 3;
        Exists = !(isFlatX && isFlatY || isFlatY && isFlatZ || isFlatX && isFlatZ);
        radius = x.Length() + y.Length() + z.Length();

        static bool IsTiny(Vector3 halfEdge) => halfEdge.Length() < Collider.Tiny / 2;
    }

    public Box Bounds => new(center, 2 * (Vector3.Abs(x) + Vector3.Abs(y) + Vector3.Abs(z)));

    /// <summary>Where a ray enters it, at which distance, and there the place in the box, -1 to 1 along each edge.</summary>
    public bool IsHit(Vector3 from, Vector3 direction, out float distance, out Vector3 place, out Vector3 normal)
    {
        distance = 0;
        place = normal = default;
        // Most rays pass far away.
        if (!Exists || !(Vector3.Cross(center - from, direction).LengthSquared() <= radius * radius)) return false;
        if (!FindLocal(out var toLocal)) return false;
        Vector3 start = Vector3.Transform(from, toLocal), way = Vector3.TransformNormal(direction, toLocal);
        var side = flat;
        if (flat < 3)
        {
            // Seen from its edge it has no face to hit.
            if (MathF.Abs(way[flat]) < 1e-3f) return false;
            distance = -start[flat] / way[flat];
        }
        else
        {
            float enter = float.NegativeInfinity, leave = float.PositiveInfinity;
            for (var i = 0; i < 3; i++)
            {
                if (MathF.Abs(way[i]) < 1e-9f)
                {
                    if (MathF.Abs(start[i]) > 1) return false;
                    continue;
                }
                var middle = -start[i] / way[i];
                var half = MathF.Abs(1 / way[i]);
                if (middle - half > enter) (enter, side) = (middle - half, i);
                leave = MathF.Min(leave, middle + half);
            }
            if (!(enter <= leave)) return false;
            distance = enter;
        }
        // Behind the start, or around it.
        if (!(distance > 0) || !float.IsFinite(distance)) return false;
        place = start + way * distance;
        for (var i = 0; i < 3; i++)
            if (i != side && !(MathF.Abs(place[i]) <= 1.0001f)) return false;
        normal = Vector3.Normalize(new(toLocal[0, side], toLocal[1, side], toLocal[2, side]));
        if (Vector3.Dot(normal, direction) > 0) normal = -normal;
        return true;
    }

    /// <summary>From the world into the box, where its edges reach from -1 to 1; across a flat one units stay units.</summary>
    bool FindLocal(out Matrix4x4 toLocal)
    {
        var a = flat == 0 ? Vector3.Normalize(Vector3.Cross(y, z)) : x;
        var b = flat == 1 ? Vector3.Normalize(Vector3.Cross(z, x)) : y;
        var c = flat == 2 ? Vector3.Normalize(Vector3.Cross(x, y)) : z;
        return Matrix4x4.Invert(
            new(a.X, a.Y, a.Z, 0, b.X, b.Y, b.Z, 0, c.X, c.Y, c.Z, 0, center.X, center.Y, center.Z, 1), out toLocal);
    }

    public bool Overlaps(in Block o)
    {
        if (!Exists || !o.Exists) return false;
        var distance = o.center - center;
        Span<Vector3> own = [x, y, z], others = [o.x, o.y, o.z];
        // Apart when some direction shows a gap: those of the faces, and those across two edges.
        for (var i = 0; i < 3; i++)
        {
            if (ShowsGap(Vector3.Cross(own[i], own[(i + 1) % 3]), distance, own, others)) return false;
            if (ShowsGap(Vector3.Cross(others[i], others[(i + 1) % 3]), distance, own, others)) return false;
            for (var j = 0; j < 3; j++)
                if (ShowsGap(Vector3.Cross(own[i], others[j]), distance, own, others)) return false;
        }
        return true;
    }

    static bool ShowsGap(Vector3 direction, Vector3 distance, Span<Vector3> own, Span<Vector3> others)
    {
        var length = direction.Length();
        if (length < 1e-4f) return false;
        direction /= length;
        var reach = 0f;
        for (var i = 0; i < 3; i++)
            reach += MathF.Abs(Vector3.Dot(own[i], direction)) + MathF.Abs(Vector3.Dot(others[i], direction));
        return MathF.Abs(Vector3.Dot(distance, direction)) >= MathF.Max(reach - Touch, Touch);
    }

    public bool Overlaps(Vector3 ball, float radius)
    {
        if (!Exists || !FindLocal(out var toLocal)) return false;
        var place = Vector3.Clamp(Vector3.Transform(ball, toLocal), -Vector3.One, Vector3.One);
        if (flat < 3) place[flat] = 0;
        return Vector3.Distance(ball, center + x * place.X + y * place.Y + z * place.Z) < radius - Touch;
    }
}
