using System.Reflection;
using System.Text;
using System.Threading;

namespace Quendrix.Packing;

/// <summary>
/// Packs the lessons as authors write them into the files that the game brings along and a content server serves, under
/// the paths by which the game asks for them. Writes nothing when an author has something to mend.
/// </summary>
public sealed partial class Packer
{
    const string Usage = """
        Packs lessons for the game and for a content server.
          --pack ASSETS OUTPUT [WIDTH]
        ASSETS is the folder that holds "lessons", "art" and "texts"; WIDTH is that of the largest pictures, 1024 without it.
        """;

    /// <summary>Tells what the other files were made from. Written last.</summary>
    const string StampFile = "/content.json";

    readonly string assets, silentList;
    readonly int width;
    readonly Mistakes mistakes = new();
    readonly DrawnPictures drawn;
    readonly SourceFiles sources;
    KeptLessons kept = null!;
    readonly Dictionary<string, byte[]> files = [];

    /// <summary>The files of the lesson that is being packed.</summary>
    Dictionary<string, byte[]>? openLesson;

    /// <summary>Another version of this program may pack otherwise, or find more mistakes.</summary>
    static string Program => $"{typeof(Packer).Module.ModuleVersionId} {typeof(VectorPicture).Module.ModuleVersionId}";

    /// <summary>Debug and Release are two programs. Authors use both in turn, so each keeps a list of its own.</summary>
    static string Configuration => typeof(Packer).Assembly.GetCustomAttribute<AssemblyConfigurationAttribute>()?.Configuration ?? "";

    /// <param name="output">Beside it lie the pictures and the list of lessons that the next run can use again.</param>
    Packer(string assets, int width, string output)
    {
        (this.assets, this.width, drawn, sources) = (assets, width, new(output + ".drawn", mistakes), new(assets));
        silentList = output + ".silent.txt";
    }

    /// <summary>The exit code of the program.</summary>
    public static int Run(string[] arguments)
    {
        int width = 1024;
        if (arguments.Length is < 2 or > 3 || !Directory.Exists(arguments[0]) || arguments.Length == 3 && !int.TryParse(arguments[2], out width))
        {
            Console.Error.WriteLine(Usage);
            return 1;
        }
        string assets = Path.TrimEndingDirectorySeparator(Path.GetFullPath(arguments[0])),
            output = Path.TrimEndingDirectorySeparator(Path.GetFullPath(arguments[1]));
        // Old files are deleted there: never in a folder that somebody named by mistake.
        if (Directory.Exists(output) && Directory.EnumerateFileSystemEntries(output).Any() && !File.Exists(output + StampFile))
        {
            Console.Error.WriteLine($"\"{output}\" holds other things than packed lessons. Name an empty folder, or a new one.");
            return 1;
        }
        using var turn = WaitForTurn(output);
        return new Packer(assets, width, output).Run(new DataFolder(output));
    }

    int Run(DataFolder output)
    {
        var stamp = sources.Stamp(width);
        kept = new($"{output.Root}.lessons.{Configuration}", $"{Program} {width}", sources, output);
        if (Json.TryParse(output.ReadText(StampFile), out var last) && last["stamp"].AsText() == stamp && last["program"].AsText() == Program)
        {
            // Written again, since the build compares the time of this file.
            output.Write(StampFile, last.ToString());
            return 0;
        }

        Log.ToConsole = false;
        if (!CheckSettings())
        {
            mistakes.Print();
            return 1;
        }
        var temporary = Directory.CreateTempSubdirectory("quendrix-pack-").FullName;
        try
        {
            OpenInstallation(temporary);
            Try(PathOf(LanguagesFile), PackTexts);
            Try(Path.Join(assets, "lessons", "flags"), PackFlags);
            Try(Path.Join(assets, "lessons", "alphabet"), PackAlphabets);
            Try(CatalogueFile, PackLessons);
        }
        finally
        {
            Installation.Close();
            Directory.Delete(temporary, recursive: true);
        }
        mistakes.Print();
        if (mistakes.Count > 0) return 1;

        // Lessons that were not packed again have told nothing of their pictures.
        if (!packed.Exists(lesson => lesson.IsKept)) drawn.Clear();
        Add(StampFile, new Json { ["stamp"] = stamp, ["program"] = Program });
        if (!Write(output)) return 1;
        kept.Save(packed);
        ListSilentTexts();
        return 0;
    }

    void ListSilentTexts()
    {
        var silent = packed.SelectMany(lesson => lesson.Silent.Members).ToArray();
        File.WriteAllLines(silentList, silent.Select(text => $"{text.Key}\t{text.Value.AsText()}"));
        if (silent.Length > 0)
            Console.WriteLine($"{silent.Length} texts stay silent until somebody records them, as {string.Join(", ", silent.Take(3).Select(text => text.Key))}"
                + $"{(silent.Length > 3 ? " …" : "")} All files and their texts: {silentList}");
    }

    bool Write(DataFolder output)
    {
        if (!output.Exists(StampFile)) output.Write(StampFile, "{}");
        foreach (var old in output.List("/"))
            if (!files.ContainsKey(old)) output.Delete(old);
        // Unchanged files are not written: another build may be copying them.
        var changed = files.Where(file =>
            file.Key == StampFile || output.ReadBytes(file.Key) is not { } old || !old.AsSpan().SequenceEqual(file.Value));
        foreach (var (path, content) in changed)
            if (output.Write(path, content, toDisk: false) is { Problem: not FileProblem.None } result)
            {
                Console.WriteLine($"error LESSON: Can't write the packed lessons: {result.Message}");
                return false;
            }
        Console.WriteLine($"Packed the lessons: {files.Count} files, {files.Values.Sum(file => (long)file.Length) / 1024} KB");
        return true;
    }

    /// <summary>The game and its tests may be built side by side: the second one finds the work done.</summary>
    static FileStream WaitForTurn(string output)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(output)!);
        for (int attempt = 0; ; attempt++)
            try
            {
                return new FileStream(output + ".lock", FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException) when (attempt < 1200)
            {
                Thread.Sleep(100);
            }
    }

    /// <summary>The lessons are read as a game with these pictures does it.</summary>
    void OpenInstallation(string folder)
    {
        var settings = Path.Join(folder, InstallationSettings.FileName);
        File.WriteAllText(settings, new Json { ["pictureWidth"] = width }.ToString());
        Installation.Open(folder, settings);
        Settings.Forget();
        AppConfig.Init();
        // Languages in the making are packed too.
        Localization.isEnableDevLang = true;
        Features.Init(ReadText(FeaturesFile));
        Localization.UpdateLangugesJson(ReadText(LanguagesFile), false);
        Localization.SafeInit("", "", 0);
    }

    string PathOf(string text) => Path.Join(assets, "texts", text);
    string ReadText(string name) => File.ReadAllText(PathOf(name));

    void Add(string path, Json json) => Add(path, json.ToString());
    void Add(string path, string text) => Add(path, Encoding.UTF8.GetBytes(text));
    void Add(string path, byte[] content)
    {
        files[path] = content;
        if (openLesson != null) openLesson[path] = content;
    }

    /// <summary>When the newest of some files was changed, in the seconds by which the game tells new from old.</summary>
    public static long Newest(IEnumerable<string> files) =>
        files.Select(file => new DateTimeOffset(File.GetLastWriteTimeUtc(file)).ToUnixTimeSeconds()).DefaultIfEmpty().Max();
}
