using System.Text.RegularExpressions;

namespace Quendrix;

/// <summary>Whether all files of a lesson are on the device. Its JSON names them: every quoted file name must be there.</summary>
public sealed partial class Lesson
{
    /// <summary>The last check found every file.</summary>
    public bool AreAllFilesPresentReturnedTrue;

    [GeneratedRegex(@"""[\w\-]+\.(?:png|jpg|jpeg|txt)""", RegexOptions.IgnoreCase)]
    public static partial Regex regExImages { get; }

    [GeneratedRegex(@"""[\w\-]+\.svg""", RegexOptions.IgnoreCase)]
    public static partial Regex regExSvg { get; }

    [GeneratedRegex(@"""[\w\-]+\.(?:png|jpg|jpeg|txt|svg)""", RegexOptions.IgnoreCase)]
    public static partial Regex regExAllImages { get; }

    [GeneratedRegex(@"""[\w\-]+\.mp3""", RegexOptions.IgnoreCase)]
    public static partial Regex regExAudio { get; }

    [GeneratedRegex(@"""[\w\-]+\.(?:png|jpg|jpeg|txt|svg|mp3)""", RegexOptions.IgnoreCase)]
    public static partial Regex regExAll { get; }

    /// <summary>The lesson's files came to this device. A check of the files may show that some are gone.</summary>
    public bool WasDownloaded
    {
        get => Settings.LoadAllFromWeb || isSynthetic || IsAssetsDownloaded || AreAllFilesPresentReturnedTrue;
        set
        {
            if (!value) AreAllFilesPresentReturnedTrue = false;
            SetAndSaveAssetsDownloadedForLang(number, language, value);
        }
    }

    /// <summary>The lesson can be played from this device, be it in an older version than the catalogue's.</summary>
    public bool IsDownloaded => Settings.LoadAllFromWeb || isSynthetic || IsAssetsDownloaded && jsonPath != "" && AreAllFilesPresent();

    public bool IsDownloadingNow => !Settings.LoadAllFromWeb && !isSynthetic && DownloadLessonAssetsController.IsDownloading(this);

    public bool AreAllFilesPresent()
    {
        if (AreAllFilesPresentReturnedTrue && IsLocalJsonPresent && HasOwnPicture(verbose: false)) return true;
        if (AreAllFilesForAssetTypePresent(AssetType.jsonFile) && AreAllFilesForAssetTypePresent(AssetType.assetsAmount))
            return AreAllFilesPresentReturnedTrue = true;
        WasDownloaded = false;
        return false;
    }

    /// <param name="missing">Takes the paths of missing files; without it the first one ends the search.</param>
    public bool AreAllFilesForAssetTypePresent(AssetType type, List<string>? missing = null, bool verbose = false)
    {
        if (isSynthetic) return true;
        if (Settings.LoadAllFromWeb) return false;
        bool hasStreamedImages = downloadMethod is DownloadMethod.filesStreamImages or DownloadMethod.filesStreamAll;
        bool hasStreamedAudio = downloadMethod is DownloadMethod.filesStreamAudio or DownloadMethod.filesStreamAll;
        bool isComplete = type switch
        {
            AssetType.jsonFile => IsLocalJsonPresent && (jsonString != "" || UpdateFromJson(GetLocalLessonJson(this), TaskParsing.NoTaskParsing)),
            AssetType.imagesZip or AssetType.imagesLocalizedZip => hasStreamedImages || HasOwnPicture(verbose)
                && DoAllFilesMatchAtPath(regExImages, [rasterImagesPath], missing, verbose)
                && DoAllFilesMatchAtPath(regExSvg, [vectorImagesPath], missing, verbose),
            AssetType.audiosZip or AssetType.audiosLocalizedZip or AssetType.skelAudiosZip => hasStreamedAudio
                || DoAllFilesMatchAtPath(regExAudio, [audiosPath], missing, verbose),
            AssetType.assetsAmount => downloadMethod == DownloadMethod.filesStreamAll || (hasStreamedImages || HasOwnPicture(verbose))
                && DoAllFilesMatchAtPath(hasStreamedImages ? regExAudio : hasStreamedAudio ? regExAllImages : regExAll,
                    [rasterImagesPath, vectorImagesPath, audiosPath], null, verbose),
            _ => true,
        };
        if (!isComplete && missing is { Count: > 0 } && (verbose || IsMissed && !isSystem))
            Dbg.SendEventOnWarning("missing files on disk", Storage.GetFileName(missing[0]), "assets", language, number,
                addText: string.Concat(missing.Select(path => Storage.GetFileName(path) + ";")),
                isSendToCrashReports: WasDownloaded && QuendrixController.isSandboxExist);
        return isComplete;
    }

    /// <summary>The lesson was downloaded whole, so a missing file was lost afterwards.</summary>
    bool IsMissed => WasDownloaded && !IsDraft;

    bool HasOwnPicture(bool verbose)
    {
        if (isSystem || imagePath == "" || PlacesOf(imagePath).Any(Storage.FileExists)) return true;
        if (IsMissed || verbose)
            Dbg.LogWarning($"Lesson {language}_{number} doesn't have image path {imagePath} needed for current resolution!! Need to redownload.");
        return false;
    }

    /// <summary>Files that the server is known to lack don't count. For a draft, an empty file counts as missing.</summary>
    public bool DoAllFilesMatchAtPath(Regex names, string[] folders, List<string>? missing, bool verbose)
    {
        if (jsonString == "") return false;
        var present = folders.Where(folder => folder != "").SelectMany(PlacesOf).SelectMany(folder => Installation.Data.List(folder, deep: false))
            .Where(path => !IsDraft || Installation.Data.Size(path) > 0)
            .Select(path => Path.GetFileName(path)).ToHashSet(StringComparer.OrdinalIgnoreCase);
        bool isComplete = true;
        foreach (string name in names.Matches(jsonString).Select(match => match.Value.Trim('"')).Distinct())
        {
            if (present.Contains(name)) continue;
            if (verbose || IsMissed && !isSystem)
                Dbg.LogDevWarning("DoAllFilesMatchAtPath missing file: " + name, "missing file on disk: " + name, "DoAllFilesMatchAtPath", true);
            string path = folders[0] + name;
            if (Settings.IsHttpErrorForAsset(path, Asset(AssetType.jsonFile).remoteTs) || IsClearedSong(name)) continue;
            isComplete = false;
            if (missing == null) break;
            missing.Add(path);
        }
        return isComplete;
    }

    /// <summary>A song from the server that made room for others. It comes back with a tap, not by itself.</summary>
    bool IsClearedSong(string name) => isSystem && !IsDraft && PlayCounts.GetTimeSinceLastPlay(name) > TimeSpan.Zero
        && !Storage.BuiltInSounds(this).Any(path => Path.GetFileName(path) == name);
}
