/*
 * Puts a sprite's picture on the canvas inside its local bounds, with a paint that the caller
 * hands in. DrawPicture turns the axes to picture order, clips, and picks one way: tiling goes
 * before borders, borders before plain stretching. Slicing works on an image with one pixel of
 * frame on each side, and has to count that frame in its sizes and positions.
 */
using SkiaSharp;

namespace Quendrix.Engine;

public sealed partial class Sprite
{
    private protected override void DrawPicture(DrawContext to, SKPaint paint)
    {
        var area = LocalBounds;
        if (!Picture || area.Width <= 0 || area.Height <= 0) return;

        // From here on the upper left corner is the origin and y runs down, as in pictures.
        var canvas = to.Canvas;
        canvas.Translate(flipX ? area.Right : area.Left, flipY ? area.Bottom : area.Top);
        canvas.Scale(flipX ? -1 : 1, flipY ? 1 : -1);
        var isCut = clip != Whole;
        if (isCut)
        {
            canvas.Save();
            // The flip is already on the canvas, so the clip is mirrored along with the picture.
            canvas.ClipRect(
                new SKRect(clip.Left * area.Width, (1 - clip.Top) * area.Height, clip.Right * area.Width, (1 - clip.Bottom) * area.Height),
                SKClipOperation.Intersect, true);
        }
        if (tiled) DrawTiled(to, Picture, area.Size, paint);
        else if (borders != Borders.None) DrawSliced(to, Picture, area.Size, paint);
        else DrawStretched(to, Picture, area.Size, paint);
        if (isCut) canvas.Restore();
    }

    void DrawStretched(DrawContext to, Picture picture, Vec2 shown, SKPaint paint)
    {
        var natural = picture.Size;
        var pixels = to.PixelsPerUnit * Math.Max(shown.X / natural.X, shown.Y / natural.Y);
        if (picture.WholeImageFor(pixels) is not { } image) return;
        to.Canvas.DrawImage(image, new SKRect(0, 0, shown.X, shown.Y), picture.Sampling(image.Width / (natural.X * pixels)), paint);
    }

    void DrawSliced(DrawContext to, Picture picture, Vec2 shown, SKPaint paint)
    {
        var natural = picture.Size;
        // Corners that do not fit shrink, and keep their shape.
        var fits = Math.Min(1, Math.Min(
            Fit(shown.X, (borders.Left + borders.Right) * natural.X * scale.X),
            Fit(shown.Y, (borders.Bottom + borders.Top) * natural.Y * scale.Y)));
        // Shrunken corners need fewer pixels: 50 units of corners in a space of 40 make fits 0.8.
        var pixels = to.PixelsPerUnit * Math.Max(scale.X, scale.Y) * fits;
        if (picture.FramedImageFor(pixels) is not { } image) return;
        int width = image.Width - 2, height = image.Height - 2;
        // Measured without the frame, or the picture would come out too small: natural 100 in an
        // image 202 wide gives x = 0.5 when scale and fits are 1.
        float x = natural.X / width * scale.X * fits, y = natural.Y / height * scale.Y * fits;
        var (left, right) = Middle(borders.Left, borders.Right, width);
        var (top, bottom) = Middle(borders.Top, borders.Bottom, height);
        to.Canvas.Scale(x, y);
        // The frame falls just outside the area: 300 units at x = 0.5 become -1 to 601, with the
        // picture from 0 to 600.
        to.Canvas.DrawImageNinePatch(image, new SKRectI(left, top, right, bottom), new SKRect(-1, -1, shown.X / x + 1, shown.Y / y + 1),
            picture.Smooth ? SKFilterMode.Linear : SKFilterMode.Nearest, paint);

        static float Fit(float space, float corners) => corners > space ? space / corners : 1;
    }

    /// <summary>Whole pixels between the borders, at least one, in a picture with a frame of one pixel.</summary>
    static (int From, int To) Middle(float before, float after, int pixels)
    {
        var from = Math.Clamp((int)MathF.Round(before * pixels), 0, pixels - 1);
        // With 10 pixels and two borders of 0.5, from is 5 and the end is pushed from 5 to 6; the
        // frame makes it 6 to 7.
        return (from + 1, Math.Clamp((int)MathF.Round((1 - after) * pixels), from + 1, pixels) + 1);
    }

    void DrawTiled(DrawContext to, Picture picture, Vec2 shown, SKPaint paint)
    {
        var natural = picture.Size;
        var pixels = to.PixelsPerUnit * Math.Max(scale.X, scale.Y);
        if (picture.ImageFor(pixels) is not { } image) return;
        using var shader = image.ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat, picture.Sampling(image.Width / (natural.X * pixels)),
            SKMatrix.CreateScale(natural.X / image.Width * scale.X, natural.Y / image.Height * scale.Y));
        paint.Shader = shader;
        to.Canvas.DrawRect(0, 0, shown.X, shown.Y, paint);
        // The shader is freed when the method ends, but the paint lives on with the caller.
        paint.Shader = null;
    }
}
