namespace Quendrix.Painting;

/// <summary>Pixels from the left and bottom edge up to, but not including, the right and top one.</summary>
public readonly record struct PixelRect(int Left, int Bottom, int Right, int Top)
{
    public bool IsEmpty => Right <= Left || Top <= Bottom;

    public PixelRect Union(PixelRect other) => IsEmpty ? other : other.IsEmpty ? this
        : new(Math.Min(Left, other.Left), Math.Min(Bottom, other.Bottom), Math.Max(Right, other.Right), Math.Max(Top, other.Top));

    public bool Overlaps(PixelRect other) => Left < other.Right && other.Left < Right && Bottom < other.Top && other.Bottom < Top;
}
