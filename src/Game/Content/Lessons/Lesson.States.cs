namespace Quendrix;

/// <summary>What the child and the device know of lessons, in lists of lesson numbers: bought, seen, whole on the device …</summary>
public sealed partial class Lesson
{
    /// <summary>For all languages.</summary>
    public static List<int> stickersLessons = [], purchasedLessons = [];

    /// <summary>For the current language: those that are no longer new, and those that are whole on the device.</summary>
    public static List<int> previouslyPublishedList = [], assetsDownloadedForLessonList = [];

    public bool isStickersScene => stickersLessons.Contains(number);

    public static void AddStickersLesson(Lesson lesson)
    {
        if (stickersLessons.Contains(lesson.number)) return;
        stickersLessons.Add(lesson.number);
        Storage.SaveListBinary(stickersLessons, Storage.StickersListPath);
    }

    public static bool LoadStickersLessonsIdxs() => Storage.LoadListBinary(Storage.StickersListPath, out stickersLessons);

    /// <summary>Finds the albums on the device by their content when their list is lost or damaged.</summary>
    public static void RestoreStickersLessons()
    {
        if (stickersLessons.Count > 0) return;
        foreach (var lesson in lessons.Where(lesson => lesson.IsLocalJsonPresent))
            if (GetLocalLessonJson(lesson) is var text && text.Contains("stickers_scene")
                && ParseJsonString(text, out var json) && json["additional_data"]["stickers_scene"].AsBool()) AddStickersLesson(lesson);
    }

    /// <summary>Open to the child, because it costs nothing or was paid. Where lessons open one after the other, prices don't count.</summary>
    public bool IsPurchased => price == 0 || QuendrixController.IsLessonLockedMode || QuendrixController.isDisableLessonPurchase
        || purchasedLessons.Contains(number) || Settings.isAutoTest;

    /// <summary>False, and the lesson stays locked, when the list can't be read or stored.</summary>
    public static bool AddPurchasedLesson(Lesson lesson)
    {
        if (lesson.IsPurchased) return true;
        if (!Storage.SaveListWithCopy([.. purchasedLessons, lesson.number], Storage.PurchasedLessonsFilePath)) return false;
        purchasedLessons.Add(lesson.number);
        return true;
    }

    public static void LoadPurchasedLessons() =>
        purchasedLessons = [.. purchasedLessons.Union(Storage.LoadListWithCopy(Storage.PurchasedLessonsFilePath))];

    /// <summary>The lesson came after the catalogue was first shown, and the child has not opened it.</summary>
    public bool HasArrived => published && !isSystem && !isSynthetic && previouslyPublishedList.Count > 0 && IsNewlyPublished;

    /// <summary>Neither has <see cref="NoteOldLessons"/> noted it, nor has the child opened it. Save the list after setting it to false.</summary>
    public bool IsNewlyPublished
    {
        get => !previouslyPublishedList.Contains(number);
        set
        {
            if (!published) return;
            if (value) Dbg.LogWarning("Cannot set published lesson as new.");
            else if (IsNewlyPublished) previouslyPublishedList.Add(number);
        }
    }

    public static void InitPreviouslyPublishedList() =>
        Storage.DeSerealizeListInResult(Storage.newlyPublishedListFileName, Settings.Language, out previouslyPublishedList);
    public static void SavePreviouslyPublishedList() =>
        Storage.SerealizeListInResult(Storage.newlyPublishedListFileName, Settings.Language, previouslyPublishedList);

    /// <summary>
    /// Notes all lessons at the first visit, and later those of other levels: after a change of level they would count as new. Those that a
    /// class hides are new when the teacher shows them.
    /// </summary>
    public static void NoteOldLessons(bool isFirstVisit)
    {
        Lesson[] old = [.. lessons.Where(lesson => lesson is { published: true, isSystem: false, IsNewlyPublished: true, IsHiddenByClass: false }
            && (isFirstVisit || !lesson.IsVisible))];
        if (old.Length == 0) return;
        foreach (var lesson in old) lesson.IsNewlyPublished = false;
        SavePreviouslyPublishedList();
    }

    /// <summary>The catalogue calls it new, or it is, and the child has not opened it.</summary>
    public bool IsNew
    {
        get => HasArrived || isNewBadge && !Settings.IsLessonPreviouslyViewed(number);
        set
        {
            if (!value) Settings.SetLessonAsPreviouslyViewed(number);
        }
    }

    public bool IsAssetsDownloaded => assetsDownloadedForLessonList.Contains(number);
    public static int DownloadedCount => lessons.Count(lesson => lesson is { isSystem: false, isSynthetic: false, WasDownloaded: true });

    public static void InitAssetsDownloadedForLessonList() =>
        Storage.DeSerealizeListInResult(Storage.assetsDnldListFileName, Settings.Language, out assetsDownloadedForLessonList);
    public static void SaveAssetsDownloadedList() =>
        Storage.SerealizeListInResult(Storage.assetsDnldListFileName, Settings.Language, assetsDownloadedForLessonList);

    /// <summary>In memory only.</summary>
    public static void SetAssetsDownloaded(int lessonNumber, bool assetsDownloaded) =>
        Mark(assetsDownloadedForLessonList, lessonNumber, assetsDownloaded);

    /// <summary>A download may end after the child changed the language: then the other language's list is meant.</summary>
    public static void SetAndSaveAssetsDownloadedForLang(int lessonNumber, string language, bool assetsDownloaded)
    {
        bool isCurrent = language == Settings.Language;
        var list = assetsDownloadedForLessonList;
        if (!isCurrent) Storage.DeSerealizeListInResult(Storage.assetsDnldListFileName, language, out list);
        if (Mark(list, lessonNumber, assetsDownloaded)) Storage.SerealizeListInResult(Storage.assetsDnldListFileName, language, list);
    }

    /// <summary>False when the list says so already.</summary>
    static bool Mark(List<int> list, int lessonNumber, bool value)
    {
        if (list.Contains(lessonNumber) == value) return false;
        if (value) list.Add(lessonNumber);
        else list.RemoveAll(listed => listed == lessonNumber);
        return true;
    }
}
