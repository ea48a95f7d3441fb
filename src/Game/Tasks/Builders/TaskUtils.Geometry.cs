namespace Quendrix;

/// <summary>Directions, and the shapes that touches and outlines make.</summary>
public static partial class TaskUtils
{
    /// <summary>The offsets from a grid cell to its eight neighbours.</summary>
    public static readonly (int X, int Y)[] directions = [(-1, 0), (1, 0), (0, -1), (0, 1), (1, 1), (1, -1), (-1, -1), (-1, 1)];

    /// <summary>The direction from the last point to this one, in degrees.</summary>
    public static float GetAngleFromVector(Vec3 posMouseWorld, Vec3 posMouseWorldLast)
    {
        var way = posMouseWorld - posMouseWorldLast;
        return float.RadiansToDegrees(MathF.Atan2(way.Y, way.X));
    }

    /// <summary>Rotates anticlockwise by an angle in degrees.</summary>
    public static Vec2 RotateVector(Vec2 v, float angle)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angle));
        return new(v.X * cos - v.Y * sin, v.X * sin + v.Y * cos);
    }

    public static Vec2 GetMaxSizeFromVertices(Vec2[] vertices) => vertices.Length == 0
        ? Vec2.Zero
        : new(vertices.Max(v => v.X) - vertices.Min(v => v.X), vertices.Max(v => v.Y) - vertices.Min(v => v.Y));

    /// <summary>The centroid of the polygon, or the mean of its corners when it has no area.</summary>
    public static Vec2 GetCenterOfPolygon(Vec2[] vertices)
    {
        if (vertices.Length == 0) return Vec2.Zero;
        var mean = vertices.Aggregate((a, b) => a + b) / vertices.Length;
        var sum = Vec2.Zero;
        float area = 0;
        for (int i = 0; i < vertices.Length; i++)
        {
            Vec2 from = vertices[i], to = vertices[(i + 1) % vertices.Length];
            float part = MathF.Abs(Vec2.Cross(from - mean, to - mean)) / 2;
            sum += (mean + from + to) / 3 * part;
            area += part;
        }
        return area > 0 ? sum / area : mean;
    }
}
