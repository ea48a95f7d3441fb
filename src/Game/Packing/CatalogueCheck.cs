using System.Text.RegularExpressions;

namespace Quendrix.Packing;

/// <summary>What can be wrong in "catalogue.json", which is the same for all languages.</summary>
sealed partial class CatalogueCheck(string file, Json catalogue, Mistakes mistakes)
{
    /// <summary>The keys of a lesson and of a group, with a value of the kind that each one needs.</summary>
    static readonly Json lesson = Json.Parse("""
        { "number": 0, "folder": "", "price": 0, "earns": [], "earns_for": "", "published": true, "version": "", "bible_refs": [], "tags": [],
          "download_priority": 0, "download_method": "", "new_badge": true, "grouped_lessons": [], "updated_lesson_id": 0,
          "min_app_version": "", "max_app_version": "", "partner_course": "", "partner_lesson": "" }
        """);
    static readonly Json group = Json.Parse("""
        { "name": "", "title_key": "", "subtitle_key": "", "title": "", "subtitle": "", "bg_color": "", "bg_tex_url": "", "bg_tiling": 0,
          "bg_audio_url": "", "max_api_version": "", "lesson_ids": [] }
        """);
    static readonly Dictionary<JsonKind, string> kinds = new()
    {
        [JsonKind.Number] = "a number", [JsonKind.Text] = "a text in quotes", [JsonKind.Bool] = "true or false", [JsonKind.Array] = "a list in brackets",
    };

    readonly JsonLines lines = new(File.ReadAllText(file), catalogue, (name, line) => mistakes.Add(file, line, $"\"{name}\" is there twice"));

    /// <param name="packed">The lessons that could be read.</param>
    public void Run(IReadOnlyCollection<PackedLesson> packed)
    {
        string[] folders = [.. Directory.GetDirectories(Path.GetDirectoryName(file)!).Select(folder => Path.GetFileName(folder))];
        CheckKeys(catalogue, Json.Parse("""{ "groups": [], "lessons": [], "system_lessons": [] }"""));
        var numbers = new HashSet<int>();
        foreach (var entry in catalogue["lessons"].Items.Concat(catalogue["system_lessons"].Items))
        {
            CheckKeys(entry, lesson);
            int number = entry["number"].AsInt();
            if (number is < 1 or > ushort.MaxValue) Add(entry, "number", $"Each lesson needs a \"number\" from 1 to {ushort.MaxValue}");
            else if (!numbers.Add(number)) Add(entry, "number", $"Two lessons have the number {number}");
            if (!entry.Has("published"))
                Add(entry, "number", "Write whether families see this lesson: \"published\": true, or false while it is in the making");
            if (entry["price"].AsInt() < 0) Add(entry, "price", "A \"price\" can't be below 0");
            foreach (string key in (string[])["version", "min_app_version", "max_app_version"])
                if (entry.Has(key) && !IsVersion(key, entry[key].AsText()))
                    Add(entry, key, $"A \"{key}\" is three numbers, as in \"1.0.0\"");
            var folder = Path.Join(Path.GetDirectoryName(file), entry["folder"].AsText());
            if (Directory.Exists(folder) && !packed.Any(lesson => lesson.Number == number) && !mistakes.AreBelow(folder))
                Add(entry, "folder", $"There is no lesson in \"{entry["folder"].AsText()}\": write it in a file named \"en-gb.json\" there");
            if (!Directory.Exists(folder))
                Add(entry, "folder", $"There is no folder \"{entry["folder"].AsText()}\" beside this file{Spelling.Ask(entry["folder"].AsText(), folders)}");
        }
        var placed = new HashSet<int>();
        foreach (var entry in catalogue["groups"].Items)
        {
            CheckKeys(entry, group);
            CheckGroup(entry, packed);
            foreach (int again in entry["lesson_ids"].EachInt().Where(id => !placed.Add(id)))
                Add(entry, "lesson_ids", $"The lesson {again} has its place already: take it out here, or where it stands before");
        }
        int[] grouped = [.. catalogue["groups"].Items.SelectMany(entry => entry["lesson_ids"].EachInt())];
        foreach (var entry in catalogue["lessons"].Items)
            if (grouped.Length > 0 && entry["published"].AsBool() && !grouped.Contains(entry["number"].AsInt()))
                Add(entry, "published", $"The lesson {entry["number"].AsInt()} is published, but in no group: add it to the \"lesson_ids\" of one");
    }

