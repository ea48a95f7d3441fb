using System.Text;
using System.Xml;

namespace Quendrix.Engine;

/// <summary>Reads the elements and attributes of an SVG drawing that the game knows, and nothing from outside the file.</summary>
sealed class DrawingReader
{
    const int LongestDrawing = 8_000_000, LongestDeclaration = 3000;

    /// <summary>In one element. The XML reader reads them all at once, and the time for each grows with their number.</summary>
    const int MostAttributes = 100_000;

    /// <summary>Of an attribute other than an outline. Each copy of its element reads it anew.</summary>
    const int LongestValue = 1000;

    const string Drawings = "http://www.w3.org/2000/svg", Links = "http://www.w3.org/1999/xlink";

    static readonly XmlReaderSettings settings = new()
    {
        XmlResolver = null,
        // Some programs write their namespaces as entities.
        DtdProcessing = DtdProcessing.Parse,
        MaxCharactersFromEntities = 10_000,
    };

    static readonly HashSet<string> elements =
    [
        "svg", "g", "a", "use", "symbol", "defs", "switch", "path", "rect", "circle", "ellipse", "line", "polyline", "polygon",
        "linearGradient", "radialGradient", "stop", "clipPath", "mask", "filter",
    ];

    /// <summary>The game can't draw them. They are read without their content, to be reported.</summary>
    static readonly HashSet<string> undrawn = ["image", "text", "flowRoot", "foreignObject", "pattern", "marker"];

    static readonly HashSet<string> attributes =
    [
        "id", "class", "href", "requiredExtensions", "systemLanguage", "display", "visibility", "overflow",
        "x", "y", "width", "height", "cx", "cy", "r", "rx", "ry", "x1", "y1", "x2", "y2", "fx", "fy", "fr", "d", "points",
        "transform", "transform-origin", "transform-box", "viewBox", "preserveAspectRatio",
        "color", "fill", "fill-opacity", "fill-rule", "opacity", "mix-blend-mode", "paint-order", "shape-rendering",
        "stroke", "stroke-opacity", "stroke-width", "stroke-linecap", "stroke-linejoin", "stroke-miterlimit", "stroke-dasharray", "stroke-dashoffset",
        "vector-effect", "marker-start", "marker-mid", "marker-end",
        "offset", "stop-color", "stop-opacity", "gradientUnits", "gradientTransform", "spreadMethod",
        "clip-path", "clip-rule", "clipPathUnits", "mask", "mask-type", "maskUnits", "maskContentUnits",
        "filter", "filterUnits", "primitiveUnits", "color-interpolation-filters", "in", "mode", "values", "flood-opacity", "stdDeviation",
    ];

    readonly DrawingSize size = new();
    readonly List<(DrawingElement Element, string Style)> read = [];

    /// <summary>What style sheets say of a tag, a ".class" or an "#id", each with its place among all rules.</summary>
    readonly Dictionary<string, List<(int Place, string Style)>> rules = [];

    /// <returns>The root.</returns>
    /// <exception cref="InvalidDataException">It is no drawing, or too large.</exception>
    public static DrawingElement Read(byte[] svg) => Read(svg.Length, () => Decode(svg));

    /// <summary>Ignores the encoding that the text names.</summary>
    /// <inheritdoc cref="Read(byte[])"/>
    public static DrawingElement Read(string svg) => Read(svg.Length, () => svg);

    static DrawingElement Read(int length, Func<string> text)
    {
        if (length > LongestDrawing) throw new InvalidDataException($"It has more than {LongestDrawing} letters");
        try
        {
            var svg = text().TrimStart('\uFEFF');
            CheckAttributes(svg);
            CheckDeclaration(svg);
            using var xml = Open(svg);
            return new DrawingReader().Read(xml);
        }
        catch (Exception e) when (e is XmlException or DecoderFallbackException)
        {
            throw new InvalidDataException(e.Message, e);
        }
    }

