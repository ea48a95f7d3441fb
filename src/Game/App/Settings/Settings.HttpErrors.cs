namespace Quendrix;

/// <summary>Files that the server refused in this run, so that nobody asks again for the same version.</summary>
public static partial class Settings
{
    static readonly Dictionary<string, (string Error, ulong Ts)> httpErrors = [];

    public static bool IsHttpErrorForAsset(string path, ulong ts) => httpErrors.TryGetValue(path, out var error) && error.Ts == ts;

    /// <summary>No error forgets the old one.</summary>
    public static void SetHttpErrorForAsset(string path, ulong ts, string? error)
    {
        if (httpErrors.TryGetValue(path, out var old))
        {
            if (error != null && old.Ts == ts) return;
            httpErrors.Remove(path);
            Dbg.LogGreen($"Removing httpError4Asset for {path}, ts={old.Ts}");
        }
        if (error == null) return;
        httpErrors[path] = (error, ts);
        Dbg.Log($"Adding httpError4Asset for {path}, ts={ts}", new Color(1, 0, 0));
    }

    public static void ClearDownloadedAssetsInfo()
    {
        Lesson.assetsDownloadedForLessonList.Clear();
        httpErrors.Clear();
    }
}
