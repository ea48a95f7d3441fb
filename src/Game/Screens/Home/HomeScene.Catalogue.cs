namespace Quendrix;

/// <summary>The catalogue that the home screen shows, and newer ones that arrive while the child plays.</summary>
public partial class HomeScene
{
    static (string Text, string Language, Json Index)? newer;

    /// <summary>The lessons that the list had so far in a language, when it is to scroll to a new one; else null.</summary>
    static (string Language, HashSet<int> Numbers)? known;

    /// <summary>Languages whose lessons the child first saw since the start. What a server adds meanwhile is no news either.</summary>
    static readonly HashSet<string> firstVisits = [];

    static void ReadCatalogue(bool force)
    {
        // A file can break. What ships with the game takes its place.
        bool isGood = ReadStored() || Storage.UnpackPreloadedJsonAndIcons() && ReadStored();
        if (isGood) Lesson.RestoreStickersLessons();
        else ForgetLessons();
        mainScript.TryToUpdateLessonsJson(missingOldJson: !isGood, force);
    }

    static bool ReadStored() => Storage.ReadString(Storage.GetLessonsJsonPath(Settings.Language, Settings.Level)) is { Length: > 0 } stored
        && Lesson.InitializeLessonsFromJson(stored, forceLessonRefresh: true);

    // The lessons that are loaded belong to another language.
    static void ForgetLessons()
    {
        Lesson.Clear();
        Lesson.tagsProp = [];
    }

    /// <summary>Keeps an index until the child is not in the middle of something.</summary>
    public static void StoreNewLessonsJson(string json, string language, Json index)
    {
        if (json != "") newer = (json, language, index);
    }

    public static void ClearNewLessonsJson() => newer = null;

    /// <summary>Takes the newer index over, if there is one in the child's language.</summary>
    /// <param name="isOnlyInHome">Not while a lesson is played.</param>
    public static void MaybeRefreshLessons(bool isOnlyInHome)
    {
        if (newer is not { } found || found.Language != Settings.Language)
        {
            if (Settings.HasFlag(Settings.KeepHomeScene)) RefreshIcons();
            return;
        }
        if (isOnlyInHome && IsHidden && _LessonScene && _LessonScene!.lesson is { isSystem: false }) return;
        newer = null;
        if (!Lesson.InitializeLessonsFromJson(found.Text, forceLessonRefresh: true, found.Index)) return;
        if (instance) instance!.ShowLessons();
        Lesson.DownloadFirstAvailableLesson();
    }

    /// <summary>From now on a newer index scrolls to its first new lesson, if the feature file says so.</summary>
    public static void InitLessonsIdxForScroll() =>
        known = Features.HasFlag("scrollToNewLesson")
            ? (Settings.Language, [.. Lesson.lessons.Where(lesson => lesson.published).Select(lesson => lesson.number)])
            : null;

    /// <summary>
    /// Notes all lessons at the first visit, and later those of other levels; others that are added are noted when they are opened.
    /// Fetches the sticker albums ahead.
    /// </summary>
    void NoteLessons(ListPlan.Group[] groups)
    {
        foreach (var group in groups)
        {
            foreach (var lesson in group.Lessons) lesson.groupName = group.Tag!.name;
            if (AppConfig.isAdventureMode && mainScript.didMainStartCompleted)
                Lesson.DownloadFirstStickersLesson(group.Tag!, forceNewerJson: false);
        }
        if (Lesson.previouslyPublishedList.Count == 0) firstVisits.Add(Settings.Language);
        bool isFirstVisit = firstVisits.Contains(Settings.Language);
        Lesson.NoteOldLessons(isFirstVisit);
        if (known is not var (language, numbers)) return;
        var published = groups.SelectMany(group => group.Lessons).Where(lesson => lesson.published);
        if (!isFirstVisit && language == Settings.Language && published.FirstOrDefault(lesson => !numbers.Contains(lesson.number)) is { } first
            && List?.PlaceOf(first.number) is { } place)
            LeadToNew(place);
        InitLessonsIdxForScroll();
    }
}