    void CheckKeys(Json entry, Json known)
    {
        foreach (var (name, value) in entry.Members)
            if (!known.Has(name)) TellUnknown(entry, name, [.. known.Members.Select(key => key.Key)]);
            else if (value.Kind != known[name].Kind) Add(entry, name, $"\"{name}\" has to be {kinds[known[name].Kind]}");
    }

    void TellUnknown(Json entry, string name, string[] known)
    {
        if (Spelling.Ask(name, known) is not "" and var question) Add(entry, name, $"Nothing reads \"{name}\" here{question}");
        else Warn(entry, name, $"Nothing reads \"{name}\" here. There are {string.Join(", ", known)}");
    }

    void CheckGroup(Json entry, IReadOnlyCollection<PackedLesson> packed)
    {
        int[] ids = entry["lesson_ids"].EachInt();
        foreach (int missing in ids.Where(id => !catalogue["lessons"].Items.Any(lesson => lesson["number"].AsInt() == id)))
            Warn(entry, "lesson_ids", $"There is no lesson {missing} among the \"lessons\"");
        foreach (var album in packed.Where(lesson => ids.Contains(lesson.Number) && lesson.IsAlbum))
            if (album.Number != ids[^1]) Add(entry, "lesson_ids", $"The album {album.Number} has to be the last of its group");
            else foreach (var (language, texts) in album.Languages.Members) CheckStickers(album, language, texts["stickers"].Items, ids[..^1], packed);
        foreach (string key in (string[])["title_key", "subtitle_key"])
            if (entry[key].AsText() is not "" and var text && Localization.Translate(text) == text) Add(entry, key, $"There is no app text \"{text}\"");
    }

    /// <summary>Each lesson earns the sticker at its own place.</summary>
    /// <param name="stickers">[text, line] of each.</param>
    void CheckStickers(PackedLesson album, string language, IReadOnlyList<Json> stickers, int[] ids, IReadOnlyCollection<PackedLesson> packed)
    {
        string folder = album.Entry["folder"].AsText(), albumFile = Path.Join(Path.GetDirectoryName(file), folder, language + ".json");
        if (stickers.Count < ids.Length)
            mistakes.Add(albumFile, stickers.Select(sticker => sticker[1].AsInt()).LastOrDefault(),
                $"The album has {stickers.Count} stickers for {ids.Length} lessons: each lesson needs one");
        string[] titles = [.. ids.Select(id => packed.FirstOrDefault(lesson => lesson.Number == id)?.Languages[language]["title"].AsText() ?? "")];
        foreach (var (title, sticker) in titles.Zip(stickers))
        {
            string text = sticker[0].AsText();
            // A lesson that isn't translated yet has no title to compare.
            if (title == "" || Letters(text) == Letters(title)) continue;
            string told = $"The lesson \"{title}\" earns the sticker \"{text}\"";
            if (titles.Any(other => Letters(other) == Letters(text)) || stickers.Any(other => Letters(other[0].AsText()) == Letters(title)))
                mistakes.Add(albumFile, sticker[1].AsInt(), told + ": bring the stickers into the order in which the catalogue has the lessons");
            else mistakes.Warn(albumFile, sticker[1].AsInt(), told + ": if it is the right one, give it the lesson's title as its \"text\"");
        }

        static string Letters(string text) => string.Concat(text.Where(char.IsLetterOrDigit)).ToLowerInvariant();
    }

    /// <summary>"3.0" is below "3.0.0", and "3.0.0.0" above it: only a minimum may lack the last number. Empty limits are none.</summary>
    public static bool IsVersion(string key, string text) => Version().IsMatch(text) || key != "version" && text == ""
        || key == "min_app_version" && System.Version.TryParse(text, out var minimum) && minimum.Revision < 0;

    [GeneratedRegex(@"^\d+\.\d+\.\d+$")]
    private static partial Regex Version();

    void Add(Json entry, string key, string text) => mistakes.Add(file, lines.Of(entry, key), text);
    void Warn(Json entry, string key, string text) => mistakes.Warn(file, lines.Of(entry, key), text);
}
