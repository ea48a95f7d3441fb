using System.Collections.Concurrent;

namespace Quendrix.Engine;

/// <summary>A family of letters in four styles. What it lacks is drawn with the system's fonts for that script.</summary>
public sealed class Font
{
    static readonly ConcurrentDictionary<string, Font?> known = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Roboto, which comes with the engine.</summary>
    public static readonly Font Default = new("Roboto", style => FontFace.Open(RobotoFile(style), 0, style) ?? StandIn(style));

    readonly Func<FontStyle, FontFace> open;
    readonly FontFace?[] faces = new FontFace?[4];

    Font(string name, Func<FontStyle, FontFace> open)
    {
        Name = name;
        this.open = open;
    }

    public string Name { get; }

    /// <summary>Above and below the base line, as parts of the font size.</summary>
    public float Ascent => Face(FontStyle.Normal).Ascent;
    public float Descent => Face(FontStyle.Normal).Descent;
    public float LineHeight => Ascent + Descent;

    /// <summary>A font of this system by its family's name; null when it isn't there.</summary>
    public static Font? Find(string family) => known.GetOrAdd(family, static family =>
    {
        if (family.Equals(Default.Name, StringComparison.OrdinalIgnoreCase)) return Default;
        if (SystemFonts.Open(family, FontStyle.Normal) is not { } normal) return null;
        return new Font(normal.Family, style => SystemFonts.Open(family, style) ?? normal);
    });

    /// <summary>A font from a file. A broken or missing one is reported once, and the default font stands in.</summary>
    public static Font Load(string file) => known.GetOrAdd(Path.GetFullPath(file), path =>
    {
        if (FontFace.Open(path, 0, FontStyle.Normal) is { } normal)
            return new Font(normal.Family, style => FontFace.Open(path, 0, style) ?? normal);
        Log.Warning($"\"{file}\" is no usable font: {Default.Name} stands in");
        return Default;
    })!;

    internal FontFace Face(FontStyle style) => faces[(int)style] ??= open(style);

    /// <summary>For a damaged installation: other letters are better than none.</summary>
    static FontFace StandIn(FontStyle style)
    {
        Log.Error($"\"{RobotoFile(style)}\" is missing or broken: the texts will look different");
        return SystemFonts.For('A', style) ?? throw new FileNotFoundException("There is no font for any text", RobotoFile(style));
    }

    static string RobotoFile(FontStyle style) =>
        Path.Combine(AppContext.BaseDirectory, "fonts", $"Roboto-{(style == FontStyle.Normal ? "Regular" : style)}.ttf");

    public override string ToString() => Name;
}
