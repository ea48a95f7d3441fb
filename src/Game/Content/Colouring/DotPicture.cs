/*
 * Turns SVG text into lists of dots and the finished picture that they add up to. Parse reads the
 * drawing twice: as a document, from which PathOf takes the dots of each stroked shape, and as a
 * vector picture for the finished view. In between, one frame is fixed and written into the XML,
 * so that dots and picture agree in size and centre. Every point is in SVG coordinates, y down,
 * until Centred converts it at the end.
 */
using System.Xml.Linq;
using Svg;
using Svg.Pathing;

namespace Quendrix.Painting;

/// <summary>One line of a <see cref="DotPicture"/>, from dot to dot.</summary>
/// <param name="Points">From the middle of the picture, y up.</param>
/// <param name="IsClosed">The last dot leads back to the first.</param>
public sealed record DotPath(Vec2[] Points, bool IsClosed, Color Color);

/// <summary>
/// A drawing to be made from dot to dot. The first element with an id is its root; each child of that with a stroke is a
/// path, and each anchor point a dot.
/// </summary>
/// <param name="Finished">Of exactly this size.</param>
public sealed record DotPicture(DotPath[] Paths, Vec2 Size, Picture Finished)
{
    const int MostDots = 255, MostPaths = 256;

    /// <exception cref="InvalidDataException">With a message for the picture's author.</exception>
    public static DotPicture Parse(string svg)
    {
        try
        {
            return Parse(XElement.Parse(PlainDrawing.Of(svg).Svg));
        }
        catch (Exception e) when (e is SvgException or FormatException or ArgumentException or InvalidOperationException or InvalidCastException)
        {
            // The InvalidDataExceptions thrown further down aren't among the types caught, so
            // their messages arrive unchanged.
            throw new InvalidDataException($"The drawing can't be read: {e.Message}");
        }
    }

    static DotPicture Parse(XElement xml)
    {
        var document = SvgDocument.FromSvg<SvgDocument>(xml.ToString());
        var root = document?.Descendants().FirstOrDefault(element => !string.IsNullOrEmpty(element.ID))
            ?? throw new InvalidDataException("A drawing with dots needs a group with an id around its paths");
        DotPath[] paths = [.. root.Children.Select(PathOf).OfType<DotPath>()];
        // The lower limit of 2 dots needs no test here, because PathOf has already left out
        // shorter shapes. They cause an error only if no path remains.
        if (paths.Length is 0 or > MostPaths || paths.Any(path => path.Points.Length > MostDots))
            throw new InvalidDataException($"A drawing with dots needs 1 to {MostPaths} paths with a stroke, each of 2 to {MostDots} points");

        var box = document.ViewBox;
        // A view box without area can't serve as the frame, so the dots themselves then define it.
        var frame = box.Width > 0 && box.Height > 0 ? new Rect(box.MinX, box.MinY, box.Width, box.Height) : FrameAround(paths);
        // Written in invariant culture, since a decimal comma would split a number in two.
        xml.SetAttributeValue("viewBox", FormattableString.Invariant($"{frame.X} {frame.Y} {frame.Width} {frame.Height}"));
        xml.SetAttributeValue("width", frame.Width);
        xml.SetAttributeValue("height", frame.Height);
        if (VectorPicture.Parse(xml.ToString()) is not VectorPicture finished) throw new InvalidDataException("The drawing can't be painted");
        return new([.. paths.Select(path => path with { Points = [.. path.Points.Select(Centred)] })], frame.Size, finished);

        // In a frame from 0 0 to 100 100, the point (10, 20) becomes (-40, 30).
        Vec2 Centred(Vec2 point) => new(point.X - frame.Center.X, frame.Center.Y - point.Y);
    }

    static Rect FrameAround(DotPath[] paths)
    {
        Vec2[] all = [.. paths.SelectMany(path => path.Points)];
        var bounds = Rect.FromEdges(all.Min(p => p.X), all.Min(p => p.Y), all.Max(p => p.X), all.Max(p => p.Y));
        // The margin is a twentieth of the diagonal plus 1: dots spread over 30 by 40 get 3.5. The
        // 1 gives even very small drawings some room.
        return bounds.Inflated(1 + bounds.Size.Length / 20);
    }

    static DotPath? PathOf(SvgElement shape)
    {
        // Only plain colours count; a shape whose stroke is a gradient is left out. None and
        // NotSet need their own test because they can be colour servers too.
        if (shape.Stroke is not SvgColourServer stroke || stroke == SvgPaintServer.None || stroke == SvgPaintServer.NotSet) return null;
        // SvgPolyline derives from SvgPolygon, so both take the same arm, and the type test there
        // leaves a polyline open. An odd coordinate at the end is dropped. Other elements, such as
        // nested groups, give no dots and thus no path.
        var (points, isClosed) = shape switch
        {
            SvgPath { PathData: { } data } => FirstContour(data),
            SvgPolygon { Points: { } all } => ([.. all.Chunk(2).Where(pair => pair.Length == 2).Select(pair => At(pair[0], pair[1]))],
                shape is not SvgPolyline),
            SvgLine line => ([At(line.StartX, line.StartY), At(line.EndX, line.EndY)], false),
            SvgRectangle box => (Around(At(box.X, box.Y), At(box.Width, box.Height), [new(0, 0), new(1, 0), new(1, 1), new(0, 1)]), true),
            SvgCircle circle => (Around(At(circle.CenterX, circle.CenterY), At(circle.Radius, circle.Radius), Compass), true),
            SvgEllipse oval => (Around(At(oval.CenterX, oval.CenterY), At(oval.RadiusX, oval.RadiusY), Compass), true),
            _ => ([], false),
        };
        // A closed shape often repeats its start as its end, which would put two dots in one
        // place: a square drawn with 5 points keeps 4.
        if (isClosed && points.Count > 1 && Vec2.Distance(points[0], points[^1]) < 0.01f) points.RemoveAt(points.Count - 1);
        return points.Count < 2 ? null : new([.. points], isClosed, Color.FromBytes(stroke.Colour.R, stroke.Colour.G, stroke.Colour.B));
    }

    /// <summary>
    /// A circle at (50, 50) with radius 10 gets the dots (60, 50), (50, 60), (40, 50) and (50, 40).
    /// </summary>
    static Vec2[] Compass => [new(1, 0), new(0, 1), new(-1, 0), new(0, -1)];
    static Vec2 At(SvgUnit x, SvgUnit y) => new(x.Value, y.Value);
    static List<Vec2> Around(Vec2 origin, Vec2 size, Vec2[] steps) => [.. steps.Select(step => origin + step * size)];

    /// <summary>
    /// Takes the end point of each segment, so a curve adds one dot and its control points none.
    /// "M10 10 h5 v5 z" gives (10, 10), (15, 10) and (15, 15), closed.
    /// </summary>
    static (List<Vec2> Points, bool IsClosed) FirstContour(SvgPathSegmentList segments)
    {
        var points = new List<Vec2>();
        foreach (var segment in segments)
        {
            if (segment is SvgClosePathSegment) return (points, true);
            // A second move starts another contour, which is ignored; the first move only supplies
            // the starting dot.
            if (segment is SvgMoveToSegment && points.Count > 0) break;
            // Before the first dot this is (0, 0), so a relative move at the start counts from the
            // origin.
            var from = points.LastOrDefault();
            points.Add(new(Along(from.X, segment.End.X), Along(from.Y, segment.End.Y)));

            // A level or upright line leaves one of its numbers out.
            float Along(float start, float end) => float.IsNaN(end) ? start : segment.IsRelative ? start + end : end;
        }
        return (points, false);
    }
}
