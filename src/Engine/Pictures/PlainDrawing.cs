using System.Buffers;
using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Quendrix.Engine;

/// <summary>
/// An SVG drawing, which may come from a stranger, copied into one that holds only what the SVG library draws soon and as it
/// should. The library sees nothing but the copy.
/// </summary>
public sealed partial class PlainDrawing
{
    /// <summary>What a part of the copy belongs to decides what it may hold and refer to.</summary>
    enum Place { Shown, Mask, Clip, ClipOfClip, Gradient, Blur }

    static readonly HashSet<string> shapes = ["path", "rect", "circle", "ellipse", "line", "polyline", "polygon"],
        groups = ["svg", "g", "a", "switch"], undrawn = ["image", "text", "flowRoot", "foreignObject", "style"];

    /// <summary>Without the "_" of our own ids.</summary>
    static readonly SearchValues<char> plain = SearchValues.Create("abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789 #%()+,-./\t\r\n"),
        outline = SearchValues.Create("MmZzLlHhVvCcSsQqTtAaEe0123456789 +,-.\t\r\n");

    readonly DrawingSize size = new();
    readonly Dictionary<string, DrawingElement> named = [];
    readonly HashSet<(int Line, string What)> leftOut = [];

    /// <summary>What was referred to is copied once. Null while it is being copied.</summary>
    readonly Dictionary<(string Name, Place Place), (string Id, int Elements, int Letters)?> definitions = [];
    readonly StringBuilder defined = new();
    StringBuilder text = new();
    int ids;

    PlainDrawing(DrawingElement root)
    {
        Name(root);
        Write("<svg xmlns=\"http://www.w3.org/2000/svg\"");
        WriteAttributes(root, Place.Shown, 1);
        Write(">");
        foreach (var inner in root.Inside) Copy(inner, Place.Shown, 2);
        // Last, so that the first id is that of a shown element.
        Svg = $"{text}<defs>{defined}</defs></svg>";
    }

    public string Svg { get; }

    /// <summary>The elements that would be seen if the game could draw them, and the clips and masks inside others: each with its line in the file.</summary>
    public IReadOnlyCollection<(int Line, string What)> LeftOut => leftOut;

    /// <exception cref="InvalidDataException">It is no drawing, or too large.</exception>
    public static PlainDrawing Of(byte[] svg) => new(DrawingReader.Read(svg));

    /// <summary>Ignores the encoding that the text names.</summary>
    /// <inheritdoc cref="Of(byte[])"/>
    public static PlainDrawing Of(string svg) => new(DrawingReader.Read(svg));

    /// <summary>Of several with one id the first counts.</summary>
    void Name(DrawingElement element)
    {
        if (element["id"] is not "" and var id) named.TryAdd("#" + id, element);
        foreach (var inner in element.Inside) Name(inner);
    }

    void Write(string piece)
    {
        size.Add(0, piece.Length);
        text.Append(piece);
    }

    void Copy(DrawingElement element, Place place, int level)
    {
        size.AddElement(level);
        if (!element.IsShown) return;
        if (MayHold(place, element.Tag)) Write(element, place, level);
        else if (place is Place.Gradient or Place.Blur) return;
        else if (element.Tag == "use") CopyUsed(element, place, level);
        else if (undrawn.Contains(element.Tag)) leftOut.Add((element.Line, element.Tag));
    }

    static bool MayHold(Place place, string tag) => place switch
    {
        Place.Gradient => tag == "stop",
        Place.Blur => tag == "feGaussianBlur",
        Place.Clip or Place.ClipOfClip => shapes.Contains(tag),
        _ => shapes.Contains(tag) || groups.Contains(tag),
    };

    void Write(DrawingElement element, Place place, int level, string id = "")
    {
        var tag = element.Tag is "a" or "switch" ? "g" : element.Tag;
        Write($"<{tag}{id}");
        WriteAttributes(element, place, level);
        Write(">");
        foreach (var inner in element.Tag == "switch" ? element.Inside.Where(choice => choice.IsShown).Take(1) : element.Inside)
            Copy(inner, place, level + 1);
        Write($"</{tag}>");
    }

