namespace Quendrix.Painting;

/// <summary>The regions of a picture to colour: every colour in it is one, numbered from 1 in the order of first sight.</summary>
/// <param name="Regions">One byte a pixel, bottom row first; 0 is a line.</param>
/// <param name="Colors">Each region's colour in the finished picture.</param>
public sealed record ColorMap(byte[] Regions, Color32[] Colors)
{
    public const int TableSize = 50, MostRegions = TableSize - 1;

    /// <summary>The picture has too many colours; those that found no place count as lines.</summary>
    public bool HasOverflow { get; private init; }

    public static ColorMap Build(ReadOnlySpan<Color32> pixels, ReadOnlySpan<Color32> nonColorableColors)
    {
        var (regions, colors) = (new byte[pixels.Length], new Color32[TableSize]);
        var (last, hasOverflow) = (0, false);
        for (int at = 0, length; at < pixels.Length; at += length)
        {
            length = Color32.RunLength(pixels, at);
            var pixel = pixels[at];
            if (pixel.HasRgbOfAny(nonColorableColors)) continue;
            // Entry 0 is black, so that black is always a line.
            int region = 0;
            while (region <= last && !colors[region].HasRgbOf(pixel)) region++;
            if (region > MostRegions)
            {
                hasOverflow = true;
                continue;
            }
            if (region > last) colors[last = region] = pixel;
            regions.AsSpan(at, length).Fill((byte)region);
        }
        return new(regions, colors) { HasOverflow = hasOverflow };
    }

    /// <summary>For pictures that keep their regions in the alpha channel: the last colour met for each alpha.</summary>
    public static Color32[] ColorsByAlpha(ReadOnlySpan<Color32> pixels)
    {
        var colors = new Color32[256];
        for (int at = 0; at < pixels.Length; at += Color32.RunLength(pixels, at))
            if (pixels[at].A < PaintPicture.LineAlpha) colors[pixels[at].A] = pixels[at];
        return colors;
    }

    /// <summary>From the files beside a picture. Null when one of them is missing or doesn't fit.</summary>
    public static ColorMap? Read(string picturePath, int pixelCount)
    {
        string path = Storage.GetPathWoTs(picturePath);
        if (Storage.ReadBytes(path + ".map") is not { } regions || regions.Length != pixelCount) return null;
        var colors = Color32.Pixels(Storage.ReadBytes(path + ".col") ?? []).ToArray();
        return regions.Max() < colors.Length ? new(regions, colors) : null;
    }

    /// <summary>Writes the map last, so that a map never exists without its table.</summary>
    public bool Write(string picturePath) =>
        Storage.WriteServed(picturePath + ".col", [.. Colors.SelectMany(color => new[] { color.A, color.R, color.G, color.B })]) &&
        Storage.WriteServed(picturePath + ".map", Regions);
}
