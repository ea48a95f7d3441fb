namespace Quendrix.Engine;

/// <summary>Answers how large a text would be, without building a layout of it: cheap enough to ask for every size in turn.</summary>
public static class TextMeasure
{
    /// <summary>Without wrapping, spaces at the end included.</summary>
    public static float PreferredWidth(string text, TextFormat format)
    {
        var shaped = ShapedText.Of(text, format);
        var lines = new LineBreaker(shaped, format, 0, format.Size);
        var widest = 0f;
        while (lines.Next(out var line)) widest = Math.Max(widest, Math.Max(line.Width, shaped.X[line.End] - shaped.X[line.Start]));
        return widest * format.Size;
    }

    /// <summary>Wrapped to the width; 0 is no limit.</summary>
    public static float PreferredHeight(string text, TextFormat format, float width) => Extent(text, format, width).Height;

    public static int LineCount(string text, TextFormat format, float width) => Extent(text, format, width).Lines;

    /// <summary>All three at once of a text wrapped to the width: its widest line, its height and how many lines it has.</summary>
    public static TextExtent Extent(string text, TextFormat format, float width)
    {
        var lines = new LineBreaker(ShapedText.Of(text, format), format, width, format.Size);
        float widest = 0, bottom = 0;
        var count = 0;
        for (; lines.Next(out var line); count++)
        {
            widest = Math.Max(widest, line.Width);
            bottom = Math.Max(bottom, line.Bottom);
        }
        return new(widest * format.Size, bottom * format.Size, count);
    }

    /// <summary>The first character of each line.</summary>
    public static List<int> LineStarts(string text, TextFormat format, float width)
    {
        var lines = new LineBreaker(ShapedText.Of(text, format), format, width, format.Size);
        var starts = new List<int>();
        while (lines.Next(out var line)) starts.Add(line.Start);
        return starts;
    }

    /// <summary>Whether all of it stands inside the container and no word is cut. A side of 0 is no limit.</summary>
    public static bool Fits(string text, TextFormat format, Vec2 container) =>
        Fits(ShapedText.Of(text, format), format, container, format.Size);

    /// <summary>The largest size from max down to min at which the text fits; min when none does.</summary>
    public static float LargestSize(string text, TextFormat format, Vec2 container, float max, float min, float step = 1)
    {
        var shaped = ShapedText.Of(text, format);
        for (var i = 0; max - i * step > min; i++)
            if (Fits(shaped, format, container, max - i * step)) return max - i * step;
        return min;
    }

    static bool Fits(ShapedText text, TextFormat format, Vec2 container, float size)
    {
        var width = container.X > 0 ? container.X / size + LineBreaker.Forgiven : float.PositiveInfinity;
        var height = container.Y > 0 ? container.Y / size + LineBreaker.Forgiven : float.PositiveInfinity;
        var lines = new LineBreaker(text, format, container.X, size);
        while (lines.Next(out var line))
            if (line.CutsWord || line.Width > width || line.Bottom > height) return false;
        return true;
    }
}
