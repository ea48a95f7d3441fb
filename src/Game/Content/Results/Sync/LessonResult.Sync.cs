namespace Quendrix;

/// <summary>
/// Keeps a class pupil's results the same here and on the results server: docs/server.md tells the rule. One run is active at a time;
/// what fails stays queued for the next.
/// </summary>
public sealed partial class LessonResult
{
    const int UploadAttempts = 3;

    /// <summary>What the family sees of a run.</summary>
    enum Notice { None, Failures, FailuresAndWaiting }

    static Sequence? syncRun;
    static Action? afterDownload;
    static bool isUploadWanted, isDownloading;
    static Notice notice;

    /// <summary>The user and language whose scores were merged last in this run of the game.</summary>
    static string mergedFolder = "";

    public static bool isUserScoresJsonWasUpdated => mergedFolder == GetStoragePath();
    public static bool isDnldProcessing => syncRun is { IsRunning: true };

    /// <summary>Downloads and merges the pupil's results, unless that was done and nothing is to be uploaded.</summary>
    /// <param name="doUpload">Then uploads the queue. Only such a run tells of failures.</param>
    /// <param name="userId">Has no effect: it is always the current user.</param>
    /// <param name="callback">
    /// Called when the downloads are over; at once while another run is active, which then goes on with the upload.
    /// </param>
    public static void TryDnldAllResult(bool doUpload, int userId, Action? callback) =>
        Run(doUpload, doUpload ? Notice.Failures : Notice.None, callback);

    /// <summary>Starts a run when lessons are queued. It shows the waiting indicator.</summary>
    public static void TryUploadLessonResultFromQuery(Action? callback)
    {
        Dbg.Log($"Try UPLOAD lessonsToUpload.Count = {User.lessonsToUpload.Count}");
        if (User.lessonsToUpload.Count > 0) Run(doUpload: true, Notice.FailuresAndWaiting, callback);
        else callback?.Invoke();
    }

    /// <summary>Uploads without any notice, while the child is busy with something else.</summary>
    public static void UploadUnseen()
    {
        if (User.lessonsToUpload.Count > 0) Run(doUpload: true, Notice.None, null);
    }

    static void Run(bool doUpload, Notice shown, Action? callback)
    {
        if (User.IsDnldValid)
        {
            isUploadWanted |= doUpload;
            if (shown > notice) notice = shown;
        }
        if (!User.IsDnldValid || isDnldProcessing || !doUpload && isUserScoresJsonWasUpdated) callback?.Invoke();
        else
        {
            (afterDownload, isDownloading) = (callback, true);
            syncRun = QuendrixController.mainScript.StartSequence(Sync());
        }
    }

    /// <summary>Uploads what the pupils of the class left on this computer, one after the other, until somebody is chosen.</summary>
    public static void UploadForClass()
    {
        if (User.IsCanceled && !isDnldProcessing && Storage.HasResultsHost && UploadQueue.OfClass() is [_, ..] queues)
            syncRun = QuendrixController.mainScript.StartSequence(UploadAll(queues));

        static IEnumerator<Wait> UploadAll(List<UploadQueue> queues)
        {
            foreach (var queue in queues) yield return Wait.For(Upload(queue, new(Settings.Language, queue)));
        }
    }

    /// <summary>Ends the active run before the user changes. What it didn't upload stays queued.</summary>
    public static void StopSync()
    {
        mergedFolder = "";
        if (!isDnldProcessing) return;
        syncRun!.Stop();
        EndSync();
    }

    /// <summary>The step of a lesson's download that brings the pupil's result of it. The lesson can be played whether that works or not.</summary>
    public static IEnumerator<Wait> FetchClassResult(Lesson lesson)
    {
        if (!User.IsDnldValid || lesson.isSystem) yield break;
        bool isMissing = Scores.Of(lesson.language).HasLesson(lesson.number) && ReadStored(lesson) is null;
        if (isMissing && !isDnldProcessing) mergedFolder = "";
        TryDnldAllResult(doUpload: false, User.UserID, null);
        yield return Wait.Until(() => !isDnldProcessing || !isDownloading);
    }

    static IEnumerator<Wait> Sync()
    {
        if (!User.isUsersListWasUpdated) User.TryDnldUsersList(User.ActivCode, () => { });
        do
        {
            bool isUploading = isUploadWanted;
            isUploadWanted = false;
            yield return Wait.For(Exchange(isUploading));
        }
        while (isUploadWanted);
        EndSync();
    }

    static IEnumerator<Wait> Exchange(bool isUploading)
    {
        if (notice == Notice.FailuresAndWaiting) QuendrixController.ShowWaitingIndicator();
        string folder = GetStoragePath();
        var sync = new ResultSync(Settings.Language, User.Uploads);
        isDownloading = true;
        yield return Wait.For(sync.FetchScores());
        bool isMerged = !sync.IsFailed;
        if (isMerged)
        {
            mergedFolder = folder;
            yield return Wait.For(sync.FetchLessons());
            Scores.currLangScores.CatchUpWithLessons();
        }
        bool isComplete = !sync.IsFailed;
        EndDownload();
        if (isMerged && isUploading) yield return Wait.For(Upload(User.Uploads, sync));
        if (!isUploading || isUploadWanted || notice == Notice.None) yield break;
        if (User.lessonsToUpload.Count > 0) ShowFailure("LessonResultNotUploaded", "UploadedFailedTitle", "upload_failed");
        else if (!isComplete)
        {
            QuendrixController.HideWaitingIndicator(soft: true);
            yield return Wait.For(DownloadScript.AwaitProbe());
            ShowFailure(DownloadScript.HasFoundNoHost ? "NoInternet" : "ResultsComeLater", "DownloadFailedTitle", "dnld_failed");
        }
    }

    /// <summary>Uploads the queue while the program ends. The lesson that was open is saved.</summary>
    public static IEnumerator<Wait> SendLast()
    {
        currentLessonResult = null;
        return Upload(User.Uploads, new(Settings.Language, User.Uploads));
    }

    static IEnumerator<Wait> Upload(UploadQueue queue, ResultSync current)
    {
        // The queue doesn't say in which language a lesson was played.
        var others = ResultFolder.Languages(queue.Pupil).Except([current.Language]);
        ResultSync[] languages = [current, .. others.Select(language => new ResultSync(language, queue))];
        for (int attempt = 0; attempt < UploadAttempts; attempt++)
            foreach (var (lesson, entry) in queue.Lessons.ToList())
            {
                bool isSent = true;
                foreach (var sync in languages.Where(sync => sync.HasFile(lesson)))
                {
                    yield return Wait.For(sync.SendLesson(lesson));
                    isSent &= !sync.IsFailed;
                    if (sync.IsOver) yield break;
                }
                if (isSent) queue.Remove(lesson, entry);
            }
    }

    static void EndDownload()
    {
        var callback = afterDownload;
        (afterDownload, isDownloading) = (null, false);
        callback?.Invoke();
    }

    static void EndSync()
    {
        if (notice == Notice.FailuresAndWaiting) QuendrixController.HideWaitingIndicator(soft: true);
        (notice, isUploadWanted) = (Notice.None, false);
        EndDownload();
    }

    /// <summary>Shows one box at most, and none to a child who has gone on to the next lesson.</summary>
    static void ShowFailure(string hint, string title, string tag)
    {
        if (currentLessonResult is null && !MessageBox.instances.Exists(box => box.tagN == tag))
            MessageBox.Show(Localization.Translate(hint), Localization.Translate(title), isProtected: true, tag: tag);
    }
}
