namespace Quendrix;

/// <summary>
/// The download of one lesson: its JSON, pictures and sounds. There is one at a time for each lesson and language, on an object of
/// its own. Those of the highest priority run, the others pause. Up to three attempts; until one has everything, the lesson stays
/// as it was. Whoever shows a lesson hears of <see cref="Changed"/> and reads <see cref="Progress"/>.
/// </summary>
public sealed partial class DownloadLessonAssetsController : Behaviour
{
    public enum State { Started, Succeeded, Cancelled, Failed }

    /// <param name="dnldTime">In seconds, with all waiting; -1 when it failed.</param>
    public delegate void Finished(int lessonNumber, string language, bool isSuccess, float dnldTime);

    public const int MaxPriority = 3, MinPriority = -3, LessonPriority = 0, SystemScenesPriority = -1, MusicScenePriority = -2;

    const int Attempts = 3, AttemptsWithoutArchives = 2;

    /// <summary>So many seconds a lesson waits for a newer index of its language.</summary>
    const double LongestWaitForIndex = 10;

    static readonly List<DownloadLessonAssetsController> jobs = [];

    /// <summary>A download began or ended.</summary>
    public static event Action<Lesson, State>? Changed;

    /// <summary>Tells whether the index of a language is being fetched: its lessons wait for it.</summary>
    public static Func<string, bool> IsIndexOnItsWay = _ => false;

    Lesson lesson = null!;
    LessonUpdate update = null!;
    Finished? finished;
    Sequence? run;
    bool isBackground, isUpdate, forceNewerJson;
    int priority, pauseLevel, attempt;
    double startTime;

    public int LessonNumber => lesson.number;
    public string LessonLanguage => lesson.language;

    /// <summary>
    /// The callback is always called, unless this returns false: then a download of the lesson runs already, and its end is told by
    /// <see cref="IsDownloading"/>. Without a server it fails at once and changes nothing.
    /// </summary>
    /// <param name="isBackground">The child doesn't wait for this download, and no message tells of its failure.</param>
    /// <param name="isUpdate">Reported only.</param>
    public static bool InitializeDownload(Lesson lesson, bool isBackground, bool isUpdate, Finished? onFinished,
        int priority = LessonPriority, bool forceNewerJson = false)
    {
        if (!isBackground) IsDeviceFull = false;
        if (Storage.LeadsNowhere(Storage.GetUrlFromPath(lesson.jsonPath)))
        {
            var unpacked = Storage.UnpackPreloadedLesson(lesson.number);
            bool isThere = unpacked && lesson.IsDownloaded;
            if (!isBackground && unpacked.Problem == FileProblem.DiskFull) WarnOfFullDisk();
            // Nothing else can bring back a lesson of the game itself.
            else if (!isBackground && !isThere && !HomeScene.IsHidden && Storage.IsBuiltInLesson(lesson.number))
                DownloadScript.TellOfFailure(unpacked.Problem == FileProblem.ReadOnly ? "FolderIsLocked" : "LessonIsDamaged");
            LeaveQueue(lesson.number, -1);
            onFinished?.Invoke(lesson.number, lesson.language, isThere, isThere ? 0 : -1);
            return true;
        }
        if (IsDownloading(lesson))
        {
            Dbg.Log($"Lesson#{lesson.number} is already being downloaded.");
            return false;
        }
        if (isBackground && WouldFillDisk(0))
        {
            onFinished?.Invoke(lesson.number, lesson.language, false, -1);
            return true;
        }
        jobs.Find(job => job.LessonNumber == lesson.number)?.Cancel("language_change");

        var job = new SceneObject($"DownloadLessonAssets pr = {priority}", DownloadScript.Place).Add<DownloadLessonAssetsController>();
        (job.lesson, job.update, job.finished, job.isUpdate) = (lesson, new LessonUpdate(lesson), onFinished, isUpdate);
        (job.priority, job.isBackground, job.forceNewerJson) = (priority, isBackground, forceNewerJson);
        jobs.Add(job);
        RefreshPauses();
        job.run = job.StartSequence(job.Run());
        // The next lesson is fetched while one is played: the question must not interrupt that, nor replace a link's dialog.
        if (!lesson.isSystem && !lesson.isSynthetic && !isBackground && !HomeScene.IsHidden && !DialogM.isShown())
            ClearAssets.CheckIfNeedAskClearAssets();
        return true;
    }

    public static bool IsDownloading(Lesson lesson) => GetForLessonNumber(lesson) != null;

