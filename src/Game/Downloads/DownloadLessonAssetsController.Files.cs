using System.Globalization;
using AssetType = Quendrix.Lesson.AssetType;

namespace Quendrix;

/// <summary>What an attempt fetches: archives, single files, the alphabet.</summary>
public sealed partial class DownloadLessonAssetsController
{
    /// <summary>Archives are made and noted within so many seconds. A larger difference means that a cache sent an old one.</summary>
    const int DateTolerance = 12;

    /// <summary>No archive is larger, whatever a lesson announces.</summary>
    const long LargestArchive = 512 << 20;

    /// <summary>An answer that may have more bytes goes into a file.</summary>
    const long LargestInMemory = 48 << 20;

    WebRequest? request;

    bool IsAlphabetDownloading
    {
        get;
        set
        {
            field = value;
            RefreshPauses();
        }
    }

    /// <summary>Waits for the answer, which is in <see cref="request"/>. Gives way while more important lessons are under way.</summary>
    /// <param name="size">As announced. A cache may hold another version, so twice as much is still taken.</param>
    IEnumerator<Wait> Get(string path, ulong ts, long size)
    {
        long mostBytes = Math.Min(2 * size + Zip.LargestText, LargestArchive);
        string url = Storage.GetUrlFromPathWithFileTimestamp(path, ts);
        expected = size;
        while (true)
        {
            while (pauseLevel > 0) yield return Wait.Frame;
            Dbg.Log($"Downloading “{url}”.");
            filesStartedCount++;
            request?.Dispose();
            request = mostBytes > LargestInMemory ? WebRequest.GetToFile(url, new(), mostBytes) : WebRequest.GetUpTo(url, mostBytes);
            double pausedSince = -1;
            float before = 0;
            while (!request.IsDone)
            {
                yield return Wait.Frame;
                if (pauseLevel < 2) pausedSince = -1;
                else if (pausedSince < 0) (pausedSince, before) = (Clock.RealTime, request.Progress);
                else if (IsWorthStopping(Clock.RealTime - pausedSince, request.Progress - before)) break;
            }
            if (request.IsDone) break;
            Dbg.Log($"{Storage.GetFileName(path)} will be fetched later.");
            request.Dispose();
        }
        if (request.Error != null) yield break;
        filesFinishedCount++;
        credit += expected;
        expected = 0;
        totalDownloadedBytes += request.BytesReceived;
    }

    // What has just begun, or takes more than ten seconds.
    bool IsWorthStopping(double seconds, float gain) => request!.Progress < 0.3f || seconds > 0.13 && gain / seconds < 0.1;

    IEnumerator<Wait> FetchArchive(AssetType type)
    {
        var asset = Draft.Asset(type);
        yield return Wait.For(Get(asset.path + asset.name, asset.remoteTs, asset.size));
        if (request!.Error != null)
        {
            isDiskFull = request.IsDiskFull;
            FailWith("Error downloading " + asset.name, request.Error);
            yield break;
        }
        if (type == AssetType.imagesZip) totalDownloadedImagesBytes += request.BytesReceived;
        if (type == AssetType.audiosLocalizedZip) totalDownloadedAudioLocBytes += request.BytesReceived;
        bool isOld = !HasDateOf(asset, type);
        mayNeedNewerJson |= isOld;

        var unpacking = update.Unpack(request, asset.size);
        yield return unpacking;
        Unzipper.LogResult(unpacking);
        TakeResult(unpacking.Result, "Error unzipping " + asset.name);
        if (problem != "")
            Dbg.SendEventOnWarning("Error unzipping", asset.name, $"{type}", lesson.language, lesson.number, (int)request.BytesReceived,
                unpacking.Result.Message, isSendToCrashReports: true);
        // The next attempt finds the files, and takes them as they are.
        else if (isOld && attempt == 0) FailWith($"{asset.name} has a wrong date");
        else
        {
            update.Note(type);
            asset.needsUpdate = false;
        }
    }

    bool HasDateOf(Lesson.AssetsMeta asset, AssetType type)
    {
        bool isDated = DateTimeOffset.TryParse(request!.Header("Last-Modified"), CultureInfo.InvariantCulture, out var date);
        asset.lastModTs = isDated ? (ulong)Math.Max(0, date.ToUnixTimeSeconds()) : 0;
        long difference = Math.Abs((long)asset.lastModTs - (long)asset.remoteTs);
        if (difference <= DateTolerance) return true;
        lastModTimeIncorrect++;
        Dbg.SendEventOnWarning("Json-LastMod > X ts", asset.name, $"{type}", lesson.language, lesson.number,
            addText: $"{asset.remoteTs}-{asset.lastModTs}={difference}!! for {request.Url}", isSendToCrashReports: true);
        return false;
    }

    /// <summary>An empty file stands for one that the server doesn't have: the lesson can be played without it, tomorrow too.</summary>
    IEnumerator<Wait> FetchFiles(List<string> paths)
    {
        ulong ts = Draft.Asset(AssetType.jsonFile).remoteTs;
        individualFiles_Missing += paths.Count;
        foreach (var path in paths)
        {
            individualFiles_List.Add(Storage.GetFileName(path));
            yield return Wait.For(Get(path, ts, LargestJson));
            if (request!.Error == null)
            {
                individualFiles_Downloaded++;
                totalDownloadedFilesBytes += request.BytesReceived;
                Settings.SetHttpErrorForAsset(path, ts, null);
                TakeResult(update.TakeFile(path, request.Bytes), "Can't store " + path);
            }
            else if (request.Error.Contains("404"))
            {
                Settings.SetHttpErrorForAsset(path, ts, request.Error);
                TakeResult(update.TakeFile(path, []), "Can't store " + path);
            }
            else FailWith("Error downloading " + path, request.Error);
            if (problem != "") yield break;
        }
    }

    /// <summary>All lessons of a language share one: it takes the old one's place when its pictures are there.</summary>
    IEnumerator<Wait> FetchAlphabet()
    {
        string path = Storage.GetAlphabetJsonPath(lesson.language);
        yield return Wait.Until(() => !jobs.Exists(job => job.IsAlphabetDownloading && job.LessonLanguage == lesson.language));
        IsAlphabetDownloading = true;
        yield return Wait.For(Get(path, Alphabet.remoteTs, LargestJson));
        var json = request!.Error == null ? request.Text : "";
        if (!TextUtils.IsJsonStringValid(json))
        {
            FailWith("failed downloading alphabet", request.Error);
            IsAlphabetDownloading = false;
            yield break;
        }

        var alphabet = Alphabet.GetByLanguage(lesson.language);
        alphabet.UpdateFromJson(json);
        if (alphabet.NeedAssetsUpdate)
        {
            yield return Wait.For(Get(alphabet.imagesZipPath, Alphabet.getRemoteZipTs(), alphabet.imagesZipSize));
            if (request.Error != null) FailWith("Error downloading the alphabet's pictures", request.Error);
            else
            {
                var unpacking = Unzipper.UnzipAsync(request, alphabet.imagesZipSize, file => LessonUpdate.IsIn(file, "/lessons/alphabets/"));
                yield return unpacking;
                Unzipper.LogResult(unpacking);
                TakeResult(unpacking.Result, "Error unzipping the alphabet's pictures");
            }
            alphabet.NeedAssetsUpdate = false;
        }
        if (problem == "") TakeResult(Storage.WriteString(path, json), "Can't store the alphabet");
        else if (Storage.ReadString(path) is { } old) alphabet.UpdateFromJson(old);
        IsAlphabetDownloading = false;
    }
}
