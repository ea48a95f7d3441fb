using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using System.Xml;
using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>
/// Counts the elements of a drawing, where each reference counts as all that it names: ten masks that use another one ten
/// times, and so on, fit into two kilobytes and would keep the SVG library busy for days. Filters and layers count as the work
/// they make, and a marker once for each point that it may stand at.
/// </summary>
/// <param name="level">How deep this drawing lies in another one.</param>
/// <param name="links">The references that the outer drawing has counted so far.</param>
sealed partial class DrawingParts(int level = 0, int links = 0)
{
    const int MostLevels = 100, MostElements = 20_000;

    readonly Part document = new("");
    /// <summary>The values of attributes that may hold a reference.</summary>
    readonly List<(Part From, string Value)> values = [];
    /// <summary>The SVG library reads all style sheets as one text, whatever stands between its pieces.</summary>
    readonly StringBuilder styles = new();

    /// <summary>By "#id", ".class" and tag, as style sheets call them.</summary>
    readonly Dictionary<string, List<Part>> named = [];

    /// <summary>Those with blanks or signs, as drawing programs name their layers.</summary>
    readonly HashSet<string> oddIds = [];

    int links = links;

    sealed class Part(string tag)
    {
        public readonly string Tag = tag;
        /// <summary>What stands in the element, and what it refers to.</summary>
        public readonly List<Part> Inside = [], Named = [];
        public int Levels, Work = WorkOf(tag);
        public long Elements, Points;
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
            else if (reader.NodeType is XmlNodeType.Text or XmlNodeType.CDATA && open.Peek().Tag == "style") styles.Append(reader.Value);
            if (reader.NodeType != XmlNodeType.Element) continue;