    static XmlReader Open(string svg) => XmlReader.Create(new StringReader(svg), settings);

    /// <summary>In the encoding that the first letters or the first line tell.</summary>
    static string Decode(byte[] svg)
    {
        // To tell the encoding, the XML reader may read the whole first element. "<", "=" and quotes are the same in every encoding.
        CheckAttributes(Encoding.Latin1.GetString(svg));
        using var xml = new XmlTextReader(new MemoryStream(svg)) { DtdProcessing = DtdProcessing.Ignore };
        xml.Read();
        return xml.Encoding!.GetString(svg);
    }

    static void CheckAttributes(string svg)
    {
        foreach (var range in svg.AsSpan().Split('<'))
            if (svg.AsSpan()[range] is var element && element.Count('=') > MostAttributes && element.CountAny('"', '\'') > 2 * MostAttributes)
                throw new InvalidDataException($"An element has more than {MostAttributes} attributes");
    }

    /// <summary>
    /// The XML reader takes thousands of times the memory for what a declaration says of elements. So it first tries the declaration
    /// alone, cut where it may be no longer.
    /// </summary>
    static void CheckDeclaration(string svg)
    {
        if (svg.IndexOf("<!DOCTYPE", StringComparison.Ordinal) is not (>= 0 and var start)) return;
        var beginning = svg[..Math.Min(svg.Length, start + LongestDeclaration)];
        if (beginning.Contains("<!ELEMENT")) throw new InvalidDataException("Its <!DOCTYPE> can't hold an <!ELEMENT>");
        using var xml = Open(beginning);
        try
        {
            while (xml.Read() && xml.NodeType is not (XmlNodeType.DocumentType or XmlNodeType.Element)) ;
        }
        catch (XmlException) when (beginning.Length < svg.Length)
        {
            throw new InvalidDataException($"Its <!DOCTYPE> is wrong, or has more than {LongestDeclaration} letters");
        }
    }

    DrawingElement Read(XmlReader xml)
    {
        if (xml.MoveToContent() != XmlNodeType.Element || xml.LocalName != "svg" || !IsOurs(xml)) throw new InvalidDataException("It is no SVG drawing");
        DrawingElement? open = null;
        for (var level = 1; !xml.EOF;)
        {
            // A declaration can give each element a hundred.
            size.Add(0, xml.AttributeCount);
            if (xml.NodeType != XmlNodeType.Element)
            {
                if (xml.NodeType == XmlNodeType.EndElement) (open, level) = (open?.Parent, level - 1);
                xml.Read();
            }
            else if (IsOurs(xml) && xml.LocalName == "style")
            {
                var line = LineOf(xml);
                if (!AddRules(xml.ReadElementContentAsString())) read[0].Element.Inside.Add(new("style", line, null, [], []));
            }
            else if (IsOurs(xml) && undrawn.Contains(xml.LocalName))
            {
                var element = Add(xml, open, level);
                // Each stray click with a text tool leaves one without a letter.
                if (!Skip(xml) && element.Tag is ("text" or "flowRoot")) open?.Inside.RemoveAt(open.Inside.Count - 1);
            }
            else if (IsOurs(xml) && (elements.Contains(xml.LocalName) || open?.Tag == "filter"))
            {
                var element = Add(xml, open, level);
                if (!xml.IsEmptyElement) (open, level) = (element, level + 1);
                xml.Read();
            }
            else Skip(xml);
        }
        foreach (var (element, style) in read)
        {
            if (rules.Count > 0) ApplyRules(element);
            Apply(style, element);
        }
        return read[0].Element;
    }

    static int LineOf(XmlReader xml) => ((IXmlLineInfo)xml).LineNumber;

    static bool IsOurs(XmlReader xml) => xml.NamespaceURI is "" or Drawings;

