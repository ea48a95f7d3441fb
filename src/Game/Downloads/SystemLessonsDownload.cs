namespace Quendrix;

/// <summary>
/// Fetches the lessons that hold the app's own screens, one after the other by their priority. All but the highest give way
/// to what the child asked for.
/// </summary>
sealed class SystemLessonsDownload : Behaviour
{
    public void Begin(List<Lesson> lessons, Action<int, string, bool, bool> onFinished) => StartSequence(Run(lessons, onFinished));

    IEnumerator<Wait> Run(List<Lesson> lessons, Action<int, string, bool, bool> onFinished)
    {
        yield return Wait.RealSeconds(0.3);
        foreach (var lesson in lessons.Where(IsInTurn).OrderByDescending(lesson => lesson.downloadPriority))
        {
            if (lesson.downloadPriority < DownloadLessonAssetsController.MaxPriority)
                yield return Wait.Until(() => DownloadLessonAssetsController.ConcurentDownloads(DownloadLessonAssetsController.LessonPriority) == 0);
            DownloadLessonAssetsController.InitializeDownload(lesson, isBackground: true, isUpdate: true,
                (number, language, isSuccess, _) => onFinished(number, language, isSuccess, true), lesson.downloadPriority);
            yield return Wait.Until(() => !DownloadLessonAssetsController.IsDownloading(lesson));
        }
        Object.Destroy();
    }

    public void Stop()
    {
        StopSequences();
        Object.Destroy();
    }

    static bool IsInTurn(Lesson lesson) =>
        lesson.downloadPriority is >= DownloadLessonAssetsController.MinPriority and <= DownloadLessonAssetsController.MaxPriority;
}
