namespace Quendrix.Painting;

/// <summary>What the painter works on: pixels, bottom row first, and the regions that they belong to.</summary>
/// <param name="Bytes">A, R, G and B of each pixel. They are painted in place.</param>
/// <param name="Map">The region of each pixel, 0 for lines. Without a map the alpha byte is the region, and 254 and 255 are lines.</param>
/// <param name="Colors">The magic colour of each region.</param>
/// <param name="Outlines">Colours that can't be painted over.</param>
public sealed record PaintPicture(int Width, int Height, byte[] Bytes, byte[]? Map, Color32[] Colors, Color32[] Outlines)
{
    public const byte LineAlpha = 254;

    public Span<Color32> Pixels => Color32.Pixels(Bytes);
    public PixelRect Whole => new(0, 0, Width, Height);

    public bool Contains(int x, int y) => (uint)x < (uint)Width && (uint)y < (uint)Height;

    /// <summary>0 beside the picture.</summary>
    public byte MapAt(int x, int y) => Contains(x, y) ? Map![x + y * Width] : (byte)0;

    public bool IsOutline(Color32 pixel) => Map is null ? pixel.A >= LineAlpha : Array.IndexOf(Outlines, pixel) >= 0;

    /// <summary>Turns the finished picture into its lines on white paper.</summary>
    public void Bleach()
    {
        var pixels = Pixels;
        for (int at = 0, length; at < pixels.Length; at += length)
        {
            length = Color32.RunLength(pixels, at);
            var pixel = pixels[at];
            if (Map is null ? pixel.A < 255 : !IsOutline(pixel)) pixels.Slice(at, length).Fill(Color32.White with { A = pixel.A });
        }
    }

    /// <summary>The same page in another size, as far as whole pixels allow.</summary>
    public bool HasShapeOf(int width, int height) => Math.Abs((float)width / height * Height / Width - 1) < 0.01f;

    /// <summary>Brings the paint of the same page in another size onto this bleached one, which keeps its own lines.</summary>
    public void TakePaint(int width, int height, byte[] painting)
    {
        var pixels = Pixels;
        var old = this with { Width = width, Height = height, Bytes = painting };
        for (int y = 0; y < Height; y++)
            for (int x = 0; x < Width; x++)
            {
                ref var pixel = ref pixels[x + y * Width];
                if (IsOutline(pixel) || old.PaintAt((x + 0.5f) * width / Width, (y + 0.5f) * height / Height) is not { } paint) continue;
                pixel = Map is null ? paint with { A = pixel.A } : paint;
            }
    }

    /// <summary>Of the pixel there, or on a line that of the nearest pixel beside it. Null within a line.</summary>
    Color32? PaintAt(float x, float y)
    {
        var pixels = Pixels;
        int column = (int)x, row = (int)y;
        if (pixels[column + row * Width] is var here && !IsOutline(here)) return here;
        Color32? nearest = null;
        float least = float.MaxValue;
        for (int i = column - 1; i <= column + 1; i++)
            for (int j = row - 1; j <= row + 1; j++)
            {
                float distance = new Vec2(i + 0.5f - x, j + 0.5f - y).Length;
                if (distance >= least || !Contains(i, j) || IsOutline(pixels[i + j * Width])) continue;
                (least, nearest) = (distance, pixels[i + j * Width]);
            }
        return nearest;
    }
}
