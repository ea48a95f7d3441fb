/*
 * Turns atlas text into pages and named regions, and looks regions up by name. Parse walks the
 * lines once: an Entry takes a name with the "key: values" lines below it and moves the shared
 * line index past them, then ReadPage or ReadRegion makes a record of it. An atlas can also be
 * filled through AddPage and Add, the page first, because a region holds the page it lies on. Text
 * that breaks the format ends in a SkeletonFormatException.
 */
using System.Globalization;

namespace Quendrix.Engine;

/// <summary>The list of pictures on one or more texture pages, read from the text that skeleton editors export.</summary>
public sealed class SkeletonAtlas
{
    readonly List<AtlasPage> pages = [];
    readonly Dictionary<string, AtlasRegion> regions = [];

    public IReadOnlyList<AtlasPage> Pages => pages;

    public AtlasRegion? Find(string name) => regions.GetValueOrDefault(name);

    public AtlasPage AddPage(string name, int width, int height, bool premultiplied = false)
    {
        // The index is taken before the page joins the list, so it equals the page's position in
        // Pages.
        var page = new AtlasPage(pages.Count, name, width, height, premultiplied);
        pages.Add(page);
        return page;
    }

    /// <summary>
    /// The first region of a name stays; a later one with the same name is dropped without an
    /// error.
    /// </summary>
    public void Add(AtlasRegion region) => regions.TryAdd(region.Name, region);

    /// <summary>
    /// Reads both generations of the format. A page begins after an empty line, its name alone on the line; "key: values"
    /// lines below a name belong to it.
    /// </summary>
    public static SkeletonAtlas Parse(string text)
    {
        var atlas = new SkeletonAtlas();
        AtlasPage? page = null;
        // Trim leaves a byte order mark in place, so it has to go here or it would become part of
        // the first page's name.
        var lines = text.TrimStart('\uFEFF').Split('\n');
        for (var i = 0; i < lines.Length;)
        {
            var name = lines[i++].Trim();
            if (name.Length == 0)
            {
                page = null;
                continue;
            }
            // Moves i to the next line without a colon. With "a.png", "size: 64, 64", "head",
            // "bounds: 2, 2, 30, 40" the first entry stops at "head" and becomes the page, since
            // page is still null; "head" then becomes a region on it.
            var entry = new Entry(name, lines, ref i);
            if (page == null) page = atlas.ReadPage(entry);
            else atlas.Add(ReadRegion(entry, page));
        }
        return atlas.pages.Count > 0 ? atlas : throw new SkeletonFormatException("The atlas names no page");
    }

    AtlasPage ReadPage(Entry entry)
    {
        var size = entry.Numbers("size", 2) ?? throw entry.Wrong("has no \"size\"");
        // Tested before the cast cuts off fractions, so no side becomes 0 and AtlasRegion.ToPage
        // can divide by it.
        if (size[0] < 1 || size[1] < 1) throw entry.Wrong("has an empty size");
        return AddPage(entry.Name, (int)size[0], (int)size[1], entry.Text("pma") == "true");
    }

    static AtlasRegion ReadRegion(Entry entry, AtlasPage page)
    {
        var bounds = entry.Numbers("bounds", 4);
        if (bounds == null)
        {
            var at = entry.Numbers("xy", 2) ?? throw entry.Wrong("has neither \"bounds\" nor \"xy\"");
            var size = entry.Numbers("size", 2) ?? throw entry.Wrong("has no \"size\"");
            bounds = [.. at, .. size];
        }
        var region = new AtlasRegion(page, entry.Name, bounds[0], bounds[1], bounds[2], bounds[3]) { Turn = ReadTurn(entry) };
        if (region.Width <= 0 || region.Height <= 0) throw entry.Wrong("is empty");

        var offsets = entry.Numbers("offsets", 4);
        if (offsets == null && entry.Numbers("orig", 2) is { } full)
            offsets = [.. entry.Numbers("offset", 2) ?? [0, 0], .. full];
        // Without offsets, or with a full size that is not positive, the picture counts as
        // untrimmed. Offsets 2, 3, 36, 50 on bounds of 30 by 40 mean that 2 pixels went at the
        // left, 3 below, 4 at the right and 7 above.
        if (offsets is not [var left, var bottom, > 0 and var width, > 0 and var height]) return region;
        return region with { OffsetX = left, OffsetY = bottom, FullWidth = width, FullHeight = height };
    }

    static int ReadTurn(Entry entry) => entry.Text("rotate") switch
    {
        null or "false" or "0" => 0,
        "true" or "90" => 90,
        "180" => 180,
        "270" => 270,
        var other => throw entry.Wrong($"is turned by \"{other}\""),
    };

    /// <summary>A name with the "key: values" lines that follow it.</summary>
    sealed class Entry
    {
        public readonly string Name;
        readonly Dictionary<string, string> values = [];

        public Entry(string name, string[] lines, ref int next)
        {
            Name = name;
            for (; next < lines.Length; next++)
            {
                var line = lines[next];
                var colon = line.IndexOf(':', StringComparison.Ordinal);
                if (colon < 0) break;
                // A key that is given twice keeps its last value.
                values[line[..colon].Trim()] = line[(colon + 1)..].Trim();
            }
        }

        public string? Text(string key) => values.GetValueOrDefault(key);

        /// <summary>
        /// Null means that the key is absent, which lets callers try another key; a key with a
        /// wrong count or a bad number throws instead.
        /// </summary>
        public float[]? Numbers(string key, int count)
        {
            if (!values.TryGetValue(key, out var text)) return null;
            var parts = text.Split(',');
            var numbers = new float[count];
            if (parts.Length != count) throw Wrong($"needs {count} numbers as \"{key}\", not \"{text}\"");
            for (var i = 0; i < count; i++)
            {
                if (!float.TryParse(parts[i], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[i])
                    || !float.IsFinite(numbers[i]))
                    throw Wrong($"needs {count} numbers as \"{key}\", not \"{text}\"");
            }
            return numbers;
        }

        public SkeletonFormatException Wrong(string what) => new($"Atlas: \"{Name}\" {what}");
    }
}
