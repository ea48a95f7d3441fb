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
}