            var part = new Part(reader.LocalName);
            Add(open.Peek().Inside, part);
            if (!reader.IsEmptyElement) open.Push(part);
            if (open.Count + level > MostLevels) throw TooLarge();
            Name(part, part.Tag);
            while (reader.MoveToNextAttribute()) Add(part, reader.LocalName, reader.Value, open.Count + level);
        }
        foreach (var (from, value) in values)
            foreach (var to in PartsIn(value)) Link(from, to);
        Apply(styles.ToString());
        return document;
    }

    void Add(Part part, string attribute, string value, int at)
    {
        if (attribute is "style" or "opacity" or "mask" or "filter" or "mix-blend-mode" or "stroke-dasharray")
            part.Work += LayersIn($"{attribute}:{Comment().Replace(value, "")}");
        if (attribute == "id")
        {
            Name(part, "#" + value);
            if (value != "" && !PlainId().IsMatch(value)) oddIds.Add(value);
        }
        else if (attribute == "class")
            foreach (var name in value.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)) Name(part, "." + name);
        else if (attribute is "d" or "points") part.Points = Number().Count(value);
        else if (attribute == "href" && value.StartsWith("data:", StringComparison.OrdinalIgnoreCase)) AddFile(part, value, at);
        else if (MayRefer(value)) values.Add((part, value));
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
            using var reader = DrawingReader.Unchecked(file);
            var inner = new DrawingParts(at, links);
            var root = inner.Read(reader);
            links = inner.links;
            Add(part.Inside, root);
        }
        else if (Texture.IsTooLarge(codec.Info)) throw new InvalidDataException($"A picture in it has {codec.Info.Width} × {codec.Info.Height} pixels");
    }

    /// <summary>Links every element that a rule may mean to what the rule names.</summary>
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
            foreach (var to in PartsIn(rule[end..]))
                foreach (var from in styled) Link(from, to);
            if (LayersIn(rule[end..]) is > 0 and var work)
                foreach (var from in styled) from.Work += work;
        }
    }

    void Name(Part part, string name)
    {
        if (!named.TryGetValue(name, out var parts)) named[name] = parts = [];
        parts.Add(part);
    }

    void Link(Part from, Part to)
    {
        Add(from.Named, to);
        if (!IsInherited(to)) return;
        foreach (var inner in from.Inside)
            if (inner != to) Link(inner, to);
    }

    /// <summary>All elements inside the one that names it are drawn with it.</summary>
    static bool IsInherited(Part part) => part.Tag is "pattern" or "marker";

    void Add(List<Part> list, Part part)
    {
        if (++links > MostElements) throw TooLarge();
        list.Add(part);
    }

    /// <summary>How many elements take as long, at the size of a screen.</summary>
    static int WorkOf(string tag) => tag switch
    {
        "feConvolveMatrix" => MostElements,
        "feMorphology" => 7000,
        "feTurbulence" => 2000,
        "feGaussianBlur" or "feDropShadow" or "feBlend" or "feComposite" or "feDisplacementMap" or "feDiffuseLighting"
            or "feSpecularLighting" => 200,
        "feColorMatrix" or "feComponentTransfer" or "feImage" => 100,
        "feFlood" or "feMerge" or "feMergeNode" or "feOffset" or "feTile" => 50,
        _ => 1,
    };

    /// <summary>The work of what styles ask to be drawn aside and then laid over the rest, and of dashed lines.</summary>
    static int LayersIn(string styles) => 20 * Layer().Count(styles) + 200 * FilterFunction().Count(styles)
        + (int)Math.Min(MostElements + 1, Dashes().Matches(styles).Sum(WorkOf));

    /// <summary>A line through the whole drawing may have thousands of small dashes.</summary>
    static long WorkOf(Match dashes)
    {
        var length = Decimals().Matches(dashes.Value).Sum(number => double.Parse(number.ValueSpan, CultureInfo.InvariantCulture));
        return length > 0 ? (long)Math.Min(MostElements + 1, 40 / length) : 0;
    }

    static void Measure(Part part, int level)
    {
        if (part.IsOpen) throw new InvalidDataException($"An element \"{part.Tag}\" holds itself");
        if (level > MostLevels + 1) throw TooLarge();
        if (part.Elements > 0) return;
        part.IsOpen = true;
        part.Elements = part.Work;
        long ownPoints = part.Points;
        foreach (var inner in part.Inside.Concat(part.Named))
        {
            Measure(inner, level + 1);
            part.Elements += inner.Tag == "marker" ? inner.Elements * Math.Max(1, ownPoints) : inner.Elements;
            part.Points += inner.Points;
            part.Levels = Math.Max(part.Levels, 1 + inner.Levels);
            if (part.Elements > MostElements + 1 || part.Levels > MostLevels) throw TooLarge();
        }
        if (part.Tag == "use") part.Elements += (part.Elements + part.Points) * part.Named.Where(IsInherited).Sum(named => named.Elements);
        if (part.Elements > MostElements + 1) throw TooLarge();
        part.IsOpen = false;
    }

    static InvalidDataException TooLarge() =>
        new($"It has more than {MostElements} elements or {MostLevels} levels, where each reference counts as all that it names, and a filter as its work");

    static bool MayRefer(string value) =>
        value.Contains('#') || value.Contains("url", StringComparison.OrdinalIgnoreCase) || value.Contains("var(", StringComparison.OrdinalIgnoreCase);

    /// <summary>The part for each name of one, wherever it stands: the SVG library knows more ways to write a reference than the standard.</summary>
    IEnumerable<Part> PartsIn(string value)
    {
        if (MadeUpName().IsMatch(value)) throw HiddenReference();
        string text = Comment().Replace(value, "");
        foreach (Match found in Reference().Matches(text))
        {
            // Of several with one id the first counts.
            if (!named.TryGetValue("#" + found.Groups["id"].Value, out var parts)) continue;
            var declaration = text.AsSpan(0, found.Index);
            if (declaration[(declaration.LastIndexOfAny(';', '{') + 1)..].TrimStart().StartsWith("--")) throw HiddenReference();
            yield return parts[0];
        }
        foreach (var id in oddIds)
            for (var at = value.IndexOf(id, StringComparison.Ordinal); at >= 0; at = value.IndexOf(id, at + 1, StringComparison.Ordinal))
                yield return named["#" + id][0];
    }

    static InvalidDataException HiddenReference() => new("A variable of its styles could hide a reference");

    [GeneratedRegex("""(?:#|url\(\s*["']?)\s*(?<id>[\w.:-]+)""", RegexOptions.IgnoreCase)]
    private static partial Regex Reference();

    /// <summary>One that is put together from variables.</summary>
    [GeneratedRegex(@"(?:#|url\()[^);]*var\(|var\([^)]*\)[^\s;,)}!]", RegexOptions.IgnoreCase)]
    private static partial Regex MadeUpName();

    /// <summary>The SVG library reads on behind one that has no end.</summary>
    [GeneratedRegex(@"/\*.*?\*/", RegexOptions.Singleline)]
    private static partial Regex Comment();

    [GeneratedRegex("""/\*.*?\*/|"[^"\n\r\f]*"|'[^'\n\r\f]*'""", RegexOptions.Singleline)]
    private static partial Regex CommentOrText();

    [GeneratedRegex(@"^[\w.:-]+\z")]
    private static partial Regex PlainId();

    [GeneratedRegex(@"[#.]?[\w\u0080-\uFFFF-]+")]
    private static partial Regex SelectorName();

    [GeneratedRegex(@"[0-9]+")]
    private static partial Regex Number();

    [GeneratedRegex(@"stroke-dasharray\s*:[^;}]*", RegexOptions.IgnoreCase)]
    private static partial Regex Dashes();

    [GeneratedRegex(@"[0-9]*\.?[0-9]+(?:e[+-]?[0-9]+)?", RegexOptions.IgnoreCase)]
    private static partial Regex Decimals();

    /// <summary>Drawing programs write "opacity:1" to every part: that makes none.</summary>
    [GeneratedRegex(@"(?<![\w-])(opacity\s*:\s*(?!1(\.0*)?\s*(;|$))|mask\s*:\s*url|mix-blend-mode\s*:\s*(?!normal))", RegexOptions.IgnoreCase)]
    private static partial Regex Layer();

    [GeneratedRegex(@"\b(blur|brightness|contrast|drop-shadow|grayscale|hue-rotate|invert|opacity|saturate|sepia)\(", RegexOptions.IgnoreCase)]
    private static partial Regex FilterFunction();
}