    /// <summary>Copies an element to where it is used.</summary>
    void CopyUsed(DrawingElement use, Place place, int level)
    {
        if (!named.TryGetValue(use["href"], out var used)) return;
        var way = $"{use["transform"]} translate({Number(use["x"])} {Number(use["y"])})";
        if (place is Place.Clip or Place.ClipOfClip)
        {
            // They can hold no groups.
            if (shapes.Contains(used.Tag)) Copy(used.Inheriting(use).With("transform", $"{way} {used["transform"]}"), place, level + 1);
            return;
        }
        if (used.Tag is "symbol" or "svg")
        {
            used = used with { Tag = "svg" };
            if (use["width"] != "") used = used.With("width", use["width"]);
            if (use["height"] != "") used = used.With("height", use["height"]);
        }
        Write(use.With("transform", way) with { Tag = "g", Inside = [used] }, place, level);
    }

    static string Number(string length) =>
        float.TryParse(length.Replace("px", ""), CultureInfo.InvariantCulture, out var number) ? number.ToString(CultureInfo.InvariantCulture) : "0";

    void WriteAttributes(DrawingElement element, Place place, int level)
    {
        if (place == Place.Shown && element["id"] != "") Write($" id=\"_{++ids}\"");
        foreach (var (name, value) in element.Attributes)
            if (CopyOf(name, WithoutVariable(value), element, place, level) is { Length: > 0 } copy)
                // The library knows this one only as a style.
                Write(name == "mix-blend-mode" ? $" style=\"{name}:{copy}\"" : $" {name}=\"{copy}\"");
    }

    /// <summary>Some programs name each colour as a variable of the page that will hold the drawing, and what counts without it.</summary>
    static string WithoutVariable(string value) =>
        value.StartsWith("var(", StringComparison.Ordinal) && value.EndsWith(')') && value.IndexOf(',') is > 0 and var comma
            ? value[(comma + 1)..^1].Trim() : value;

    string? CopyOf(string name, string value, DrawingElement element, Place place, int level) => name switch
    {
        "id" or "class" or "in" => null,
        "d" or "points" => value.AsSpan().IndexOfAnyExcept(outline) is >= 0 and var end ? value[..end] : value,
        "fill" or "stroke" => place == Place.Gradient ? null : Paint(value, level),
        "href" => place == Place.Gradient && Define(value, place, level) is { } id ? "#" + id : null,
        "clip-path" when place == Place.Shown => Refer(value, Place.Clip, level),
        "clip-path" when place == Place.Clip && element.Tag == "clipPath" => Refer(value, Place.ClipOfClip, level),
        "mask" when place == Place.Shown => Refer(value, Place.Mask, level),
        "filter" when place == Place.Shown => Refer(value, Place.Blur, level),
        "marker-start" or "marker-mid" or "marker-end" when place == Place.Shown => Refer(value, Place.Blur, level),
        "clip-path" or "mask" or "filter" or "marker-start" or "marker-mid" or "marker-end" => LeaveOut(name, value, element),
        _ when !IsPlain(value) => null,
        "transform" or "gradientTransform" => Transform(value),
        _ => value,
    };

    /// <summary>Styles write units, and functions for one axis. The library knows neither.</summary>
    static string Transform(string value)
    {
        value = Angle().Replace(value, angle =>
        {
            _ = float.TryParse(angle.Groups["number"].ValueSpan, CultureInfo.InvariantCulture, out var number);
            return (number * (angle.Value.EndsWith("turn", StringComparison.Ordinal) ? 360 : 180 / MathF.PI)).ToString(CultureInfo.InvariantCulture);
        });
        value = ScaleX().Replace(value, "scale($1 1").Replace("scaleY(", "scale(1 ")
            .Replace("translateX(", "translate(").Replace("translateY(", "translate(0 ").Replace("px", "").Replace("deg", "");
        return BetweenNumbers().Replace(value, " ");
    }

    [GeneratedRegex(@"(?<![\d.e-])(?<number>[\d.e-]+)(rad|turn)")]
    private static partial Regex Angle();

    [GeneratedRegex(@"scaleX\(([^)]*)")]
    private static partial Regex ScaleX();

    /// <summary>
    /// Matches where the next number begins in "translate(1.5-2)" and "scale(.5.5)": small-made drawings leave out the blank, which the
    /// library needs.
    /// </summary>
    [GeneratedRegex(@"(?<=[\d.])(?=-)|(?=\.)(?<=\.\d+)")]
    private static partial Regex BetweenNumbers();

