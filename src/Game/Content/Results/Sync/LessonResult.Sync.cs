namespace Quendrix;

/// <summary>
/// Keeps a class pupil's results the same here and on the results server. An upload replaces the server's "all.json" whole, so
/// every run downloads and merges first. One run is active at a time; what fails stays queued for the next.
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
            foreach (var queue in queues) yield return Wait.For(Send(queue));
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
        TryDnldAllResult(doUpload: false, User.UserID, null);
        yield return Wait.Until(() => !isDnldProcessing || !isDownloading);
        if (isUserScoresJsonWasUpdated && User.IsDnldValid)
            yield return Wait.For(new ResultSync(lesson.language, User.Uploads).FetchLessons(lesson.number));
    }

    /// <summary>Reads a lesson file beside the catalogue. Null when it can't be read, or belongs to another lesson.</summary>
    internal static LessonResult? FromText(string text, Lesson lesson)
    {
        if (!Json.TryParse(text, out var o) || !o["number"].IsNumber || o["number"].AsInt() != lesson.number) return null;
        var result = new LessonResult(lesson.number, lesson.language) { lesson = lesson };
        result.Read(o);
        return result;
    }

    /// <summary>Null while the lesson's tasks are not on the device.</summary>
    internal int? StarsAt(int difficulty) => lesson is { somePropertiesOfTasks: [_, ..] tasks }
        ? EntriesOf([.. tasks.Where(task => task.Counts && !IsOutOfReach(task))], isAnyLeftOut: false).ElementAtOrDefault(difficulty).score
        : null;

    /// <summary>
    /// Adds what was achieved only in another result of the lesson: done tasks, each with the rest of its group, records, and the
    /// sticker of a lesson that was begun anew. False when there is nothing.
    /// </summary>
    internal bool CompleteWith(LessonResult other)
    {
        // None while the lesson is not on the device. Each task stands for itself then.
        var tasks = lesson?.somePropertiesOfTasks ?? [];
        HashSet<int> missing = [.. taskResults.Concat(other.taskResults).Select(result => result.taskId).Where(IsDoneOnlyThere)];
        var records = other.bestResults.FindAll(best => best.value > GetTaskBestResult(best.taskId));
        if (missing.Count == 0 && records.Count == 0 && (keepsSticker || !other.keepsSticker)) return false;
        keepsSticker |= other.keepsSticker;
        bestResults = [.. records, .. bestResults.Where(own => !records.Exists(best => best.taskId == own.taskId))];
        taskResults = [.. taskResults.Where(result => !missing.Contains(result.taskId))
            .Concat(other.taskResults.Where(result => missing.Contains(result.taskId)))
            .OrderBy(result => Array.FindIndex(tasks, task => task.taskId == result.taskId))];
        return true;

        bool IsDoneOnlyThere(int id)
        {
            var task = Array.Find(tasks, task => task.taskId == id);
            if (task is null && tasks.Length > 0) return false;
            int head = task is { IsAloneOrHead: false } ? task.belongsToGroupId : id;
            return other.GetTaskResult_(head)?.IsDone() == true && GetTaskResult_(head)?.IsDone() != true;
        }
    }

    static IEnumerator<Wait> Sync()
    {
        if (!User.isUsersListWasUpdated) User.TryDnldUsersList(User.ActivCode, () => { }, isQuiet: true);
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
        var current = new ResultSync(Settings.Language, User.Uploads);
        var others = OtherLanguages(User.Uploads);
        isDownloading = true;
        yield return Wait.For(current.MergeScores());
        bool isMerged = !current.IsFailed;
        if (isMerged)
        {
            mergedFolder = folder;
            yield return Wait.For(current.FetchLessons());
        }
        bool isComplete = !current.IsFailed;
        EndDownload();
        if (isMerged && isUploading) yield return Wait.For(Upload(User.Uploads, current, others));
        if (!isUploading || isUploadWanted || notice == Notice.None) yield break;
        if (User.lessonsToUpload.Count > 0) ShowFailure("LessonResultNotUploaded", "UploadedFailedTitle", "upload_failed");
        else if (!isComplete)
        {
            QuendrixController.HideWaitingIndicator(soft: true);
            yield return Wait.For(DownloadScript.AwaitProbe());
            ShowFailure(DownloadScript.HasFoundNoHost ? "NoInternet" : "ResultsComeLater", "DownloadFailedTitle", "dnld_failed");
        }
    }

    /// <summary>Uploads the queue while the program ends.</summary>
    public static IEnumerator<Wait> SendLast() => Send(User.Uploads);

    /// <summary>Shows nothing, and fetches no more than the merge needs.</summary>
    static IEnumerator<Wait> Send(UploadQueue queue)
    {
        var current = new ResultSync(Settings.Language, queue);
        var others = OtherLanguages(queue);
        yield return Wait.For(current.MergeScores());
        if (!current.IsFailed) yield return Wait.For(Upload(queue, current, others));
    }

    /// <summary>The queue doesn't say in which language a lesson was played.</summary>
    static List<ResultSync> OtherLanguages(UploadQueue queue) =>
        [.. ResultFolder.Languages(queue.Pupil).Except([Settings.Language]).Select(language => new ResultSync(language, queue))];

    static IEnumerator<Wait> Upload(UploadQueue queue, ResultSync merged, List<ResultSync> otherLanguages)
    {
        int failures = 0;
        while (queue.Lessons.Count > 0 && failures < UploadAttempts)
        {
            var (lesson, entry) = queue.Lessons.First();
            string? file = merged.FileOf(lesson);
            yield return Wait.For(merged.SendScoresAndLesson(lesson));
            bool isSent = !merged.IsFailed;
            foreach (var other in otherLanguages.Where(other => other.FileOf(lesson) != null))
            {
                yield return Wait.For(other.MergeScores());
                if (!other.IsFailed) yield return Wait.For(other.SendScoresAndLesson(lesson));
                isSent &= !other.IsFailed;
            }
            if (!isSent) failures++;
            // Two saves within a second can leave the same entry, so the file is compared too.
            else if (file == merged.FileOf(lesson)) queue.Remove(lesson, entry);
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
