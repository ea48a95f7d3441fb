using ShimSkiaSharp;
using Svg.Skia;

namespace Quendrix.Engine;

/// <summary>
/// Adds up the work of painting a drawing, from the commands that the SVG library made of it: a few kilobytes can ask for a
/// thousand gradients over the whole picture. The unit is one see-through colour over all of it.
/// </summary>
sealed class DrawingWork
{
    const double Most = 300, Layer = 3, Blur = 9, Gradient = 4, Solid = 0.1, Dash = 1 / 500.0;

    /// <summary>Of a line from one side to the other.</summary>
    const double Line = 1 / 70.0;

    /// <summary>Of a shape whose lines are as long as itself. Where they cross they are sorted anew, which takes the square of their number.</summary>
    const double Crowd = 1 / 30_000.0;

    /// <summary>Shapes that clip together are joined first, which takes the square of their points.</summary>
    const double JoinedPoints = 1 / 300.0;

    const float LongestSide = 100_000;

    readonly SkiaModel library;
    readonly double area, side;
    readonly Stack<(SKMatrix Matrix, SKRect Box, bool IsLayer)> states;
    double sum;
    int layers;

    DrawingWork(SKRect frame, SkiaModel library)
    {
        this.library = library;
        area = (double)frame.Width * frame.Height;
        side = Math.Sqrt(area);
        states = new([(SKMatrix.Identity, frame, false)]);
    }

    /// <exception cref="InvalidDataException">It would take too long.</exception>
    public static void Check(SKPicture drawing, SkiaModel library)
    {
        var frame = drawing.CullRect;
        if (!(Math.Max(frame.Width, frame.Height) <= LongestSide)) throw new InvalidDataException($"{frame.Width} × {frame.Height} units are too many");
        var work = new DrawingWork(frame, library);
        foreach (var command in drawing.Commands ?? []) work.Add(command);
        if (!(work.sum <= Most))
            throw new InvalidDataException($"Painting it takes as long as {work.sum:0} colours over the whole picture; {Most} are possible");
    }

    void Add(CanvasCommand command)
    {
        var (matrix, box, isLayer) = states.Peek();
        switch (command)
        {
            case SaveCanvasCommand:
                states.Push((matrix, box, false));
                break;
            case SaveLayerCanvasCommand layer:
                if (layer.Bounds is { } bounds) box = Common(box, matrix.MapRect(bounds));
                states.Push((matrix, box, true));
                // All that are open at one time take memory.
                sum += Share(box) * (Layer * ++layers + (layer.Paint?.ImageFilter is null ? 0 : Blur));
                break;
            case RestoreCanvasCommand:
                states.Pop();
                if (isLayer) layers--;
                break;
            case SetMatrixCanvasCommand { TotalMatrix: var changed }:
                states.Pop();
                states.Push((changed, box, isLayer));
                break;
            case ClipRectCanvasCommand { Rect: var clip }:
                states.Pop();
                states.Push((matrix, Common(box, matrix.MapRect(clip)), isLayer));
                break;
            case ClipPathCanvasCommand { ClipPath: { } clip }:
                AddClip(clip, ScaleOf(matrix));
                break;
            case DrawPathCanvasCommand { Path: { } path, Paint: { } paint }:
                AddShape(path, paint, matrix, box);
                break;
        }
    }

    void AddShape(SKPath path, SKPaint paint, SKMatrix matrix, SKRect box)
    {
        var (shape, width) = (path.Bounds, paint.Style == SKPaintStyle.Fill ? 0 : paint.StrokeWidth);
        var share = Share(Common(box, matrix.MapRect(new(shape.Left - width, shape.Top - width, shape.Right + width, shape.Bottom + width))));
        if (share == 0) return;
        var scale = ScaleOf(matrix);
        var (length, points, crowd) = Outline(path, scale);
        sum += crowd + share * (paint.Shader is not (null or ColorShader) ? Gradient : paint.Color?.Alpha == byte.MaxValue ? Solid : 1)
            + (length + points * width) * scale / side * Line;
        if (paint.PathEffect is DashPathEffect { Intervals: { } dashes }) sum += length / dashes.Sum() * dashes.Length * Dash;
    }

    void AddClip(ClipPath clip, double scale)
    {
        var (shapes, allPoints) = (0, 0.0);
        for (var next = clip; next is not null; next = next.Clip)
            foreach (var shape in next.Clips ?? [])
            {
                var ownScale = scale * ScaleOf(next.Transform) * ScaleOf(shape.Transform);
                var (length, points, crowd) = Outline(shape.Path!, ownScale);
                sum += crowd + length * ownScale / side * Line;
                (shapes, allPoints) = (shapes + 1, allPoints + points);
            }
        if (shapes > 1) sum += allPoints * allPoints * JoinedPoints;
    }

    (double Length, int Points, double Crowd) Outline(SKPath path, double scale)
    {
        using var outline = library.ToSKPath(path);
        var (points, length) = (outline.Points, 0.0);
        for (var i = 1; i < points.Length; i++) length += SkiaSharp.SKPoint.Distance(points[i - 1], points[i]);
        // What lies far beside the picture doesn't part the lines in it.
        var size = Math.Min(Math.Max(outline.Bounds.Width, outline.Bounds.Height), side / scale);
        return (length, points.Length, size > 0 ? Math.Pow(LengthOfLines(outline) / size, 2) * Crowd : 0);
    }

    /// <summary>Without the jumps between them, of which a traced photo has thousands.</summary>
    static double LengthOfLines(SkiaSharp.SKPath outline)
    {
        using var lines = outline.CreateIterator(forceClose: true);
        var (points, length) = (new SkiaSharp.SKPoint[4], 0.0);
        for (SkiaSharp.SKPathVerb verb; (verb = lines.Next(points)) != SkiaSharp.SKPathVerb.Done;)
        {
            var last = verb switch
            {
                SkiaSharp.SKPathVerb.Line => 1,
                SkiaSharp.SKPathVerb.Quad or SkiaSharp.SKPathVerb.Conic => 2,
                SkiaSharp.SKPathVerb.Cubic => 3,
                _ => 0,
            };
            for (var i = 1; i <= last; i++) length += SkiaSharp.SKPoint.Distance(points[i - 1], points[i]);
        }
        return length;
    }

    static double ScaleOf(SKMatrix? matrix) =>
        matrix is { } m ? Math.Sqrt(Math.Abs((double)m.ScaleX * m.ScaleY - (double)m.SkewX * m.SkewY)) : 1;

    /// <summary>Of the whole picture.</summary>
    double Share(SKRect box) => (double)box.Width * box.Height / area;

    static SKRect Common(SKRect a, SKRect b)
    {
        SKRect both = new(Math.Max(a.Left, b.Left), Math.Max(a.Top, b.Top), Math.Min(a.Right, b.Right), Math.Min(a.Bottom, b.Bottom));
        return both.Width > 0 && both.Height > 0 ? both : SKRect.Empty;
    }
}
