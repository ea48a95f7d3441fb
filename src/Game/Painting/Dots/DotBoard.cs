using static Quendrix.QuendrixController;

namespace Quendrix.Painting;

/// <summary>The dots of one picture under a finger. When all are joined, the finished picture takes their place.</summary>
public sealed class DotBoard : Behaviour
{
    /// <summary>Room around the picture for the dots on its edge.</summary>
    const float Border = 20;

    /// <summary>A finger that comes this near touches a dot.</summary>
    const float Reach = 34;

    readonly Dictionary<Dot, DrawingDot> dots = [];
    SceneObject dotsRoot = null!;
    Sprite finished = null!;
    bool dotByDot, isDrawing;
    Dot? start;
    Vec2 fingerBefore;

    public DotProgress Progress { get; private set; } = null!;

    /// <param name="dotByDot">A dot shows only when its turn comes.</param>
    public static DotBoard Create(DotPicture picture, Vec2 size, bool dotByDot)
    {
        var board = new SceneObject("goPic").Add<DotBoard>();
        float scale = Math.Min((size.X - 2 * Border) / picture.Size.X, (size.Y - 2 * Border) / picture.Size.Y);
        (board.dotByDot, board.Progress) = (dotByDot, new(picture.Paths));
        board.Object.Add<QuadCollider>().Size = size;
        board.dotsRoot = new("SVGImageBase", board.Object);
        foreach (var dot in board.Progress.Dots)
        {
            var (path, count) = (picture.Paths[dot.Path], board.dots.Count);
            board.dots[dot] = DrawingDot.Create(board.dotsRoot, $"Point_{dot.Index}_{count}", count + 1,
                path.Points[dot.Index] * scale, path.Color);
        }
        board.finished = Sprite.Create("Sprite", board.Object, picture.Finished);
        board.finished.Size = picture.Size * scale;
        board.finished.Object.Active = false;
        return board;
    }

    public Vec3 PositionOf(Dot dot) => dots[dot].Object.Position;

    /// <summary>Shows what is joined, and the dot to go on from.</summary>
    public void Begin(bool atOnce = true)
    {
        (start, isDrawing) = (Progress.NextStart, false);
        Refresh(atOnce);
    }

    /// <summary>
    /// On a dot the line starts there; anywhere else it starts from the dot that is next. A press on the dot after that one joins
    /// the two, for a child who taps the dots instead of drawing.
    /// </summary>
    /// <returns>True when that finished a line.</returns>
    public bool Press(Vec3 finger)
    {
        fingerBefore = Object.ToLocal(finger);
        float Distance(Dot dot) => Vec2.Distance(dots[dot].Place, fingerBefore);
        Dot[] touched = [.. dots.Keys.Where(dot => dots[dot].IsShown && Distance(dot) <= Reach).OrderBy(dot => dot != start).ThenBy(Distance)];
        if (start is { } last && touched.Length > 0 && touched.MinBy(Distance) == Progress.After(last))
        {
            start = Progress.Join(last);
            isDrawing = start is not null;
            if (isDrawing) Refresh();
            else Begin(atOnce: false);
            return true;
        }
        if (touched.Length > 0)
        {
            if (!touched.Any(Progress.CanStart)) return false;
            start = touched.First(Progress.CanStart);
        }
        isDrawing = start is not null;
        Refresh();
        return false;
    }

    /// <returns>True when a line was finished.</returns>
    public bool Drag(Vec3 finger)
    {
        Vec2 at = Object.ToLocal(finger);
        bool hasJoined = false;
        // The whole way since the last frame counts, so that a quick finger skips no dot.
        while (isDrawing && dots[Progress.After(start!.Value)!.Value].Place is var next && DistanceToWay(next, fingerBefore, at) <= Reach)
        {
            var onward = Progress.Join(start.Value);
            (start, isDrawing, fingerBefore, hasJoined) = (onward ?? Progress.NextStart, onward is not null, next, true);
        }
        fingerBefore = at;
        if (hasJoined) Refresh();
        if (isDrawing) dots[start!.Value].LineTo(at);
        return hasJoined;
    }

    public void Release()
    {
        if (!isDrawing) return;
        isDrawing = false;
        Refresh();
    }

    static float DistanceToWay(Vec2 point, Vec2 from, Vec2 to)
    {
        var way = to - from;
        float share = way == Vec2.Zero ? 0 : Math.Clamp(Vec2.Dot(point - from, way) / way.SquaredLength, 0, 1);
        return Vec2.Distance(point, from + way * share);
    }

    void Refresh(bool atOnce = false)
    {
        // To close a path the child goes to the dot where it began, also after lifting the finger.
        var goal = start is { } from && (isDrawing || Progress.Closes(from)) ? Progress.After(from) : start;
        foreach (var (dot, shown) in dots)
        {
            bool isJoined = Progress.IsJoined(dot);
            shown.ShowPoint(!dotByDot || isJoined || dot == start || dot == goal, atOnce);
            shown.SetLook(isJoined, dot == goal);
            shown.LineTo(isJoined && Progress.After(dot) is { } next ? dots[next].Place : null);
        }
        if (!Progress.IsComplete || !dotsRoot.Active) return;
        (dotsRoot.Active, finished.Object.Active) = (false, true);
        if (atOnce) return;
        soundControl?.PlayNewAudioOnce(soundControl.magicMallet);
        finished.Object.LocalScale = new(0.3f, 0.3f, 1);
        finished.Object.ScaleTo(1, 0.3f).Ease(Ease.OutElastic);
    }

    protected override void OnDestroy() => finished.Picture?.Free();
}
