/*
 * Attempt runs the steps of one try in turn, and a step that fails sets problem, which Attempt
 * reads before it goes on. The JSON comes first, since the draft filled from it tells which
 * archives and files to fetch. The draft is installed only after the check that all files came.
 * Run repeats the attempt while problem is not empty, unless isDiskFull is set.
 */
using AssetType = Quendrix.Lesson.AssetType;

namespace Quendrix;

/// <summary>One attempt: reads the lesson's new JSON, fetches what that names and is not here, and checks that all came.</summary>
public sealed partial class DownloadLessonAssetsController
{
    /// <summary>So many missing pictures or sounds are fetched one by one; for more there is an archive.</summary>
    const int FewFiles = 4, ManyFiles = 70;

    static readonly AssetType[] archiveTypes =
        [AssetType.imagesZip, AssetType.imagesLocalizedZip, AssetType.audiosLocalizedZip, AssetType.audiosZip, AssetType.skelAudiosZip];

    /// <summary>
    /// Shared by all jobs: the last frame that one of them took in OwnFrame.
    /// </summary>
    static long takenFrame;

    /// <summary>Why the attempt failed; empty while all is well.</summary>
    string problem = "";
    string httpError = "";
    /// <summary>
    /// Neither is reset when an attempt begins: isDiskFull must reach Run and Fail, and
    /// mayNeedNewerJson the next FetchJson.
    /// </summary>
    bool isDiskFull, mayNeedNewerJson;

    Lesson Draft => update.Draft;
    bool UsesArchives => lesson.downloadMethod == Lesson.DownloadMethod.zips;

    IEnumerator<Wait> Attempt()
    {
        problem = httpError = "";
        BeginProgress();
        yield return Wait.For(FetchJson());
        if (problem == "") yield return Wait.For(FindWhatIsMissing());
        if (problem == "" && Draft.NeedsAlphabet) yield return Wait.For(FetchAlphabet());
        if (problem != "") yield break;

        var needed = archiveTypes.Where(type => Draft.Asset(type) is { needsUpdate: true, size: > 0, name: not "" }).ToList();
        // Replaces the guess of LargestTotal, so the bar now measures real sizes. With a credit of
        // 100,000 and archives of 3,000,000 and 1,000,000 bytes, total is 4,100,000.
        total = credit + needed.Sum(type => (long)Draft.Asset(type).size);
        WarnOfLittleSpace();
        // The warning above stops nothing; only a background download ends here. A total of 20 MB
        // needs 50 MB for itself and 50 MB to leave, so 100 MB free.
        if (isBackground && WouldFillDisk(total))
        {
            TakeResult(new(FileProblem.DiskFull, "Less than 50 MB would stay free"), "No room for a download in the background");
            yield break;
        }
        foreach (var type in needed)
        {
            yield return Wait.For(FetchArchive(type));
            if (problem != "") yield break;
        }
        yield return Wait.For(FetchPicturesForAge());
        if (problem != "") yield break;
        yield return Wait.For(OwnFrame());
        CheckAll();
        if (problem != "") yield break;
        yield return Wait.For(update.Install());
        TakeResult(update.Result, "Can't put the lesson in its place");
        if (problem == "") yield return Wait.For(LessonResult.FetchClassResult(lesson));
    }

    /// <summary>Only one lesson is read in a frame, or children would see them stumble when many come at once.</summary>
    static IEnumerator<Wait> OwnFrame()
    {
        while (takenFrame == Clock.Frame) yield return Wait.Frame;
        // Nothing yields between the test and this line, so of three jobs ready in frame 100 one
        // goes on at once, the others in 101 and 102.
        takenFrame = Clock.Frame;
    }

    IEnumerator<Wait> FetchJson()
    {
        // A higher time stamp gets past caches that still hold the old text.
        ulong newer = mayNeedNewerJson ? (ulong)attempt : forceNewerJson ? 1ul : 0;
        mayNeedNewerJson = false;
        // Retries ask for the plain text, so a bad zip costs one attempt only.
        bool isZipped = attempt == 0;
        yield return Wait.For(Get(lesson.jsonPath + (isZipped ? ".zip" : ""), Draft.Asset(AssetType.jsonFile).remoteTs + newer, LargestJson));
        if (request!.Error != null) FailWith(isZipped ? "Failed to download Json zip" : "Failed to download Json", request.Error);
        if (problem != "") yield break;
        yield return Wait.For(OwnFrame());
        if ((isZipped ? Unzipper.UnzipOneFile(request.Bytes) : request.Text) is not { } json || !TextUtils.IsJsonStringValid(json))
            FailWith("Json string not valid!");
        else if (!update.TakeJson(json)) FailWith("Lesson Json parsing failed!");
    }

