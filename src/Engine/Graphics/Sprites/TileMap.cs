using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>
/// A grid of pictures. The tile (0, 0) is the lower left one, and its middle is the object's origin. Only the tiles in
/// view are drawn, so a map may be much larger than the screen.
/// </summary>
public sealed class TileMap : Visual
{
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear);

    Picture?[,] tiles = new Picture?[0, 0];
    Vec2 tileSize = Vec2.One;

    public int Width => tiles.GetLength(0);
    public int Height => tiles.GetLength(1);

    /// <summary>In the object's units; every picture is stretched to it.</summary>
    public Vec2 TileSize { get => tileSize; set => Set(ref tileSize, value); }

    public Picture? this[int column, int row] { get => tiles[column, row]; set => Set(ref tiles[column, row], value); }

    /// <summary>Empties the map.</summary>
    public void Resize(int width, int height) => Set(ref tiles, new Picture?[width, height]);

    public override Rect LocalBounds => new(-tileSize.X / 2, -tileSize.Y / 2, Width * tileSize.X, Height * tileSize.Y);

    protected internal override void Draw(DrawContext to)
    {
        // From here on a tile is one unit, and y runs down as in pictures.
        var canvas = to.Canvas;
        canvas.Translate(LocalBounds.Left, LocalBounds.Top);
        canvas.Scale(tileSize.X, -tileSize.Y);
        if (!canvas.TotalMatrix.TryInvert(out var fromPixels)) return;
        var seen = fromPixels.MapRect(canvas.DeviceClipBounds);

        // Smooth edges would show as seams between the tiles.
        using var paint = new SKPaint { IsAntialias = false, Color = SKColors.White.WithAlpha(Color.ToSkia().Alpha) };
        for (int line = Math.Max(0, (int)seen.Top); line < Math.Min(Height, seen.Bottom); line++)
            for (int column = Math.Max(0, (int)seen.Left); column < Math.Min(Width, seen.Right); column++)
                if (tiles[column, Height - 1 - line] is { } picture && picture.ImageFor(to.PixelsPerUnit * tileSize.X / picture.Size.X) is { } image)
                    canvas.DrawImage(image, SKRect.Create(column, line, 1, 1), smooth, paint);
    }
}
