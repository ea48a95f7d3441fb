/*
 * Rasterises SVG files onto as many bitmap pages as they need and records where each one lies. The
 * constructor loads and sorts all drawings, then calls FillPage until the list is empty; each call
 * takes drawings from the front, paints them and adds one page to Atlas and one image to Images,
 * so a page's Index also finds its image.
 */
using SkiaSharp;
using Svg.Skia;

namespace Quendrix.Engine;

/// <summary>
/// An atlas made from vector pictures when a figure is loaded, at the size it will be shown. Each picture keeps its file
/// name without ending as its name.
/// </summary>
public sealed class DrawnAtlas
{
    const int PageSize = 2048, Gap = 2;

    readonly float pixelsPerUnit;
    readonly List<SKImage> images = [];

    public SkeletonAtlas Atlas { get; } = new();
    public IReadOnlyList<SKImage> Images => images;

    public DrawnAtlas(IEnumerable<string> svgFiles, float pixelsPerUnit)
    {
        // Set before the files are loaded, because Load already uses it to work out sizes in
        // pixels.
        this.pixelsPerUnit = pixelsPerUnit;
        var pictures = svgFiles.Select(Load).OrderByDescending(p => p.Height).ThenBy(p => p.Name, StringComparer.Ordinal).ToList();
        while (pictures.Count > 0) FillPage(pictures);
    }

    sealed record Drawing(string Name, SKPicture Picture, int Width, int Height);

    Drawing Load(string file)
    {
        var svg = new SKSvg();
        if (svg.Load(file) is not { } picture) throw new SkeletonFormatException($"\"{file}\" is no vector picture");
        var size = picture.CullRect.Size;
        return new(Path.GetFileNameWithoutExtension(file), picture, Pixels(size.Width), Pixels(size.Height));
    }

    /// <summary>
    /// Rounds up, so 10.2 units at 2 pixels each take 21. The upper limit of 2044 leaves room for a
    /// gap on both sides, so even the largest picture fits an empty page and each FillPage call
    /// places at least one; otherwise the constructor's loop would not end.
    /// </summary>
    int Pixels(float units) => Math.Clamp((int)MathF.Ceiling(units * pixelsPerUnit), 1, PageSize - 2 * Gap);

    /// <summary>Rows of pictures, the tallest first. What finds no room stays for the next page.</summary>
    void FillPage(List<Drawing> pictures)
    {
        var placed = new List<(Drawing Drawing, int X, int Y)>();
        int x = Gap, y = Gap, row = 0, width = 0;
        foreach (var picture in pictures)
        {
            if (x + picture.Width + Gap > PageSize) (x, y, row) = (Gap, y + row + Gap, 0);
            // Stopping here, not skipping ahead, keeps the placed pictures an unbroken run from
            // the front, which RemoveRange below relies on.
            if (y + picture.Height + Gap > PageSize) break;
            placed.Add((picture, x, y));
            x += picture.Width + Gap;
            row = Math.Max(row, picture.Height);
            width = Math.Max(width, x);
        }
        pictures.RemoveRange(0, placed.Count);

        // Pictures of 100 by 50 and 60 by 40 go to (2, 2) and (104, 2) and make a page of 166 by
        // 54.
        var page = Atlas.AddPage($"page{images.Count}", width, y + row + Gap);
        using var surface = SKSurface.Create(new SKImageInfo(page.Width, page.Height));
        surface.Canvas.Clear(SKColors.Transparent);
        foreach (var (drawing, left, top) in placed)
        {
            Paint(surface.Canvas, drawing, left, top);
            Atlas.Add(new(page, drawing.Name, left, top, drawing.Width, drawing.Height));
        }
        images.Add(surface.Snapshot());
    }

    static void Paint(SKCanvas canvas, Drawing drawing, int left, int top)
    {
        var box = drawing.Picture.CullRect;
        canvas.Save();
        // Clips in page pixels, before the canvas is moved and scaled, so that nothing spills onto
        // a neighbour.
        canvas.ClipRect(SKRect.Create(left, top, drawing.Width, drawing.Height));
        canvas.Translate(left, top);
        canvas.Scale(drawing.Width / box.Width, drawing.Height / box.Height);
        // Applied to the drawing first: its box may not begin at 0, 0, so its corner is moved
        // there before scaling.
        canvas.Translate(-box.Left, -box.Top);
        canvas.DrawPicture(drawing.Picture);
        canvas.Restore();
        // The picture is released once painted, so a Drawing can be painted only once.
        drawing.Picture.Dispose();
    }
}
