namespace Quendrix.Painting;

// Other ways to draw a thick line than the one that strokes use. The scene "stamps" shows them side by side.
public sealed partial class mobilePainter
{
    /// <summary>The pixels that are added where a line steps sideways, so that lines beside each other leave no holes.</summary>
    [Flags]
    public enum LineOverlap : byte { None = 0, Major = 1, Minor = 2, Both = 3 }

    /// <summary>Every pixel within half the width of the line, whatever its region.</summary>
    public void DrawLineWidth(int x0, int y0, int x1, int y1, float wd)
    {
        int dx = x1 - x0, dy = y1 - y0;
        bool isFlat = Math.Abs(dy) < Math.Abs(dx);
        float limit = (wd + 1) / 2 * Math.Max(1, new Vec2(dx, dy).Length);
        int reach = (int)(limit / Math.Max(1, Math.Max(Math.Abs(dx), Math.Abs(dy)))) + 1;
        foreach (var (x, y) in new LineWalk(x0, y0, x1, y1))
            for (int across = -reach; across <= reach; across++)
            {
                var (px, py) = isFlat ? (x, y + across) : (x + across, y);
                if (Math.Abs((px - x0) * dy - (py - y0) * dx) < limit) DrawPoint(px, py);
            }
    }

    /// <summary>A thin line by the rules of the regions; needs a map.</summary>
    public void DrawLineOverlap(int x0, int y0, int x1, int y1, LineOverlap overlap)
    {
        bool isFlat = Math.Abs(y1 - y0) < Math.Abs(x1 - x0);
        var (lastX, lastY, paint) = (x0, y0, Paint);
        foreach (var (x, y) in new LineWalk(x0, y0, x1, y1))
        {
            if (x != lastX && y != lastY)
            {
                if (overlap.HasFlag(isFlat ? LineOverlap.Major : LineOverlap.Minor)) DrawPointColor(x, lastY, paint);
                if (overlap.HasFlag(isFlat ? LineOverlap.Minor : LineOverlap.Major)) DrawPointColor(lastX, y, paint);
            }
            DrawPointColor(lastX = x, lastY = y, paint);
        }
    }

    public void DrawThickLineO(int x0, int y0, int x1, int y1, int thickness) => DrawParallelLines(x0, y0, x1, y1, thickness, LineOverlap.Major);
    public void DrawThickLineSimple(int x0, int y0, int x1, int y1, int thickness) =>
        DrawParallelLines(x0, y0, x1, y1, thickness, LineOverlap.Both);

    /// <summary>Thin lines whose starts lie along the perpendicular, half of them on each side.</summary>
    void DrawParallelLines(int x0, int y0, int x1, int y1, int thickness, LineOverlap overlap)
    {
        var across = new Vec2(y0 - y1, x1 - x0) / Math.Max(1, Math.Max(Math.Abs(x1 - x0), Math.Abs(y1 - y0)));
        // The added pixels of each line have to face the line before it.
        if (Math.Abs(y1 - y0) < Math.Abs(x1 - x0) ? across.Y * (y1 - y0) < 0 : across.X * (x1 - x0) < 0) across = -across;
        thickness = Math.Max(thickness, 1);
        int first = -thickness / 2;
        var (lastRight, lastUp) = Offset(first);
        for (int i = first; i < first + thickness; i++)
        {
            var (right, up) = Offset(i);
            DrawLineOverlap(x0 + right, y0 + up, x1 + right, y1 + up, right != lastRight && up != lastUp ? overlap : LineOverlap.None);
            (lastRight, lastUp) = (right, up);
        }

        (int, int) Offset(int line) => ((int)MathF.Round(across.X * line), (int)MathF.Round(across.Y * line));
    }

    /// <summary>A whole stroke from one texture coordinate to another.</summary>
    public void DrawTest(float x0, float y0, float x1, float y1)
    {
        DrawBegan(new(x0, y0));
        DrawContinue(new(x1, y1));
        DrawEnd();
    }

    /// <summary>Twelve strokes, steep and flat, in every direction.</summary>
    public IEnumerator<Wait> TestDrawBetween2point()
    {
        (float, float, float, float)[] strokes =
        [
            (0.5f, 0.6f, 0.5f, 0.9f), (0.5f, 0.4f, 0.5f, 0.1f), (0.4f, 0.5f, 0.1f, 0.5f), (0.6f, 0.5f, 0.9f, 0.5f),
            (0.55f, 0.55f, 0.8f, 0.9f), (0.55f, 0.55f, 0.9f, 0.8f), (0.4f, 0.4f, 0.2f, 0.1f), (0.4f, 0.4f, 0.1f, 0.2f),
            (0.4f, 0.6f, 0.2f, 0.9f), (0.4f, 0.6f, 0.1f, 0.8f), (0.6f, 0.4f, 0.8f, 0.1f), (0.6f, 0.4f, 0.9f, 0.2f),
        ];
        yield return Wait.Seconds(2);
        foreach (var (x0, y0, x1, y1) in strokes)
        {
            DrawTest(x0, y0, x1, y1);
            yield return Wait.Seconds(0.25);
        }
    }
}
