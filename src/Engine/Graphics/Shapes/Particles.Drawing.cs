using SkiaSharp;

namespace Quendrix.Engine;

public sealed partial class Particles
{
    // All in one call; the arrays are used again while their number stays the same.
    [NotCloned]
    SKRotationScaleMatrix[]? places;

    [NotCloned]
    SKRect[]? parts;

    [NotCloned]
    SKColor[]? colors;

    /// <summary>The emitter's own circle: what was sent out may be anywhere.</summary>
    public override Rect LocalBounds => new(-Radius, -Radius, 2 * Radius, 2 * Radius);

    internal override bool IsUnbounded => true;

    protected internal override void Draw(DrawContext to)
    {
        var count = living.Count;
        if (count == 0 || !Picture) return;
        var scale = Math.Max(0.01f, Math.Abs(Object.WorldScale.X));
        if (Picture.ImageFor(to.PixelsPerUnit / scale * StartSize.Most * scale / Picture.Size.X) is not { } image) return;
        if (places?.Length != count) (places, parts, colors) = (new SKRotationScaleMatrix[count], new SKRect[count], new SKColor[count]);

        for (var i = 0; i < count; i++)
        {
            var p = living[OldestInFront ? count - 1 - i : i];
            var age = p.Age / p.Lifetime;
            var size = p.Size * (SizeOverLife.Start + (SizeOverLife.End - SizeOverLife.Start) * age) / image.Width;
            // The world's y runs up: the picture is mirrored by its place in the matrix below.
            places[i] = SKRotationScaleMatrix.CreateDegrees(size, -p.Angle, p.Place.X, -p.Place.Y, image.Width / 2f, image.Height / 2f);
            parts![i] = new SKRect(0, 0, image.Width, image.Height);
            colors![i] = (ColorAt(age) * Color).ToSkia();
        }
        var canvas = to.Canvas;
        canvas.SetMatrix(to.ViewToPixels.PreConcat(SKMatrix.CreateScale(1, -1)));
        canvas.DrawAtlas(image, parts, places, colors, SKBlendMode.Modulate, Picture.Sampling(1), Tint.Paint(Color.White));
    }

    Color ColorAt(float age)
    {
        var last = ColorsOverLife.Count - 1;
        var at = age * last;
        var i = Math.Min((int)at, last);
        return i == last ? ColorsOverLife[last] : Color.Lerp(ColorsOverLife[i], ColorsOverLife[i + 1], at - i);
    }
}
