using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>
/// An atlas made from vector pictures when a figure is loaded. It stays a drawing itself, so that the figure is sharp at
/// every size. Each picture has its file's name without ending.
/// </summary>
public sealed class DrawnAtlas
{
    /// <summary>Between two pictures, so that none shows at its neighbour's edge.</summary>
    const float Gap = 4;

    public SkeletonAtlas Atlas { get; } = new();
    public VectorPicture Page { get; }

    readonly List<AtlasRegion> regions = [];

    /// <summary>Rows of pictures, the tallest first, on a page about as wide as high.</summary>
    public DrawnAtlas(IEnumerable<string> svgFiles)
    {
        var parts = svgFiles.Select(Load).OrderByDescending(p => p.Size.Y).ThenBy(p => p.Name, StringComparer.Ordinal).ToList();
        if (parts.Count == 0) throw new SkeletonFormatException("It has no pictures");
        var width = Math.Max(MathF.Sqrt(parts.Sum(p => (p.Size.X + Gap) * (p.Size.Y + Gap))) * 1.08f, parts.Max(p => p.Size.X) + 2 * Gap);
        var places = new List<SKPoint>();
        float x = Gap, y = Gap, row = parts[0].Size.Y;
        foreach (var part in parts)
        {
            if (x + part.Size.X + Gap > width) (x, y, row) = (Gap, y + row + Gap, part.Size.Y);
            places.Add(new(x, y));
            x += part.Size.X + Gap;
        }

        var page = Atlas.AddPage("page", (int)MathF.Ceiling(width), (int)MathF.Ceiling(y + row + Gap));
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(new SKRect(0, 0, page.Width, page.Height));
        foreach (var (part, at) in parts.Zip(places))
        {
            part.DrawAt(canvas, at);
            regions.Add(new(page, part.Name, at.X, at.Y, part.Size.X, part.Size.Y));
        }
        regions.ForEach(Atlas.Add);
        Page = VectorPicture.From(recorder.EndRecording(), "page");
    }

    /// <summary>As skeleton editors export it. The page may be saved in any size.</summary>
    public string ToText(string pageFile) => $"{pageFile}\nsize: {Atlas.Pages[0].Width}, {Atlas.Pages[0].Height}\n"
        + string.Concat(regions.Select(r => FormattableString.Invariant($"{r.Name}\n  bounds: {r.X}, {r.Y}, {r.Width}, {r.Height}\n")));

    static VectorPicture Load(string file) =>
        VectorPicture.Decode(File.ReadAllBytes(file), Path.GetFileNameWithoutExtension(file)) as VectorPicture
        ?? throw new SkeletonFormatException($"\"{Path.GetFileName(file)}\" is no drawing");
}
