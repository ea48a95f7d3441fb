namespace Quendrix;

/// <summary>Lessons that are fetched before the child asks for them.</summary>
public sealed partial class Lesson
{
    public static int firstAvLessonNumber;

    /// <summary>The pictures for the child's age are not there yet.</summary>
    public bool IsNeedDownloadForY7 => imageY7List.Length > 0 && Features.HasFlag("enableY7") && Settings.IntValueForKey("y7", "l" + number, -1) < 1;

    /// <summary>Queues the next lesson that the child can open, unless it is there. The system lessons are looked at each time.</summary>
    public static bool DownloadNextAvailableLesson(int lessonIdx, bool notDownloaded)
    {
        if (Settings.LoadAllFromWeb) return true;
        var next = GetNextAvailableLesson(lessonIdx, notDownloaded);
        if (lessonIdx == -1 && !notDownloaded && next != null) firstAvLessonNumber = next.number;
        bool isNeeded = next != null && (!next.WasDownloaded && !LessonResult.IsDoneOrEmpty(next.number) || next.IsNeedDownloadForY7);
        if (isNeeded) DownloadLessonAssetsController.AddLessonForDownload(next!.number);
        LoadSystemLessonsFromJson(true);
        return isNeeded;
    }

    public static bool DownloadFirstAvailableLesson() => DownloadNextAvailableLesson(-1, false);
    public void PredownloadNextLesson() => DownloadNextAvailableLesson(index, false);
    public static bool IsNextAvailableAndDownloaded(int currIdx) => GetNextAvailableLesson(currIdx, false) is { WasDownloaded: true };

    /// <summary>The last lesson of a group holds its stickers.</summary>
    public void DownloadStickersLesson() => DownloadFirstStickersLesson(GetTagProp(), false);

    public static void DownloadFirstStickersLesson(TagProp tag, bool forceNewerJson)
    {
        if (Settings.LoadAllFromWeb || tag.lessonIds.Length == 0 || GetLessonByNumber(tag.lessonIds[^1]) is not { } lesson) return;
        if (!lesson.WasDownloaded)
            DownloadLessonAssetsController.InitializeDownload(lesson, isBackground: true, isUpdate: false, null, priority: 3, forceNewerJson);
    }

    /// <summary>Fetches every lesson that the child can open, group after group, a few at a time.</summary>
    public static IEnumerator<Wait> PredownloadAllAvailableLessonsIe()
    {
        foreach (var lesson in tagsProp.SelectMany(tag => LessonsOf(tag.lessonIds)).Distinct().ToList())
        {
            if (!isLessonAvailable(lesson) || lesson.WasDownloaded) continue;
            yield return Wait.Until(() => DownloadLessonAssetsController.ConcurentDownloads(0) <= 3);
            DownloadLessonAssetsController.InitializeDownload(lesson, isBackground: true, isUpdate: true, priority: 0, onFinished: null);
            yield return Wait.RealSeconds(1);
        }
    }
}
