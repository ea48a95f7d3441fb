using System.Text.RegularExpressions;
using System.Xml;
using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>
/// Counts the elements of a drawing, where each reference counts as all that it names: ten masks that use another one ten
/// times, and so on, fit into two kilobytes and would keep the SVG library busy for days.
/// </summary>
sealed partial class DrawingParts
{
    const int MostLevels = 100, MostElements = 20_000;

    int links;

    sealed class Part(string tag)
    {
        public readonly string Tag = tag;
        public readonly List<Part> Inside = [];
        public int Elements, Levels;
        public bool IsOpen;
    }

    /// <exception cref="InvalidDataException">There is too much of it, or it holds itself.</exception>
    public void Check(XmlReader reader) => Measure(Read(reader, 0), 1);

    Part Read(XmlReader reader, int level)
    {
        var document = new Part("");
        var open = new Stack<Part>([document]);
        var references = new List<(Part From, string Id)>();
        var sheets = new List<string>();
        // By "#id", ".class" and tag, as style sheets call them.
        var named = new Dictionary<string, List<Part>>();
        while (reader.Read())
        {
            if (reader.NodeType == XmlNodeType.EndElement) open.Pop();
            else if (reader.NodeType is XmlNodeType.Text or XmlNodeType.CDATA && open.Peek().Tag == "style") sheets.Add(reader.Value);
            if (reader.NodeType != XmlNodeType.Element) continue;

            var part = new Part(reader.LocalName);
            Link(open.Peek(), part);
            if (!reader.IsEmptyElement) open.Push(part);
            if (open.Count + level > MostLevels) throw TooLarge();
            Name(part, part.Tag);
            while (reader.MoveToNextAttribute())
            {
                if (reader.LocalName == "id") Name(part, "#" + reader.Value);
                else if (reader.LocalName == "class")
                    foreach (var name in reader.Value.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)) Name(part, "." + name);
                else if (reader.LocalName == "href" && reader.Value.StartsWith("data:", StringComparison.OrdinalIgnoreCase))
                    AddFile(part, reader.Value, open.Count + level);
                else
                    foreach (var id in Ids($"{reader.LocalName}:{reader.Value}")) references.Add((part, id));
            }
        }
        foreach (var (from, id) in references) LinkAll([from], id);
        foreach (var sheet in sheets) Apply(sheet);
        return document;

        void Name(Part part, string name)
        {
            if (!named.TryGetValue(name, out var parts)) named[name] = parts = [];
            parts.Add(part);
        }

        void LinkAll(IEnumerable<Part> from, string id)
        {
            // Of several with one id the first counts.
            if (!named.TryGetValue("#" + id, out var parts)) return;
            foreach (var part in from) Link(part, parts[0]);
        }

        void Apply(string sheet)
        {
            if (sheet.Contains('\\')) throw new InvalidDataException("Its style sheet has a \"\\\", which could hide a reference");
            sheet = CommentOrText().Replace(sheet, found => found.Value[0] == '/' ? " " : found.Value.Replace('{', ' ').Replace('}', ' '));
            foreach (var rule in sheet.Split('}'))
            {
                var end = Math.Max(0, rule.LastIndexOf('{'));
                var selector = rule[..end];
                var styled = selector.AsSpan().IndexOfAny("*[:") >= 0 ? named.Where(name => char.IsLetter(name.Key[0])).SelectMany(name => name.Value)
                    : SelectorName().Matches(selector).SelectMany(name => named.GetValueOrDefault(name.Value) ?? []);
                foreach (var id in Ids(rule[end..])) LinkAll(styled, id);
            }
        }
    }

    void Link(Part from, Part to)
    {
        if (++links > MostElements) throw TooLarge();
        from.Inside.Add(to);
    }

    /// <summary>A picture or another drawing that stands in the text itself.</summary>
    void AddFile(Part part, string address, int level)
    {
        var comma = address.IndexOf(',');
        if (comma < 0) return;
        var content = Uri.UnescapeDataString(address[(comma + 1)..]);
        var isBase64 = address.AsSpan(0, comma).TrimEnd().EndsWith("base64", StringComparison.OrdinalIgnoreCase);
        var file = isBase64 ? Convert.FromBase64String(content) : System.Text.Encoding.UTF8.GetBytes(content);
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec is null)
        {
            using var reader = DrawingReader.Unchecked(file);
            Link(part, Read(reader, level));
        }
        else if (Texture.IsTooLarge(codec.Info)) throw new InvalidDataException($"A picture in it has {codec.Info.Width} × {codec.Info.Height} pixels");
    }

    static void Measure(Part part, int level)
    {
        if (part.IsOpen) throw new InvalidDataException($"An element \"{part.Tag}\" holds itself");
        if (level > MostLevels + 1) throw TooLarge();
        if (part.Elements > 0) return;
        part.IsOpen = true;
        part.Elements = 1;
        foreach (var inner in part.Inside)
        {
            Measure(inner, level + 1);
            part.Elements += inner.Elements;
            part.Levels = Math.Max(part.Levels, 1 + inner.Levels);
            if (part.Elements > MostElements + 1 || part.Levels > MostLevels) throw TooLarge();
        }
        part.IsOpen = false;
    }

    static InvalidDataException TooLarge() =>
        new($"It has more than {MostElements} elements or {MostLevels} levels, where each reference counts as all that it names");

    static IEnumerable<string> Ids(string style) => Reference().Matches(style).Select(found => found.Groups["id"].Value.Trim());

    [GeneratedRegex("""(?:url\(\s*["']?|(?:href|mask|clip-path|filter|marker[a-z-]{0,6})\s*:\s*)#(?<id>[^"');]+)""", RegexOptions.IgnoreCase)]
    private static partial Regex Reference();

    [GeneratedRegex("""/\*.*?(\*/|$)|"[^"\n\r\f]*"|'[^'\n\r\f]*'""", RegexOptions.Singleline)]
    private static partial Regex CommentOrText();

    [GeneratedRegex(@"[#.]?[\w-]+")]
    private static partial Regex SelectorName();
}
