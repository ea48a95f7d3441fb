namespace Quendrix;

/// <summary>
/// Pictures. All who ask for the same one share its download. The icons of lessons are fetched small while the network is
/// slow, so that no child looks at grey tiles; the better ones follow later.
/// </summary>
public sealed partial class DownloadScript
{
    const int LowIconResolution = 128;
    const double LongestIcon = 30, LongestSmallIcon = 20;

    /// <summary>By how long an icon took, in seconds: the network is fast, or it is slow.</summary>
    static readonly Dictionary<int, (double Fast, double Slow)> iconTimes = new()
    {
        [512] = (0.3, 0.9),
        [256] = (0.2, 0.7),
        [LowIconResolution] = (0.1, double.PositiveInfinity),
    };

    /// <summary>By storage path.</summary>
    static readonly Dictionary<string, DownloadScript> pictures = [];

    /// <summary>Icons are fetched small.</summary>
    public static bool isNeedLowRes;

    // Set these between making the download and starting it.
    public bool isLessonIcon, forceOptResIcon;
    public int lessonNum = -1;

    /// <summary>The icon is fetched in the low resolution. Set before the start, it holds however fast other icons come.</summary>
    public bool isSmallIcon;

    readonly List<Storage.TextureCallback> askers = [];
    string localPath = "";
    ulong fileTs;
    bool isStopped;

    public static bool IsDownloadingPicture(string path) => pictures.ContainsKey(path);

    /// <summary>
    /// Stores the picture and answers with it; with a transparent one when it failed, and with null when it took too long.
    /// False when another download brings the answer.
    /// </summary>
    /// <param name="forcePrioriry">For a download of the same picture that waits for its turn; none outside the usual range.</param>
    public bool StartDownloadTextureDeduped(string path, ulong ts, Storage.TextureCallback callback, int forcePrioriry = -10)
    {
        string url = ts == 0 ? Storage.GetUrlFromPath(path) : Storage.GetUrlFromPathWithFileTimestamp(path, ts);
        askers.Add(callback);
        if (Storage.LeadsNowhere(url))
        {
            AnswerAll(null);
            return true;
        }
        if (pictures.TryGetValue(path, out var other) && other.fileTs >= ts)
        {
            if (forcePrioriry is >= minPriority and <= maxPriority) other.SetPriority(forcePrioriry);
            Join(other);
            return false;
        }
        (localPath, fileTs) = (path, ts);
        pictures[path] = this;
        StartSequence(isLessonIcon ? FetchIcon(url) : FetchPicture(url));
        return true;
    }

    /// <summary>Ends the download of an icon that nobody sees any more. It comes later.</summary>
    public void StopDnldTexture() => isStopped = true;

    /// <summary>The address of an icon in another size.</summary>
    public static string ReplaceResolution(string url, string resolutionStr, out string curResolutionStr)
    {
        const string before = "/raster/";
        int start = url.IndexOf(before, StringComparison.Ordinal) + before.Length;
        int end = url.IndexOf('/', start);
        curResolutionStr = url[start..end];
        return url[..start] + resolutionStr + url[end..];
    }

    IEnumerator<Wait> FetchPicture(string url)
    {
        yield return Wait.For(Fetch(url, isPicture: true));
        AnswerAll(TakePicture() ?? new(1, 1));
    }

    IEnumerator<Wait> FetchIcon(string url)
    {
        if (Priority >= 0 && !MayStart && !IconStatistics.iconsQueueList.Contains(lessonNum)) IconStatistics.iconsQueueList.Add(lessonNum);
        yield return Wait.For(WaitForTurn());
        IconStatistics.iconsQueueList.Remove(lessonNum);

        isSmallIcon |= isNeedLowRes && !forceOptResIcon;
        int resolution = isSmallIcon ? LowIconResolution : LessonIconController.LessonIconOptimalResolution;
        if (!forceOptResIcon) url = ReplaceResolution(url, $"{resolution}", out _);
        if (pictures.TryGetValue(Storage.GetPathFromUrl(url), out var other) && other != this)
        {
            Join(other);
            yield break;
        }

        double start = Clock.RealTime, limit = forceOptResIcon ? LongestIcon : Math.Min(iconTimes[resolution].Slow, LongestSmallIcon);
        Dbg.Log($"Downloading {url}, pr = {Priority}");
        request = WebRequest.GetPicture(url);
        while (!request.IsDone && !isStopped && Clock.RealTime - start < limit) yield return Wait.Frame;

        if (!request.IsDone)
        {
            if (isStopped) LessonIconController.FetchBetterIconLater(localPath);
            else isNeedLowRes = true;
            AnswerAll(null);
            yield break;
        }
        var picture = TakePicture();
        if (picture != null) LearnFrom(resolution, Clock.RealTime - start);
        AnswerAll(picture ?? new(1, 1));
    }

    /// <summary>Null when it is no picture.</summary>
    Texture? TakePicture()
    {
        string path = Storage.GetPathFromUrl(request!.Url);
        ReportWebErrorIfNeeded(request.Url, request.Error, "texture");
        var texture = request.Picture;
        if (request.Error != null || Storage.IsTextureNotValid(texture, "DoDownloadTexture", path, false))
        {
            IconStatistics.icons_failed = true;
            return null;
        }
        Storage.WriteServed(path, request.Bytes);
        return texture;
    }

    void LearnFrom(int resolution, double seconds)
    {
        bool isSmall = !forceOptResIcon && resolution == LowIconResolution;
        IconStatistics.CountIcon(isSmall, seconds);
        if (!isSmall) DownloadLessonAssetsController.TakeSpeed(request!.BytesReceived, seconds);
        if (forceOptResIcon) return;
        if (seconds < iconTimes[resolution].Fast) isNeedLowRes = false;
        else if (seconds > iconTimes[resolution].Slow) isNeedLowRes = true;
        if (isSmall) LessonIconController.FetchBetterIconLater(localPath);
    }

    void Join(DownloadScript other)
    {
        other.askers.AddRange(askers);
        FinalizeDownload();
    }

    void AnswerAll(Texture? picture) => Answer(() =>
    {
        foreach (var asker in askers) asker(picture);
    });
}
