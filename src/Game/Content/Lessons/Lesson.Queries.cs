using System.Globalization;

namespace Quendrix;

/// <summary>What screens ask about the catalogue: which lessons a child sees, and in which groups.</summary>
public sealed partial class Lesson
{
    /// <summary>Below 1 there is none.</summary>
    public static int currentNumber;

    public static Lesson? GetCurrent() => currentNumber < 1 ? null : GetLessonByNumber(currentNumber);

    public void SetCurrent()
    {
        currentNumber = number;
        currentTaskIdx = -1;
    }

    /// <summary>The children of a class see only the teacher's choice.</summary>
    public bool IsHiddenByClass => User.IsClassUser && !isVisibleForUser;

    /// <summary>The universal level shows every lesson.</summary>
    public bool IsVisibleByLevel(int level)
    {
        bool fits = levelTags.Length == 0 || levelTags.Contains("level-" + level.ToString(CultureInfo.InvariantCulture))
            || Settings.ShowUniversalLevel && level == Features.difficultyLevelsWithUniversal - 1;
        return fits && !IsHiddenByClass;
    }

    bool HasPlaceAtLevel(int level) => updatedLessonId <= 0 && !isSystem && IsVisibleByLevel(level);
    public bool IsVisibleAlways => HasPlaceAtLevel(Settings.LevelOfDifficulty);
    public bool IsVisible => IsVisibleAlways || isSynthetic && Settings.ShowSyntheticLessons;

    /// <summary>The lesson counts in the child's progress. A sticker album has nothing to finish, and would keep that below 100 %.</summary>
    bool IsCounted => published && IsVisible && !isStickersScene;
    public static IEnumerable<Lesson> CountedLessons => lessons.Where(lesson => lesson.IsCounted);

    public static int VisibleCount => lessons.Count(lesson => lesson.IsVisible);
    public static int PublishedCount => lessons.Count(lesson => lesson.published && lesson.IsVisible);
    public static int GetPublishedCountByLevel(int level) => lessons.Count(lesson => lesson.published && lesson.HasPlaceAtLevel(level));

    TagProp? tagProp;

    /// <summary>The first group that lists the lesson; an empty one when none does.</summary>
    public TagProp GetTagProp() =>
        tagProp ??= tagsProp.FirstOrDefault(tag => tag.lessonIds.Contains(number)) ?? new TagProp(Json.Missing);

    /// <summary>
    /// The icon in the size that the home screen stores on the device. That of a synthetic lesson is a picture of a task, which has one size.
    /// </summary>
    public string LargeIconPath => isSynthetic || iconPath == "" ? iconPath
        : DownloadScript.ReplaceResolution(iconPath, $"{LessonIconController.LessonIconOptimalResolution}", out _);

    public string CurrentTag => GetTagProp().name;

    /// <summary>The groups that have lessons; those with something to play come first.</summary>
    public static TagProp[] GetSortedTagsProp()
    {
        foreach (var tag in tagsProp) tag.lessonIdxs = [.. tag.lessonIds.Select(id => GetLessonByNumber(id)?.index ?? -1)];
        return [.. tagsProp.Where(tag => tag.lessonIds.Length > 0)
            .OrderBy(tag => LessonsOf(tag.lessonIds).Any(lesson => lesson.IsVisible && lesson.published) ? 0 : 1)];
    }

    /// <summary>The lessons that a child sees in the groups whose keys hold the word.</summary>
    public static List<Lesson> TagLessons(string tag) =>
        [.. tagsProp.Where(group => group.titleKey.Contains(tag) || group.subtitleKey.Contains(tag))
            .SelectMany(group => LessonsOf(group.lessonIds)).Where(lesson => lesson.IsCounted)];

    public static List<Lesson> RegularLessons => TagLessons("regular");
    public static List<Lesson> IntroLessons => TagLessons("intro");
    public static List<Lesson> ChristmasLessons => TagLessons("christmas");
    public static List<Lesson> EasterLessons => TagLessons("easter");
    public static List<Lesson> GameLessons => TagLessons("game");

    public static List<Lesson> AllBasicLessons() => [.. CountedLessons.Except(GameLessons)];

    /// <summary>Takes "4,7", or the name of a remote text that says so.</summary>
    public static List<Lesson> LessonsByNumbers(string key)
    {
        var remote = Features.GetString(key, "");
        return [.. LessonsOf((remote == "" ? key : remote).Split(',')
            .Select(part => int.TryParse(part, CultureInfo.InvariantCulture, out int id) ? id : 0))];
    }

    static IEnumerable<Lesson> LessonsOf(IEnumerable<int> numbers)
    {
        foreach (int id in numbers)
            if (GetLessonByNumber(id) is { } lesson) yield return lesson;
    }

    /// <summary>The title key of a lesson's group in any language whose index is on the device; empty without one.</summary>
    public static string GetGroupKeyByLessonId(string language, int lessonId) =>
        CreateTagsProperties(ReadStoredIndex(language), out _).FirstOrDefault(tag => tag.lessonIds.Contains(lessonId))?.titleKey ?? "";

    public string GetPartnerIdString => partnerLesson == "" ? partnerCourse : $"{partnerCourse}-{partnerLesson}";

    /// <summary>Adds the partner's id, if there is one, to the properties of an analytics event.</summary>
    public void AddPartnerTo(Dictionary<string, object> properties)
    {
        if (GetPartnerIdString is not "" and var id) properties["partnerLessonID"] = id;
    }

    public bool NeedsAlphabet => jsonString.Contains("\"type\": \"first_letter\"");
    /// <summary>In percent.</summary>
    public float LessonProgress() => LessonResult.GetProgress(number);

    /// <summary>So many tasks were solved in a row that it earns a bonus of as many diamonds.</summary>
    public bool IsRowRewarded => (quizMode || allowTaskInRowReward) && tasksInRow is 3 or 5 or 7 or 10 or 15 or 20;

    /// <summary>How often each task was played again.</summary>
    public readonly Dictionary<int, int> taskReplays = [];

    public int TaskReplaysGetCount(int taskId) => taskReplays.GetValueOrDefault(taskId);
    public void TaskReplaysAddCount(int taskId) => taskReplays[taskId] = TaskReplaysGetCount(taskId) + 1;
    public void TaskReplaysSetCount(int taskId, int count) => taskReplays[taskId] = count;
}
