namespace Quendrix.Engine;

/// <summary>Where the picture lies in a window of another shape: as large as fits, with bars beside it. In real pixels.</summary>
public readonly record struct PictureFrame(int X, int Y, int Width, int Height)
{
    public static PictureFrame Fit(int width, int height, float aspect)
    {
        int w = Math.Max(1, width), h = Math.Max(1, height);
        if (w > h * aspect) w = Math.Max(1, (int)MathF.Round(h * aspect));
        else h = Math.Max(1, (int)MathF.Round(w / aspect));
        return new((width - w) / 2, (height - h) / 2, w, h);
    }

    /// <summary>A point of the window, counted from its upper left corner, in units of the picture.</summary>
    public Vec2 ToScreen(float x, float y)
    {
        var unit = Height / Screen.Height;
        return new((x - X) / unit, Screen.Height - (y - Y) / unit);
    }

    /// <summary>The other way round.</summary>
    public Vec2 FromScreen(Vec2 point)
    {
        var unit = Height / Screen.Height;
        return new(X + point.X * unit, Y + (Screen.Height - point.Y) * unit);
    }
}
