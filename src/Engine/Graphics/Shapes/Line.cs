using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>
/// A line through points of the object's space, with a width that may change from its start to its end, and one colour
/// or several that blend along it.
/// </summary>
public sealed class Line : Visual
{
    const int CapSteps = 8;

    Vec2[] points = [];
    Color[] colors = [Color.White];
    float[]? colorPositions;
    float width = 10;
    float? endWidth;
    bool roundCaps = true;

    // What was built last, and for how many pixels a unit: the soft edge is one pixel wide.
    [NotCloned]
    SKVertices? vertices;

    float builtFor;

    public IReadOnlyList<Vec2> Points
    {
        get => points;
        set => Rebuild(ref points, [.. value]);
    }

    public float Width { get => width; set => Rebuild(ref width, value); }

    /// <summary>Like <see cref="Width"/> until it is set.</summary>
    public float EndWidth { get => endWidth ?? width; set => Rebuild(ref endWidth, value); }

    /// <summary>Half circles beyond the first and the last point; otherwise it ends there.</summary>
    public bool RoundCaps { get => roundCaps; set => Rebuild(ref roundCaps, value); }

    /// <summary>Along the line, evenly spaced; multiplied with <see cref="Visual.Color"/>.</summary>
    public IReadOnlyList<Color> Colors => colors;

    /// <summary>Positions run from 0, the start, to 1, the end; without them the colours lie evenly.</summary>
    public void SetColors(IEnumerable<Color> along, IEnumerable<float>? positions = null)
    {
        colorPositions = positions?.ToArray();
        Rebuild(ref colors, [.. along]);
        if (colors.Length == 0) colors = [Color.White];
        if (colorPositions?.Length != colors.Length) colorPositions = null;
    }

    public override Rect LocalBounds
    {
        get
        {
            if (points.Length == 0) return default;
            var reach = Math.Max(width, EndWidth) / 2;
            return Rect.FromEdges(points.Min(p => p.X), points.Min(p => p.Y), points.Max(p => p.X), points.Max(p => p.Y)).Inflated(reach);
        }
    }

    /// <summary>At a sharp corner the line is up to twice as wide.</summary>
    internal override float Overhang => Math.Max(width, EndWidth) / 2;

    /// <summary>A new object with the line on it.</summary>
    public static Line Create(string name, SceneObject? parent, IEnumerable<Vec2> points, float width, Color color)
    {
        var line = new SceneObject(name, parent).Add<Line>();
        line.points = [.. points];
        line.width = width;
        line.Color = color;
        return line;
    }

    protected internal override void Draw(DrawContext to)
    {
        if (points.Length < 2) return;
        if (vertices is null || Math.Abs(builtFor / to.PixelsPerUnit - 1) > 0.1f)
        {
            vertices?.Dispose();
            builtFor = to.PixelsPerUnit;
            vertices = Build(1 / builtFor);
        }
        if (vertices is not null) to.Canvas.DrawVertices(vertices, SKBlendMode.Modulate, Tint.Paint(Color));
    }

    void Rebuild<T>(ref T field, T value)
    {
        field = value;
        vertices?.Dispose();
        vertices = null;
        Changed();
    }

