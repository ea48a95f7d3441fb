using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>
/// Textures that will show later go to the graphics card ahead, a little in each frame. Otherwise the frame in which several
/// large ones come into view waits for them all.
/// </summary>
public static class EarlyUploads
{
    const int PixelsAFrame = 250_000;

    static readonly Queue<Func<SKImage?>> waiting = [];
    static readonly SKPaint faint = new() { Color = SKColors.White.WithAlpha(1) };

    /// <summary>False without a graphics card, where nothing is uploaded.</summary>
    internal static bool IsOn { get; set; }

    public static void Add(Texture texture)
    {
        if (IsOn) waiting.Enqueue(() => texture.Image);
    }

    /// <summary>Its copy of half the size, for a picture that a camera will move away from.</summary>
    public static void AddHalf(Texture texture)
    {
        if (IsOn) waiting.Enqueue(() => texture.WholeImageFor(0.5f));
    }

    /// <summary>Uploads the next textures by drawing them into a single pixel. False when none was waiting.</summary>
    internal static bool Draw(SKCanvas canvas)
    {
        int pixels = 0;
        while (pixels < PixelsAFrame && waiting.TryDequeue(out var make))
        {
            if (make() is not { } image) continue;
            canvas.DrawImage(image, new SKRect(0, 0, 1, 1), new SKSamplingOptions(SKFilterMode.Linear), faint);
            pixels += image.Width * image.Height;
        }
        return pixels > 0;
    }
}
