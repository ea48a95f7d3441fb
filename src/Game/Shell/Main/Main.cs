namespace Quendrix;

/// <summary>The game itself: there is one, from the first frame to the last. It begins with <see cref="Begin"/>.</summary>
public partial class Main : AppStateController
{
    /// <summary>The lesson and the task that were open last, and the lesson finished last; 0 before the first.</summary>
    public static int lastActiveLesson, lastActiveTask, lastFinishedLesson;

    /// <summary>The kind of that task.</summary>
    public static string lastActiveTaskType = "";

    /// <summary>The lesson and the task that the next lesson screen goes to; 0 for none.</summary>
    public int jumpToLessonNo, jumpToTaskId;

    public static Main GetInstance() => mainScript;

    protected override void OnCreate()
    {
        mainScript = this;
        DownloadLessonAssetsController.IsIndexOnItsWay = isUpdatingL1;
        DownloadLessonAssetsController.Changed += CountDownload;
        DownloadScript.AllCancelled += ForgetDownloads;
        // Before the screens, which show these texts.
        Localization.TextsCame += UpdateLocalizableTexts;
    }

    protected override void OnDestroy()
    {
        DownloadLessonAssetsController.Changed -= CountDownload;
        DownloadScript.AllCancelled -= ForgetDownloads;
        Localization.TextsCame -= UpdateLocalizableTexts;
        CloseCloud();
    }

    static void CountDownload(Lesson lesson, DownloadLessonAssetsController.State state)
    {
        if (state == DownloadLessonAssetsController.State.Started)
        {
            DownloadsStarted(lesson);
            return;
        }
        DownloadsFinished(lesson);
        if (state == DownloadLessonAssetsController.State.Succeeded) DownloadsDone(lesson);
    }

    /// <summary>Drops pending downloads without calling their callbacks.</summary>
    void ForgetDownloads()
    {
        updatingL1.Clear();
        refresh?.Stop();
    }
}
