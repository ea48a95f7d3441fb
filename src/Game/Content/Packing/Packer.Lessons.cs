/*
 * Builds the files of the lessons and their catalogues, one language after the other. PackLessons
 * reads the catalogue and calls PackCatalogue for each language, which has PackLesson open, pack
 * and check every entry and then lists the results. Inside a lesson, icon and media come before
 * the JSON, because the JSON carries their newest time and the sizes of the archives. What authors
 * have to mend goes to mistakes while the packing goes on. The current language and the list of
 * lessons are static, so languages can't be packed side by side.
 */
using System.Text.RegularExpressions;

namespace Quendrix.Packing;

/// <summary>
/// The lessons: for each its JSON in every language that it is written in, an archive of pictures, one of sounds a
/// language, and its icon; and for each language the catalogue.
/// </summary>
public sealed partial class Packer
{
    const string IconsPath = "/lessons/icons/level1/raster/";
    static readonly int[] iconSizes = [64, 128, 256, 512];

    /// <summary>A file that a lesson names, with its place in the data folder.</summary>
    sealed record Medium(string Path, string Source, byte[] Content);

    /// <summary>
    /// Matches only a whole quoted file name: "ark-1.png" is found, but "flood/ark-1.png" is not,
    /// as a slash is not among the signs allowed.
    /// </summary>
    [GeneratedRegex(@"""(?<name>[\w\-]+\.(?:png|jpg|jpeg|txt|svg|mp3|mp4|json))""")]
    private static partial Regex MediaName();

    /// <summary>
    /// Made at the first lesson and kept through all languages, so that picture ids are compared
    /// between lessons.
    /// </summary>
    ColouringCheck? colouring;

    string CatalogueFile => Path.Join(assets, "lessons", "catalogue.json");

    void PackLessons()
    {
        // ReadSource has already noted why there is no catalogue.
        if (ReadSource(CatalogueFile) is not { } catalogue) return;
        var languages = Localization.GetAvailableLangShortCodes();
        foreach (var language in languages) PackCatalogue(catalogue, language);
    }

    void PackCatalogue(Json source, string language)
    {
        Settings.Language = language;
        // Check refuses a number that is in the static list. Without emptying it, every lesson
        // would be taken as soon as the second language begins.
        Lesson.Clear();
        // PackLesson gives null for a lesson that isn't written in this language, and OfType drops
        // it.
        var lessons = Json.Array(source["lessons"].Items.Select(entry => PackLesson(entry, language)).OfType<Json>());
        var systemLessons = Json.Array(source["system_lessons"].Items.Select(entry => PackLesson(entry, language)).OfType<Json>());
        // System lessons alone don't make a catalogue.
        if (lessons.Count == 0) return;
        // Translate giving back the key itself is the sign that the text is missing. Empty keys
        // are allowed.
        foreach (var key in source["groups"].Items.SelectMany(group => new[] { group["title_key"], group["subtitle_key"] })
            .Select(key => key.AsText()))
            if (key != "" && Localization.Translate(key) == key) mistakes.Add(CatalogueFile, 1, $"There is no app text \"{key}\"");

        var icons = new Json();
        foreach (int size in iconSizes) icons[$"{size}"] = $"{IconsPath}{size}/";
        // Its stamp is the newest among the entries and the catalogue's own file, so a change in
        // any of them raises it.
        var catalogue = new Json
        {
            ["ts"] = lessons.Items.Concat(systemLessons.Items).Select(entry => entry["ts"].AsLong()).Append(Newest([CatalogueFile])).Max(),
            ["image_alphabet_ts"] = Newest(Sources.Where(file => file.Contains("alphabet"))),
            ["additional_data"] = new Json(),
            ["icons"] = new Json { ["zip_ts"] = 0, ["paths"] = new Json { ["raster"] = icons } },
            ["tags"] = source["groups"],
            // Each edition has lists of its own, so far with the same lessons.
            ["lessons"] = lessons,
            ["lessons_vpartner"] = lessons,
            ["lessons_v6.3"] = systemLessons,
            ["lessons_vsys_partner"] = systemLessons,
        };
        foreach (var edition in editions) Add($"{edition}/lessons/{Localization.ToFullCode(language)}/level1.json", catalogue);
    }

