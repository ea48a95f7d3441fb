using System.Collections.Concurrent;
using System.Text;
using System.Text.RegularExpressions;
using System.Threading;
using AssetType = Quendrix.Lesson.AssetType;

namespace Quendrix;

/// <summary>
/// Where the files of a lesson gather until all of them are there; what the child can play stays untouched meanwhile.
/// Then they take their places. Whoever is killed before leaves files that the next download goes on with; whoever is
/// killed in between leaves the plan, and the next start carries it out.
/// </summary>
sealed partial class LessonUpdate
{
    const string Folder = "/lessons/updates";

    public const string Plans = Folder + "/plans";

    /// <summary>A lesson uses only these folders of an archive.</summary>
    static readonly string[] mediaFolders = ["/lessons/images", "/lessons/audios"];

    /// <summary>Unpacking can't be stopped, so the next download of the lesson waits for its end.</summary>
    static readonly Dictionary<string, Unpacking> unpackings = [];

    /// <summary>Is held while a plan is made, and while drafts without one are removed.</summary>
    static readonly Lock planning = new();

    /// <summary>The plans that are being carried out beside the frames.</summary>
    static readonly ConcurrentDictionary<string, bool> underWay = [];

    readonly Lesson lesson;
    readonly string place;

    public LessonUpdate(Lesson lesson)
    {
        this.lesson = lesson;
        place = $"{Folder}/{lesson.number}-{lesson.language}";
        Draft = lesson.CreateDraft(place);
    }

    /// <summary>The lesson as it will be.</summary>
    public Lesson Draft { get; }

    string PlanFile => $"{Plans}/{Path.GetFileName(place)}.json";

    /// <summary>An earlier download of this lesson still writes.</summary>
    public bool IsBusy => underWay.ContainsKey(PlanFile) || unpackings.TryGetValue(place, out var unpacking) && !unpacking.IsDone;

    /// <summary>What was gathered for another version goes. False when the text is no lesson.</summary>
    public bool TakeJson(string json)
    {
        // It takes this place once all is there.
        if (!Storage.IsServed(lesson.jsonPath)) return false;
        string path = place + lesson.jsonPath;
        if (Storage.ReadString(path) != json) Installation.Data.Delete(place);
        return Draft.UpdateFromJson(json, Lesson.TaskParsing.NoTaskParsing) && Storage.WriteFetched(path, Encoding.UTF8.GetBytes(json));
    }

    public FileResult TakeFile(string path, byte[] content) =>
        Owns(path) ? Storage.WriteFetched(place + path, content) : new(FileProblem.Refused, "It is no file of this lesson");

    /// <summary>The path of a picture that has come, as the lesson will know it; null when it hasn't.</summary>
    public string? PathOfPicture(string name) =>
        Installation.Data.List(place + mediaFolders[0]).Find(path => Path.GetFileName(path) == name)?[place.Length..];

    /// <summary>For small children.</summary>
    public Aside ToneDown(string path) => Aside.Do(() => Storage.ToneDown(place + path));

    public Unpacking Unpack(WebRequest archive, long announcedSize) =>
        unpackings[place] = Unzipper.UnzipAsync(archive, announcedSize, Owns, place);

    /// <summary>True for a file in a media folder with this lesson's number, or in one that it names and that has no number.</summary>
    bool Owns(string path)
    {
        if (MediaPath().Match(path) is not { Success: true } match) return false;
        string owner = match.Groups["owner"].Value;
        if (char.IsAsciiDigit(owner[0])) return owner == $"{lesson.number}" && IsIn(path, match.Value);
        return ((string[])[Draft.rasterImagesPath, Draft.vectorImagesPath, Draft.audiosPath])
            .Any(folder => folder.StartsWith(match.Value, StringComparison.Ordinal) && IsIn(path, folder));
    }

    /// <summary>True when the path lies in the folder and has no way out of it.</summary>
    public static bool IsIn(string path, string folder) =>
        path.StartsWith(folder, StringComparison.Ordinal) && !path.Split('/', '\\').Contains("..");

    [GeneratedRegex(@"^/lessons/(images/raster|images/vector|audios)/(?<owner>\w[\w-]*)/")]
    private static partial Regex MediaPath();

    /// <summary>An archive of this version was unpacked, now or before the program ended.</summary>
    public bool Has(AssetType type) => Storage.ReadString($"{place}/{type}") == $"{Draft.Asset(type).remoteTs}";

