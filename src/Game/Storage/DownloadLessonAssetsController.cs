namespace Quendrix;

/// <summary>Fetches lessons. So far the game is wholly offline: whatever is asked for, nothing starts.</summary>
public partial class DownloadLessonAssetsController
{
    public delegate void Finished(int lessonNumber, string language, bool isSuccess, float seconds);

    public static bool isSysLessonsDownloadInProgress => false;
    public static int ConcurentDownloads(int minPriority) => 0;
    public static void TakeSpeed(long bytes, double seconds) { }
    public static void SendDnldAnalytics() { }
    public static bool IsDownloading(Lesson lesson) => false;
    public static void AddLessonForDownload(int lessonNumber) { }
    public static void InitializeDownload(Lesson lesson, bool isBackground, bool isUpdate, int priority, Finished? onFinished, bool forceNewerJson = false) { }
    public static void StartDownloadingSystemLessons(List<Lesson> lessons, Action<int, string, bool, bool> onFinished) { }
    public static void CancelAllDownloads(bool systemOnly) { }
    public static void OnLessonDownloadFinished(int lessonNumber, string language, bool isSuccess, float seconds) { }
}
