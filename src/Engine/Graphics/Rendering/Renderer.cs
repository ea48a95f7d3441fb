using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>
/// Draws what all cameras see. A picture equal to the last one is not drawn again, so the canvas must still hold it;
/// where it doesn't (a new window surface), <see cref="Forget"/> says so. Where little changed, only that part is drawn anew.
/// </summary>
public sealed class Renderer
{
    /// <summary>Smooth edges reach this many pixels beyond a visual's area.</summary>
    const int EdgePixels = 3;

    readonly List<DrawList> lists = [];
    readonly KeptPicture kept = new();
    Contents wanted = new(), drawn = new();
    long drawnVersion = -1;
    int drawnWidth, drawnHeight;

    /// <summary>The part of the last picture that was drawn anew, in pixels.</summary>
    public SKRect DrawnPart { get; private set; }

    public bool DrewAll => DrawnPart.Size == new SKSize(drawnWidth, drawnHeight);

    /// <summary>
    /// Fills the rectangle from the canvas' origin to (width, height), in pixels. False: it shows the picture already,
    /// and nothing was drawn.
    /// </summary>
    public bool Draw(SKCanvas canvas, int width, int height)
    {
        var isKnown = drawnVersion >= 0 && width == drawnWidth && height == drawnHeight;
        if (isKnown && Scene.PictureVersion == drawnVersion) return false;

        var cameras = Camera.All;
        while (lists.Count < cameras.Count) lists.Add(new());
        // A camera that clears covers all that those before it would draw.
        var first = Math.Max(0, cameras.Count - 1);
        while (first > 0 && cameras[first].Clear is null) first--;
        wanted.Entries.Clear();
        wanted.Setting = Signature.Start.With(width, height).With(Texture.Changes).With(Picture.Freed).With(Sharpening.Done);
        for (var i = first; i < cameras.Count; i++) lists[i].Collect(SceneVisuals.All, cameras[i], (float)width / height, wanted);
        drawnVersion = Scene.PictureVersion;
        if ((isKnown ? wanted.DifferenceTo(drawn) : Contents.Whole) is not { } changed) return false;

        var picture = new SKRect(0, 0, width, height);
        Sharpening.BeginFrame();
        canvas.Save();
        canvas.ClipRect(picture);
        var part = InPixels(kept.Restore(canvas, wanted) ?? Contents.Whole, width, height);
        canvas.ClipRect(DrawnPart = SKRect.Intersect(part, picture));
        for (var i = first; i < cameras.Count; i++) DrawCamera(canvas, cameras[i], lists[i], width, height);
        canvas.Restore();
        kept.Update(canvas, picture, wanted, changed);
        (drawn, wanted, drawnWidth, drawnHeight) = (wanted, drawn, width, height);
        if (Sharpening.IsWanting) Forget();
        return true;
    }

    /// <summary>The canvas lost its picture: the next one is drawn in any case, and whole.</summary>
    public void Forget()
    {
        drawnVersion = -1;
        kept.Dispose();
    }

    static SKRect InPixels(Rect area, int width, int height) => new(
        MathF.Floor(area.Left * width) - EdgePixels, MathF.Floor((1 - area.Top) * height) - EdgePixels,
        MathF.Ceiling(area.Right * width) + EdgePixels, MathF.Ceiling((1 - area.Bottom) * height) + EdgePixels);

    static void DrawCamera(SKCanvas canvas, Camera camera, DrawList list, int width, int height)
    {
        var scale = height / (2 * camera.HalfHeight) * Growth(width, height);
        var count = canvas.SaveCount;
        if (camera.Blur > 0)
        {
            var sigma = camera.Blur * height / Screen.Height;
            using var blur = SKImageFilter.CreateBlur(sigma, sigma, SKShaderTileMode.Clamp);
            using var paint = new SKPaint { ImageFilter = blur };
            canvas.SaveLayer(paint);
        }
        if (camera.Clear is { } color) canvas.Clear(color.ToSkia());
        var at = camera.Object.Position;
        list.Draw(canvas, new SKMatrix(scale, 0, width / 2f - at.X * scale, 0, -scale, height / 2f + at.Y * scale, 0, 0, 1));
        canvas.RestoreToCount(count);
    }

    /// <summary>
    /// Whole pixels can't have each shape exactly. Where they are a little wider than the screen, the picture grows by as much, so that
    /// what is as wide as the screen also covers the outermost pixels. Both axes grow, since circles are quicker to draw than ellipses.
    /// </summary>
    static float Growth(int width, int height)
    {
        var exact = height * Screen.Aspect;
        return width > exact && width < exact + 1 ? width / exact : 1;
    }
}
