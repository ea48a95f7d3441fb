using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using SkiaSharp;

namespace Quendrix.Painting;

/// <summary>A square of a <see cref="CanvasView"/>, with its pixels averaged down to the size at which it is shown.</summary>
sealed class CanvasTile(PixelRect area) : IDisposable
{
    /// <summary>The image has one pixel of the neighbours all around, so that tiles overlap and leave no seams.</summary>
    const int Apron = 1;
    const uint EvenBytes = 0x00FF00FF;

    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear);
    static readonly SKPaint paint = new() { IsAntialias = true };

    SKImage? image, before;
    int shrink, shrinkBefore;

    public PixelRect Area => area;
    public bool IsStale { get; set; }

    /// <summary>Keeps the present look beside the next one, until <see cref="ForgetBefore"/>.</summary>
    public void KeepAsBefore()
    {
        ForgetBefore();
        (before, shrinkBefore, image) = (image, shrink, null);
    }

    public void ForgetBefore()
    {
        before?.Dispose();
        before = null;
    }

    /// <param name="canvas">In pixels of the texture, y up.</param>
    /// <param name="wantedShrink">1, 2 or 4 pixels of the texture a side make one of the image.</param>
    public void Draw(SKCanvas canvas, Texture texture, int wantedShrink)
    {
        if (image is null || IsStale || shrink != wantedShrink)
        {
            image?.Dispose();
            (image, shrink, IsStale) = (MakeImage(texture, wantedShrink), wantedShrink, false);
        }
        var place = before is null ? PlaceOf(image, shrink) : PlaceOf(before, shrinkBefore);
        canvas.DrawImage(before ?? image, place, smooth, paint);
    }

    /// <summary>While the look before is kept, the new one shows only inside a circle.</summary>
    public void DrawSpread(SKCanvas canvas, Vec2 center, float radius)
    {
        if (before is null || image is null) return;

        using var shader = image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, smooth,
            SKMatrix.CreateScaleTranslation(shrink, shrink, area.Left - Apron * shrink, area.Bottom - Apron * shrink));
        canvas.Save();
        canvas.ClipRect(PlaceOf(image, shrink));
        paint.Shader = shader;
        canvas.DrawCircle(center.X, center.Y, radius, paint);
        paint.Shader = null;
        canvas.Restore();
    }

    SKRect PlaceOf(SKImage shown, int by) =>
        SKRect.Create(area.Left - Apron * by, area.Bottom - Apron * by, shown.Width * by, shown.Height * by);

    /// <summary>Alpha is left out: the paper is opaque, and older pictures keep their region numbers there.</summary>
    SKImage MakeImage(Texture texture, int by)
    {
        int width = (area.Right - area.Left + by - 1) / by + 2 * Apron, height = (area.Top - area.Bottom + by - 1) / by + 2 * Apron;
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        var from = MemoryMarshal.Cast<byte, uint>(texture.Argb);
        var to = MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan());
        for (int row = 0; row < height; row++)
        {
            int y = Math.Clamp(area.Bottom + (row - Apron) * by, 0, texture.Height - by);
            Average(from.Slice(y * texture.Width, by * texture.Width), texture.Width, area.Left - Apron * by, by, to.Slice(row * width, width));
        }
        bitmap.SetImmutable();
        return SKImage.FromBitmap(bitmap);
    }

    /// <summary>Makes one row of the image from <paramref name="by"/> rows of the texture, beginning at a column.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void Average(ReadOnlySpan<uint> rows, int stride, int left, int by, Span<uint> to)
    {
        if (by == 1)
        {
            for (int i = 0; i < to.Length; i++) to[i] = rows[Math.Clamp(left + i, 0, stride - 1)] >> 8 | 0xFF000000;
            return;
        }
        int shift = 2 * int.Log2(by);
        var even = Vector128.Create(EvenBytes);
        for (int i = 0; i < to.Length; i++)
        {
            // Two channels are summed at once, each in a half of a number.
            uint alphaGreen = 0, redBlue = 0;
            int start = Math.Clamp(left + i * by, 0, stride - by);
            if (by == Vector128<uint>.Count)
            {
                Vector128<uint> low = default, high = default;
                for (; start < rows.Length; start += stride)
                {
                    var four = Vector128.Create(rows[start..]);
                    (low, high) = (low + (four & even), high + (four >> 8 & even));
                }
                (alphaGreen, redBlue) = (Vector128.Sum(low), Vector128.Sum(high));
            }
            for (; start < rows.Length; start += stride)
                foreach (uint pixel in rows.Slice(start, by))
                    (alphaGreen, redBlue) = (alphaGreen + (pixel & EvenBytes), redBlue + (pixel >> 8 & EvenBytes));
            to[i] = redBlue >> shift & EvenBytes | (alphaGreen >> shift & EvenBytes) >> 8 | 0xFF000000;
        }
    }

    public void Dispose()
    {
        ForgetBefore();
        image?.Dispose();
        image = null;
    }
}
