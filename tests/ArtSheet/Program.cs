/*
 * Runs the sheet drawing from the command line: it walks the art folders, then the figures, keeps
 * what matches the optional filter and writes one PNG for each into the output folder. Log
 * messages raised meanwhile decide the exit code.
 */
namespace Quendrix.Testing;

static class Program
{
    const string Usage = """
        Draws every built-in picture with its name, large and as small as a child sees it: one PNG for each folder of assets/art,
        and one for each figure of assets/figures with moments of all its animations.
          dotnet run --project tests/ArtSheet -- FOLDER [PART OF A NAME]
        For example all thumbnails: dotnet run --project tests/ArtSheet -- out/sheets Thumbnails
        """;

    static readonly string root = Path.Combine(AppContext.BaseDirectory, "assets");

    static int Main(string[] arguments)
    {
        if (arguments.Length is 0 or > 2)
        {
            Console.Error.WriteLine(Usage);
            return 1;
        }

        var failures = 0;
        // Subscribed before any drawing, so that each message of another kind than Log counts.
        // Drawing goes on after one, but the exit code becomes 1.
        Log.Written += (kind, _, _) => failures += kind == LogKind.Log ? 0 : 1;
        var wanted = arguments.Length == 2 ? arguments[1] : "";
        Directory.CreateDirectory(arguments[0]);
        foreach (var folder in Folders())
        {
            // The filter sees folder and name together, so part of a folder's name selects all its
            // pictures.
            var names = Assets.NamesIn(folder, AssetKind.Picture)
                .Where(name => $"{folder}/{name}".Contains(wanted, StringComparison.OrdinalIgnoreCase)).ToArray();
            if (names.Length == 0) continue;
            // Slashes become dashes to keep the sheets side by side: a/b is saved as a-b.png.
            var file = Path.Combine(arguments[0], folder.Replace('/', '-') + ".png");
            ArtSheet.Draw(folder, names, file);
            Console.WriteLine($"{file}: {names.Length} pictures");
        }
        foreach (var figure in Figures().Where(name => $"figures/{name}".Contains(wanted, StringComparison.OrdinalIgnoreCase)))
        {
            var file = Path.Combine(arguments[0], $"figures-{figure}.png");
            Console.WriteLine($"{file}: {FigureSheet.Draw(figure, file)} animations");
        }
        return failures == 0 ? 0 : 1;
    }

    static IEnumerable<string> Figures() =>
        Directory.EnumerateDirectories(Path.Combine(root, "figures")).Select(folder => Path.GetFileName(folder)).Order(StringComparer.Ordinal);

    /// <summary>
    /// Gives paths relative to the root with forward slashes on every platform, as the filter and
    /// the file names expect.
    /// </summary>
    static IEnumerable<string> Folders()
    {
        return from folder in Directory.EnumerateDirectories(root, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
               let path = Path.GetRelativePath(root, folder).Replace('\\', '/')
               where !path.StartsWith("figures", StringComparison.Ordinal)
               select path;
    }
}
