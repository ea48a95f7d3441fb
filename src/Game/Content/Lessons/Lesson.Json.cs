using System.Globalization;

namespace Quendrix;

/// <summary>Applies the lesson's own JSON.</summary>
public sealed partial class Lesson
{
    public enum TaskParsing { NoTaskParsing, PartialTaskParsing, FullTaskParsing }

    float pictureScale = 1;

    /// <summary>False when the text is no JSON object; then nothing changes.</summary>
    public bool UpdateFromJson(string lessonJson, TaskParsing taskParsing)
    {
        bool isSame = jsonString != "" && jsonString == lessonJson;
        if (isSame && taskParsing == TaskParsing.NoTaskParsing) return true;
        if (!ParseJsonString(lessonJson, out var o) || !o.IsObject) return false;
        if (!isSame) AreAllFilesPresentReturnedTrue = false;
        if (!isSame || !isSynthetic)
        {
            jsonString = lessonJson;
            ApplyTexts(o);
            ApplyMedia(o);
            if (!IsDraft) ApplyAdditionalData(o["additional_data"]);
        }
        if (taskParsing != TaskParsing.NoTaskParsing) UpdateTasksFromJson(o, taskParsing);
        return true;
    }

    void ApplyTexts(Json o)
    {
        // Some lessons have the text "null" as their title.
        title = o["title"].AsTitle() is "null" ? "" : o["title"].AsTitle();
        titleColorHex = o["title_color"].AsText();
        subtitle = o["subtitle"].AsTitle();
        subtitleColorHex = o["subtitle_color"].AsText();
        overlayStartColorHex = o["overlay_start"].AsText();
        overlayEndtColorHex = o["overlay_end"].AsText();
        textStyle = StyleOf(o["text_style"], textStyle);
        starStyle = StyleOf(o["star_style"], starStyle);

        static InfoStyle StyleOf(Json style, InfoStyle old) =>
            style.AsText() switch { "dark" => InfoStyle.Dark, "light" => InfoStyle.Light, _ => old };
    }

    void ApplyMedia(Json o)
    {
        lessonTs = o["ts"].AsULong();
        Asset(AssetType.jsonFile).cachedTs = lessonTs;
        if (!IsDraft) StoreCachedTimestamp(AssetType.jsonFile, lessonTs);

        Json images = o["multimedia"]["images"], audio = o["multimedia"]["audio"];
        string resolution = ResolutionOf(images["raster"]["paths"]), extension = CommonUtils.GetAudioFormatExtension();
        rasterImagesPath = images["raster"]["paths"][resolution].AsText();
        if (rasterImagesPath == "")
        {
            rasterImagesPath = $"/lessons/images/raster/{number}/320/";
            if (!isSynthetic) Dbg.LogWarning("Unable to get raster images path: ");
        }
        pictureScale = int.TryParse(resolution, CultureInfo.InvariantCulture, out int width) && width > 0 ? (float)Settings.UsualWidth / width : 1;
        vectorImagesPath = images["vector"]["path"].AsText();
        if (vectorImagesPath == "" && !isSynthetic) Dbg.LogWarning("Unable to get vector images path: ");
        audiosPath = audio["path"].AsText();
        backgroundMusicName = o["bg_audio"][extension].AsText();
        if (o["y7"].IsArray) imageY7List = o["y7"].EachText();
        if (o["image"]["raster"].AsText() is not "" and var picture) imagePath = rasterImagesPath + picture;
        if (o["voiceover"][extension].AsText() is not "" and var voice) voiceoverAudioPath = audiosPath + voice;

        UpdateAssetMetaFromJson(images["zip"], AssetType.imagesZip, resolution, rasterImagesPath);
        UpdateAssetMetaFromJson(images["zip"], AssetType.imagesLocalizedZip, resolution, rasterImagesPath);
        UpdateAssetMetaFromJson(audio["zip"], AssetType.audiosLocalizedZip, "", audiosPath);
        UpdateAssetMetaFromJson(audio["zip"], AssetType.audiosZip, "", audiosPath);
        if (o["skel_audio_zip"].AsText() is not "" and var skelZip)
        {
            var skeletons = Asset(AssetType.skelAudiosZip);
            skeletons.name = skelZip;
            skeletons.size = o["skel_audio_zip_size"].AsInt();
            skeletons.path = audiosPath;
            skeletons.remoteTs = o["skel_audio_zip_ts"].AsULong();
        }
        if (audio["zip"]["content"].IsObject)
        {
            musicSceneAudiosTs = [];
            foreach (var (file, facts) in audio["zip"]["content"].Members)
                if (file != "" && facts.IsArray) musicSceneAudiosTs[file] = facts[1].AsULong();
        }
    }

