using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>
/// Draws what all cameras see. A picture equal to the last one is not drawn again, so the canvas must still hold it;
/// where it doesn't (a new window surface), <see cref="Forget"/> says so.
/// </summary>
public sealed class Renderer
{
    readonly List<DrawList> lists = [];
    long drawnVersion = -1;
    ulong drawnLists;
    int drawnWidth, drawnHeight;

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
        var signature = Signature.Start.With(Texture.Changes).With(Sharpening.Done);
        for (var i = first; i < cameras.Count; i++)
            signature = lists[i].Collect(SceneVisuals.All, cameras[i], (float)width / height, signature);
        drawnVersion = Scene.PictureVersion;
        if (isKnown && signature.Value == drawnLists) return false;

        (drawnLists, drawnWidth, drawnHeight) = (signature.Value, width, height);
        Sharpening.BeginFrame();
        canvas.Save();
        canvas.ClipRect(new SKRect(0, 0, width, height));
        for (var i = first; i < cameras.Count; i++) DrawCamera(canvas, cameras[i], lists[i], width, height);
        canvas.Restore();
        if (Sharpening.IsWanting) Forget();
        return true;
    }

    /// <summary>The canvas lost its picture: the next one is drawn in any case.</summary>
    public void Forget() => drawnVersion = -1;

    static void DrawCamera(SKCanvas canvas, Camera camera, DrawList list, int width, int height)
    {
        var scale = height / (2 * camera.HalfHeight);
        var count = canvas.SaveCount;
        if (camera.Blur > 0)
        {
            using var blur = SKImageFilter.CreateBlur(camera.Blur * height / Screen.Height, camera.Blur * height / Screen.Height, SKShaderTileMode.Clamp);
            using var paint = new SKPaint { ImageFilter = blur };
            canvas.SaveLayer(paint);
        }
        if (camera.Clear is { } color) canvas.Clear(color.ToSkia());
        var at = camera.Object.Position;
        list.Draw(canvas, new SKMatrix(scale, 0, width / 2f - at.X * scale, 0, -scale, height / 2f + at.Y * scale, 0, 0, 1));
        canvas.RestoreToCount(count);
    }
}
