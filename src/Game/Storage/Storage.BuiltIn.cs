using System.Diagnostics;

namespace Quendrix;

/// <summary>
/// What ships with the game lies beside it under the paths of the server, and is put into the data folder as a finished
/// download would leave it: once, and again when the game brings something new or the child takes another language.
/// Copies that are newer stay.
/// </summary>
public static partial class Storage
{
    const string BuiltInFolder = "Preloaded", IconsFolder = "/lessons/icons/level1/raster/512/", UnpackedKey = "built-in-content";

    /// <summary>The ending of a file beside a catalogue that came from the server. A file, since preferences can be lost on their own.</summary>
    const string FetchedMark = ".fetched";

    static string? BuiltInText(string path) => HasBuiltIn(path) ? Assets.Text(BuiltInFolder + Local(path)) : null;
    static byte[]? BuiltInBytes(string path) => HasBuiltIn(path) ? Assets.Bytes(BuiltInFolder + Local(path)) : null;

    /// <summary>Null, with a warning, when the file is damaged or missing.</summary>
    static Json? BuiltInJson(string path)
    {
        if (BuiltInText(path) is { } text && Json.TryParse(text, out var json)) return json;
        Dbg.LogWarning($"The built-in file {path} is damaged or missing");
        return null;
    }

    static bool HasBuiltIn(string path) => Assets.Exists(BuiltInFolder + Local(path));

    static string CataloguePath => GetLessonsJsonPath(Settings.Language, Settings.Level);

    /// <summary>The catalogue of any language as it lies on the device, or else as it ships with the game. Empty when there is none.</summary>
    public static string CatalogueOf(string language)
    {
        var path = GetLessonsJsonPath(language, Settings.Level);
        return ReadString(path) is { Length: > 0 } stored ? stored : BuiltInText(path) ?? "";
    }

    /// <summary>Whether a lesson will be there, without a download, as soon as its language is chosen.</summary>
    public static bool ShipsWithGame(Lesson lesson) => HasBuiltIn(lesson.jsonPath);

    /// <summary>Each edition and language has a catalogue of its own.</summary>
    static string ContentToUnpack => $"{BuiltInJson("/content.json")?["stamp"].AsText()} {CataloguePath}";

    /// <summary>Does nothing when all is there. After a failure the next start tries again.</summary>
    public static FileResult UnpackPreloaded()
    {
        var content = ContentToUnpack;
        // The preferences outlive a data folder that was wiped.
        bool isThere = FileExists(CataloguePath) || !HasBuiltIn(CataloguePath);
        if (isThere && Settings.PreloadedAssetsUnpacked && Installation.Preferences.GetText(UnpackedKey) == content)
            // They may have gone by another width before.
            return UnpackPreloadedLanguagesFlags();

        long start = Stopwatch.GetTimestamp();
        var result = UnpackPreloadedJsonAndIcons();
        if (result)
        {
            // A damaged archive costs only its own lesson.
            FileResult lessons = UnpackLessons(BuiltInLessons()), alphabet = UnpackAlphabet(), flags = UnpackPreloadedLanguagesFlags();
            result = !lessons ? lessons : !alphabet ? alphabet : flags;
        }
        if (!result)
        {
            Dbg.LogWarning($"The built-in lessons can't be unpacked: {result.Message}");
            return result;
        }
        Settings.PreloadedAssetsUnpacked = true;
        Installation.Preferences.SetText(UnpackedKey, content);
        Dbg.Log(FormattableString.Invariant($"The built-in lessons were unpacked in {Stopwatch.GetElapsedTime(start).TotalSeconds:f2} s."));
        return result;
    }

