using static Quendrix.QuendrixController;

namespace Quendrix;

// The game never waits for a server while it has something to play. With a server, the run must test that server's lessons.
sealed partial class AutoTestRun
{
    /// <summary>Seconds that the run waits for the server's catalogue.</summary>
    const double LongestForCatalogue = 30;

    IEnumerable<int> WaitForCatalogue()
    {
        if (!Backend.HasServer) yield break;
        for (double end = Clock.RealTime + LongestForCatalogue; !mainScript.isLessonsJsonUpdated && Clock.RealTime < end;) yield return 0;
        if (!mainScript.isLessonsJsonUpdated) Report("catalogue", "the server gave none");
    }

    /// <summary>A link would open the older version that is on the device.</summary>
    IEnumerable<int> FetchNewestVersion(int number)
    {
        if (!Backend.HasServer || Lesson.GetLessonByNumber(number) is not { IsDownloaded: true, NeedJsonUpdate: true } lesson) yield break;
        DownloadLessonAssetsController.InitializeDownload(lesson, isBackground: false, isUpdate: true, onFinished: null);
        while (lesson.IsDownloadingNow) yield return 0;
        if (lesson.NeedJsonUpdate) Report($"{number}", "the server's version did not arrive");
    }
}
