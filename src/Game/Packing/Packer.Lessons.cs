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

    [GeneratedRegex(@"""(?<name>[\w\-]+\.(?:png|jpg|jpeg|txt|svg|mp3|mp4|json))""")]
    private static partial Regex MediaName();

    /// <summary>Matches what looks like a file's name, but no text to speak ("say: …") and no path on a server.</summary>
    [GeneratedRegex(@"""(?!say\b)(?<name>[^""/\\]+\.(?i:png|jpg|jpeg|txt|svg|mp3|mp4))""")]
    private static partial Regex AnyMediaName();

    /// <summary>Matches "de" and "de_DE", too: their authors are told the right name.</summary>
    [GeneratedRegex("^[a-z]{2}([-_][a-z]{2})?$", RegexOptions.IgnoreCase)]
    private static partial Regex LanguageFile();

    /// <summary>Matches "en-gb.json.txt" and "en-gb.JSON", but no copy that an editor keeps.</summary>
    [GeneratedRegex(@"^(?<name>[a-z]{2}[-_][a-z]{2})(?<ending>\.json\.(?!(bak|old|orig|tmp|swp)\b)\w[\w.]*|\.(?-i:(?!json))json)$", RegexOptions.IgnoreCase)]
    private static partial Regex LanguageFileWithEnding();

    readonly List<PackedLesson> packed = [];

    string CatalogueFile => Path.Join(assets, "lessons", "catalogue.json");

    void PackLessons()
    {
        if (ReadSource(CatalogueFile) is not { } catalogue) return;
        string[] languages = [.. Localization.GetAvailableLangShortCodes().Select(Localization.ToFullCode)];
        // The check of the catalogue reports numbers that are there twice.
        foreach (var entry in catalogue["lessons"].Items.Concat(catalogue["system_lessons"].Items).DistinctBy(entry => entry["number"].AsInt()))
            if (kept.Find(entry) is { } unchanged) Reuse(unchanged);
            else
            {
                Try(Path.Join(FolderOf(entry), Localization.DefaultLanguageFullCode + ".json"), () => PackLesson(entry, languages));
                openLesson = null;
            }
        CheckFolders(catalogue);
        ColouringCheck.CompareIds(packed, Path.Join(assets, "lessons"), mistakes);
        new CatalogueCheck(CatalogueFile, catalogue, mistakes).Run(packed);
        foreach (var language in languages) PackCatalogue(catalogue, language);
    }

    /// <summary>What fails unforeseen is told as a mistake in its file, and the rest is packed.</summary>
    void Try(string file, Action pack)
    {
        try
        {
            pack();
        }
        catch (Exception e)
        {
            mistakes.Add(file, 1, Mistakes.Unforeseen(e));
        }
    }

    string FolderOf(Json entry) => Path.Join(assets, "lessons", entry["folder"].AsText());

    /// <summary>Reports lessons that the catalogue doesn't name, and those that were saved with an ending too many.</summary>
    void CheckFolders(Json catalogue)
    {
        var lessons = Path.Join(assets, "lessons");
        foreach (var file in Directory.GetFiles(lessons, "*", SearchOption.AllDirectories))
            if (LanguageFileWithEnding().Match(Path.GetFileName(file)) is { Success: true } match)
                mistakes.Warn(file, 1, $"The game doesn't read this file, since its name ends in \"{match.Groups["ending"].Value}\" (many computers hide "
                    + $"the last part): call it \"{match.Groups["name"].Value}.json\", or take it away");
        HashSet<string> known = ["alphabet",
            .. catalogue["lessons"].Items.Concat(catalogue["system_lessons"].Items).Select(entry => entry["folder"].AsText())];
        // A misspelt folder is told by itself.
        if (!known.All(folder => Directory.Exists(Path.Join(lessons, folder)) || folder == "alphabet")) return;
        foreach (var file in Directory.GetFiles(lessons, "en-gb.json", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
            if (Path.GetRelativePath(lessons, Path.GetDirectoryName(file)!).Replace('\\', '/') is var folder && !known.Contains(folder))
                mistakes.Warn(file, 1, $"The game won't have this lesson: \"catalogue.json\" needs a line with \"folder\": \"{folder}\" and a new \"number\"");
    }

    void Reuse(PackedLesson lesson)
    {
        packed.Add(lesson);
        foreach (var (path, content) in lesson.Files) Add(path, content);
        foreach (var warning in lesson.Warnings.Items)
            mistakes.Warn(Path.Join(assets, warning[0].AsText()), warning[1].AsInt(), warning[2].AsText());
    }

    void PackCatalogue(Json source, string language)
    {
        Json lessons = EntriesOf("lessons"), systemLessons = EntriesOf("system_lessons");
        if (lessons.Count == 0) return;

        var icons = new Json();
        foreach (int size in iconSizes) icons[$"{size}"] = $"{IconsPath}{size}/";
        var catalogue = new Json
        {
            ["ts"] = lessons.Items.Concat(systemLessons.Items).Select(entry => entry["ts"].AsLong()).Append(Newest([CatalogueFile])).Max(),
            ["image_alphabet_ts"] = Newest(sources.Files.Where(file => file.Contains("alphabet"))),
            ["additional_data"] = new Json(),
            ["icons"] = new Json { ["zip_ts"] = 0, ["paths"] = new Json { ["raster"] = icons } },
            ["tags"] = Json.Array(source["groups"].Items.Where(group => group["lesson_ids"].EachInt().Any(HasLesson))),
            // Each edition has lists of its own, so far with the same lessons.
            ["lessons"] = lessons,
            ["lessons_vpartner"] = lessons,
            ["lessons_v6.3"] = systemLessons,
            ["lessons_vsys_partner"] = systemLessons,
        };
        foreach (var edition in editions.Where(edition => HasLanguage(edition, language))) Add($"{edition}/lessons/{language}/level1.json", catalogue);

        bool HasLesson(int number) => lessons.Items.Any(entry => entry["number"].AsInt() == number);
        Json EntriesOf(string list) => Json.Array(
            from entry in source[list].Items
            join lesson in packed on entry["number"].AsInt() equals lesson.Number
            where lesson.Languages.Has(language)
            select EntryOf(lesson, language));
    }

    /// <summary>A lesson's entry in the catalogue of a language.</summary>
    static Json EntryOf(PackedLesson lesson, string language)
    {
        var entry = lesson.Entry.Clone();
        foreach (string own in (string[])["folder", "earns", "earns_for"]) entry.Remove(own);
        entry["url"] = JsonPath(lesson.Number, language);
        entry["title"] = lesson.Languages[language]["title"];
        entry["ts"] = lesson.Ts;
        entry["icon"] = new Json { ["ts"] = lesson.Ts, ["raster"] = $"{lesson.Number}.png" };
        entry["bible_verses_count"] = lesson.Languages[language]["verses"];
        if (lesson.Languages[language]["bible_refs"] is { Count: > 0 } passages) entry["bible_refs"] = passages;
        return entry;
    }

    static string JsonPath(int number, string language) => $"/lessons/json/{language}/lesson-{number}.json";

    /// <summary>A lesson in all languages in which it is written. They share the archive of pictures.</summary>
    void PackLesson(Json entry, string[] languages)
    {
        int number = entry["number"].AsInt(), warnings = mistakes.Warnings.Count;
        foreach (string unknown in LanguagesOf(entry).Except(languages))
            mistakes.Warn(Path.Join(FolderOf(entry), unknown + ".json"), 1,
                !TextsCheck.IsLanguage(unknown) && languages.FirstOrDefault(known => known[..2] == unknown[..2].ToLowerInvariant()) is { } meant
                ? $"Call this file \"{meant}.json\""
                : $"There is no language \"{unknown}\" in \"assets/texts/languages.json\": add it there, or rename this file");
        var lessons = languages.OrderByDescending(language => language == Localization.DefaultLanguageFullCode)
            .Select(language => Open(entry, language)).OfType<LessonSource>().ToArray();
        if (lessons.Length == 0) return;

        openLesson = [];
        var icon = PackIcon(number, lessons[0]);
        var media = lessons.ToDictionary(lesson => lesson, lesson => PackMedia(lesson.Media, lesson.File, name => PathOf(number, lesson, name)));
        var levels = lessons.SelectMany(PackLevels);
        string[] used = [icon, .. levels, .. lessons.Select(lesson => lesson.File), .. media.Values.SelectMany(files => files).Select(file => file.Source)];
        // The game takes a built-in lesson anew only when its time is later.
        var result = new PackedLesson(entry, Newest([.. used, LayoutsFile]))
        {
            Files = openLesson,
            Folders = [.. used.Concat(lessons.SelectMany(lesson => lesson.Media.Found))
                .Select(file => sources.NameOf(Path.GetDirectoryName(file)!)),
                .. lessons[0].Root["tasks"].Items.Any(task => task["type"].AsText() == "first_letter") ? (string[])["lessons/alphabet"] : []],
        };
        int pictures = PackPictures(number, media);
        foreach (var lesson in lessons)
        {
            // A translation is not to copy the mistakes of the first one.
            if (lesson != lessons[0] && !mistakes.AreIn(lessons[0].File)) new TranslationCheck(lesson, lessons[0], entry).Run();
            result.Languages[lesson.Language] = new Json
            {
                ["title"] = lesson.Root["title"], ["verses"] = lesson.VerseCount, ["bible_refs"] = lesson.Root["bible_refs"],
                ["stickers"] = Json.Array(from task in lesson.Root["tasks"].Items
                    where task["additional_data"]["type"].AsText() == "stickers_scene"
                    from sticker in task["data"]["answers"].Items
                    select Json.Array(sticker["text"].AsText(), lesson.LineOf(sticker, "text"))),
            };
            foreach (var recording in lesson.Recordings.Where(recording => !lesson.IsEnglish && !recording.Exists))
                result.Silent[Path.GetRelativePath(Path.Join(assets, "lessons"), recording.File)] = recording.Text;
            Try(lesson.File, () => PackLanguage(result, lesson, pictures, media[lesson].Where(file => Path.GetExtension(file.Path) == ".mp3")));
        }
        foreach (var (file, line, text) in mistakes.Warnings.Skip(warnings)) result.Warnings.Add(Json.Array(sources.NameOf(file), line, text));
        packed.Add(result);
    }

    void PackLanguage(PackedLesson lesson, LessonSource source, int pictures, IEnumerable<Medium> sounds)
    {
        var root = source.Root;
        var multimedia = Multimedia(lesson, source, pictures, AddArchive(SoundsPath(lesson.Number, source) + "sounds.zip", sounds));
        SetFilmPaths(root["tasks"], multimedia["images"]["raster"]["paths"][$"{width}"].AsText());
        var json = new Json { ["ts"] = lesson.Ts };
        foreach (var (name, value) in root.Members)
            if (name is not ("pictures_from" or "voice" or "bible_refs")) json[name] = value;
        json["multimedia"] = multimedia;
        AddLayouts(source);

        // The game looks for this very spelling to learn whether a lesson needs the picture alphabet.
        var text = json.ToString().Replace("\"type\":\"first_letter\"", "\"type\": \"first_letter\"");
        Add(JsonPath(lesson.Number, source.Language), text);
        Check(lesson, text, source);
    }

    /// <summary>The files in its folder that are named after a language.</summary>
    IEnumerable<string> LanguagesOf(Json entry)
    {
        var folder = FolderOf(entry);
        return Directory.Exists(folder)
            ? Directory.GetFiles(folder, "*.json").Select(file => Path.GetFileNameWithoutExtension(file))
                .Where(name => LanguageFile().IsMatch(name)).Order(StringComparer.Ordinal) : [];
    }

    /// <summary>A lesson of the catalogue, with its short forms written out. Null when it isn't written in this language, or can't be read.</summary>
    LessonSource? Open(Json entry, string language)
    {
        var folder = FolderOf(entry);
        var file = Path.Join(folder, language + ".json");
        if (!File.Exists(file) || ReadSource(file) is not { } source) return null;

        // A lesson inside another lesson's folder shares its files.
        string[] own = entry["folder"].AsText().Contains('/') ? [folder, Path.GetDirectoryName(folder)!] : [folder];
        CheckPicturesFrom(file, source["pictures_from"]);
        var media = new MediaFiles([.. own, .. SharedFolders(source["pictures_from"])], width, drawn);
        media.Whole.UnionWith(source["tasks"].Items.Where(task => task["type"].AsText() == "colorize_image")
            .SelectMany(task => task["data"]["images"].Items).Select(page => page["image"]["raster"].AsText()));
        media.Whole.UnionWith(LessonSource.Groups(source).SelectMany(group => group["textures"].EachText()));
        var lesson = new LessonSource(file, source, media, mistakes, assets);
        return lesson.Expand() ? lesson : null;
    }

    /// <summary>The file that it was drawn from.</summary>
    string PackIcon(int number, LessonSource lesson)
    {
        if (lesson.Media.Find("icon.png") is not { } icon)
        {
            string? other = Directory.GetFiles(lesson.Folder).Select(file => Path.GetFileName(file))
                .FirstOrDefault(name => name.Equals("icon.svg", StringComparison.OrdinalIgnoreCase));
            mistakes.Add(lesson.File, 1, "The lesson has no \"icon.svg\"" + (other == null ? "" : $", but \"{other}\": call it icon.svg"));
            return lesson.File;
        }
        foreach (int size in iconSizes) Add($"{IconsPath}{size}/{number}.png", DrawIcon(icon, size));
        return icon;
    }

    /// <summary>Empty, and reported, when the drawing can't be read.</summary>
    byte[] DrawIcon(string file, int side)
    {
        try
        {
            return MediaFiles.DrawIcon(drawn, file, side);
        }
        catch (Exception e)
        {
            mistakes.Add(file, 1, Mistakes.Unforeseen(e));
            return [];
        }
    }

    string PicturesPath(int number) => $"/lessons/images/raster/{number}/{width}/";
    static string DrawingsPath(int number) => $"/lessons/images/vector/{number}/";
    static string SoundsPath(int number, LessonSource lesson) => $"/lessons/audios/{number}/{Localization.ToShortCode(lesson.Language)}/";

    string PathOf(int number, LessonSource lesson, string name) =>
        Path.GetExtension(name) switch { ".svg" => DrawingsPath(number), ".mp3" => SoundsPath(number, lesson), _ => PicturesPath(number) } + name;

    /// <summary>One archive with the pictures of all languages, even if there are none: the game asks for it.</summary>
    /// <returns>Its length.</returns>
    int PackPictures(int number, Dictionary<LessonSource, List<Medium>> media)
    {
        var pictures = new Dictionary<string, Medium>();
        // A misspelt folder brings other pictures, and is told by itself.
        bool isComparable = !media.Keys.Any(lesson => mistakes.AreIn(lesson.File));
        foreach (var (lesson, files) in media)
            foreach (var file in files.Where(file => Path.GetExtension(file.Path) != ".mp3"))
                if (!pictures.TryAdd(file.Path, file) && isComparable && !pictures[file.Path].Content.AsSpan().SequenceEqual(file.Content))
                    mistakes.Add(lesson.File, 1, $"\"{Path.GetFileName(file.Path)}\" is another picture here than in another language of this lesson. "
                        + "All languages are packed together: give one of the two another name");
        return AddArchive(PicturesPath(number) + "images.zip", pictures.Values);
    }

    /// <summary>Where a lesson's pictures and sounds are, as it tells the game.</summary>
    Json Multimedia(PackedLesson lesson, LessonSource source, int pictures, int sounds) => new()
    {
        ["images"] = new Json
        {
            ["raster"] = new Json { ["paths"] = new Json { [$"{width}"] = PicturesPath(lesson.Number) } },
            ["vector"] = new Json { ["path"] = DrawingsPath(lesson.Number) },
            ["zip"] = new Json
            {
                ["name"] = "images.zip", ["sizes"] = new Json { [$"{width}"] = pictures }, ["created_ts"] = new Json { [$"{width}"] = lesson.Ts },
            },
        },
        ["audio"] = new Json
        {
            ["path"] = SoundsPath(lesson.Number, source),
            ["zip"] = new Json { ["name_localized"] = "sounds.zip", ["size_localized"] = sounds, ["created_ts_localized"] = lesson.Ts },
        },
    };

    /// <summary>A film that is named by its file travels with the lesson's pictures.</summary>
    static void SetFilmPaths(Json tasks, string folder)
    {
        foreach (var holder in tasks.Items.SelectMany(task => task["data"]["answers"].Items.Append(task)))
            if (holder["video_url"].AsText() is not "" and var name && !name.Contains('/')) holder["video_url"] = folder + name;
    }

    /// <summary>Reads the lesson as the game will, in its language.</summary>
    void Check(PackedLesson packed, string text, LessonSource source)
    {
        Settings.Language = Localization.ToShortCode(source.Language);
        Lesson.Clear();
        if (Lesson.CreateALessonFromJson(Settings.Language, EntryOf(packed, source.Language), IconsPath + "128/") is not { } lesson) return;
        // One that waits for the next version of the game is read as that will read it.
        lesson.minAppVersionStr = "";
        Lesson.AddLesson(lesson);
        var alphabet = alphabets.GetValueOrDefault(Localization.GetBackendLanguageName(Settings.Language));
        LessonCheck.Run(lesson, text, source.File, alphabet, mistakes);
        ColouringCheck.Run(lesson, source, packed.Pages);
    }

    int AddArchive(string path, IEnumerable<Medium> files)
    {
        var archive = Zip.Pack(files.Select(file => (file.Path.TrimStart('/'), file.Content)));
        Add(path, archive);
        return archive.Length;
    }

    /// <summary>All files that a text names.</summary>
    List<Medium> PackMedia(MediaFiles media, string file, Func<string, string> pathOf)
    {
        var found = new List<Medium>();
        var text = File.ReadAllText(file);
        foreach (var match in AnyMediaName().Matches(text).DistinctBy(match => match.Value).Where(match => !MediaName().IsMatch(match.Value)))
            mistakes.Add(file, LineOf(match), $"A file can't be named \"{match.Groups["name"].Value}\". "
                + $"Call it {MediaFiles.ProperName(match.Groups["name"].Value)}, here and in its folder");
        foreach (var match in MediaName().Matches(text).DistinctBy(match => match.Value))
        {
            var name = match.Groups["name"].Value;
            int line = LineOf(match);
            if (media.Find(name) is not { } source) mistakes.Add(file, line, $"There is no file for \"{name}\"{media.WhereElse(name, assets)}");
            else
                try
                {
                    found.Add(new(pathOf(name), source, media.Read(name, source)));
                }
                catch (Exception e)
                {
                    mistakes.Add(source, 1, Mistakes.Unforeseen(e));
                }
        }
        found.AddRange(media.Made.AsParallel().AsOrdered().Select(Make).OfType<Medium>());
        return found;

        int LineOf(Match match) => 1 + text.AsSpan(0, match.Index).Count('\n');

        Medium? Make((string Name, string Source, Func<byte[]> Make) made)
        {
            try
            {
                return new(pathOf(made.Name), made.Source, made.Make());
            }
            catch (Exception e)
            {
                lock (mistakes) mistakes.Add(made.Source, 1, Mistakes.Unforeseen(e));
                return null;
            }
        }
    }

    string SharedPictures => Path.Join(assets, "art", "Lessons");

    void CheckPicturesFrom(string file, Json names)
    {
        string[] known = Directory.Exists(SharedPictures)
            ? [.. Directory.GetDirectories(SharedPictures).Select(folder => Path.GetFileName(folder)).Order()] : [];
        int line = 1 + Array.FindIndex(File.ReadAllLines(file), text => text.Contains("\"pictures_from\""));
        if (names.Exists && !names.IsArray) mistakes.Add(file, line, $"\"pictures_from\" needs brackets: [{names}]");
        foreach (string unknown in names.EachText().Except(known))
            mistakes.Warn(file, line, $"There is no folder \"{unknown}\" in \"assets/art/Lessons\", only {string.Join(", ", known)}");
    }

    /// <summary>The folders of shared pictures that a lesson names, or all.</summary>
    IEnumerable<string> SharedFolders(Json names)
    {
        var shared = SharedPictures;
        if (names.IsArray) return names.Items.Select(name => Path.Join(shared, name.AsText()));
        return Directory.Exists(shared) ? Directory.GetDirectories(shared).Order(StringComparer.Ordinal) : [];
    }

    Json? ReadSource(string file) => SourceText.ReadJson(file, mistakes);
}
