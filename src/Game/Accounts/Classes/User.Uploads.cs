namespace Quendrix;

/// <summary>The lessons whose results a class pupil still has to upload.</summary>
public static partial class User
{
    /// <summary>By lesson number: the time of the save and the score, as "1798281600,5".</summary>
    public static Dictionary<int, string> lessonsToUpload = [];

    static string UploadQueuePath => Storage.GetLessonsToUploadResPath(UserID);

    public static void QueueForUpload(int lessonNumber, ulong resTs, int score)
    {
        // The file may hold entries of an earlier run that nobody has read yet.
        if (Storage.FileExists(UploadQueuePath))
            foreach (var (lesson, entry) in Storage.LoadDictAsJson(UploadQueuePath)) lessonsToUpload.TryAdd(lesson, entry);
        lessonsToUpload[lessonNumber] = FormattableString.Invariant($"{resTs},{score}");
        WriteLessonsListToUploadResult();
    }

    /// <summary>An empty queue has no file.</summary>
    public static void WriteLessonsListToUploadResult()
    {
        if (lessonsToUpload.Count > 0) Storage.SaveDictAsJson(lessonsToUpload, UploadQueuePath);
        else Storage.DeleteFile(UploadQueuePath);
    }

    /// <summary>Keeps an entry that a newer save has replaced while the upload was under way.</summary>
    public static void RemoveFromUploadQueue(int lessonNumber, string sentEntry)
    {
        if (lessonsToUpload.GetValueOrDefault(lessonNumber) != sentEntry) return;
        lessonsToUpload.Remove(lessonNumber);
        WriteLessonsListToUploadResult();
    }

    public static void ReadLessonsListForUploadResult() =>
        lessonsToUpload = Storage.FileExists(UploadQueuePath) ? Storage.LoadDictAsJson(UploadQueuePath) : [];
}
