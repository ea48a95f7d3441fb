using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>Shows a picture, and can change how it looks: grey, another hue, only a part of it.</summary>
public abstract class PictureVisual : Visual
{
    Picture? picture;
    float grey, hueShift, fill = 1, fillStart = 90, reveal = 1;
    bool fillsClockwise = true;

    public Picture? Picture { get => picture; set => Set(ref picture, value); }

    /// <summary>How much of the colour is gone, from 0 to 1.</summary>
    public float Grey { get => grey; set => Set(ref grey, Math.Clamp(value, 0, 1)); }

    /// <summary>Moves all colours along the rainbow; 1 is once around.</summary>
    public float HueShift { get => hueShift; set => Set(ref hueShift, value); }

    /// <summary>How much of a full turn around the middle shows, from 0 to 1.</summary>
    public float Fill { get => fill; set => Set(ref fill, Math.Clamp(value, 0, 1)); }

    /// <summary>Where the turn begins, in degrees: 0 is right, 90 up.</summary>
    public float FillStart { get => fillStart; set => Set(ref fillStart, value); }

    public bool FillsClockwise { get => fillsClockwise; set => Set(ref fillsClockwise, value); }

    /// <summary>How much shows, counted from the left, from 0 to 1; the edge is soft.</summary>
    public float Reveal { get => reveal; set => Set(ref reveal, Math.Clamp(value, 0, 1)); }

    protected internal sealed override void Draw(DrawContext to)
    {
        var area = LocalBounds;
        if (fill <= 0 || reveal <= 0) return;
        var canvas = to.Canvas;
        var paint = Tint.Paint(Color, grey, hueShift);
        var sweep = fillsClockwise ? -360 * fill : 360 * fill;
        if (fill < 1 && reveal >= 1 && DrawArc(canvas, paint, fillStart, sweep)) return;
        var count = fill < 1 || reveal < 1 ? canvas.Save() : -1;
        if (fill < 1)
        {
            using var wedge = Wedge.Around(area.Center, area.Size.Length, fillStart, sweep);
            canvas.ClipPath(wedge, SKClipOperation.Intersect, true);
        }
        if (reveal < 1) SoftMask.Begin(canvas, area);
        DrawPicture(to, paint);
        if (reveal < 1) SoftMask.End(canvas, area, reveal);
        if (count >= 0) canvas.RestoreToCount(count);
    }

    /// <summary>Draws a part of a turn at once: cutting the canvas for it takes up to 10 ms a frame. False for what is no ring.</summary>
    private protected virtual bool DrawArc(SKCanvas canvas, SKPaint paint, float start, float sweep) => false;

    /// <summary>The paint holds the colour, and may be used for this one drawing only.</summary>
    private protected abstract void DrawPicture(DrawContext to, SKPaint paint);
}
