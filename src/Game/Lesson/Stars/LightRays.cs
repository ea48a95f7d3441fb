namespace Quendrix;

/// <summary>Rays that turn slowly around a reward, and fade towards their ends.</summary>
public static class LightRays
{
    const int Count = 12;
    const float RoundSeconds = 24;

    public static MeshVisual Create(SceneObject parent, float radius, Color color)
    {
        var points = new List<Vec3>();
        var colors = new List<Color>();
        for (int i = 0; i < Count; i++)
        {
            points.AddRange([Vec3.Zero, Tip(i), Tip(i + 0.5f)]);
            colors.AddRange([color, color.WithAlpha(0), color.WithAlpha(0)]);
        }
        ushort[] triangles = [.. Enumerable.Range(0, points.Count).Select(i => (ushort)i)];
        var rays = MeshVisual.Create("LightBoom", parent, new Mesh([.. points], new Vec2[points.Count], triangles, [.. colors]));
        rays.Object.TurnBy(new(0, 0, -360), RoundSeconds).Ease(Ease.Linear).Repeat(Loop.Added);
        return rays;

        Vec3 Tip(float ray)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * ray / Count);
            return new(radius * cos, radius * sin, 0);
        }
    }
}
