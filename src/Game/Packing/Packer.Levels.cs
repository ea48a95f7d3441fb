using Quendrix.Brivo2d;

namespace Quendrix.Packing;

// The levels of mini-games: each folder below "lessons/levels" that a task names becomes one bundle.
public sealed partial class Packer
{
    static readonly string[] bundlePlatforms = ["win", "osx"];

    /// <summary>Bundles one level, also one that no lesson names, for a look at it. False, and told on the console, when it can't be played.</summary>
    /// <param name="folder">Where the bundle is written.</param>
    public static bool PackLevel(string assets, string name, string folder)
    {
        var packer = new Packer(Path.GetFullPath(assets), 1024, Path.Join(folder, "none"));
        var level = Path.Join(packer.assets, "lessons", "levels", name);
        if (!File.Exists(Path.Join(level, LevelBundle.ObjectsFile))) packer.mistakes.Add(level, 1, "There is no such level");
        else
        {
            var bundle = packer.PackLevel(name, level, packer.LevelSources(level));
            foreach (var platform in bundlePlatforms) File.WriteAllBytes(Path.Join(folder, $"{platform}_{name.ToLowerInvariant()}"), bundle);
        }
        packer.mistakes.Print();
        return packer.mistakes.Count == 0;
    }

    /// <summary>Packs the levels of a lesson's mini-games, and tells each task where its bundle is.</summary>
    /// <returns>The files that the levels were made from.</returns>
    List<string> PackLevels(LessonSource lesson)
    {
        var used = new List<string>();
        foreach (var task in lesson.Root["tasks"].Items.Where(task => task["type"].AsText() == "mini_game" && task["data"].IsObject))
        {
            var (game, data) = (task["additional_data"], task["data"]);
            if (!data["files"].IsArray) data["files"] = Json.Array();
            if (data["files"].Items.Any(file => file["type"].AsText() == "binary")) continue;
            var name = game["game_name"].AsText();
            var folder = Path.Join(assets, "lessons", "levels", name);
            if (!File.Exists(Path.Join(folder, LevelBundle.ObjectsFile)))
            {
                lesson.Complain(game.Has("game_name") ? game : task, "game_name", $"There is no level \"{name}\" in \"lessons/levels\"");
                continue;
            }
            var sources = LevelSources(folder);
            used.AddRange(sources);
            var bundle = PackLevel(name, folder, sources);
            foreach (var platform in bundlePlatforms)
            {
                var path = $"/lessons/binaries/{platform}_{name.ToLowerInvariant()}";
                Add(path, bundle);
                data["files"].Add(new Json { ["key"] = platform, ["type"] = "binary", ["binary_file_url"] = path });
            }
        }
        return used;
    }

    List<string> LevelSources(string folder)
    {
        string[] endings = [".json", ".txt", ".tsv", ".svg", ".png", ".ogg", ".mp3"];
        List<string> sources = [.. Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories)
            .Where(file => endings.Contains(Path.GetExtension(file))).Order(StringComparer.Ordinal)];
        var objectsFile = Path.Join(folder, LevelBundle.ObjectsFile);
        foreach (var name in ReadSource(objectsFile)?["shared_pictures"].EachText() ?? [])
            if (Path.Join(assets, "art", "Lessons", name + ".svg") is var file && File.Exists(file)) sources.Add(file);
            else mistakes.Add(objectsFile, 1, $"There is no shared picture \"{name}\"");
        return sources;
    }

    /// <summary>The level is built once, as the game will do it.</summary>
    byte[] PackLevel(string name, string folder, List<string> sources)
    {
        var archive = Zip.Pack(sources.Select(file => (Path.GetFileName(file), File.ReadAllBytes(file))));
        var objectsFile = Path.Join(folder, LevelBundle.ObjectsFile);
        if (ReadSource(objectsFile) is null) return archive;

        LevelBundle? bundle = null;
        try
        {
            bundle = LevelBundle.Read(archive);
            CheckLevelTexts(LevelBuilder.Build(bundle, name), bundle, Path.Join(folder, LevelBundle.TextsFile));
        }
        catch (LevelException e)
        {
            var lines = new JsonLines(File.ReadAllText(objectsFile), bundle?.Objects ?? Json.Missing, (_, _) => { });
            int line = e.Place is { Members: [var first, ..] } place ? lines.Of(place, first.Key) : 0;
            // An object with values of its kind stands nowhere as a whole: look for the word that the message ends with.
            if (line == 0 && e.Message.Split('"') is [.., var word, ""])
                line = 1 + Array.FindIndex(File.ReadAllLines(objectsFile), text => text.Contains($"\"{word}\""));
            mistakes.Add(objectsFile, line, e.Message);
        }
        bundle?.Free();
        return archive;
    }

    void CheckLevelTexts(SceneObject level, LevelBundle bundle, string file)
    {
        var english = LocalizationM.Read(bundle.Texts ?? "").GetValueOrDefault("en") ?? [];
        var said = level.GetAllBelow<CharacterSettings>().SelectMany(friend => new[] { friend.Text, friend.thanksText });
        foreach (var key in said.Append(FollowCamera.ExitQuestion).Where(key => key != "" && !english.ContainsKey(key)))
            mistakes.Add(file, 1, $"There is no row for \"{key}\" with a column \"en\"");
    }
}
