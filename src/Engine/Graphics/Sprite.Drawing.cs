/*
 * Draws a sprite's picture inside its local bounds, either repeated, with borders that keep their
 * size, or stretched. Draw moves and mirrors the canvas, cuts it where needed and then takes one
 * of the three ways; tiling wins over borders. Each way works out how many pixels one unit of the
 * picture needs, asks for an image of that density, and draws nothing without one.
 */
using SkiaSharp;

namespace Quendrix.Engine;

public sealed partial class Sprite
{
    protected internal override void Draw(DrawContext to)
    {
        var area = LocalBounds;
        if (!picture || area.Width <= 0 || area.Height <= 0 || fill <= 0) return;

        // From here on the upper left corner is the origin and y runs down, as in pictures.
        var canvas = to.Canvas;
        // A flipped axis starts at the opposite edge and runs back, so what follows can draw from
        // 0 to width and height either way.
        canvas.Translate(flipX ? area.Right : area.Left, flipY ? area.Bottom : area.Top);
        canvas.Scale(flipX ? -1 : 1, flipY ? 1 : -1);
        var isCut = clip != Whole || fill < 1;
        if (isCut)
        {
            canvas.Save();
            Cut(canvas, area.Size);
        }
        var paint = Tint.Paint(Color);
        if (tiled) DrawTiled(to, area.Size, paint);
        else if (borders != Borders.None) DrawSliced(to, area.Size, paint);
        else DrawStretched(to, area.Size, paint);
        if (isCut) canvas.Restore();
    }

    void DrawStretched(DrawContext to, Vec2 shown, SKPaint paint)
    {
        var natural = picture!.Size;
        // The axis that is stretched more decides: 100 x 50 shown as 200 x 200 at 2 pixels a unit
        // gives 2 * max(2, 4) = 8.
        var pixels = to.PixelsPerUnit * Math.Max(shown.X / natural.X, shown.Y / natural.Y);
        if (picture.ImageFor(pixels) is not { } image) return;
        to.Canvas.DrawImage(image, new SKRect(0, 0, shown.X, shown.Y), picture.Sampling(image.Width / (natural.X * pixels)), paint);
    }

    void DrawSliced(DrawContext to, Vec2 shown, SKPaint paint)
    {
        var natural = picture!.Size;
        // Corners that do not fit shrink, and keep their shape.
        var fits = Math.Min(1, Math.Min(
            Fit(shown.X, (borders.Left + borders.Right) * natural.X * scale.X),
            Fit(shown.Y, (borders.Bottom + borders.Top) * natural.Y * scale.Y)));
        var pixels = to.PixelsPerUnit * Math.Max(scale.X, scale.Y) * fits;
        if (picture.ImageFor(pixels) is not { } image) return;
        float x = natural.X / image.Width * scale.X * fits, y = natural.Y / image.Height * scale.Y * fits;
        var (left, right) = Middle(borders.Left, borders.Right, image.Width);
        var (top, bottom) = Middle(borders.Top, borders.Bottom, image.Height);
        // A nine patch draws its corners one unit to an image pixel, so the canvas is scaled and
        // the target divided by the same: natural 100, image 200 and scale 1 give x = 0.5, and 300
        // units become 600.
        to.Canvas.Scale(x, y);
        to.Canvas.DrawImageNinePatch(image, new SKRectI(left, top, right, bottom), new SKRect(0, 0, shown.X / x, shown.Y / y),
            picture.Smooth ? SKFilterMode.Linear : SKFilterMode.Nearest, paint);

        static float Fit(float space, float corners) => corners > space ? space / corners : 1;
    }

    /// <summary>Whole pixels between the borders, at least one.</summary>
    static (int From, int To) Middle(float before, float after, int pixels)
    {
        var from = Math.Clamp((int)MathF.Round(before * pixels), 0, pixels - 1);
        return (from, Math.Clamp((int)MathF.Round((1 - after) * pixels), from + 1, pixels));
    }

    void DrawTiled(DrawContext to, Vec2 shown, SKPaint paint)
    {
        var natural = picture!.Size;
        var pixels = to.PixelsPerUnit * Math.Max(scale.X, scale.Y);
        if (picture.ImageFor(pixels) is not { } image) return;
        using var shader = image.ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat, picture.Sampling(image.Width / (natural.X * pixels)),
            SKMatrix.CreateScale(natural.X / image.Width * scale.X, natural.Y / image.Height * scale.Y));
        paint.Shader = shader;
        to.Canvas.DrawRect(0, 0, shown.X, shown.Y, paint);
        // Tint has one paint for all, and the shader is freed on return, so it must not stay in
        // there.
        paint.Shader = null;
    }

    void Cut(SKCanvas canvas, Vec2 shown)
    {
        // Clip fractions run up, y runs down: Bottom 0 and Top 0.25 of a height of 100 show y from
        // 75 to 100.
        if (clip != Whole)
            canvas.ClipRect(new SKRect(clip.Left * shown.X, (1 - clip.Top) * shown.Y, clip.Right * shown.X, (1 - clip.Bottom) * shown.Y), SKClipOperation.Intersect, true);
        if (fill >= 1) return;
        using var wedge = Wedge.Around(shown / 2, shown.Length, fill, -fillStart, fillsClockwise);
        canvas.ClipPath(wedge, SKClipOperation.Intersect, true);
    }
}