    /// <summary>The catalogue of the current language, and the lessons' icons.</summary>
    public static FileResult UnpackPreloadedJsonAndIcons()
    {
        if (BuiltInText(CataloguePath) is not { } catalogue) return FileResult.Done;
        if (!Lesson.VerifyLessonsJson(catalogue, out var builtIn)) return new(FileProblem.Damaged, "The list of the built-in lessons is damaged");
        bool isSound = Lesson.VerifyLessonsJson(ReadString(CataloguePath) ?? "", out var stored);
        // The server's catalogue lists the downloaded lessons, so it stays even when it is older than the game.
        if (!isSound || !IsFetchedCatalogue(CataloguePath) && stored["ts"].AsULong() < builtIn["ts"].AsULong())
        {
            DeleteFile(CataloguePath + FetchedMark);
            if (WriteString(CataloguePath, catalogue) is { Problem: not FileProblem.None } failed) return failed;
        }
        foreach (var lesson in BuiltInLessons())
        {
            var icon = IconsFolder + lesson.number + ".png";
            if (FileExists(icon) && !lesson.NeedIconUpdate || BuiltInBytes(icon) is not { } picture) continue;
            if (WriteBytes(icon, picture) is { Problem: not FileProblem.None } problem) return problem;
            lesson.NeedIconUpdate = false;
        }
        Settings.IconsDownloaded = true;
        return FileResult.Done;
    }

    /// <summary>False while the built-in catalogue stands in for the server's.</summary>
    public static bool IsFetchedCatalogue(string path) => FileExists(path + FetchedMark);

    public static void NoteFetchedCatalogue(string path)
    {
        if (!IsFetchedCatalogue(path)) WriteFetched(path + FetchedMark, "1"u8.ToArray());
    }

    /// <summary>Brings back a built-in lesson whose files were cleared away.</summary>
    public static FileResult UnpackPreloadedLesson(int number) =>
        BuiltInLessons().FirstOrDefault(lesson => lesson.number == number) is { } found
            ? UnpackLessons([found]) : new(FileProblem.Missing, $"The lesson {number} doesn't ship with the game");

    /// <summary>Writes one built-in file anew. False when it doesn't ship with the game.</summary>
    public static bool UnpackPreloadedFile(string path) => BuiltInBytes(path) is { } bytes && WriteBytes(path, bytes);

    static (string Catalogue, HashSet<int> Numbers) builtIn = ("", []);

    /// <summary>Whether a lesson ships with the game. Such lessons are never cleared away.</summary>
    public static bool IsBuiltInLesson(int number)
    {
        if (builtIn.Catalogue != CataloguePath) builtIn = (CataloguePath, [.. BuiltInLessons().Select(lesson => lesson.number)]);
        return builtIn.Numbers.Contains(number);
    }

    static List<Lesson> BuiltInLessons()
    {
        var lessons = new Dictionary<int, Lesson>();
        if (!HasBuiltIn(CataloguePath) || BuiltInJson(CataloguePath) is not { } catalogue) return [];
        foreach (var (name, entries) in catalogue.Members)
            if (name.StartsWith("lessons", StringComparison.Ordinal))
                foreach (var entry in entries.Items)
                    if (Lesson.CreateALessonFromJson(Settings.Language, entry, IconsFolder) is { } lesson) lessons.TryAdd(lesson.number, lesson);
        return [.. lessons.Values];
    }

    /// <summary>The list of lessons that are on the device grows by them.</summary>
    static FileResult UnpackLessons(List<Lesson> lessons)
    {
        DeSerealizeListInResult(assetsDnldListFileName, Settings.Language, out List<int> downloaded);
        var missing = lessons.FindAll(lesson => !IsThere(lesson));
        // Most of a first start goes by here. The other half of the processors is for the frames.
        var media = missing.AsParallel().AsOrdered().WithDegreeOfParallelism(Math.Max(1, Environment.ProcessorCount / 2))
            .Select(UnpackMedia).ToList();
        var result = FileResult.Done;
        foreach (var (lesson, unpacked) in missing.Zip(media))
        {
            var installed = unpacked ? InstallJson(lesson) : unpacked;
            if (!installed) result = installed;
            else if (!downloaded.Contains(lesson.number)) downloaded.Add(lesson.number);
        }
        var saved = SerealizeListInResult(assetsDnldListFileName, Settings.Language, downloaded);
        Lesson.InitAssetsDownloadedForLessonList();
        return result ? saved : result;

        bool IsThere(Lesson lesson)
        {
            var json = lesson.Asset(Lesson.AssetType.jsonFile);
            return downloaded.Contains(lesson.number) && json.cachedTs >= json.remoteTs && FileExists(lesson.jsonPath);
        }
    }

