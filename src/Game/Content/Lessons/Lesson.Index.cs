namespace Quendrix;

/// <summary>Reads the lesson index: which lessons and groups there are in one language.</summary>
public sealed partial class Lesson
{
    const string IconsPath = "/lessons/icons/level1/raster/128/";

    public static ulong iconsZipTs;

    /// <summary>The groups of the home screen in their order, closed by the one for developers.</summary>
    public static TagProp[] tagsProp = [];

    /// <summary>True when a downloaded index may replace the stored one.</summary>
    public static bool VerifyLessonsJson(string json, out Json index) =>
        ParseJsonString(json, out index) && index["lessons"].IsArray && index["additional_data"].IsObject
        && index["icons"]["paths"]["raster"]["128"].OnlyText().Length > 10 && HasGroupedLesson(index);

    /// <summary>Home shows the lessons of the groups only.</summary>
    static bool HasGroupedLesson(Json index)
    {
        var grouped = CreateTagsProperties(index, out var tagsToIgnore).SelectMany(group => group.lessonIds).ToHashSet();
        return EntriesOf(index, tagsToIgnore).Any(entry => grouped.Contains(entry["number"].AsInt()));
    }

    public static bool ParseJsonString(string json, out Json parsed)
    {
        parsed = Json.Missing;
        if (string.IsNullOrEmpty(json)) return false;
        try
        {
            parsed = Json.Parse(json);
            return true;
        }
        catch (JsonParseException e)
        {
            Dbg.LogWarning($"Error while parsing lesson JSON: “{e.Message}”.");
            return false;
        }
    }

    /// <summary>Null, and nothing changed, when the index has no lessons.</summary>
    public static Lesson[]? CreateLessonsFromJson(Json index)
    {
        if (!index["lessons"].IsArray) return null;
        Alphabet.remoteTs = index["image_alphabet_ts"].AsULong();
        iconsZipTs = index["icons"]["zip_ts"].AsULong();
        string iconsPath = index["icons"]["paths"]["raster"]["128"].AsText();
        tagsProp = CreateTagsProperties(index, out var tagsToIgnore);

        string language = Settings.Language;
        int level = Settings.Level;
        var found = new List<Lesson>();
        foreach (var entry in EntriesOf(index, tagsToIgnore))
            if (CreateALessonFromJson(language, entry, iconsPath, level) is { IsMaxAppVersionSuitable: true } lesson
                && (!lesson.isSystem || lesson.IsMinAppVersionSuitable)) found.Add(lesson);
        return [.. found];
    }

    /// <summary>An edition may have a list of its own; the app's own screens always come last.</summary>
    static IEnumerable<Json> EntriesOf(Json index, HashSet<string> tagsToIgnore)
    {
        var ownLessons = index["lessons_v" + AppConfig.lessonsSuf];
        var systemLessons = index["lessons_v" + (AppConfig.sysLessonsSuf == "" ? "6.3" : AppConfig.sysLessonsSuf)];
        if (AppConfig.IsPartner && ownLessons.IsArray) return ownLessons.Items.Concat(systemLessons.Items);

        var entries = index["lessons"].Items.Where(entry => !entry["tags"].Items.Any(tag => tagsToIgnore.Contains(tag.AsText())))
            .Concat(index["lessons_v6.1"].Items);
        if (Settings.isDeveloperMode) entries = entries.Concat(index["lessons_v6.2"].Items);
        return entries.Concat(systemLessons.Items);
    }

