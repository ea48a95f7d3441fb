using static Quendrix.ColorUtils;

namespace Quendrix.Painting;

public sealed partial class mobilePainter
{
    /// <summary>Shorter steps than this many radii are covered by the circles at their ends.</summary>
    const float ShortestThickLine = 1.2f;
    const float ThickLineSkew = 0.7f;

    /// <summary>Lines bridge the gaps between the points of a stroke.</summary>
    public bool connectBrushStokes = true;

    /// <summary>Brushes blend with what is there, by <see cref="brushAlphaStrength"/>.</summary>
    public bool useAdditiveColors;
    public float brushAlphaStrength = 0.5f;

    bool StaysInStartRegion => drawMode == DrawMode.PaintC || !paintColorMagic;
    bool UsesOwnColors => paintColorMagic && !isDrawingOnly;
    float BlendShare => Math.Clamp(brushAlphaStrength * paintColor.A / 255, 0, 1);

    /// <summary>One point of a stroke: a circle there, and a bridge to it when it is far from the last.</summary>
    public void DrawContinue(Vec2 touchPoint)
    {
        if (!IsDrawing) return;
        pixelUV = GetPixelUV(touchPoint);
        var from = anchor ??= pixelUV;
        int x = (int)MathF.Floor(pixelUV.X), y = (int)MathF.Floor(pixelUV.Y);
        if (IsStroking) DrawBrushCircle(x, y);
        if (!connectBrushStokes || startedOnLine || Vec2.Distance(from, pixelUV) <= brushSize) return;
        if (IsStroking && picture.Map is not null && !QuendrixController.IsDrawLineUseCircles)
            DrawThickLine((int)from.X, (int)from.Y, x, y, brushSize);
        else StampAlong(new((int)from.X, (int)from.Y, x, y));
        anchor = pixelUV;
    }

    /// <summary>Moves the stroke on in steps so small that its edge is smooth, however far the finger went in one frame.</summary>
    public void DrawSmoothlyTo(Vec2 touchPoint)
    {
        var from = pixelUV * new Vec2(1f / picture.Width, 1f / picture.Height);
        int steps = 1 + (int)(Vec2.Distance(pixelUV, GetPixelUV(touchPoint)) / Math.Max(1, brushSize / 6f));
        for (int i = 1; i <= steps; i++) DrawContinue(Vec2.Lerp(from, touchPoint, (float)i / steps));
    }

    /// <summary>The stroke goes on from this point, without a line to it.</summary>
    public void JumpTo(Vec2 touchPoint) => (pixelUV, anchor) = (GetPixelUV(touchPoint), null);

    /// <summary>A fast finger narrows the brush down to 30 %, a slow one widens it again.</summary>
    /// <param name="movement">On the screen, in so many seconds.</param>
    public void CalcBrushSize(float movement, float seconds)
    {
        int target = movement == 0 ? 0 : (int)(32 / (movement * 0.03f));
        brushSize = Math.Clamp(brushSize + Math.Sign(target - brushSize) * (int)(seconds * 80), (int)(startBrushSize * 0.3f), startBrushSize);
    }

    void StampAlong(LineWalk line)
    {
        int count = 0;
        foreach (var (x, y) in line)
        {
            if (++count <= brushSize / 2) continue;
            count = 0;
            if (IsStroking) DrawBrushCircle(x, y);
            else if (drawMode == DrawMode.Pattern) DrawPatternCircle(x, y);
            else if (drawMode == DrawMode.CustomBrush) DrawCustomBrush(x, y);
        }
    }

    /// <summary>The columns of a row that a brush circle covers inside the picture; the right one is not included.</summary>
    (int Left, int Right) CircleRow(int x, int rowsAway)
    {
        int half = (int)Math.Sqrt(brushSize * brushSize - rowsAway * rowsAway - 1);
        return (Math.Max(x - half, 0), Math.Min(x + half + 1, picture.Width));
    }

    (int Bottom, int Top) CircleRows(int y) => (Math.Max(y - brushSize + 1, 0), Math.Min(y + brushSize, picture.Height));

    void DrawBrushCircle(int x, int y)
    {
        if (picture.Map is not null && (useAdditiveColors || StaysInStartRegion && picture.MapAt(x, y) != startRegion)) return;
        var paint = Paint;
        for (var (row, top) = CircleRows(y); row < top; row++)
        {
            var (left, right) = CircleRow(x, row - y);
            if (left >= right) continue;
            if (picture.Map is null) PaintRowByAlpha(row * picture.Width + left, right - left);
            else PaintRowByMap(row * picture.Width + left, right - left, paint);
            NoteChange(left, row, right, row + 1);
        }
    }

    void PaintRowByMap(int start, int count, Color32 paint)
    {
        var regions = picture.Map.AsSpan(start, count);
        var pixels = picture.Pixels.Slice(start, count);
        for (int at = 0, length; at < count; at += length)
        {
            byte region = regions[at];
            length = regions[at..].IndexOfAnyExcept(region) is >= 0 and var end ? end : count - at;
            if (region == 0 || region != startRegion && StaysInStartRegion) continue;
            var color = UsesOwnColors ? OwnColor(region, paint) : paint;
            var run = pixels.Slice(at, length);
            // Each pixel keeps its alpha.
            for (int i = 0, same; i < length; i += same)
                run.Slice(i, same = Color32.RunLength(run, i)).Fill(color with { A = run[i].A });
        }
    }

    void PaintRowByAlpha(int start, int count)
    {
        foreach (ref var pixel in picture.Pixels.Slice(start, count))
            if (pixel.A < PaintPicture.LineAlpha && (pixel.A == startRegion || !StaysInStartRegion))
                pixel = (useAdditiveColors ? pixel.Toward(paintColor, BlendShare) : paintColor) with { A = pixel.A };
    }

    /// <summary>Copies of a thin line on both sides of it, shifted along it so that the ends are about square.</summary>
    public void DrawThickLine(int x0, int y0, int x1, int y1, float thickness)
    {
        int dx = Math.Abs(x1 - x0), dy = Math.Abs(y1 - y0), sx = x0 < x1 ? 1 : -1, sy = y0 < y1 ? 1 : -1;
        if (new Vec2(dx, dy).Length <= ShortestThickLine * brushSize) return;
        bool isFlat = dy < dx;
        float slope = isFlat ? (float)dy / dx : (float)dx / dy, half = thickness * (1 + 0.5f * slope);
        int skew = (int)(slope * half * ThickLineSkew);
        var paint = Paint;
        for (int i = 0; i < half; i++)
        {
            int v = (int)(i / half * skew * sx), w = (int)(i / half * skew * sy);
            var (right, up) = isFlat ? (v * sy, w * sy - i) : (v * sx - i, w * sx);
            foreach (var (x, y) in new LineWalk(x0, y0, x1, y1))
            {
                DrawPointColor(x + right, y + up, paint);
                DrawPointColor(x - right, y - up, paint);
            }
        }
    }

    /// <summary>One pixel, where the regions allow it.</summary>
    void DrawPointColor(int x, int y, Color32 paint)
    {
        byte region = picture.MapAt(x, y);
        if (region == 0 || region != startRegion && StaysInStartRegion) return;
        ref var pixel = ref picture.Pixels[x + y * picture.Width];
        pixel = (UsesOwnColors ? OwnColor(region, paint) : paint) with { A = pixel.A };
        NoteChange(x, y);
    }
}