    /// <summary>Clips, masks and effects inside another clip or mask would make work without end.</summary>
    string? LeaveOut(string name, string value, DrawingElement element)
    {
        if (value.StartsWith("url", StringComparison.Ordinal) && !(named.TryGetValue(NameIn(value), out var used) && IsIdle(used)))
            leftOut.Add((element.Line, name));
        return null;
    }

    static bool IsPlain(string value) => !value.AsSpan().ContainsAnyExcept(plain)
        && !value.Contains("url", StringComparison.OrdinalIgnoreCase);

    /// <summary>Without "none" a shape whose colour is left out would be black.</summary>
    string Paint(string value, int level)
    {
        if (Refer(value, Place.Gradient, level) is { } gradient) return gradient;
        var colour = value.StartsWith("url", StringComparison.Ordinal) ? value[(value.IndexOf(')') + 1)..].Trim() : value;
        return colour != "" && IsPlain(colour) ? colour : "none";
    }

    /// <summary>Null unless the value refers to something that the place can be.</summary>
    string? Refer(string value, Place place, int level) =>
        NameIn(value) is not "" and var name && Define(name, place, level) is { } id ? $"url(#{id})" : null;

    /// <summary>The "#id" that a value refers to, or nothing.</summary>
    static string NameIn(string value) =>
        value.StartsWith("url", StringComparison.Ordinal) && value.IndexOf('#') is > 0 and var start && value.IndexOf(')') is var end && end > start
            ? value[start..end].TrimEnd(' ', '"', '\'') : "";

    /// <returns>The id of the copy.</returns>
    string? Define(string name, Place place, int level)
    {
        if (!named.TryGetValue(name, out var element)) return null;
        if (definitions.TryGetValue((name, place), out var known))
        {
            if (known is { } again) size.Add(again.Elements, again.Letters);
            return known?.Id;
        }
        if (Definable(element, place) is not { } definition)
        {
            if (element.Tag is "pattern" or "marker" or "filter" && !IsIdle(element)) leftOut.Add((element.Line, element.Tag));
            return null;
        }
        for (var holder = element.Parent; holder?.Parent is not null; holder = holder.Parent) definition = definition.Inheriting(holder);

        definitions[(name, place)] = null;
        var id = $"_d{definitions.Count}";
        var (outer, elements, letters) = (text, size.Elements, size.Letters);
        text = new();
        size.AddElement(level);
        Write(definition, place, level + 1, $" id=\"{id}\"");
        defined.Append(text);
        text = outer;
        definitions[(name, place)] = (id, size.Elements - elements, size.Letters - letters);
        return id;
    }

    DrawingElement? Definable(DrawingElement element, Place place) => (place, element.Tag) switch
    {
        (Place.Mask, "mask") => WithoutWhite(element),
        (Place.Gradient, "linearGradient" or "radialGradient") or (Place.Clip or Place.ClipOfClip, "clipPath") => element,
        (Place.Blur, "filter") => BlurOf(element),
        _ => null,
    };

    /// <summary>The filter, if a blur is all that it does. Some programs begin each one with two effects that change nothing.</summary>
    static DrawingElement? BlurOf(DrawingElement filter)
    {
        List<DrawingElement> effects = [.. filter.Inside.Where(effect => (effect.Tag, effect["flood-opacity"], effect["mode"])
            is not (("feFlood", "0", _) or ("feBlend", _, "" or "normal")))];
        return effects is [{ Tag: "feGaussianBlur" } blur] && blur["in"] != "SourceAlpha" ? filter with { Inside = effects } : null;
    }

    /// <summary>Whether it is a filter that gives each colour back as it was. Some programs put one into each mask.</summary>
    static bool IsIdle(DrawingElement element) => HasMatrix(element, "10000010000010000010");

    /// <summary>Other programs turn all in a mask white, so that only its opacity counts. The library does that without the filter.</summary>
    DrawingElement WithoutWhite(DrawingElement mask)
    {
        return mask.Inside.All(IsWhite) ? mask.With("mask-type", "alpha") with { Inside = [.. mask.Inside.Select(part => part.With("filter", ""))] } : mask;

        bool IsWhite(DrawingElement part) => named.TryGetValue(NameIn(part["filter"]), out var filter) && HasMatrix(filter, "00001000010000100010");
    }

    static bool HasMatrix(DrawingElement element, string values) => element is { Tag: "filter", Inside: [{ Tag: "feColorMatrix" } matrix] }
        && IsPlain(matrix["values"]) && matrix["values"].Replace(" ", "") == values;
}