    /// <summary>Pictures, sounds and the levels of mini-games. Runs for several lessons at once.</summary>
    static FileResult UnpackMedia(Lesson lesson)
    {
        if (BuiltInJson(lesson.jsonPath) is not { } json) return new(FileProblem.Damaged, $"The built-in lesson {lesson.number} is damaged");
        Json images = json["multimedia"]["images"], paths = images["raster"]["paths"];
        foreach (var archive in new[] { paths[lesson.ResolutionOf(paths)].AsText() + images["zip"]["name"].AsText(), SoundArchive(json) })
            if (BuiltInBytes(archive) is { } bytes && Unzipper.Unzip(bytes) is { Problem: not FileProblem.None } failed) return failed;

        foreach (var path in json["tasks"].Items.SelectMany(task => task["data"]["files"].Items).Select(file => file["binary_file_url"].AsText()))
            if (path != "" && BuiltInBytes(path) is { } bundle && WriteBytes(path, bundle) is { Problem: not FileProblem.None } failed) return failed;
        return FileResult.Done;
    }

    static string SoundArchive(Json lesson) =>
        lesson["multimedia"]["audio"] is var audio ? audio["path"].AsText() + audio["zip"]["name_localized"].AsText() : "";

    /// <summary>The paths of all recordings and songs that ship with a lesson.</summary>
    public static HashSet<string> BuiltInSounds(Lesson lesson)
    {
        if (!HasBuiltIn(lesson.jsonPath) || BuiltInJson(lesson.jsonPath) is not { } json || BuiltInBytes(SoundArchive(json)) is not { } bytes) return [];
        return [.. Zip.Read(bytes).Select(item => "/" + item.Path.TrimStart('/'))];
    }

    // Called after the media were unpacked: a start that is interrupted leaves the older lesson, and the next start tries again.
    static FileResult InstallJson(Lesson lesson)
    {
        string text = BuiltInText(lesson.jsonPath)!;
        if (WriteString(lesson.jsonPath, text) is { Problem: not FileProblem.None } problem) return problem;
        lesson.UpdateFromJson(text, Lesson.TaskParsing.NoTaskParsing);
        lesson.AssetTypeFullyDownloaded(Lesson.AssetType.imagesZip);
        lesson.AssetTypeFullyDownloaded(Lesson.AssetType.audiosLocalizedZip);
        Settings.SaveVersionForLesson(lesson.number, lesson.language, lesson.version.ToString());
        return FileResult.Done;
    }

    static FileResult UnpackAlphabet()
    {
        var path = GetAlphabetJsonPath(Settings.Language);
        if (!HasBuiltIn(path) || BuiltInJson(path) is not { } alphabet) return FileResult.Done;
        Json.TryParse(ReadString(path), out var stored);
        if (StampOf(stored) >= StampOf(alphabet)) return FileResult.Done;
        var images = alphabet["multimedia"]["images"];
        var archive = Alphabet.PathFor(Settings.ResolutionOf(images["zip_sizes"], _ => default)) + images["zip_name"].AsText();
        if (BuiltInBytes(archive) is { } bytes && Unzipper.Unzip(bytes) is { Problem: not FileProblem.None } failed) return failed;
        return WriteString(path, alphabet.ToString());

        static ulong StampOf(Json alphabet) =>
            alphabet["multimedia"]["images"]["zip"]["created_ts"].Members.Select(ts => ts.Value.AsULong()).DefaultIfEmpty().Max();
    }

    /// <summary>The list of languages, for a game that could fetch none.</summary>
    public static FileResult UnpackPreloadedLanguagesDataAndFlags()
    {
        var path = GetLanguagesJsonPath();
        var result = BuiltInText(path) is { } languages && languages != ReadString(path) ? WriteString(path, languages) : FileResult.Done;
        var flags = UnpackPreloadedLanguagesFlags();
        return result ? flags : result;
    }

    public static FileResult UnpackPreloadedLanguagesFlags()
    {
        foreach (var flag in FlagFolders.SelectMany(folder =>
            Assets.NamesIn(BuiltInFolder + folder.TrimEnd('/'), AssetKind.Picture).Select(name => $"{folder}{name}.png")))
            if (!FileExists(flag) && BuiltInBytes(flag) is { } picture && WriteBytes(flag, picture) is { Problem: not FileProblem.None } failed)
                return failed;
        return FileResult.Done;
    }
}
