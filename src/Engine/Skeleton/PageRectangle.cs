using System.Numerics;
using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>
/// A rectangle of a page, and the transform that puts it in its place. It is cropped to the screen before it is drawn:
/// software OpenGL (Mesa 22) now and then shears the picture of a triangle that reaches past a corner of the screen.
/// </summary>
readonly record struct PageRectangle(SKRect OnPage, SKMatrix Transform, byte Alpha)
{
    /// <summary>How far a corner may lie from that of a parallelogram, as a share of the diagonal.</summary>
    const float Tolerance = 1e-4f;

    /// <summary>From the first four points, which go round the picture. Null for one that is distorted or coloured.</summary>
    public static PageRectangle? Of(SKPoint[] page, SKPoint[] places, SKColor color)
    {
        bool isUpright = page[0].X == page[1].X && page[1].Y == page[2].Y || page[0].Y == page[1].Y && page[1].X == page[2].X;
        if (color.WithAlpha(255) != SKColors.White || !isUpright || !IsParallelogram(page) || !IsParallelogram(places)) return null;
        if (!Matrix3x2.Invert(FromUnitSquare(page), out var toSquare)) return null;
        var m = toSquare * FromUnitSquare(places);
        return new(new SKRect(page[0].X, page[0].Y, page[2].X, page[2].Y).Standardized,
            new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1), color.Alpha);
    }

    /// <param name="paint">Its shader shows the page.</param>
    public void Draw(SKCanvas canvas, SKPaint paint)
    {
        var color = paint.Color;
        paint.Color = color.WithAlpha(Alpha);
        canvas.Save();
        canvas.Concat(Transform);
        canvas.DrawRect(SKRect.Intersect(OnPage, Seen(canvas) ?? OnPage), paint);
        canvas.Restore();
        paint.Color = color;
    }

    /// <summary>What the canvas shows, in its present units and a trifle smaller; null when it is turned.</summary>
    static SKRect? Seen(SKCanvas canvas)
    {
        const float inset = 0.05f;
        var m = canvas.TotalMatrix;
        bool isTurned = Math.Abs(m.SkewX) + Math.Abs(m.SkewY) > 1e-5f * (Math.Abs(m.ScaleX) + Math.Abs(m.ScaleY));
        return isTurned || !m.TryInvert(out var back) ? null : back.MapRect(SKRect.Inflate(canvas.DeviceClipBounds, -inset, -inset));
    }

    static bool IsParallelogram(SKPoint[] p) => (p[0] + p[2] - p[1] - p[3]).Length <= Tolerance * (p[2] - p[0]).Length;

    static Matrix3x2 FromUnitSquare(SKPoint[] p) => new(p[1].X - p[0].X, p[1].Y - p[0].Y, p[3].X - p[0].X, p[3].Y - p[0].Y, p[0].X, p[0].Y);
}
