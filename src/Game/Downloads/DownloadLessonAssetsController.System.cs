namespace Quendrix;

/// <summary>The lessons that hold the app's own screens come in the background.</summary>
public sealed partial class DownloadLessonAssetsController
{
    static SystemLessonsDownload? systemLessons;

    public static bool isSysLessonsDownloadInProgress => systemLessons;

    /// <summary>Does nothing while it is under way.</summary>
    /// <param name="onFinished">Gets each lesson's number and language, whether it came, and true.</param>
    public static void StartDownloadingSystemLessons(List<Lesson> lessons, Action<int, string, bool, bool> onFinished)
    {
        if (isSysLessonsDownloadInProgress) return;
        systemLessons = new SceneObject("System lessons", DownloadScript.Place).Add<SystemLessonsDownload>();
        systemLessons.Begin(lessons, onFinished);
    }
}
