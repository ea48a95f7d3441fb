using System.Globalization;
using System.Xml.Linq;

namespace Quendrix.Packing;

/// <summary>
/// Turns a drawing in our style into a page to colour: shapes with a dark outline stay as white shapes with a black one,
/// small dark ones such as eyes stay, and light, shade and patterns go. Arms and legs are thick lines over thicker dark
/// ones: they turn white.
/// </summary>
static class ColouringPage
{
    const float DarkBelow = 0.35f, ThickFrom = 4;

    static readonly string[] shapes = ["path", "ellipse", "circle", "rect", "polygon", "polyline", "line"];

    public static string From(string svg)
    {
        var page = XElement.Parse(svg);
        var ns = page.Name.Namespace;
        foreach (var shape in page.Descendants().Where(element => shapes.Contains(element.Name.LocalName)).ToList())
        {
            if (IsDark(Of(shape, "stroke")))
            {
                shape.SetAttributeValue("stroke", "#000000");
                if (Of(shape, "fill") != "none") shape.SetAttributeValue("fill", "#FFFFFF");
            }
            else if (Of(shape, "fill") == "none" && Number(Of(shape, "stroke-width")) >= ThickFrom) shape.SetAttributeValue("stroke", "#FFFFFF");
            else if (IsDark(Of(shape, "fill")) && Of(shape, "opacity") == "" && Of(shape, "fill-opacity") == "") shape.SetAttributeValue("fill", "#000000");
            else shape.Remove();
        }
        page.AddFirst(new XElement(ns + "rect", new XAttribute("width", "100%"), new XAttribute("height", "100%"), new XAttribute("fill", "#FFFFFF")));
        return page.ToString(SaveOptions.DisableFormatting);
    }

    // A group hands its colours down.
    static string Of(XElement shape, string name) =>
        shape.AncestorsAndSelf().Select(element => (string?)element.Attribute(name)).FirstOrDefault(value => value != null) ?? "";

    static float Number(string text) => float.TryParse(text, CultureInfo.InvariantCulture, out float number) ? number : 0;

    static bool IsDark(string color)
    {
        if (color.Length != 7 || !int.TryParse(color.AsSpan(1), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out int rgb)) return false;
        return (0.3f * (rgb >> 16) + 0.59f * (rgb >> 8 & 255) + 0.11f * (rgb & 255)) / 255 < DarkBelow;
    }
}
