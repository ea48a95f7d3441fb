namespace Quendrix;

/// <summary>The catalogue that the home screen shows, and newer ones that arrive while the child plays.</summary>
public partial class HomeScene
{
    static (string Text, string Language, Json Index)? newer;

    static void ReadCatalogue()
    {
        // A file can break. What ships with the game takes its place.
        bool isGood = ReadStored() || Storage.UnpackPreloadedJsonAndIcons() && ReadStored();
        if (!isGood) ForgetLessons();
        mainScript.TryToUpdateLessonsJson(missingOldJson: !isGood);
    }

    static bool ReadStored() => Storage.ReadString(Storage.GetLessonsJsonPath(Settings.Language, Settings.Level)) is { Length: > 0 } stored
        && Lesson.InitializeLessonsFromJson(stored, forceLessonRefresh: true);

    // They are in another language.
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
        if (newer is not { } found || found.Language != Settings.Language) return;
        if (isOnlyInHome && IsHidden && _LessonScene && _LessonScene!.lesson is { isSystem: false }) return;
        newer = null;
        if (!Lesson.InitializeLessonsFromJson(found.Text, forceLessonRefresh: true, found.Index)) return;
        if (instance) instance!.ShowLessons();
        Lesson.DownloadFirstAvailableLesson();
    }
}