    public static DownloadLessonAssetsController? GetForLessonNumber(Lesson lesson) =>
        jobs.Find(job => job.LessonNumber == lesson.number && job.LessonLanguage == lesson.language);

    public static void CancelDownload(Lesson lesson) => GetForLessonNumber(lesson)?.Cancel("manual");

    public static int ConcurentDownloads(int minPriority) => jobs.Count(job => job.priority >= minPriority);

    /// <summary>With the single files of the download queue.</summary>
    public static int TotalConcurrentDownloads(int minPriority) => ConcurentDownloads(minPriority) + DownloadScript.ConcurentDownloads(minPriority);

    IEnumerator<Wait> Run()
    {
        startTime = Clock.RealTime;
        yield return Wait.Until(() => !IsIndexOnItsWay(lesson.language), LongestWaitForIndex);
        yield return Wait.Until(() => !update.IsBusy);
        LessonUpdate.FinishInterrupted();
        BeginReports();
        Changed?.Invoke(lesson, State.Started);

        int attempts = UsesArchives ? Attempts : AttemptsWithoutArchives;
        for (attempt = 0; attempt < attempts; attempt++)
        {
            if (attempt > 0)
            {
                Dbg.Log($"Download retry #{attempt} for lesson #{lesson.number}, reason:<{problem}>");
                // A network that stumbled needs a moment.
                yield return Wait.RealSeconds(attempt);
            }
            yield return Wait.For(Attempt());
            if (problem == "")
            {
                yield return Wait.For(OwnFrame());
                Succeed();
                yield break;
            }
            dn_lessons_failed++;
            // Trying again would not make the disk larger.
            if (isDiskFull) break;
        }
        Fail($"{problem}, lesson_{lesson.number}");
    }

    void Succeed()
    {
        // The catalogue may have been read anew in the meantime.
        var shown = Lesson.GetLessonByNumber(lesson.number) is { } listed && listed.language == lesson.language ? listed : lesson;
        // Read anew also when the text is the same: a lesson that had been cleared away may have come in another width.
        shown.jsonString = "";
        shown.UpdateFromJson(update.Draft.jsonString, Lesson.TaskParsing.NoTaskParsing);
        if (!lesson.isSystem)
        {
            Lesson.SetLessonSizeToDict(lesson.number, update.Size);
            Lesson.SaveLessonsSizesDict();
        }
        Progress = 100;
        float seconds = (float)(Clock.RealTime - startTime);
        if ((!lesson.isSystem || IsEncouragement) && total > SmallestMeasured) TakeSpeed(total, seconds);
        End(State.Succeeded, "", seconds);
        ClearAssets.CheckAfterDownload();
    }

    void Fail(string reason)
    {
        Dbg.LogWarning($"Lesson download failed: {reason}");
        if (isDiskFull) LessonUpdate.MakeRoom(jobs.Where(job => job != this).Select(job => job.update));
        End(State.Failed, reason, -1);
        DownloadScript.DetectReachableHost(null, onlyFastest: false);
        if (isBackground) return;
        if (isDiskFull) WarnOfFullDisk();
        else if (!HomeScene.IsHidden) DownloadScript.DownloadFailedCheckNetworkMessage(reason, false);
    }

    public void Cancel(string reason) => End(State.Cancelled, reason, -1);

    void End(State state, string reason, float seconds)
    {
        if (!jobs.Remove(this)) return;
        StopSequences();
        request?.Dispose();
        ReportEnd(state, reason);
        RefreshPauses();
        Object.Destroy();
        LeaveQueue(lesson.number, seconds);
        Changed?.Invoke(lesson, state);
        finished?.Invoke(lesson.number, lesson.language, state == State.Succeeded, seconds);
    }

    // Clearing the scene ends its downloads.
    protected override void OnDestroy()
    {
        request?.Dispose();
        if (jobs.Remove(this)) RefreshPauses();
    }

    /// <summary>
    /// One step below the highest priority a job begins nothing new; further below it gives way at once. Who fetches the alphabet goes on:
    /// a more important job may be waiting for it.
    /// </summary>
    static void RefreshPauses()
    {
        foreach (var job in jobs) job.Pause(job.IsAlphabetDownloading ? 0 : jobs.Max(other => other.priority) - job.priority);
    }

    void Pause(int level)
    {
        if (Math.Min(level, 2) == Math.Min(pauseLevel, 2)) return;
        pauseLevel = level;
        Dbg.Log($"Lesson#{lesson.number} download is {(level > 1 ? "pausedWithCancel" : level > 0 ? "paused" : "unpaused")}");
    }
}
