using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using Quendrix.Painting;
using Svg;

namespace Quendrix.Packing;

/// <summary>
/// Turns a drawing in our style into a page to colour: hard black lines, and between them flat areas in the drawing's
/// colours. The game takes every colour as one region and shows it white, so no two areas get quite the same.
/// </summary>
static partial class ColouringPage
{
    const float ThickFrom = 4;

    /// <summary>Shares of the page. Smaller areas are too small for a finger, and much smaller ones become part of the line.</summary>
    const float SmallArea = 0.0004f, Speck = 0.00002f;

    /// <summary>The drawing is looked at for its colours at a fraction of the page's size.</summary>
    const int ColourStep = 2;

    static readonly string[] shapes = ["path", "ellipse", "circle", "rect", "polygon", "polyline", "line"];
    static readonly Color32 sky = Color32.Of(Color.Parse("CDEEFA"));

    /// <summary>Stands for white, so that the magic paint shows on every area.</summary>
    static readonly Color32 offWhite = Color32.Of(Color.Parse("F0EEFB"));

    sealed record Area(PageRegions.Run[] Runs, int Size, Color32 Color);

    /// <summary>A PNG with a longest side of so many pixels.</summary>
    public static byte[] Draw(string svg, int side)
    {
        var colours = Render(svg, side / ColourStep);
        var drawing = PlainDrawing.Of(svg);
        var page = Render(Outlines(drawing), side);
        var pixels = Color32.Pixels(page.Argb);
        var isLine = new bool[pixels.Length];
        for (int i = 0; i < isLine.Length; i++) isLine[i] = pixels[i] is { A: > 0, G: < 128 };
        // Where parts of the drawing were left out, the packer reports those instead.
        if (!isLine.Contains(true) && drawing.LeftOut.Count == 0)
            throw new InvalidDataException(colours.Argb.ContainsAnyExcept((byte)0)
                ? "As a page to colour it is empty: no shape has a dark outline" : MediaFiles.Blank);
        var areas = from runs in PageRegions.Find(isLine, page.Width)
                    let size = runs.Sum(run => run.Length)
                    where size > Speck * isLine.Length
                    orderby size descending
                    select new Area(runs, size, MainColour(runs, page.Width, colours));
        pixels.Fill(Color32.Black);
        var taken = new HashSet<Color32> { Color32.Black };
        foreach (var region in Regions([.. areas], SmallArea * isLine.Length))
        {
            var color = region[0].Color;
            for (int step = color.B < 128 ? 1 : -1; !taken.Add(color);) color = color with { B = (byte)(color.B + step) };
            foreach (var run in region.SelectMany(area => area.Runs)) pixels.Slice(run.Start, run.Length).Fill(color);
        }
        byte[] png = page.ToFlatPng();
        page.Free();
        colours.Free();
        return png;
    }

    /// <summary>Each area is a region. Small ones, and those beyond the limit, join the nearest of their colour.</summary>
    static List<List<Area>> Regions(Area[] largestFirst, float small)
    {
        var regions = largestFirst.Select(area => new List<Area> { area }).ToList();
        for (int i = regions.Count - 1; i > 0 && (regions.Count > ColorMap.MostRegions || largestFirst[i].Size < small); i--)
        {
            var area = largestFirst[i];
            bool isGlint = area.Color == offWhite && area.Size < small;
            var alike = regions.Take(i).Where(region => region[0].Color == area.Color && (!isGlint || region[0].Size < small));
            var host = alike.MinBy(region => Math.Abs(region[0].Runs[0].Start - area.Runs[0].Start));
            // A sliver of a colour of its own, which no finger can hit, becomes part of the line.
            if (host is null && (isGlint || area.Size >= small / 3)) continue;
            host?.AddRange(regions[i]);
            regions.RemoveAt(i);
        }
        return regions.Count <= ColorMap.MostRegions ? regions
            : throw new InvalidDataException($"As a page to colour it has {regions.Count} colours; at most {ColorMap.MostRegions} are possible");
    }

