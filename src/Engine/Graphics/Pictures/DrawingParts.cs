/*
 * Builds a graph of an SVG's elements from an XML reader, and throws when it grows too large or
 * too deep or runs in a circle once references are followed. Check is the way in. Read makes a
 * part for each element and links it to its parent, gathering references and style sheets, which
 * become links only when the names are known. Measure then walks the graph down from the document
 * and sums it. A drawing inside a data address gets its own instance, but its graph hangs in the
 * outer one and its links go on the same count.
 */
using System.Text;
using System.Text.RegularExpressions;
using System.Xml;
using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>
/// Counts the elements of a drawing, where each reference counts as all that it names: ten masks that use another one ten
/// times, and so on, fit into two kilobytes and would keep the SVG library busy for days.
/// </summary>
/// <param name="level">How deep this drawing lies in another one.</param>
/// <param name="links">The references that the outer drawing has counted so far.</param>
sealed partial class DrawingParts(int level = 0, int links = 0)
{
    const int MostLevels = 100, MostElements = 20_000;

    /// <summary>
    /// Stands above the root element, so the stack in Read keeps something to peek at. The limits
    /// in Measure allow one more for it.
    /// </summary>
    readonly Part document = new("");
    readonly List<(Part From, string Id)> references = [];
    readonly List<string> styleSheets = [];

    /// <summary>By "#id", ".class" and tag, as style sheets call them.</summary>
    readonly Dictionary<string, List<Part>> named = [];

    int links = links;

    sealed class Part(string tag)
    {
        public readonly string Tag = tag;
        public readonly List<Part> Inside = [];
        /// <summary>
        /// Elements stays 0 until Measure comes to the part; Levels is the longest chain below it.
        /// </summary>
        public int Elements, Levels;
        public bool IsOpen;
    }

    /// <exception cref="InvalidDataException">There is too much of it, or it holds itself.</exception>
    public static void Check(XmlReader reader) => Measure(new DrawingParts().Read(reader), 1);

    Part Read(XmlReader reader)
    {
        var open = new Stack<Part>([document]);
        while (reader.Read())
        {
            if (reader.NodeType == XmlNodeType.EndElement) open.Pop();
            else if (reader.NodeType is XmlNodeType.Text or XmlNodeType.CDATA && open.Peek().Tag == "style") styleSheets.Add(reader.Value);
            if (reader.NodeType != XmlNodeType.Element) continue;

            var part = new Part(reader.LocalName);
            Link(open.Peek(), part);
            // An empty element has no end node to pop it. This must be asked before the attributes
            // are visited, since the reader answers false while on one.
            if (!reader.IsEmptyElement) open.Push(part);
            if (open.Count + level > MostLevels) throw TooLarge();
            Name(part, part.Tag);
            while (reader.MoveToNextAttribute()) Add(part, reader.LocalName, reader.Value, open.Count + level);
        }
        foreach (var (from, id) in references) Link([from], id);
        foreach (var sheet in styleSheets) Apply(sheet);
        return document;
    }

