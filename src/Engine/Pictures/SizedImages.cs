using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>A drawing in pixels, in the few sizes in which it was shown last.</summary>
sealed class SizedImages(SKPicture drawing)
{
    /// <summary>From one size to the next; a growing picture is not made anew in every frame.</summary>
    const float Step = 1.1892071f;

    const int LargestSide = 4096, MostUnused = 6, LargePixels = 500 * 500;

    /// <summary>In fewer pixels a panel with tiny corners would lose its solid middle.</summary>
    const int SmallestSide = 8;

    readonly SKRect frame = drawing.CullRect;

    /// <summary>The image that was not used for the longest time comes first, and is freed first.</summary>
    readonly List<(float Scale, SKImage Image, long UsedIn)> images = [];

    /// <summary>Sizes that were asked for in vain a moment ago.</summary>
    readonly List<(float Scale, long Frame)> missing = [];
    bool isSharpening;
    volatile bool isFreed;

    /// <summary>Sharp, or for a moment in the size that comes nearest.</summary>
    public SKImage For(float pixelsPerUnit)
    {
        var scale = Kept(pixelsPerUnit);
        lock (images)
        {
            var best = -1;
            for (var i = 0; i < images.Count; i++)
                if (best < 0 || IsBetter(images[i].Scale, images[best].Scale, scale)) best = i;
            if (best < 0 || Clock.IsStepped && images[best].Scale != scale) return Keep(scale, Make(scale));
            if (images[best].Scale != scale && !isSharpening && Sharpening.IsWorth(LastAsked(scale))) Sharpen(scale);
            return Used(best);
        }
    }

    void Sharpen(float scale)
    {
        isSharpening = true;
        Sharpening.Begin(() =>
        {
            var image = isFreed ? null : Make(scale);
            lock (images)
            {
                isSharpening = false;
                if (image is not null && !isFreed) Keep(scale, image);
            }
        });
    }

    SKImage Keep(float scale, SKImage image)
    {
        // What shows now is never given up, or it would be made again and again.
        while (images.Count >= MostUnused && images[0].UsedIn < Sharpening.Frame - 1) images.RemoveAt(0);
        images.Add((scale, image, Sharpening.Frame));
        return image;
    }

    /// <summary>On any thread, so that there is something to show from the first moment.</summary>
    /// <param name="size">In units of the screen for one of the drawing.</param>
    public void Prepare(float size)
    {
        var scale = Kept(size * Screen.Density);
        lock (images)
            if (images.Count == 0) Keep(scale, Make(scale));
    }

    public void DropLarge()
    {
        lock (images)
            images.RemoveAll(static kept =>
            {
                var isLarge = kept.Image.Width * kept.Image.Height > LargePixels;
                if (isLarge) kept.Image.Dispose();
                return isLarge;
            });
    }

    public void Free()
    {
        isFreed = true;
        lock (images)
        {
            foreach (var (_, image, _) in images) image.Dispose();
            images.Clear();
        }
    }

    /// <summary>The scale to draw the image in: exact for pictures in their own size, as most are shown; else the next larger step.</summary>
    float Kept(float pixelsPerUnit)
    {
        var side = Math.Max(frame.Width, frame.Height);
        var scale = Math.Clamp(pixelsPerUnit, SmallestSide / side, LargestSide / side) / Screen.Density;
        return MathF.Pow(Step, MathF.Ceiling(MathF.Log(scale, Step) - 0.02f)) * Screen.Density;
    }

    /// <summary>The nearest larger one, or else the largest.</summary>
    static bool IsBetter(float scale, float than, float wanted) => than < wanted ? scale > than : scale >= wanted && scale < than;

    SKImage Used(int index)
    {
        var used = images[index] with { UsedIn = Sharpening.Frame };
        if (index < images.Count - 1)
        {
            images.RemoveAt(index);
            images.Add(used);
        }
        else images[index] = used;
        return used.Image;
    }

    /// <summary>The frame in which this size was missing before; notes that it is again.</summary>
    long LastAsked(float scale)
    {
        missing.RemoveAll(static m => m.Frame < Sharpening.Frame - 1);
        var i = missing.FindIndex(m => m.Scale == scale);
        var frame = i < 0 ? -1 : missing[i].Frame;
        if (i >= 0) missing.RemoveAt(i);
        missing.Add((scale, Sharpening.Frame));
        return frame;
    }

    /// <summary>A new one for the caller alone.</summary>
    public SKImage Make(float scale)
    {
        int width = Math.Max(1, (int)MathF.Ceiling(frame.Width * scale - 0.01f));
        int height = Math.Max(1, (int)MathF.Ceiling(frame.Height * scale - 0.01f));
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Scale(width / frame.Width, height / frame.Height);
        surface.Canvas.Translate(-frame.Left, -frame.Top);
        surface.Canvas.DrawPicture(drawing);
        return surface.Snapshot();
    }
}