    /// <summary>The lesson's entry in the catalogue; null when it isn't written in this language, or can't be read.</summary>
    Json? PackLesson(Json entry, string language)
    {
        int number = entry["number"].AsInt();
        if (Open(entry, Localization.ToFullCode(language)) is not { File: var file, Root: var source, Media: var media }) return null;
        var icon = PackIcon(number, media, file);
        var multimedia = PackMedia(number, language, media, file, out var used);
        // Takes in every source that the lesson was made from, so that a changed drawing or sound
        // gives a new stamp even if the JSON stayed the same.
        long ts = Newest([file, icon, .. used, .. PackLevels(source["tasks"], file)]);
        // Can't be done while packing the media, since the stamp depends on which files they turn
        // out to use.
        SetStamps(multimedia, ts);
        // Changes the tasks in place, so it has to come before they are written out as text.
        SetFilmPaths(source["tasks"], multimedia["images"]["raster"]["paths"][$"{width}"].AsText());

        var lesson = new Json { ["ts"] = ts };
        foreach (var (name, value) in source.Members)
            if (name is not ("pictures_from" or "voice")) lesson[name] = value;
        lesson["multimedia"] = multimedia;
        AddLayouts(lesson["tasks"]);

        // The game looks for this very spelling to learn whether a lesson needs the picture alphabet.
        var text = lesson.ToString().Replace("\"type\":\"first_letter\"", "\"type\": \"first_letter\"");
        var url = $"/lessons/json/{Localization.ToFullCode(language)}/lesson-{number}.json";
        Add(url, text);

        // The entry is read again for the next language, and Open needs its "folder", so keys are
        // removed from a copy only.
        var listed = entry.Clone();
        foreach (string own in (string[])["folder", "earns", "earns_for"]) listed.Remove(own);
        listed["url"] = url;
        listed["title"] = source["title"];
        listed["ts"] = ts;
        listed["icon"] = new Json { ["ts"] = ts, ["raster"] = $"{number}.png" };
        // Has to come before the colouring check, which gets its lesson from the static list that
        // Check adds to.
        Check(listed, text, file, language);
        (colouring ??= new(mistakes)).Run(Lesson.GetLessonByNumber(number), media, file);
        return listed;
    }

    /// <summary>A lesson of the catalogue, with its short forms written out.</summary>
    LessonSource? Open(Json entry, string fullLanguage)
    {
        var folder = Path.Join(assets, "lessons", entry["folder"].AsText());
        var file = Path.Join(folder, fullLanguage + ".json");
        if (!Directory.Exists(folder)) mistakes.Add(CatalogueFile, 1, $"There is no folder \"{entry["folder"].AsText()}\"");
        // A missing file is no mistake: the lesson just isn't written in this language.
        if (!File.Exists(file) || ReadSource(file) is not { } source) return null;

        // A lesson inside another lesson's folder shares its files.
        string[] own = entry["folder"].AsText().Contains('/') ? [folder, Path.GetDirectoryName(folder)!] : [folder];
        // For the folder "flood/ark" these are flood/ark, then flood, then the shared ones.
        var media = new MediaFiles([.. own, .. SharedFolders(source["pictures_from"])], width, drawn);
        var lesson = new LessonSource(file, source, media, mistakes, assets);
        lesson.Expand();
        return lesson;
    }

    /// <summary>The file that it was drawn from.</summary>
    string PackIcon(int number, MediaFiles media, string lesson)
    {
        if (media.Find("icon.png") is not { } icon)
        {
            mistakes.Add(lesson, 1, "The lesson has no \"icon.svg\"");
            // Gives the caller a file to take the time from, so the rest of the lesson is still
            // packed and checked.
            return lesson;
        }
        foreach (int size in iconSizes) Add($"{IconsPath}{size}/{number}.png", MediaFiles.DrawIcon(drawn, icon, size));
        return icon;
    }

    /// <summary>One archive of pictures and one of sounds, even if there are none: the game asks for both.</summary>
    /// <returns>Where they are, as the lesson tells the game.</returns>
    Json PackMedia(int number, string language, MediaFiles media, string lesson, out IEnumerable<string> used)
    {
        // Only sounds have the language in their path; pictures have one place for all languages.
        string raster = $"/lessons/images/raster/{number}/{width}/", vector = $"/lessons/images/vector/{number}/",
            audio = $"/lessons/audios/{number}/{language}/";
        // Drawings go to the vector path, mp3 to the audio path and all else, films too, to the
        // raster path. The lookup then parts sounds (true) from the rest (false). A missing key
        // gives an empty sequence, so its archive is still made.
        var sounds = PackMedia(media, lesson, name => (name.EndsWith(".svg") ? vector : name.EndsWith(".mp3") ? audio : raster) + name)
            .ToLookup(file => file.Path.StartsWith(audio));
        used = sounds.SelectMany(files => files).Select(file => file.Source);
        return new Json
        {
            ["images"] = new Json
            {
                ["raster"] = new Json { ["paths"] = new Json { [$"{width}"] = raster } },
                ["vector"] = new Json { ["path"] = vector },
                ["zip"] = new Json { ["name"] = "images.zip",
                    ["sizes"] = new Json { [$"{width}"] = AddArchive(raster + "images.zip", sounds[false]) } },
            },
            ["audio"] = new Json
            {
                ["path"] = audio,
                ["zip"] = new Json { ["name_localized"] = "sounds.zip", ["size_localized"] = AddArchive(audio + "sounds.zip", sounds[true]) },
            },
        };
    }

