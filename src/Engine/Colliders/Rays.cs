using System.Numerics;

namespace Quendrix.Engine;

/// <summary>
/// What lies where: rays into the world of solid colliders, and points in that of the flat ones. They see everything
/// that moved earlier in the frame. Of two at the same depth the one drawn later is in front.
/// </summary>
public static class Rays
{
    /// <summary>A ray without a layer mask hits nothing on this layer.</summary>
    public const int IgnoredLayer = 2;

    public const uint UsualLayers = ~(1u << IgnoredLayer);

    /// <summary>The first collider on the way. One that contains the start is left out.</summary>
    public static RayHit? Nearest(Vec3 from, Vec3 direction, float length = float.PositiveInfinity, uint layers = UsualLayers)
    {
        RayHit? nearest = null;
        Vector3 unit = direction.Normalized;
        foreach (var collider in Collider3D.AllOn)
            if (Meets(collider, from, unit, length, layers, out var hit) && (nearest is not { } n || Compare(hit, n) < 0))
                nearest = hit;
        return nearest;
    }

    /// <summary>All on the way, the nearest first.</summary>
    public static List<RayHit> All(Vec3 from, Vec3 direction, float length = float.PositiveInfinity, uint layers = UsualLayers)
    {
        var hits = new List<RayHit>();
        Vector3 unit = direction.Normalized;
        foreach (var collider in Collider3D.AllOn)
            if (Meets(collider, from, unit, length, layers, out var hit)) hits.Add(hit);
        hits.Sort(Compare);
        return hits;
    }

    /// <summary>What a camera sees at a point of the screen, no further than it reaches.</summary>
    public static RayHit? Seen(Camera camera, Vec2 screen, float? length = null, uint layers = UsualLayers) =>
        Nearest(Start(camera, screen), Forward, length ?? camera.Reach, layers);

    public static List<RayHit> AllSeen(Camera camera, Vec2 screen, float? length = null, uint layers = UsualLayers) =>
        All(Start(camera, screen), Forward, length ?? camera.Reach, layers);

    /// <summary>The front-most flat collider at a point of the world.</summary>
    public static Collider2D? Nearest2D(Vec2 point, uint layers = UsualLayers) => FrontMost(null, point, layers);

    /// <summary>All flat colliders at a point of the world, the front-most first.</summary>
    public static List<Collider2D> All2D(Vec2 point, uint layers = UsualLayers)
    {
        var found = Collider2D.AllOn.FindAll(c => IsAt(c, null, point, layers));
        found.Sort(Compare);
        return found;
    }

    public static Collider2D? Seen2D(Camera camera, Vec2 screen, uint layers = UsualLayers) =>
        FrontMost(camera, camera.ToWorld(screen), layers);

    static readonly Vec3 Forward = new(0, 0, 1);

    static Vec3 Start(Camera camera, Vec2 screen) => camera.ToWorld(screen, camera.Object.Position.Z);

    static bool Meets(Collider3D collider, Vector3 from, Vector3 unit, float length, uint layers, out RayHit hit)
    {
        hit = default;
        return collider.IsAlive && IsOn(layers, collider) && collider.IsHit(from, unit, out hit) && hit.Distance <= length;
    }

    static Collider2D? FrontMost(Camera? camera, Vec2 point, uint layers)
    {
        Collider2D? nearest = null;
        foreach (var collider in Collider2D.AllOn)
            if (IsAt(collider, camera, point, layers) && (nearest is null || Compare(collider, nearest) < 0))
                nearest = collider;
        return nearest;
    }

    static bool IsAt(Collider2D collider, Camera? camera, Vec2 point, uint layers) =>
        collider.IsAlive && IsOn(layers, collider) && collider.Contains(point) &&
        (camera is null || camera.Reaches(collider.Object.Position.Z));

    static bool IsOn(uint layers, Collider collider) => (layers & 1u << collider.Object.Layer) != 0;

    static int Compare(RayHit a, RayHit b) => Compare(a.Distance, b.Distance, a.Object, b.Object);

    static int Compare(Collider2D a, Collider2D b) => Compare(a.Object.Position.Z, b.Object.Position.Z, a.Object, b.Object);

    /// <summary>Depths count in thousandths, so that rounding does not decide.</summary>
    static int Compare(float depthA, float depthB, SceneObject a, SceneObject b)
    {
        var byDepth = MathF.Round(depthA * 1000).CompareTo(MathF.Round(depthB * 1000));
        return byDepth != 0 ? byDepth : b.CompareInHierarchy(a);
    }
}