    /// <returns>Whether a letter stands in the element.</returns>
    bool Skip(XmlReader xml)
    {
        var (isFound, level) = (false, xml.Depth);
        if (!xml.IsEmptyElement)
            while (xml.Read() && xml.Depth > level)
            {
                size.Add(0, xml.AttributeCount);
                isFound |= xml.NodeType is XmlNodeType.Text or XmlNodeType.CDATA;
            }
        xml.Read();
        return isFound;
    }

    DrawingElement Add(XmlReader xml, DrawingElement? parent, int level)
    {
        size.AddElement(level);
        var element = new DrawingElement(xml.LocalName, LineOf(xml), parent, [], []);
        var style = "";
        while (xml.MoveToNextAttribute())
            if (xml.LocalName == "href" && xml.NamespaceURI is "" or Links)
            {
                // Photos stand here as text.
                if (!undrawn.Contains(element.Tag)) Set(element, "href", xml.Value);
            }
            else if (xml.NamespaceURI != "") continue;
            else if (xml.LocalName == "style") style = xml.Value;
            else if (attributes.Contains(xml.LocalName)) Set(element, xml.LocalName, xml.Value);
        xml.MoveToElement();
        read.Add((element, style));
        parent?.Inside.Add(element);
        return element;
    }

    void Set(DrawingElement element, string attribute, string value)
    {
        size.Add(0, attribute.Length + value.Length);
        if (value.Length <= LongestValue || attribute is "d" or "points") element.Attributes[attribute] = value;
    }

    void Apply(string style, DrawingElement element)
    {
        foreach (var range in style.AsSpan().Split(';'))
        {
            var entry = style.AsSpan()[range];
            if (entry.IndexOf(':') is not (> 0 and var colon)) continue;
            var attribute = entry[..colon].Trim().ToString();
            var value = entry[(colon + 1)..].ToString().Replace("!important", "").Trim();
            // Programs write such a colour behind a plainer one, for those who know it.
            if (attributes.Contains(attribute) && !value.StartsWith("color(", StringComparison.Ordinal)) Set(element, attribute, value);
        }
    }

    /// <summary>Rules for ids count more than those for classes, and these more than those for tags; of each kind the last.</summary>
    void ApplyRules(DrawingElement element)
    {
        var classes = element["class"].Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).Distinct().SelectMany(name => For("." + name));
        foreach (var (_, style) in (List<(int, string)>)[.. For("*"), .. For(element.Tag), .. classes.OrderBy(rule => rule.Place), .. For("#" + element["id"])])
        {
            // A few letters can ask for the same rules at each element.
            size.Add(0, 1 + style.Length);
            Apply(style, element);
        }

        List<(int Place, string Style)> For(string selector) => rules.GetValueOrDefault(selector) ?? [];
    }

    /// <summary>Other rules than those for single tags, classes and ids will fit no element.</summary>
    /// <returns>False when there is such a rule for a part of the drawing.</returns>
    bool AddRules(string sheet)
    {
        var areKnown = true;
        var pieces = sheet.Split("/*");
        sheet = pieces[0] + string.Concat(pieces.Skip(1).Select(piece => piece.Split("*/", 2).ElementAtOrDefault(1)));
        for (int start = 0, open; start < sheet.Length && (open = sheet.IndexOf('{', start)) >= 0;)
        {
            // Some rules hold others, for special cases.
            var (end, depth) = (open + 1, 1);
            for (; end < sheet.Length && depth > 0; end++) depth += sheet[end] switch { '{' => 1, '}' => -1, _ => 0 };
            var style = sheet[(open + 1)..end].TrimEnd('}');
            foreach (var selector in sheet[start..open].Split(';')[^1].Split(','))
            {
                size.Add(0, 1 + selector.Length);
                var name = selector.Trim();
                if (!rules.TryGetValue(name, out var same)) rules[name] = same = [];
                same.Add((start, style));
                areKnown &= name.TrimStart('.', '#').AsSpan().IndexOfAny(" .#>[") < 0 || name.AsSpan().IndexOfAny(":@") >= 0;
            }
            start = end;
        }
        return areKnown;
    }
}
