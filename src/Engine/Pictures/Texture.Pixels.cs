using System.Runtime.InteropServices;

namespace Quendrix.Engine;

// Reading and writing. Columns count from the left, rows from the bottom.
public sealed partial class Texture
{
    /// <summary>All pixels as A, R, G, B bytes, bottom row first. Writing into them shows after <see cref="Apply"/>.</summary>
    public Span<byte> Argb => pixels ?? throw new InvalidOperationException($"The texture \"{Name}\" keeps no pixels");

    /// <summary>Gives the pixels away, and shows nothing afterwards. For a texture that was only decoded; works on any thread.</summary>
    public byte[] TakePixels()
    {
        var taken = pixels ?? throw new InvalidOperationException($"The texture \"{Name}\" keeps no pixels");
        IsAlive = false;
        Release();
        return taken;
    }

    /// <summary>Shows what was written into <see cref="Argb"/>.</summary>
    public void Apply() => Apply(0, Height);

    /// <summary>Shows only the changed rows, which is quicker for a brush on a large canvas.</summary>
    public void Apply(int firstRow, int rowCount)
    {
        staleRows = (Math.Min(staleRows.First, Math.Max(firstRow, 0)), Math.Max(staleRows.Last, Math.Min(firstRow + rowCount, Height) - 1));
        if (image is null) return;
        Changes++;
        Scene.PictureChanged();
    }

    public void Fill(Color color)
    {
        Write(0, color);
        var all = MemoryMarshal.Cast<byte, uint>(Argb);
        all.Fill(all[0]);
        Apply();
    }

    /// <summary>Beyond the edge the nearest pixel counts.</summary>
    public Color GetPixel(int x, int y)
    {
        var i = 4 * (Math.Clamp(y, 0, Height - 1) * Width + Math.Clamp(x, 0, Width - 1));
        var p = Argb;
        return Color.FromBytes(p[i + 1], p[i + 2], p[i + 3], p[i]);
    }

    /// <summary>Beyond the edge nothing happens.</summary>
    public void SetPixel(int x, int y, Color color)
    {
        if (x < 0 || y < 0 || x >= Width || y >= Height) return;
        Write(y * Width + x, color);
        Apply(y, 1);
    }

    /// <summary>Blends the four nearest pixels; u and v run from 0 to 1 from the lower left corner.</summary>
    public Color Sample(float u, float v)
    {
        float x = u * Width - 0.5f, y = v * Height - 0.5f;
        int left = (int)MathF.Floor(x), bottom = (int)MathF.Floor(y);
        return Color.Lerp(
            Color.Lerp(GetPixel(left, bottom), GetPixel(left + 1, bottom), x - left),
            Color.Lerp(GetPixel(left, bottom + 1), GetPixel(left + 1, bottom + 1), x - left), y - bottom);
    }

    /// <summary>A rectangle of pixels in the order of <see cref="Argb"/>.</summary>
    public byte[] ReadBlock(int x, int y, int width, int height)
    {
        CheckBlock(x, y, width, height);
        var block = new byte[4 * width * height];
        for (var row = 0; row < height; row++)
            Argb.Slice(4 * ((y + row) * Width + x), 4 * width).CopyTo(block.AsSpan(4 * row * width));
        return block;
    }

    public void WriteBlock(int x, int y, int width, int height, ReadOnlySpan<byte> argb)
    {
        CheckBlock(x, y, width, height);
        for (var row = 0; row < height; row++)
            argb.Slice(4 * row * width, 4 * width).CopyTo(Argb[(4 * ((y + row) * Width + x))..]);
        Apply(y, height);
    }

    void CheckBlock(int x, int y, int width, int height)
    {
        if (x < 0 || y < 0 || width < 1 || height < 1 || x > Width - width || y > Height - height)
            throw new ArgumentOutOfRangeException(nameof(x), $"({x}, {y}, {width}, {height}) is no part of {Width} × {Height} pixels");
    }

    void Write(int index, Color color)
    {
        var c = color.ToSkia();
        var p = Argb.Slice(4 * index, 4);
        (p[0], p[1], p[2], p[3]) = (c.Alpha, c.Red, c.Green, c.Blue);
    }
}