    /// <summary>
    /// A ribbon of four points across: the solid part, and on both sides an edge that fades out, which makes it smooth.
    /// </summary>
    /// <returns>Null for a line without length.</returns>
    SKVertices? Build(float edge)
    {
        var places = new List<SKPoint>();
        var shades = new List<SKColor>();
        var triangles = new List<ushort>();
        var (line, at) = WithColorStops();
        var last = line.Length - 1;
        if (last < 1) return null;

        var isClosed = last > 1 && line[0] == line[last];
        if (roundCaps && !isClosed) AddCap(line[0], (line[0] - line[1]).Normalized, width / 2, ColorAt(0));
        for (var i = 0; i <= last; i++)
            AddRow(line[i], Across(line, i, isClosed), (width + (EndWidth - width) * at[i]) / 2, ColorAt(at[i]), joined: i > 0);
        if (roundCaps && !isClosed) AddCap(line[last], (line[last] - line[last - 1]).Normalized, EndWidth / 2, ColorAt(1));
        return SKVertices.CreateCopy(SKVertexMode.Triangles, [.. places], null, [.. shades], [.. triangles]);

        void AddRow(Vec2 center, Vec2 across, float half, Color color, bool joined)
        {
            float solid = Math.Max(0, half - edge / 2), soft = half + edge / 2;
            var first = places.Count;
            foreach (var (reach, alpha) in ((float, float)[])[(soft, 0), (solid, 1), (-solid, 1), (-soft, 0)])
                Add(center + across * reach, color.WithAlpha(color.A * alpha));
            if (!joined) return;
            for (var strip = 0; strip < 3; strip++) AddSquare(first - 4 + strip, first - 3 + strip, first + strip, first + strip + 1);
        }

        void AddCap(Vec2 center, Vec2 outward, float half, Color color)
        {
            float solid = Math.Max(0, half - edge / 2), soft = half + edge / 2;
            var middle = places.Count;
            Add(center, color);
            for (var i = 0; i <= CapSteps; i++)
            {
                var (sin, cos) = MathF.SinCos((i / (float)CapSteps - 0.5f) * MathF.PI);
                var ray = new Vec2(outward.X * cos - outward.Y * sin, outward.X * sin + outward.Y * cos);
                Add(center + ray * solid, color);
                Add(center + ray * soft, color.WithAlpha(0));
                if (i == 0) continue;
                var last = places.Count - 4;
                triangles.AddRange([(ushort)middle, (ushort)last, (ushort)(last + 2)]);
                AddSquare(last, last + 1, last + 2, last + 3);
            }
        }

        void AddSquare(int a, int b, int c, int d) =>
            triangles.AddRange([(ushort)a, (ushort)b, (ushort)d, (ushort)a, (ushort)d, (ushort)c]);

        void Add(Vec2 place, Color color)
        {
            places.Add(new(place.X, place.Y));
            shades.Add(color.ToSkia());
        }
    }

    /// <summary>The points without repetitions and with one more at each colour in between; and how far along each lies, from 0 to 1.</summary>
    (Vec2[] Line, float[] At) WithColorStops()
    {
        var total = 0f;
        for (var i = 1; i < points.Length; i++) total += Vec2.Distance(points[i - 1], points[i]);
        var line = new List<Vec2> { points[0] };
        var at = new List<float> { 0 };
        var gone = 0f;
        for (var i = 1; i < points.Length; i++)
        {
            Vec2 from = points[i - 1], to = points[i];
            var length = Vec2.Distance(from, to) / total;
            if (!(length > 0)) continue;
            for (var color = 1; color < colors.Length - 1; color++)
                if (PositionOf(color) is var stop && stop > gone && stop < gone + length) Add(Vec2.Lerp(from, to, (stop - gone) / length), stop);
            gone += length;
            Add(to, gone);
        }
        return ([.. line], [.. at]);

        void Add(Vec2 point, float position)
        {
            line.Add(point);
            at.Add(position);
        }
    }

    /// <summary>At right angles to the line; longer at a corner, so that the width stays the same.</summary>
    static Vec2 Across(Vec2[] line, int i, bool isClosed)
    {
        var last = line.Length - 1;
        Vec2 before = i > 0 ? line[i] - line[i - 1] : isClosed ? line[last] - line[last - 1] : line[1] - line[0],
            after = i < last ? line[i + 1] - line[i] : isClosed ? line[1] - line[0] : before;
        var middle = (before.Normalized + after.Normalized).Normalized;
        if (middle == Vec2.Zero) middle = before.Normalized;
        return new Vec2(-middle.Y, middle.X) / Math.Max(0.5f, Vec2.Dot(middle, after.Normalized));
    }

    Color ColorAt(float position)
    {
        for (var i = 1; i < colors.Length; i++)
        {
            float from = PositionOf(i - 1), to = PositionOf(i);
            if (position <= to) return Color.Lerp(colors[i - 1], colors[i], to > from ? Math.Clamp((position - from) / (to - from), 0, 1) : 1);
        }
        return colors[^1];
    }

    float PositionOf(int color) => colorPositions?[color] ?? (float)color / (colors.Length - 1);
}