    public void Note(AssetType type) => Storage.WriteFetched($"{place}/{type}", Encoding.UTF8.GetBytes($"{Draft.Asset(type).remoteTs}"));

    /// <summary>Bytes that the lesson takes, once it is installed.</summary>
    public long Size { get; private set; }

    /// <summary>How the installation went.</summary>
    public FileResult Result { get; private set; }

    /// <summary>All is there: from here on the new version is certain.</summary>
    public IEnumerator<Wait> Install()
    {
        var stamps = new Json { [$"{AssetType.jsonFile}"] = Draft.lessonTs };
        for (var type = AssetType.imagesZip; type <= AssetType.skelAudiosZip; type++)
            if (Has(type)) stamps[$"{type}"] = Draft.Asset(type).remoteTs;
        var plan = new Json
        {
            ["number"] = lesson.number,
            ["language"] = lesson.language,
            ["json"] = lesson.jsonPath,
            ["version"] = lesson.version.ToString(),
            ["stamps"] = stamps,
        };
        yield return BesideFrames(() =>
        {
            lock (planning)
                Result = Installation.Data.Exists(place + lesson.jsonPath) ? Installation.Data.Write(PlanFile, plan.ToString())
                    : new(FileProblem.Missing, "It gave way to something of the child");
            if (Result) Result = MoveFiles(place, plan);
            Size = Lesson.LessonAssetsSize(lesson.number);
        });
        if (!Result) yield break;
        NoteInstalled(plan);
        yield return BesideFrames(() => Forget(place, PlanFile));
    }

    Aside BesideFrames(Action work)
    {
        underWay[PlanFile] = true;
        return Aside.Do(() =>
        {
            try { work(); }
            finally { underWay.TryRemove(PlanFile, out _); }
        });
    }

    /// <summary>Call it before lessons are read, and after the list of those that are on the device.</summary>
    public static void FinishInterrupted()
    {
        foreach (var file in Installation.Data.List(Plans, deep: false))
        {
            if (underWay.ContainsKey(file)) continue;
            string place = $"{Folder}/{Path.GetFileNameWithoutExtension(file)}";
            if (Json.TryParse(Storage.ReadString(file), out var plan))
            {
                if (!MoveFiles(place, plan)) continue;
                NoteInstalled(plan);
            }
            Forget(place, file);
        }
    }

    /// <summary>Lets go of downloads that were begun and given up.</summary>
    public static void ClearUnfinished()
    {
        if (DownloadLessonAssetsController.ConcurentDownloads(int.MinValue) == 0) MakeRoom();
    }

    /// <summary>
    /// Removes all that was gathered and has no plan yet: on a full disk it would take the place of what the child makes.
    /// False when there was nothing. Works on any thread.
    /// </summary>
    public static bool MakeRoom(params IEnumerable<LessonUpdate> except)
    {
        lock (planning)
        {
            var kept = Installation.Data.List(Plans).Select(plan => $"{Folder}/{Path.GetFileNameWithoutExtension(plan)}")
                .Concat(except.Select(update => update.place)).Append(Plans);
            var drafts = Installation.Data.List(Folder).Select(file => string.Join('/', file.Split('/')[..4])).Except(kept).ToList();
            foreach (var draft in drafts) Installation.Data.Delete(draft);
            return drafts.Count > 0;
        }
    }

    // All that follows can be done again after any part of it. The JSON comes last, and the plan goes when nothing is left to do.
    static FileResult MoveFiles(string place, Json plan)
    {
        var json = place + plan["json"].AsText();
        var files = mediaFolders.SelectMany(folder => Installation.Data.List(place + folder));
        if (Installation.Data.Exists(json)) files = files.Append(json);
        foreach (var file in files)
            if (Installation.Data.Move(file, file[place.Length..], toDisk: true) is { Problem: not FileProblem.None } failed) return failed;
        return FileResult.Done;
    }

    static void NoteInstalled(Json plan)
    {
        var lesson = Lesson.CreateStubLesson(plan["number"].AsInt(), plan["language"].AsText());
        foreach (var (type, ts) in plan["stamps"].Members) lesson.StoreCachedTimestamp(Enum.Parse<AssetType>(type), ts.AsULong());
        Settings.SaveVersionForLesson(lesson.number, lesson.language, plan["version"].AsText());
        Lesson.SetAndSaveAssetsDownloadedForLang(lesson.number, lesson.language, true);
    }

    static void Forget(string place, string planFile)
    {
        if (Installation.Data.Delete(place)) Installation.Data.Delete(planFile);
    }
}
