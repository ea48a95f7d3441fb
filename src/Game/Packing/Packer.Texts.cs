/*
 * Packs what lies around the lessons: app texts, feature and language settings, flags and picture
 * alphabets. CheckSettings comes first, and Run opens the installation and starts the pack methods
 * only when it returns true. Those methods read from the assets folder and pass their results to
 * Add, which collects them in memory under server paths. Errors gather in the shared mistakes, and
 * a single one keeps Run from writing anything. PackAlphabets also fills the alphabets table,
 * before Run turns to the lessons.
 */
namespace Quendrix.Packing;

/// <summary>What isn't a lesson: the languages and their flags, the app texts, the remote features and the picture alphabets.</summary>
public sealed partial class Packer
{
    /// <summary>
    /// Passed to DrawIcon whatever the packer's own width is. The folder in a flag's path still
    /// carries the packer's width, such as "/lessons/flags/1024/".
    /// </summary>
    const int FlagWidth = 256;
    const string LanguagesFile = "languages.json", FeaturesFile = "additional_data.json";

    // The main edition's folder has no name.
    const string MainEdition = "/api/v6", PartnerEdition = "/api/vornelia/v6";
    static readonly string[] editions = [MainEdition, PartnerEdition];

    /// <summary>The letters that have pictures, by the language's name on the server.</summary>
    readonly Dictionary<string, string[]> alphabets = [];

    /// <summary>The partner's lessons come in one language.</summary>
    static bool HasLanguage(string edition, string language) => edition == MainEdition || language == Localization.DefaultLanguageFullCode;

    /// <summary>False, and reported, when something is wrong. The lessons are not read then: they would be blamed for it.</summary>
    bool CheckSettings()
    {
        var languages = ReadSource(PathOf(LanguagesFile));
        if (languages != null) TextsCheck.CheckLanguages(PathOf(LanguagesFile), languages, Path.Join(assets, "lessons", "flags"), mistakes);
        layouts = ReadSource(LayoutsFile) ?? layouts;
        // The single & makes sure that the features file is read even when the languages file gave
        // null. The count comes last, so it includes what the calls before it reported.
        return languages != null & ReadSource(PathOf(FeaturesFile)) != null && mistakes.Count == 0;
    }

    void PackTexts()
    {
        // The order ends up in "app_files". Sorting by ordinal keeps it the same on each machine,
        // so Write doesn't see a change where there is none.
        var tables = Directory.GetFiles(Path.Join(assets, "texts"), "app_texts.*.tsv").Order(StringComparer.Ordinal).ToArray();
        foreach (var table in tables)
            if (SourceText.Read(table, mistakes) is { } text) TextsCheck.CheckTable(table, text, LanguageOf(table), mistakes);
        foreach (var table in tables) Add("/media/app_files/" + Path.GetFileName(table), File.ReadAllBytes(table));

        var features = Json.Parse(ReadText(FeaturesFile));
        features["app_files"] = Json.Array(tables.Select(table => new Json { ["file"] = Path.GetFileName(table), ["ts"] = Newest([table]) }));
        foreach (var edition in editions)
        {
            Add(edition + "/additional_data.json", features);
            // Parsed anew for each edition, since the filter below replaces the list in this
            // object.
            var languages = Json.Parse(ReadText(LanguagesFile));
            // One matching locale keeps a language with all its locales. The main edition accepts
            // any locale, so it drops only languages that have none.
            languages["languages"] = Json.Array(languages["languages"].Items
                .Where(language => language["locales"].Items.Any(locale => HasLanguage(edition, locale["name"].AsText()))));
            Add(edition + "/languages.json", languages);
        }

        // Compares the file name that each short code would have; null when no language fits the
        // table.
        static string? LanguageOf(string table) => Localization.GetAvailableLangShortCodes()
            .FirstOrDefault(language => Localization.AppTextsFileNameByLang(language) == Path.GetFileName(table));
    }

    void PackFlags()
    {
        var folder = Path.Join(assets, "lessons", "flags");
        if (!Directory.Exists(folder)) return;
        foreach (var flag in Directory.GetFiles(folder, "*.svg"))
            Add($"/lessons/flags/{width}/{Path.GetFileNameWithoutExtension(flag)}.png", DrawIcon(flag, FlagWidth));
    }

    /// <summary>From <c>{ "A": ["angel.png"] }</c>, one file a language.</summary>
    void PackAlphabets()
    {
        var folder = Path.Join(assets, "lessons", "alphabet");
        if (!Directory.Exists(folder)) return;
        foreach (var file in Directory.GetFiles(folder, "*.json"))
        {
            if (ReadSource(file) is not { } source) continue;
            var language = Localization.GetBackendLanguageName(Localization.ToShortCode(Path.GetFileNameWithoutExtension(file)));
            alphabets[language] = [.. source.Members.Select(letter => letter.Key)];
            foreach (var (letter, written) in source.Members.Where(letter => !letter.Value.IsArray))
                mistakes.Add(file, 1, $"The pictures of a letter need brackets: \"{letter}\": [{written}]");
            var media = new MediaFiles([folder, .. SharedFolders(Json.Missing)], width, drawn);
            var path = $"/lessons/alphabets/images/raster/{width}/";
            var pictures = PackMedia(media, file, name => path + name);
            // Including the alphabet's own file lets a change of its letters alone raise the time,
            // and gives a time even without pictures.
            long ts = Newest(pictures.Select(picture => picture.Source).Append(file));
            // Counts on across the letters, unlike their own ids: two pictures for the first
            // letter and one for the second get 1, 2 and 3. This relies on the sequence below
            // being run through once, in order.
            int id = 0;
            int size = AddArchive(path + $"alphabet-{language}.zip", pictures);
            Add($"/api/v6/alphabets/alphabet-{language}.json", new Json
            {
                ["multimedia"] = new Json
                {
                    ["images"] = new Json
                    {
                        ["zip_name"] = $"alphabet-{language}.zip",
                        ["zip_sizes"] = new Json { [$"{width}"] = size },
                        ["zip"] = new Json { ["created_ts"] = new Json { [$"{width}"] = ts } },
                    },
                },
                ["letters"] = Json.Array(source.Members.Select((letter, i) => new Json
                {
                    ["id"] = i + 1,
                    ["letter"] = letter.Key,
                    ["images"] =
                        Json.Array(letter.Value.Items.Select(name => new Json { ["id"] = ++id, ["image"] = new Json { ["raster"] = name } })),
                })),
            });
        }
    }
}
