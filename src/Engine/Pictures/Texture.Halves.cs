using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>
/// Copies of half the size, a quarter and so on. A large picture that shows small is drawn from one of them, so its full
/// pixels never go to the graphics card: that would take several milliseconds a picture when a screen opens.
/// </summary>
public sealed partial class Texture
{
    const int SmallestHalf = 64;

    /// <summary>A copy serves until it would have to be enlarged by more than this.</summary>
    const float MostEnlarged = 1.05f;

    readonly List<SKImage> halves = [];

    /// <summary>The texture shows a film, where every picture would need its own copies.</summary>
    bool isReplaced;

    internal override SKImage? WholeImageFor(float pixelsPerUnit)
    {
        var best = Image;
        if (best is null or { IsTextureBacked: true } || !Smooth || KeepsPixels || isReplaced) return best;
        float shownWidth = Size.X * pixelsPerUnit;
        for (int i = 0; best.Width / 2 * MostEnlarged >= shownWidth && Math.Min(best.Width, best.Height) / 2 >= SmallestHalf; i++)
        {
            if (i == halves.Count) halves.Add(Halve(best));
            best = halves[i];
        }
        return best;
    }

    static SKImage Halve(SKImage image)
    {
        var half = SKImage.Create(new SKImageInfo(image.Width / 2, image.Height / 2, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var target = half.PeekPixels();
        image.ScalePixels(target, new SKSamplingOptions(SKFilterMode.Linear));
        return half;
    }

    void FreeHalves()
    {
        foreach (var half in halves) half.Dispose();
        halves.Clear();
    }
}
