namespace Quendrix;

/// <summary>In which sizes the server has the icons of lessons, and which are still to be fetched in full size.</summary>
public partial class LessonIconController
{
    public static readonly int[] availableIconResolutions = [64, 128, 256, 512];

    /// <summary>Sharp on every display, and the size of the icons that ship with the game.</summary>
    public const int LessonIconOptimalResolution = 512;

    /// <summary>Storage paths; the last one comes first.</summary>
    public static readonly List<string> iconOptimResolutionDnld = [];

    /// <summary>The storage path of the largest picture on the device, or of the one to fetch.</summary>
    public static string GetIconPathForLesson(Lesson lesson)
    {
        // The icon of a synthetic lesson is a picture of a task, which has one size.
        if (lesson.isSynthetic || Storage.IsTexturePath(lesson.iconPath) || !lesson.iconPath.Contains("/raster/")) return lesson.iconPath;
        string[] paths = [.. availableIconResolutions.Select(size => DownloadScript.ReplaceResolution(lesson.iconPath, $"{size}", out _))];
        return Array.FindLast(paths, path => Storage.FileExists(path)) ?? paths[^1];
    }

    public static void FetchBetterIconLater(string path)
    {
        path = DownloadScript.ReplaceResolution(path, $"{LessonIconOptimalResolution}", out _);
        if (!iconOptimResolutionDnld.Contains(path)) iconOptimResolutionDnld.Add(path);
    }

    /// <summary>Keeps for the next start what is still to be fetched, also that nothing is.</summary>
    public static void SaveIconsToFetch()
    {
        if (iconOptimResolutionDnld.Count == 0
            && !Storage.DeSerealizeListInResult(Storage.iconsFullResDnldFileName, Settings.Language, out List<string> _)) return;
        Storage.SerealizeListInResult(Storage.iconsFullResDnldFileName, Settings.Language, iconOptimResolutionDnld);
    }

    /// <summary>Begins with the next one, unless one is on its way.</summary>
    public static void CheckOptimIconsToDnld()
    {
        if (iconOptimResolutionDnld is not [.., var path] || iconOptimResolutionDnld.Exists(DownloadScript.IsDownloadingPicture)) return;
        var download = DownloadScript.InstantiateDownload(-1);
        (download.isLessonIcon, download.forceOptResIcon) = (true, true);
        download.StartDownloadTextureDeduped(path, 0, picture =>
        {
            iconOptimResolutionDnld.Remove(path);
            IconPicture.Improve(path, picture);
        });
    }
}
