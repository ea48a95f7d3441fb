namespace Quendrix.Painting;

public sealed partial class mobilePainter
{
    /// <summary>Images for the two stamp modes; they keep their pixels. Patterns are square.</summary>
    public Texture[] customBrushes = [], customPatterns = [];
    public int selectedBrush, selectedPattern;

    /// <summary>A blending stamp takes its strength from its own alpha in place of the paint's.</summary>
    public bool useCustomBrushAlpha;

    Texture? stamp, pattern;

    public void ReadCurrentCustomBrush() => stamp = customBrushes[selectedBrush];

    public void ReadCurrentCustomPattern()
    {
        if (customPatterns.ElementAtOrDefault(selectedPattern) is { } chosen) pattern = chosen;
        else Log.Error($"Problem: No custom patterns assigned on {nameof(mobilePainter)}");
    }

    /// <summary>Near an edge the stamp moves in, so that all of it shows.</summary>
    public void DrawCustomBrush(int px, int py)
    {
        if (stamp is null || stamp.Width > picture.Width || stamp.Height >= picture.Height) return;
        int left = Math.Clamp(px - stamp.Width / 2, 0, picture.Width - stamp.Width);
        int bottom = Math.Clamp(py - stamp.Width / 2, 1, picture.Height - stamp.Height);
        var image = Color32.Pixels(stamp.Argb);
        for (int i = 0; i < image.Length; i++)
        {
            if (image[i].A == 0) continue;
            float share = !useAdditiveColors ? 1 : useCustomBrushAlpha ? Math.Clamp(brushAlphaStrength * image[i].A, 0, 1) : BlendShare;
            ref var pixel = ref picture.Pixels[left + i % stamp.Width + (bottom + i / stamp.Width) * picture.Width];
            pixel = pixel.Toward(image[i], share);
        }
        NoteChange(left, bottom, left + stamp.Width, bottom + stamp.Height);
    }

    /// <summary>The pattern is fixed to the canvas, so that strokes over each other fit together.</summary>
    public void DrawPatternCircle(int x, int y)
    {
        if (pattern is null || useAdditiveColors) return;
        var image = Color32.Pixels(pattern.Argb);
        for (var (row, top) = CircleRows(y); row < top; row++)
            for (var (column, right) = CircleRow(x, row - y); column < right; column++)
            {
                int at = column + row * picture.Width;
                if (IsLockedOut(at)) continue;
                picture.Pixels[at] = image[column % pattern.Width + row % pattern.Height * pattern.Width];
                NoteChange(column, row);
            }
    }
}
