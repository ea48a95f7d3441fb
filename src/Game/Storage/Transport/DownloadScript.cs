namespace Quendrix;

/// <summary>
/// One download, on an object of its own that lives as long as it. Nothing starts while something of a higher priority is under way
/// or waits, and of the same priority three run side by side. Every download answers once, unless it is cancelled; one that no
/// server is set up for answers at once.
/// </summary>
public sealed partial class DownloadScript : Behaviour
{
    public const int maxConcurrentDownloads = 3;

    /// <summary>The most bytes of a song or an audio story.</summary>
    public const long LargestSound = 96 << 20;

    const int minPriority = -5, maxPriority = 5;

    /// <summary>After so many seconds a waiting download starts, however many others run.</summary>
    const double Patience = 30, PatienceInBackground = 990;

    /// <summary>The downloads that were started, also those that wait for their turn.</summary>
    static readonly List<DownloadScript> started = [];

    /// <summary>Raised after all running downloads were dropped without calling their callbacks.</summary>
    public static event Action? AllCancelled;

    WebRequest? request;
    double waitingSince;
    bool isImpatient;

    public int Priority { get; private set; }

    /// <summary>The download has left the queue and runs.</summary>
    public bool Downloading { get; private set; }

    /// <summary>Ends the waiting for a turn.</summary>
    public bool ResetWaitCounter { set => isImpatient = value; }

    /// <summary>Begins the waiting anew.</summary>
    public bool ReInitWaitCounter
    {
        set
        {
            if (value) waitingSince = Clock.RealTime;
        }
    }

    /// <summary>Carries everything that is being downloaded.</summary>
    internal static SceneObject Place =>
        QuendrixController.tempObj ? QuendrixController.tempObj : QuendrixController.tempObj = new SceneObject("Temp");

    public static DownloadScript InstantiateDownload(int priority)
    {
        var download = new SceneObject("Downloading", Place).Add<DownloadScript>();
        download.SetPriority(priority);
        return download;
    }

    /// <summary>Has no effect on one that has its turn.</summary>
    public void SetPriority(int priority)
    {
        if (Downloading) return;
        Priority = Math.Clamp(priority, minPriority, maxPriority);
        Object.Name = $"Downloading pr = {Priority}";
    }

    /// <summary>How many are under way at this priority or a higher one.</summary>
    public static int ConcurentDownloads(int priority) => started.Count(download => download.Downloading && download.Priority >= priority);

    bool MayStart =>
        !started.Exists(download => download.Priority > Priority) && DownloadLessonAssetsController.ConcurentDownloads(Priority + 1) == 0
        && started.Count(download => download.Downloading && download.Priority == Priority) < maxConcurrentDownloads;

    IEnumerator<Wait> WaitForTurn()
    {
        started.Add(this);
        waitingSince = Clock.RealTime;
        double patience = Priority < 0 ? PatienceInBackground : Patience;
        while (!MayStart && !isImpatient && Clock.RealTime - waitingSince < patience) yield return Wait.Frame;
        Downloading = true;
    }

    /// <summary>Waits for the turn and then for the answer, which is in <see cref="request"/>.</summary>
    IEnumerator<Wait> Fetch(string url, bool isPicture = false, long mostBytes = WebRequest.LargestAnswer)
    {
        if (!Downloading) yield return Wait.For(WaitForTurn());
        Dbg.Log("Downloading " + Masked(url));
        request?.Dispose();
        yield return request = isPicture ? WebRequest.GetPicture(url) : WebRequest.GetUpTo(url, mostBytes);
    }

    /// <summary>Makes room for the next one. Call it before the answer is told: that may start new downloads.</summary>
    public void FinalizeDownload()
    {
        Release();
        if (Object) Object.Destroy();
    }

    void Release()
    {
        started.Remove(this);
        Downloading = false;
        StopSequences();
        request?.Dispose();
        if (pictures.GetValueOrDefault(localPath) == this) pictures.Remove(localPath);
    }

    protected override void OnDestroy() => Release();

    /// <summary>None of them answers any more.</summary>
    public static void CancelAllDownloads()
    {
        foreach (var child in Place.Children.ToArray())
            if (child.Get<DownloadScript>() is { } download) download.FinalizeDownload();
        LessonIconController.iconOptimResolutionDnld.Clear();
        IconStatistics.ResetDnldAnalyticsProp();
        AllCancelled?.Invoke();
    }
}
