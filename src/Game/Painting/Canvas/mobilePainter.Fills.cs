using System.Runtime.InteropServices;
using static Quendrix.ColorUtils;

namespace Quendrix.Painting;

public sealed partial class mobilePainter
{
    /// <summary>Patterns stay inside the area that is connected with the tap.</summary>
    public bool useLockArea;

    /// <summary>Flood fills look at the mask layer in place of the canvas.</summary>
    public bool useMaskLayerOnly;

    /// <summary>Flood fills take colours whose bytes differ by up to <see cref="paintThreshold"/>.</summary>
    public bool useThreshold;
    public byte paintThreshold = 128;
    public bool canDrawOnBlack = true;

    Color32[] maskPixels = [];
    bool[] lockMask = [];

    bool FillTappedRegion()
    {
        if (startedOnLine || picture.Map is null && picture.IsOutline(clickColor)) return false;
        bool wizard = drawMode == DrawMode.Wizard || drawMode == DrawMode.Fill && paintColorMagic && picture.Map is not null;
        var color = drawMode == DrawMode.Erase ? Color32.White : wizard ? OwnColor(startRegion, Paint) : Paint;
        if (picture.Map is null) FillByAlfa(startRegion, color);
        else FillByA(startRegion, color);
        return true;
    }

    /// <summary>Every pixel of a region of the map, connected or not.</summary>
    public void FillByA(byte region, Color32 fillColor)
    {
        var pixels = MemoryMarshal.Cast<byte, uint>(picture.Bytes.AsSpan());
        uint packed = (fillColor with { A = 255 }).Packed;
        for (int y = 0, width = picture.Width; y < picture.Height; y++)
        {
            var row = picture.Map.AsSpan(y * width, width);
            for (int x = 0; row[x..].IndexOf(region) is >= 0 and var gap;)
            {
                x += gap;
                int length = row[x..].IndexOfAnyExcept(region) is >= 0 and var end ? end : width - x;
                pixels.Slice(y * width + x, length).Fill(packed);
                NoteChange(x, y, x += length, y + 1);
            }
        }
    }

    /// <summary>Every pixel with this alpha, which it keeps.</summary>
    public void FillByAlfa(byte region, Color32 fillColor)
    {
        for (int y = 0; y < picture.Height; y++)
        {
            var row = picture.Pixels.Slice(y * picture.Width, picture.Width);
            for (int x = 0, length; x < row.Length; x += length)
            {
                length = Color32.RunLength(row, x);
                if (row[x].A != region) continue;
                row.Slice(x, length).Fill(fillColor with { A = region });
                NoteChange(x, y, x + length, y + 1);
            }
        }
    }

    /// <summary>The mask layer keeps alpha, green and blue of a texture of the canvas' size.</summary>
    public void ReadMaskImage(Texture maskTex) =>
        maskPixels = Array.ConvertAll(Color32.Pixels(maskTex.Argb).ToArray(), pixel => pixel with { R = pixel.A });

    bool FloodFillBySettings(int x, int y)
    {
        if (useMaskLayerOnly) FloodFillMaskOnly(x, y);
        else if (useThreshold) FloodFillWithTreshold(x, y);
        else FloodFillAlfa(x, y);
        return true;
    }

    /// <summary>The connected pixels of exactly the start's colour.</summary>
    public void FloodFill(int x, int y)
    {
        var start = CanvasAt(x + y * picture.Width);
        if (start != paintColor) Flood(x, y, at => CanvasAt(at) == start, DrawPoint);
    }

    public void FloodFillWithTreshold(int x, int y)
    {
        var start = CanvasAt(x + y * picture.Width);
        if (start != paintColor && !IsForbiddenBlack(start)) Flood(x, y, at => IsNear(CanvasAt(at), start, start, paintThreshold), DrawPoint);
    }

    /// <summary>The connected pixels with the start's alpha, which they keep.</summary>
    public void FloodFillAlfa(int x, int y)
    {
        byte alpha = CanvasAt(x + y * picture.Width).A;
        Flood(x, y, at => CanvasAt(at).A == alpha, (column, row) =>
        {
            picture.Pixels[column + row * picture.Width] = paintColor with { A = alpha };
            NoteChange(column, row);
        });
    }

    public void FloodFillMaskOnly(int x, int y)
    {
        var start = maskPixels[x + y * picture.Width];
        bool isRefused = useThreshold ? start.A != 0 && !canDrawOnBlack || start == paintColor : start.A == 0 && !canDrawOnBlack;
        if (!isRefused) Flood(x, y, at => IsNear(maskPixels[at], start, start, Tolerance), DrawPoint);
    }

    /// <summary>Marks the connected pixels that look like the start or like the paint.</summary>
    public void CreateAreaLockMask(int x, int y)
    {
        Func<int, Color32> colorAt = useMaskLayerOnly ? at => maskPixels[at] : CanvasAt;
        var start = colorAt(x + y * picture.Width);
        var other = useMaskLayerOnly && useThreshold ? start : paintColor;
        if (!IsForbiddenBlack(start)) Flood(x, y, at => IsNear(colorAt(at), start, other, Tolerance), null);
    }

    int Tolerance => useThreshold ? paintThreshold : 0;

    Color32 CanvasAt(int index) => picture.Pixels[index];
    bool IsForbiddenBlack(Color32 color) => !canDrawOnBlack && color.A != 0 && color.HasRgbOf(Color32.Black);
    bool IsLockedOut(int index) => useLockArea && !(index < lockMask.Length && lockMask[index]);

    /// <summary>Each byte is near that of one of the two colours.</summary>
    static bool IsNear(Color32 color, Color32 one, Color32 other, int tolerance)
    {
        bool Near(byte value, byte a, byte b) => Math.Abs(value - a) <= tolerance || Math.Abs(value - b) <= tolerance;
        return Near(color.A, one.A, other.A) && Near(color.R, one.R, other.R) && Near(color.G, one.G, other.G) && Near(color.B, one.B, other.B);
    }

    /// <summary>Marks what it reaches in the lock mask. The start is reached only by way of a neighbour.</summary>
    void Flood(int startX, int startY, Func<int, bool> accepts, Action<int, int>? paint)
    {
        lockMask = new bool[picture.Width * picture.Height];
        var waiting = new Queue<(int X, int Y)>([(startX, startY)]);
        while (waiting.TryDequeue(out var from))
        {
            Visit(from.X, from.Y - 1);
            Visit(from.X + 1, from.Y);
            Visit(from.X - 1, from.Y);
            Visit(from.X, from.Y + 1);
        }

        void Visit(int x, int y)
        {
            int at = x + y * picture.Width;
            if (!picture.Contains(x, y) || lockMask[at] || !accepts(at)) return;
            lockMask[at] = true;
            waiting.Enqueue((x, y));
            paint?.Invoke(x, y);
        }
    }
}
