using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>
/// A copy of a recent picture. While little moves, it is put on the canvas and only the rectangle that changed is drawn over it.
/// </summary>
/// <remarks>
/// The drawing itself stays on the window's canvas: for a surface of its own, a software driver would compile its programs anew.
/// </remarks>
sealed class KeptPicture : IDisposable
{
    /// <summary>Where more of the picture changed, drawing all of it is as quick.</summary>
    const float LargestShare = 0.4f;

    /// <summary>So many pictures in a row have to change little before the first copy is taken, and between two copies.</summary>
    const int FirstCopyAfter = 5, NextCopyAfter = 30;

    static readonly SKPaint replace = new() { BlendMode = SKBlendMode.Src };

    readonly Contents contents = new();
    SKImage? image;
    int calmPictures;

    /// <summary>Puts the copy on the canvas and gives the area that is left to draw. Null: nothing was put there.</summary>
    public Rect? Restore(SKCanvas canvas, Contents wanted)
    {
        if (image is null) return null;
        var changed = wanted.WithoutCuts(wanted.DifferenceTo(contents) ?? default);
        if (!IsSmall(changed))
        {
            Dispose();
            return null;
        }
        canvas.DrawImage(image, 0, 0, SKSamplingOptions.Default, replace);
        return changed;
    }

    /// <summary>After each drawing; takes a copy when that is likely to pay.</summary>
    /// <param name="changed">Since the picture before.</param>
    public void Update(SKCanvas canvas, SKRect picture, Contents drawn, Rect changed)
    {
        calmPictures = IsSmall(changed) ? calmPictures + 1 : 0;
        if (calmPictures < (image is null ? FirstCopyAfter : NextCopyAfter)) return;
        Dispose();
        image = canvas.Surface?.Snapshot(SKRectI.Round(canvas.TotalMatrix.MapRect(picture)));
        contents.CopyFrom(drawn);
        calmPictures = 0;
    }

    static bool IsSmall(Rect area) =>
        (Math.Min(area.Right, 1) - Math.Max(area.Left, 0)) * (Math.Min(area.Top, 1) - Math.Max(area.Bottom, 0)) <= LargestShare;

    /// <summary>Drops the copy; a later picture takes a new one.</summary>
    public void Dispose()
    {
        image?.Dispose();
        image = null;
    }
}