    /// <summary>The colour that covers most of an area; sky where the drawing is transparent.</summary>
    static Color32 MainColour(PageRegions.Run[] runs, int pageWidth, Texture colours)
    {
        var counts = new Dictionary<Color32, int>();
        foreach (var run in runs)
            for (int at = run.Start + Math.Min(run.Length / 2, 2 * ColourStep); at < run.Start + run.Length; at += 8 * ColourStep)
            {
                var seen = Color32.Of(colours.GetPixel(at % pageWidth / ColourStep, at / pageWidth / ColourStep));
                var color = seen.A < 128 ? sky : seen.IsWhite ? offWhite : seen with { A = 255 };
                counts[color] = counts.GetValueOrDefault(color) + 1;
            }
        return counts.MaxBy(count => count.Value).Key;
    }

    static Texture Render(string svg, int side)
    {
        if (VectorPicture.Parse(svg) is not VectorPicture picture) throw new InvalidDataException(MediaFiles.Unreadable);
        var pixels = picture.Draw(side / Math.Max(picture.Size.X, picture.Size.Y), keepPixels: true);
        picture.Free();
        return pixels;
    }

    /// <summary>
    /// Shapes with a dark outline stay as white shapes with a black one, small dark ones such as eyes stay, and light, shade
    /// and patterns go. Arms and legs are thick lines over thicker dark ones: they turn white.
    /// </summary>
    static string Outlines(PlainDrawing drawing)
    {
        var page = XElement.Parse(drawing.Svg);
        foreach (var shape in page.Descendants().Where(IsDrawnShape).ToList())
        {
            if (IsDark(ColourOf(shape, "stroke")))
            {
                shape.SetAttributeValue("stroke", "#000000");
                if (Of(shape, "fill") != "none") shape.SetAttributeValue("fill", "#FFFFFF");
            }
            else if (Of(shape, "fill") == "none" && Number(Of(shape, "stroke-width")) >= ThickFrom) shape.SetAttributeValue("stroke", "#FFFFFF");
            else if (shape.Name.LocalName != "rect" && IsDark(ColourOf(shape, "fill")) && Of(shape, "opacity") is "" or "1"
                && Of(shape, "fill-opacity") is "" or "1") shape.SetAttributeValue("fill", "#000000");
            else if (!IsGlint(shape)) shape.Remove();
        }
        page.AddFirst(new XElement(page.Name.Namespace + "rect", new XAttribute("width", "100%"), new XAttribute("height", "100%"),
            new XAttribute("fill", "#FFFFFF"), new XAttribute("stroke", "none")));
        return page.ToString(SaveOptions.DisableFormatting);
    }

    /// <summary>The plain drawing holds its clips and masks, with all that they use, in the "defs".</summary>
    static bool IsDrawnShape(XElement element) =>
        shapes.Contains(element.Name.LocalName) && !element.Ancestors().Any(holder => holder.Name.LocalName == "defs");

    static bool IsGlint(XElement shape) =>
        shape.Name.LocalName == "circle" && Of(shape, "fill") is "#FFF" or "#FFFFFF" && Number(Of(shape, "r")) < ThickFrom;

    // A group hands its colours down.
    static string Of(XElement shape, string name) =>
        shape.AncestorsAndSelf().Select(element => (string?)element.Attribute(name)).FirstOrDefault(value => value != null) ?? "";

    static string ColourOf(XElement shape, string paint) =>
        Of(shape, paint) is var colour && !colour.Equals("currentColor", StringComparison.OrdinalIgnoreCase) ? colour
        : Of(shape, "color") is not "" and var current ? current : "black";

    static float Number(string text) => float.TryParse(text, CultureInfo.InvariantCulture, out float number) ? number : 0;

    /// <summary>The colours of lines: red, green and blue are all below the half. A dark red is a colour like others.</summary>
    static bool IsDark(string color)
    {
        if (color is "" or "none") return false;
        try
        {
            return new SvgColourConverter().ConvertFromInvariantString(Fraction().Replace(color, "")) is System.Drawing.Color { A: > 0, R: < 128, G: < 128, B: < 128 };
        }
        catch (Exception e) when (e is ArgumentException or SvgException)
        {
            return false; // A gradient, or a word for the colour of something else
        }
    }

    /// <summary>Matches the decimals in "rgb(120.5, 30, 40)", which the converter doesn't know.</summary>
    [GeneratedRegex(@"(?<=^rgb\([^%]*)\.\d+(?!\d*%)")]
    private static partial Regex Fraction();
}