    /// <summary>Pictures stay in the width in which they first came: paintings fit no page of another size.</summary>
    /// <param name="paths">The folder of the pictures for each width.</param>
    public string ResolutionOf(Json paths) => Settings.ResolutionOf(paths, width =>
    {
        string folder = paths[width].AsText();
        var files = new[] { folder, draftFolder + folder }.Distinct().SelectMany(place => Installation.Data.List(place, deep: false)).ToList();
        if (files is []) return default;
        // Another language, or an earlier version, may have brought a width of its own.
        var names = files.Select(file => $"\"{Path.GetFileName(file)}\"").ToHashSet(StringComparer.OrdinalIgnoreCase);
        names.IntersectWith(regExImages.Matches(jsonString).Select(match => match.Value));
        return (names.Count, files.Max(Installation.Data.LastWrite) ?? default);
    });

    /// <summary>The size of one of the lesson's pictures, for those that show it no larger: the same in whichever width it came.</summary>
    public Vec2 SizeOf(Picture picture) => picture.Size * pictureScale;

    /// <summary>A film travels with the pictures, and lies beside them also when its path names the folder of another width.</summary>
    public string FilmPath(string path) =>
        rasterImagesPath + Storage.GetFileName(path) is var beside && path.StartsWith('/') && Storage.FileExists(beside) ? beside : path;

    void ApplyAdditionalData(Json additional)
    {
        if (additional["default_music"].AsBool()) RegisterSystemScene(QuendrixController.SystemLesson.DefaultMusic, "");
        if (additional["stickers_scene"].AsBool()) AddStickersLesson(this);
        timerDefault = additional["timer"].AsInt(timerDefault);
        quizMode = additional["quiz"].AsBool(quizMode);
        allowTaskInRowReward = quizMode || additional["task_in_row_reward"].AsBool(allowTaskInRowReward);
    }

    /// <summary>From memory or the device at once; else it has to be fetched first.</summary>
    public void GetLessonJson(Storage.StringCallback callback)
    {
        if (jsonString != "") callback(jsonString);
        else Storage.GetString(jsonPath, callback);
    }

    public static string GetLocalLessonJson(Lesson lesson) =>
        lesson.jsonString == "" && lesson.jsonPath != "" ? Storage.ReadString(lesson.jsonPath) ?? "" : lesson.jsonString;

    public bool UpdateFromLocalStorage() =>
        GetLocalLessonJson(this) is not "" and var json && UpdateFromJson(json, TaskParsing.PartialTaskParsing);

    /// <summary>The lesson index of any language as it lies on the device; missing when there is none.</summary>
    public static Json ReadStoredIndex(string language) =>
        ParseJsonString(Storage.ReadString(Storage.GetLessonsJsonPath(language, Settings.Level)) ?? "", out var index) ? index : Json.Missing;

    /// <summary>A lesson outside the catalogue with the summaries of its tasks, or without any when its JSON is not on the device.</summary>
    public static Lesson ReadStoredSummary(string language, Json index, int number)
    {
        var lesson = ParseSpecificLessonFromJson(language, index, number) ?? CreateStubLesson(number, language);
        if (ParseJsonString(GetLocalLessonJson(lesson), out var o)) lesson.somePropertiesOfTasks = lesson.SummarizeTasks(o["tasks"].Items);
        return lesson;
    }

    /// <summary>Reports a lesson that lost its file.</summary>
    public bool IsLocalJsonPresent
    {
        get
        {
            if (jsonPath != "" && Storage.FileExists(jsonPath)) return true;
            if (WasDownloaded && jsonPath != "")
                Dbg.SendEventOnWarning("missing file on disk", Storage.GetFileName(jsonPath), "assets", language, number,
                    isSendToCrashReports: QuendrixController.isSandboxExist);
            else if (WasDownloaded)
                Dbg.SendEventOnWarning("path not set", "lesson.jsonPath", "assets", language, number, isSendToCrashReports: true);
            return false;
        }
    }

    /// <summary>The catalogue has a higher version than the one on the device.</summary>
    public bool IsVersionRaised => Settings.SavedVersionForLesson(this) is { } saved && !version.EqualsOrLessThan(saved);

    /// <summary>There is another version than the one on the device. That one can still be played: see <see cref="IsDownloaded"/>.</summary>
    public bool NeedJsonUpdate
    {
        get
        {
            if (version.Equals(Settings.SavedVersionForLesson(this))) return !IsLocalJsonPresent;
            Dbg.Log($"Lesson #{number}_{language} (v{version}) needs JSON update.");
            return true;
        }
    }
}
