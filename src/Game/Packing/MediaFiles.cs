using System.Text.RegularExpressions;

namespace Quendrix.Packing;

/// <summary>
/// The pictures and sounds of a lesson, by the names that its JSON gives them: first those beside it, then those that
/// lessons share. A picture "noah.png" may be drawn as "noah.svg"; "noah-lines.png" is the same as a page to colour.
/// </summary>
/// <param name="width">The pictures' longest side in pixels.</param>
sealed partial class MediaFiles(IEnumerable<string> folders, int width, DrawnPictures drawn)
{
    public const string Lines = "-lines.png",
        Unreadable = "The drawing can't be read, or it is too much to paint: make it simpler, and save it again as SVG",
        Blank = "The game shows nothing of this drawing. If its shapes lie outside its page, fit the page to them "
            + "(in Inkscape: \"Edit\", \"Resize Page to Selection\")";

    // Figures are drawn for a screen of half as many pixels as most have.
    const float PixelsPerUnit = 2, DrawnFor = 1024;

    // Children zoom into pages to colour, whose lines have hard edges.
    const int PageSide = 2048;

    readonly string[] folders = [.. folders];
    readonly Dictionary<string, (string Source, Func<byte[]> Make)> made = [];

    /// <summary>All files that were asked for and are there.</summary>
    public HashSet<string> Found { get; } = [];

    /// <summary>The names of pictures that keep their size: pages to colour, and textures, whose parts are found by pixels.</summary>
    public HashSet<string> Whole { get; } = [];

    /// <summary>1 for the usual width of the pictures, less for smaller ones.</summary>
    public float Sharpness => width / DrawnFor;

    /// <summary>What the packer makes for the lesson: voices, figures, the pictures of stories.</summary>
    public IEnumerable<(string Name, string Source, Func<byte[]> Make)> Made => made.Select(file => (file.Key, file.Value.Source, file.Value.Make));

    /// <param name="make">Runs in parallel with others. Of two files with one name the first counts.</param>
    public void Add(string name, string source, Func<byte[]> make) => made.TryAdd(name, (source, make));

    /// <summary>The path of a picture or sound; null when there is no such file.</summary>
    public string? Find(string name)
    {
        string? found = folders.SelectMany(folder => FilesFor(name).Select(file => Path.Join(folder, file))).FirstOrDefault(File.Exists);
        if (found != null) Found.Add(found);
        return found;
    }

    /// <summary>The names of the files that it can be made from, the first one first.</summary>
    static string[] FilesFor(string name) =>
        Path.GetExtension(name) != ".png" ? [name]
            : [name, name.EndsWith(Lines, StringComparison.Ordinal) ? name[..^Lines.Length] + ".svg" : Path.ChangeExtension(name, ".svg")];

    /// <summary>How a message about a missing file goes on when there is one that its author may have meant.</summary>
    public string WhereElse(string name, string assets)
    {
        string ending = Path.GetExtension(name), shared = Path.Join(assets, "art", "Lessons");
        string[] files = FilesFor(name);
        string[] there = [.. folders.Where(Directory.Exists).SelectMany(folder => Directory.GetFiles(folder)).Select(file => Path.GetFileName(file))];
        // "My Camel.PNG" for "my-camel.png".
        foreach (string file in files)
            if (there.FirstOrDefault(other => ProperName(other) != other && ProperName(other).Equals(file, StringComparison.OrdinalIgnoreCase)) is { } similar)
                return $", but \"{similar}\": call it {file}";
        string[] similarKinds = ending switch { ".png" or ".jpg" or ".jpeg" => [".png", ".jpg", ".jpeg"], ".mp3" => [".m4a", ".ogg", ".wav"], _ => [] };
        if (similarKinds.Select(kind => Path.ChangeExtension(name, kind)).FirstOrDefault(other => Find(other) != null) is { } sameName)
            return ending == ".mp3" ? $", but \"{sameName}\": save it as MP3" : $": write \"{sameName}\"";
        if (Directory.EnumerateFiles(folders[0], "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
            .FirstOrDefault(file => files.Contains(Path.GetFileName(file))) is { } below)
            return $", but there is one in the folder \"{Path.GetFileName(Path.GetDirectoryName(below))}\": put it beside the lesson's text";
        if (Directory.Exists(shared) && Directory.EnumerateFiles(shared, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
            .FirstOrDefault(file => files.Contains(Path.GetFileName(file))) is { } found)
            return $" in the folders of \"pictures_from\", but there is one in \"{Path.GetFileName(Path.GetDirectoryName(found))}\": add this folder there";
        var known = there.Where(file => Path.GetExtension(file) == ending || ending == ".png" && Path.GetExtension(file) == ".svg")
            .SelectMany(file => Path.GetExtension(file) == ".svg" && ending == ".png"
                ? (string[])[Path.ChangeExtension(file, ending), file[..^4] + Lines] : [file]);
        return Spelling.Ask(name, known);
    }

    /// <summary>The nearest name that lessons can use for a file.</summary>
    public static string ProperName(string name) =>
        OtherThanNames().Replace(Path.GetFileNameWithoutExtension(name), "-").Trim('-') + Path.GetExtension(name).ToLowerInvariant();

    [GeneratedRegex(@"[^\w\-]+")]
    private static partial Regex OtherThanNames();

    /// <summary>As the game will have it.</summary>
    public byte[] Read(string name, string file)
    {
        if (Path.GetExtension(name) != ".png" || Path.GetExtension(file) != ".svg")
            // A small photo keeps its part of the screen in each width, as drawings do.
            return MediumFile.Read(file, side => Whole.Contains(name) ? side : (int)MathF.Round(Math.Min(side, DrawnFor) * Sharpness), drawn);
        return name.EndsWith(Lines, StringComparison.Ordinal)
            ? drawn.Get([file], $"lines {PageSide}", () => ColouringPage.Draw(File.ReadAllText(file), PageSide))
            : drawn.Get([file], $"picture {width}",
                () => Draw(file, size => Math.Min(PixelsPerUnit * width / DrawnFor, width / Math.Max(size.X, size.Y))));
    }

    /// <summary>A drawing that is already open, or a part of it.</summary>
    /// <param name="files">What it was made from.</param>
    public byte[] Draw(IEnumerable<string> files, Func<VectorPicture> drawing, float pixelsPerUnit, Rect? part = null) =>
        drawn.Get(files, FormattableString.Invariant($"part {pixelsPerUnit * Sharpness:R} {part}"),
            () => ToPng(part is { } box ? drawing().Draw(pixelsPerUnit * Sharpness, box) : drawing().Draw(pixelsPerUnit * Sharpness)));

    /// <summary>With a longest side of so many pixels.</summary>
    public static byte[] DrawIcon(DrawnPictures drawn, string file, int side) =>
        drawn.Get([file], $"icon {side}", () => Draw(file, size => side / Math.Max(size.X, size.Y)));

    static byte[] Draw(string file, Func<Vec2, float> pixelsPerUnit)
    {
        if (VectorPicture.Parse(File.ReadAllText(file)) is not VectorPicture picture)
            throw new InvalidDataException(Unreadable);
        var png = ToPng(picture.Draw(pixelsPerUnit(picture.Size)));
        picture.Free();
        return png;
    }

    /// <summary>Frees the pixels.</summary>
    static byte[] ToPng(Texture pixels)
    {
        var png = pixels.ToPng();
        pixels.Free();
        return png;
    }
}