    /// <summary>Marks the archives to fetch. Where only a few files are missing, they come at once instead.</summary>
    IEnumerator<Wait> FindWhatIsMissing()
    {
        // Decided once, and retries keep to it. When false, the first attempt marks all archives,
        // whatever files are here.
        if (attempt == 0) Draft.KeepsOldFiles = !Draft.NeedAssetsUpdate && !Draft.IsNeedDownloadForY7;
        foreach (var type in archiveTypes)
        {
            var asset = Draft.Asset(type);
            if (attempt == 0 && !Draft.KeepsOldFiles || type == AssetType.skelAudiosZip && asset.remoteTs != asset.cachedTs) asset.needsUpdate = true;
            // Must follow the marks above, as it takes them back for what is streamed or already
            // in the update.
            if (IsStreamed(type) || update.Has(type)) asset.needsUpdate = false;
            bool isOffered = asset.size > 0 && asset.name != "" || !UsesArchives && Lesson.AssetTypeIsPrimary(type);
            // In a first attempt a marked archive brings its files itself, so looking for single
            // ones would be wasted.
            if (isOffered && (!UsesArchives || !asset.needsUpdate || attempt > 0)) yield return Wait.For(FetchFewFiles(type));
            if (problem != "") yield break;
        }
    }

    bool IsStreamed(AssetType type) => lesson.downloadMethod switch
    {
        Lesson.DownloadMethod.filesStreamAll => true,
        Lesson.DownloadMethod.filesStreamAudio => type is AssetType.audiosZip or AssetType.audiosLocalizedZip or AssetType.skelAudiosZip,
        Lesson.DownloadMethod.filesStreamImages => type is AssetType.imagesZip or AssetType.imagesLocalizedZip,
        _ => false,
    };

    IEnumerator<Wait> FetchFewFiles(AssetType type)
    {
        var missing = new List<string>();
        bool isThere = Draft.AreAllFilesForAssetTypePresent(type, missing);
        // With archives, up to 3 missing files come singly; a fourth leaves the type marked for
        // its archive. Without archives the limit is 69.
        if (!isThere && Lesson.AssetTypeIsPrimary(type) && missing.Count > 0 && missing.Count < (UsesArchives ? FewFiles : ManyFiles))
        {
            yield return Wait.For(FetchFiles(missing));
            isThere = problem == "" && Draft.AreAllFilesForAssetTypePresent(type);
        }
        Draft.AssetTypeSetNeedsUpdate(type, !isThere, shouldSetSibling: false);
    }

    void CheckAll()
    {
        var missing = new List<string>();
        foreach (var type in archiveTypes.Where(Lesson.AssetTypeIsPrimary))
            if (!Draft.AreAllFilesForAssetTypePresent(type, missing)) FailWith($"{type} is not complete");
        // Problem was empty on entry, so it now means incomplete files. The JSON may be stale, and
        // the next attempt asks with a higher time stamp.
        mayNeedNewerJson |= problem != "";
        if (missing.Count > 0)
            Dbg.SendEventOnWarning("missing files after download", Storage.GetFileName(missing[0]), "cdn", lesson.language, lesson.number,
                addText: string.Concat(missing.Select(path => Storage.GetFileName(path) + ";")), isSendToCrashReports: true);
    }

    /// <summary>
    /// The reason must not be empty, or the attempt would pass as a success. A later call replaces
    /// the earlier reason.
    /// </summary>
    void FailWith(string reason, string? error = null)
    {
        problem = reason;
        httpError = error ?? "";
    }

    void TakeResult(FileResult result, string reason)
    {
        if (result) return;
        // Families read the reason; the message tells of paths and checksums.
        Dbg.LogWarning($"{reason}: {result.Message}");
        FailWith(reason);
        isDiskFull = result.Problem == FileProblem.DiskFull;
    }
}
