using AssetType = Quendrix.Lesson.AssetType;

namespace Quendrix;

/// <summary>Newer versions of the lessons on the device come by themselves, one after the other, while nothing else is fetched.</summary>
public sealed partial class DownloadLessonAssetsController
{
    const int FramesBetweenLooks = 20, UpdatePriority = -1;

    /// <summary>By lesson, what was tried in this run.</summary>
    static readonly Dictionary<int, (ulong Ts, string Version)> triedUpdates = [];

    static int lookedAt;

    /// <summary>Looks at one lesson at a time: there may be hundreds.</summary>
    static void LookForUpdate()
    {
        if (jobs.Count > 0 || isSysLessonsDownloadInProgress || Lesson.Count == 0) return;
        var lesson = Lesson.GetLessonByIndex(lookedAt = (lookedAt + 1) % Lesson.Count)!;
        var json = lesson.Asset(AssetType.jsonFile);
        bool isOpen = QuendrixController._LessonScene && QuendrixController._LessonScene.lesson?.number == lesson.number;
        if (isOpen || lesson.isSystem || lesson.isSynthetic || !lesson.WasDownloaded) return;
        bool isNewer = json.remoteTs > json.cachedTs + DateTolerance;
        var offered = (json.remoteTs, lesson.version.ToString());
        if (!isNewer && !lesson.IsVersionRaised || triedUpdates.GetValueOrDefault(lesson.number) == offered) return;
        if (Storage.LeadsNowhere(Storage.GetUrlFromPath(lesson.jsonPath))) return;
        triedUpdates[lesson.number] = offered;
        InitializeDownload(lesson, isBackground: true, isUpdate: true, null, UpdatePriority, forceNewerJson: !isNewer);
    }
}