    /// <summary>A film that is named by its file travels with the lesson's pictures.</summary>
    static void SetFilmPaths(Json tasks, string folder)
    {
        // Looks at each task and at its answers. "flood.mp4" gets the folder put before it; a name
        // with a slash counts as a full path and stays.
        foreach (var holder in tasks.Items.SelectMany(task => task["data"]["answers"].Items.Append(task)))
            if (holder["video_url"].AsText() is not "" and var name && !name.Contains('/')) holder["video_url"] = folder + name;
    }

    void SetStamps(Json multimedia, long ts)
    {
        multimedia["images"]["zip"]["created_ts"] = new Json { [$"{width}"] = ts };
        multimedia["audio"]["zip"]["created_ts_localized"] = ts;
    }

    void Check(Json entry, string text, string file, string language)
    {
        int number = entry["number"].AsInt();
        // Asked before AddLesson, or the lesson would find itself and be called taken.
        if (number is < 1 or > ushort.MaxValue || Lesson.GetLessonByNumber(number) != null)
            mistakes.Add(CatalogueFile, 1,
                $"The lesson \"{entry["title"].AsText()}\" has the number {number}, which is taken or no number from 1 to {ushort.MaxValue}");
        // A lesson that can't be created is neither listed nor read by LessonCheck.
        if (Lesson.CreateALessonFromJson(language, entry, IconsPath + "128/") is not { } lesson) return;
        Lesson.AddLesson(lesson);
        LessonCheck.Run(lesson, text, file, mistakes);
    }

    int AddArchive(string path, IEnumerable<Medium> files)
    {
        // Names inside the archive have no slash at the start, unlike the paths that the rest of
        // the packer uses.
        var archive = Zip.Pack(files.Select(file => (file.Path.TrimStart('/'), file.Content)));
        Add(path, archive);
        // The size in bytes goes into the lesson's JSON.
        return archive.Length;
    }

    /// <summary>All files that a text names.</summary>
    List<Medium> PackMedia(MediaFiles media, string file, Func<string, string> pathOf)
    {
        var found = new List<Medium>();
        var text = File.ReadAllText(file);
        // A name used several times is packed once, and a mistake points to its first use.
        foreach (var match in MediaName().Matches(text).DistinctBy(match => match.Value))
        {
            var name = match.Groups["name"].Value;
            int line = 1 + text.AsSpan(0, match.Index).Count('\n');
            if (media.Find(name) is not { } source) mistakes.Add(file, line, $"There is no file for \"{name}\"");
            else
                try
                {
                    found.Add(new(pathOf(name), source, media.Read(name, source)));
                }
                catch (InvalidDataException e)
                {
                    mistakes.Add(source, 1, e.Message);
                }
        }
        // Files that are made are drawn up in parallel, but AsOrdered keeps their order, so the
        // archive's order doesn't depend on which is ready first.
        found.AddRange(media.Made.AsParallel().AsOrdered().Select(Make).OfType<Medium>());
        return found;

        Medium? Make((string Name, string Source, Func<byte[]> Make) made)
        {
            try
            {
                return new(pathOf(made.Name), made.Source, made.Make());
            }
            catch (Exception e) when (e is InvalidDataException or SkeletonFormatException)
            {
                // Make runs on several threads at once, and the set inside Mistakes can't take
                // additions from more than one at a time.
                lock (mistakes) mistakes.Add(made.Source, 1, e.Message);
                return null;
            }
        }
    }

    /// <summary>The folders of shared pictures that a lesson names, or all.</summary>
    IEnumerable<string> SharedFolders(Json names)
    {
        var shared = Path.Join(assets, "art", "Lessons");
        if (names.IsArray) return names.Items.Select(name => Path.Join(shared, name.AsText()));
        // Sorted by ordinal value, so that the order doesn't hang on the file system or the
        // culture. A list that is there but empty gives no shared folders.
        return Directory.Exists(shared) ? Directory.GetDirectories(shared).Order(StringComparer.Ordinal) : [];
    }

    Json? ReadSource(string file)
    {
        try
        {
            return Json.Parse(File.ReadAllText(file));
        }
        catch (JsonParseException e)
        {
            mistakes.Add(file, e.Line, e.Message);
        }
        catch (IOException e)
        {
            mistakes.Add(file, 1, e.Message);
        }
        return null;
    }
}
