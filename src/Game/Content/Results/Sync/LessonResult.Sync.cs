namespace Quendrix;

/// <summary>
/// Keeps a class pupil's results the same here and on the results server. An upload replaces the server's "all.json" whole, so
/// every run downloads and merges first. One run is active at a time; what fails stays queued for the next.
/// </summary>
public sealed partial class LessonResult
{
    const int UploadAttempts = 3;

    static Sequence? syncRun;
    static Action? afterSync;
    static bool isUploadWanted, isUploading;

    /// <summary>The user and language whose scores were merged last in this run of the game.</summary>
    static string mergedFolder = "";

    public static bool isUserScoresJsonWasUpdated => mergedFolder == GetStoragePath();
    public static bool isDnldProcessing => syncRun is { IsRunning: true };

    /// <summary>Downloads and merges the pupil's results, unless that was done and nothing is to be uploaded.</summary>
    /// <param name="doUpload">Then uploads the queue. Only such a run shows the waiting indicator and tells of failures.</param>
    /// <param name="userId">Has no effect: it is always the current user.</param>
    /// <param name="callback">Called when the run ends; at once while another is active, which then goes on with the upload.</param>
    public static void TryDnldAllResult(bool doUpload, int userId, Action? callback)
    {
        if (User.IsDnldValid) isUploadWanted |= doUpload;
        if (!User.IsDnldValid || isDnldProcessing || !doUpload && isUserScoresJsonWasUpdated) callback?.Invoke();
        else
        {
            afterSync = callback;
            syncRun = QuendrixController.mainScript.StartSequence(Sync());
        }
    }

    /// <summary>Starts a run when lessons are queued.</summary>
    public static void TryUploadLessonResultFromQuery(Action? callback)
    {
        Dbg.Log($"Try UPLOAD lessonsToUpload.Count = {User.lessonsToUpload.Count}");
        if (User.lessonsToUpload.Count > 0) TryDnldAllResult(doUpload: true, User.UserID, callback);
        else callback?.Invoke();
    }

    /// <summary>Ends the active run before the user changes.</summary>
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
        yield return Wait.Until(() => !isDnldProcessing);
        if (isUserScoresJsonWasUpdated && User.IsDnldValid) yield return Wait.For(new ResultSync(lesson.language).FetchLessons(lesson.number));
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

    static IEnumerator<Wait> Sync()
    {
        if (!User.isUsersListWasUpdated) User.TryDnldUsersList(User.ActivCode, () => { }, isQuiet: true);
        do
        {
            (isUploading, isUploadWanted) = (isUploadWanted, false);
            yield return Wait.For(Exchange());
        }
        while (isUploadWanted);
        EndSync();
    }

    static IEnumerator<Wait> Exchange()
    {
        if (isUploading) QuendrixController.ShowWaitingIndicator();
        string folder = GetStoragePath();
        var current = new ResultSync(Settings.Language);
        var others = OtherLanguages();
        yield return Wait.For(current.MergeScores());
        if (!current.IsFailed)
        {
            mergedFolder = folder;
            if (isUploading) yield return Wait.For(Upload(current, others));
            yield return Wait.For(current.FetchLessons());
        }
        if (!isUploading || isUploadWanted) yield break;
        if (User.lessonsToUpload.Count > 0) ShowFailure("LessonResultNotUploaded", "UploadedFailedTitle", "upload_failed");
        else if (current.IsFailed) ShowFailure("CheckNetworkHint", "DownloadFailedTitle", "dnld_failed");
    }

    /// <summary>Uploads the queue while the program ends: shows nothing, and fetches no more than the merge needs.</summary>
    public static IEnumerator<Wait> SendLast()
    {
        var current = new ResultSync(Settings.Language);
        var others = OtherLanguages();
        yield return Wait.For(current.MergeScores());
        if (!current.IsFailed) yield return Wait.For(Upload(current, others));
    }

    /// <summary>The queue doesn't say in which language a lesson was played.</summary>
    static List<ResultSync> OtherLanguages() =>
        [.. ResultFolder.Languages().Except([Settings.Language]).Select(language => new ResultSync(language))];

    static IEnumerator<Wait> Upload(ResultSync merged, List<ResultSync> otherLanguages)
    {
        int failures = 0;
        while (User.lessonsToUpload.Count > 0 && failures < UploadAttempts)
        {
            var (lesson, entry) = User.lessonsToUpload.First();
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
            else if (file == merged.FileOf(lesson)) User.RemoveFromUploadQueue(lesson, entry);
        }
    }

    static void EndSync()
    {
        if (isUploading) QuendrixController.HideWaitingIndicator(soft: true);
        var callback = afterSync;
        (afterSync, isUploadWanted, isUploading) = (null, false, false);
        callback?.Invoke();
    }

    /// <summary>Shows one box at most, and none to a child who has gone on to the next lesson.</summary>
    static void ShowFailure(string hint, string title, string tag)
    {
        if (currentLessonResult is null && !MessageBox.instances.Exists(box => box.tagN == tag))
            MessageBox.Show(Localization.Translate(hint), Localization.Translate(title), isProtected: true, tag: tag);
    }
}