    /// <summary>
    /// Name and value are joined so that an attribute reads like a style declaration and one
    /// pattern serves both: mask="url(#a)" becomes "mask:url(#a)".
    /// </summary>
    void Add(Part part, string attribute, string value, int at)
    {
        if (attribute == "id") Name(part, "#" + value);
        else if (attribute == "class")
            foreach (var name in value.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)) Name(part, "." + name);
        else if (attribute == "href" && value.StartsWith("data:", StringComparison.OrdinalIgnoreCase)) AddFile(part, value, at);
        else references.AddRange(Ids($"{attribute}:{value}").Select(id => (part, id)));
    }

    /// <summary>A picture or another drawing that stands in the text itself.</summary>
    void AddFile(Part part, string address, int at)
    {
        var comma = address.IndexOf(',');
        if (comma < 0) return;
        var content = Uri.UnescapeDataString(address[(comma + 1)..]);
        var isBase64 = address.AsSpan(0, comma).TrimEnd().EndsWith("base64", StringComparison.OrdinalIgnoreCase);
        var file = isBase64 ? Convert.FromBase64String(content) : Encoding.UTF8.GetBytes(content);
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec is null)
        {
            // What the codec doesn't know as a picture is read as a drawing. Its names stay its
            // own, so equal ids inside and outside don't mix.
            using var reader = DrawingReader.Unchecked(file);
            var inner = new DrawingParts(at, links);
            var root = inner.Read(reader);
            links = inner.links;
            Link(part, root);
        }
        else if (Texture.IsTooLarge(codec.Info)) throw new InvalidDataException($"A picture in it has {codec.Info.Width} × {codec.Info.Height} pixels");
    }

    /// <summary>Links every element that a rule may mean to what the rule names.</summary>
    void Apply(string sheet)
    {
        if (sheet.Contains('\\')) throw new InvalidDataException("Its style sheet has a \"\\\", which could hide a reference");
        // Braces in quoted text would split the rules wrongly. The rest of the text stays, as
        // url("#a") needs it.
        sheet = CommentOrText().Replace(sheet, found => found.Value[0] == '/' ? " " : found.Value.Replace('{', ' ').Replace('}', ' '));
        foreach (var rule in sheet.Split('}'))
        {
            var end = Math.Max(0, rule.LastIndexOf('{'));
            var selector = rule[..end];
            // Errs towards too many: "g.a" means each g and each .a, so a g of class a is linked
            // twice. With "*", "[" or ":" it is all tags; keys with "#" or "." would only repeat
            // parts.
            var styled = selector.AsSpan().IndexOfAny("*[:") >= 0 ? named.Where(name => char.IsLetter(name.Key[0])).SelectMany(name => name.Value)
                : SelectorName().Matches(selector).SelectMany(name => named.GetValueOrDefault(name.Value) ?? []);
            foreach (var id in Ids(rule[end..])) Link(styled, id);
        }
    }

    void Name(Part part, string name)
    {
        if (!named.TryGetValue(name, out var parts)) named[name] = parts = [];
        parts.Add(part);
    }

    void Link(IEnumerable<Part> from, string id)
    {
        // Of several with one id the first counts.
        if (!named.TryGetValue("#" + id, out var parts)) return;
        foreach (var part in from) Link(part, parts[0]);
    }

    void Link(Part from, Part to)
    {
        // Stops the graph from growing while it is still being read.
        if (++links > MostElements) throw TooLarge();
        from.Inside.Add(to);
    }

    static void Measure(Part part, int level)
    {
        // Must come before the test for measured parts, because an open part already has a count.
        if (part.IsOpen) throw new InvalidDataException($"An element \"{part.Tag}\" holds itself");
        if (level > MostLevels + 1) throw TooLarge();
        // Each part is summed once, however many links lead to it.
        if (part.Elements > 0) return;
        part.IsOpen = true;
        part.Elements = 1;
        foreach (var inner in part.Inside)
        {
            Measure(inner, level + 1);
            part.Elements += inner.Elements;
            part.Levels = Math.Max(part.Levels, 1 + inner.Levels);
            // Checked after each addition, so the sum can't overflow. Ten links to a part of 11
            // give 1 + 10 × 11 = 111. Levels catches depth below parts that were measured earlier
            // and aren't walked again.
            if (part.Elements > MostElements + 1 || part.Levels > MostLevels) throw TooLarge();
        }
        part.IsOpen = false;
    }

    static InvalidDataException TooLarge() =>
        new($"It has more than {MostElements} elements or {MostLevels} levels, where each reference counts as all that it names");

    static IEnumerable<string> Ids(string style) => Reference().Matches(style).Select(found => found.Groups["id"].Value.Trim());

    [GeneratedRegex("""(?:url\(\s*["']?|(?:href|mask|clip-path|filter|marker[a-z-]{0,6})\s*:\s*)#(?<id>[^"');]+)""", RegexOptions.IgnoreCase)]
    private static partial Regex Reference();

    /// <summary>
    /// An unclosed comment runs to the end of the sheet.
    /// </summary>
    [GeneratedRegex("""/\*.*?(\*/|$)|"[^"\n\r\f]*"|'[^'\n\r\f]*'""", RegexOptions.Singleline)]
    private static partial Regex CommentOrText();

    [GeneratedRegex(@"[#.]?[\w-]+")]
    private static partial Regex SelectorName();
}
