using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>
/// The form of a <see cref="MeshVisual"/>: points, where each lies in the picture (0 to 1 from its lower left corner),
/// their colours if they have any, and triangles. It never changes: another form is another mesh.
/// Flat forms with an outline have smooth edges.
/// </summary>
public sealed class Mesh
{
    readonly Vec3[] points;
    readonly Vec2[] inPicture;
    readonly Color[]? colors;
    readonly ushort[] triangles;

    /// <summary>Flat forms are drawn by it where they have no colours of their own.</summary>
    internal SKPath? Outline { get; private init; }

    /// <summary>Of a ring.</summary>
    internal (float Radius, float Inner)? Radii { get; private init; }

    /// <summary>Where the whole picture lies on a form with an outline.</summary>
    internal Rect PictureFrame { get; private init; }

    /// <summary>The mesh is just the picture's own rectangle.</summary>
    internal bool IsPlain { get; private init; }

    public Rect Bounds { get; }

    /// <summary>Reaches out of its plane.</summary>
    public bool HasDepth { get; }

    /// <summary>Shows only from outside, where its triangles run with the clock as seen from there.</summary>
    public bool IsOneSided { get; init; }

    public IReadOnlyList<Vec3> Points => points;
    public IReadOnlyList<Vec2> InPicture => inPicture;
    public IReadOnlyList<Color>? Colors => colors;
    public IReadOnlyList<ushort> Triangles => triangles;

    public Mesh(Vec3[] points, Vec2[] inPicture, ushort[] triangles, Color[]? colors = null)
    {
        if (inPicture.Length != points.Length || colors is not null && colors.Length != points.Length
            || triangles.Length % 3 != 0 || triangles.Any(t => t >= points.Length))
            throw new ArgumentException("The parts of the mesh do not fit together");
        (this.points, this.inPicture, this.colors, this.triangles) = (points, inPicture, colors, triangles);
        HasDepth = points.Any(p => p.Z != 0);
        if (points.Length > 0)
            Bounds = Rect.FromEdges(points.Min(p => p.X), points.Min(p => p.Y), points.Max(p => p.X), points.Max(p => p.Y));
    }

    Mesh(SKPath outline, Rect pictureFrame) : this([], [], [])
    {
        Outline = outline;
        PictureFrame = pictureFrame;
        var b = outline.TightBounds;
        Bounds = Rect.FromEdges(b.Left, b.Top, b.Right, b.Bottom);
    }

    /// <summary>A rectangle, its corners rounded by a fraction: 1 is as round as the shorter side allows.</summary>
    public static Mesh Quad(Vec2 size, float corner = 0, Anchor anchor = Anchor.MiddleCenter)
    {
        var area = anchor.Place(size);
        var radius = Math.Min(area.Width, area.Height) / 2 * Math.Clamp(corner, 0, 1);
        using var path = new SKPathBuilder();
        if (radius > 0) path.AddRoundRect(area.ToSkia(), radius, radius, SKPathDirection.Clockwise);
        else path.AddRect(area.ToSkia(), SKPathDirection.Clockwise);
        return new(path.Detach(), area) { IsPlain = radius <= 0 };
    }

    public static Mesh Disc(float radius) => Ring(radius, 0);

    public static Mesh Ring(float radius, float innerRadius)
    {
        using var path = new SKPathBuilder { FillType = SKPathFillType.EvenOdd };
        path.AddCircle(0, 0, radius, SKPathDirection.Clockwise);
        if (innerRadius > 0) path.AddCircle(0, 0, innerRadius, SKPathDirection.Clockwise);
        return new(path.Detach(), new(-radius, -radius, 2 * radius, 2 * radius)) { Radii = (radius, innerRadius) };
    }

    /// <summary>Any closed outline, like a piece of a jigsaw, on which the whole picture would lie in the frame.</summary>
    public static Mesh Polygon(IEnumerable<Vec2> outline, Rect pictureFrame)
    {
        using var path = new SKPathBuilder();
        path.AddPoly([.. outline.Select(p => new SKPoint(p.X, p.Y))], true);
        return new(path.Detach(), pictureFrame);
    }

    /// <summary>The side of a drum around the y axis; the picture runs once around it.</summary>
    public static Mesh Cylinder(float radius, float height, int sides = 48)
    {
        var points = new Vec3[2 * (sides + 1)];
        var inPicture = new Vec2[points.Length];
        var triangles = new List<ushort>(6 * sides);
        for (var i = 0; i <= sides; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2 * MathF.PI / sides);
            for (var end = 0; end < 2; end++)
            {
                points[2 * i + end] = new(radius * sin, height * (end - 0.5f), -radius * cos);
                inPicture[2 * i + end] = new((float)i / sides, end);
            }
            if (i == sides) break;
            var p = (ushort)(2 * i);
            triangles.AddRange([p, (ushort)(p + 1), (ushort)(p + 3), p, (ushort)(p + 3), (ushort)(p + 2)]);
        }
        return new(points, inPicture, [.. triangles]) { IsOneSided = true };
    }

    /// <summary>Stretched so that its bounds have the size.</summary>
    public Mesh Resized(Vec2 size)
    {
        float x = Bounds.Width > 0 ? size.X / Bounds.Width : 1, y = Bounds.Height > 0 ? size.Y / Bounds.Height : 1;
        if (Outline is null)
            return new([.. points.Select(p => new Vec3(p.X * x, p.Y * y, p.Z))], inPicture, triangles, colors) { IsOneSided = IsOneSided };
        var path = new SKPath();
        Outline.Transform(SKMatrix.CreateScale(x, y), path);
        return new(path, new(PictureFrame.X * x, PictureFrame.Y * y, PictureFrame.Width * x, PictureFrame.Height * y)) { IsPlain = IsPlain };
    }

    /// <summary>For drawing forms without depth; made once.</summary>
    internal SKVertices Vertices => vertices ??= SKVertices.CreateCopy(SKVertexMode.Triangles,
        [.. points.Select(p => new SKPoint(p.X, p.Y))], [.. inPicture.Select(p => new SKPoint(p.X, p.Y))],
        colors is null ? null : [.. colors.Select(c => c.ToSkia())], triangles);

    SKVertices? vertices;

    /// <summary>At each point the direction in which the form looks there; for light.</summary>
    internal Vec3[] Normals => normals ??= FindNormals();

    Vec3[]? normals;

    Vec3[] FindNormals()
    {
        // Points that lie at one place share their direction, so that a closed form shows no seam.
        var sums = new Dictionary<Vec3, Vec3>();
        for (var i = 0; i < triangles.Length; i += 3)
        {
            Vec3 a = points[triangles[i]], b = points[triangles[i + 1]], c = points[triangles[i + 2]];
            var normal = Vec3.Cross(b - a, c - a);
            foreach (var p in (ReadOnlySpan<Vec3>)[a, b, c]) sums[Rounded(p)] = sums.GetValueOrDefault(Rounded(p)) + normal;
        }
        return [.. points.Select(p => sums.GetValueOrDefault(Rounded(p)).Normalized)];

        static Vec3 Rounded(Vec3 p) => new(MathF.Round(p.X, 2), MathF.Round(p.Y, 2), MathF.Round(p.Z, 2));
    }
}