    public static Lesson? CreateALessonFromJson(string language, Json o, string iconRasterPath128, int level = 1)
    {
        if (!o["number"].Exists || !o["url"].Exists) return null;
        var lesson = new Lesson
        {
            language = language,
            level = level,
            number = o["number"].AsInt(),
            jsonPath = Storage.GetConditionedPath(o["url"].AsText()),
            title = o["title"].AsTitle(),
            iconTitle = o["title"].AsTitle(),
            published = o["published"].IsBool && o["published"].AsBool(),
            partnerCourse = o["partner_course"].AsText(),
            partnerLesson = o["partner_lesson"].AsText(),
            bibleRefs = o["bible_refs"].EachText(),
            isNewBadge = o["new_badge"].AsBool(),
            // The head of grouped lessons is only the way to them.
            price = o["grouped_lessons"].Count > 0 ? 0 : o["price"].AsInt(),
            iconPath = iconRasterPath128 + o["icon"]["raster"].AsText(),
            updatedLessonId = o["updated_lesson_id"].IsNumber ? o["updated_lesson_id"].AsInt() : -1,
            groupedLessons = o["grouped_lessons"].EachInt(),
            minAppVersionStr = o["min_app_version"].AsText(),
            maxAppVersionStr = o["max_app_version"].AsText(),
            biblVersesCount = o["bible_verses_count"].IsNumber ? o["bible_verses_count"].AsInt() : 0,
            downloadPriority = o["download_priority"].IsNumber ? o["download_priority"].AsInt() : 0,
            downloadMethod = DownloadMethodOf(o["download_method"].AsText()),
        };
        if (o["version"].AsText() is not "" and var version) lesson.version.UpdateFromVersionString(version);
        if (o["tags"].Count > 0)
        {
            var tags = o["tags"].EachText();
            lesson.levelTags = [.. tags.Where(tag => tag.StartsWith("level-", StringComparison.Ordinal))];
            lesson.isSystem = tags.Contains("system");
        }
        ulong ts = o["ts"].AsULong();
        lesson.Asset(AssetType.jsonFile).remoteTs = ts;
        lesson.Asset(AssetType.iconFile).remoteTs = o["icon"]["ts"].IsNumber ? o["icon"]["ts"].AsULong() : ts;
        return lesson;
    }

    static DownloadMethod DownloadMethodOf(string name) => name switch
    {
        "files" => DownloadMethod.files,
        "filesStreamAudio" => DownloadMethod.filesStreamAudio,
        "filesStreamImages" => DownloadMethod.filesStreamImages,
        "filesStreamAll" => DownloadMethod.filesStreamAll,
        _ => DownloadMethod.zips,
    };

    /// <summary>Looks for one lesson in all lists of an index.</summary>
    public static Lesson? ParseSpecificLessonFromJson(string language, Json index, int lessonNo)
    {
        foreach (var (name, entries) in index.Members)
            if (name.Contains("lessons") && entries.Items.FirstOrDefault(o => o["number"].IsNumber && o["number"].AsInt() == lessonNo) is { } entry)
                return CreateALessonFromJson(language, entry, IconsPath, Settings.Level);
        return null;
    }

    /// <summary>Groups that are meant for older versions only are left out, and their lessons with them.</summary>
    public static TagProp[] CreateTagsProperties(Json index, out HashSet<string> tagsToIgnore)
    {
        tagsToIgnore = [];
        if (!index["tags"].IsArray) return [];
        var groups = new List<TagProp>();
        foreach (var entry in index["tags"].Items)
        {
            var group = new TagProp(entry);
            if (group.maxApiVersion != "6.0") groups.Add(group);
            else if (tagsToIgnore.Add(group.name)) Dbg.LogDebug("Ignoring tag " + group.name);
        }
        groups.Add(new TagProp(Json.Missing)
        {
            name = "synthetic",
            titleKey = "synthetic_tag_title",
            subtitleKey = "synthetic_tag_subtitle",
            bgColorHex = "#44001133",
            isSynthetic = true,
        });
        return [.. groups];
    }

    /// <summary>A group of lessons on the home screen.</summary>
    public sealed class TagProp(Json o)
    {
        public string name = o["name"].AsText();
        /// <summary>Keys of app texts.</summary>
        public string titleKey = o["title_key"].AsText(), subtitleKey = o["subtitle_key"].AsText();
        public string title = o["title"].AsTitle(), subtitle = o["subtitle"].AsTitle();
        public string bgColorHex = o["bg_color"].AsText();
        public string bgTexUrl = o["bg_tex_url"].AsText().Replace(":res", "original");
        public float bgTexTiling = o["bg_tiling"].AsFloat() is not 0 and var tiling ? tiling : 5;
        public string bgMusicPath = o["bg_audio_url"].AsText().Replace(".:ext", "." + CommonUtils.GetAudioFormatExtension());
        public string maxApiVersion = o["max_api_version"].AsText();
        /// <summary>The numbers of its lessons in the order shown, and their places in the catalogue, -1 for a missing one.</summary>
        public int[] lessonIds = o["lesson_ids"].EachInt();
        public int[] lessonIdxs = [];
        public bool isSynthetic;
    }

    // An unreadable minimum counts as met, an unreadable maximum as not met.
    public bool IsMinAppVersionSuitable => VersionGate.IsAtLeast(minAppVersionStr);
    public bool IsMaxAppVersionSuitable => VersionGate.IsAtMost(maxAppVersionStr);

    /// <summary>The app's own screens have no place among the lessons.</summary>
    public bool IsVisibleAtLeastAtSomeLevel => !isSystem || isSynthetic && Settings.ShowSyntheticLessons;
}
