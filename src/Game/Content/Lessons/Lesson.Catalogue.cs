namespace Quendrix;

/// <summary>The catalogue: published lessons, then the others and the app's own screens, then what developers see.</summary>
public sealed partial class Lesson
{
    public static readonly List<Lesson> lessons = [];
    static readonly Dictionary<int, Lesson> lessonsIdx = [];

    /// <summary>All that the last index held, whether it is in the catalogue or not.</summary>
    static Lesson[] lessons_ = [];

    /// <summary>The place of the lesson that the remote features put first.</summary>
    public static int firstLessonIndex;

    public static int Count => lessons.Count;
    public static Lesson? GetLessonByNumber(int number) => lessonsIdx.GetValueOrDefault(number);
    public static Lesson? GetLessonByIndex(int idx) => idx >= 0 && idx < lessons.Count ? lessons[idx] : null;

    public static void AddLesson(Lesson lesson)
    {
        if (!lessonsIdx.TryAdd(lesson.number, lesson))
        {
            Dbg.LogWarning($"Two lessons have the number {lesson.number}; the first one stays.");
            return;
        }
        lesson.index = lessons.Count;
        lessons.Add(lesson);
    }

    public static void Clear()
    {
        lessonsIdx.Clear();
        lessons.Clear();
        ClearSystemLessons();
    }

    public static bool InitializeLessonsFromJson(string json, bool forceLessonRefresh = false, Json? jsonObj = null)
    {
        if (Count > 0 && !forceLessonRefresh) return true;
        return jsonObj != null ? InitializeLessonsFromJson(jsonObj) : ParseJsonString(json, out var parsed) && InitializeLessonsFromJson(parsed);
    }

    /// <summary>Builds the catalogue anew. An index without lessons leaves the old one, unless that is in another language.</summary>
    public static bool InitializeLessonsFromJson(Json index)
    {
        if (CreateLessonsFromJson(index) is not { } all)
        {
            Dbg.LogWarning("CreateLessonsFromJson failed! JSON = " + TextUtils.Truncate4Log(index.ToString(), 300));
            QuendrixController.StopLoadingProcess();
            if (Count > 0 && lessons[0].language != Settings.Language) Clear();
            return false;
        }
        lessons_ = all;
        Clear();
        InitPreviouslyPublishedList();
        InitAssetsDownloadedForLessonList();
        LessonUpdate.FinishInterrupted();
        bool hasSizes = LoadLessonsSizesDict();
        if (!hasSizes) Dbg.Log("!!! Lesson sizes file doesn't exist! Need to calculate lesson sizes");

        foreach (var lesson in all.Where(lesson => lesson.published && lesson.IsVisibleAtLeastAtSomeLevel))
        {
            lesson.isVisibleForUser = User.IsLessonEnabled(lesson.number);
            AddLesson(lesson);
        }
        foreach (var lesson in all.Where(lesson => !lesson.published || lesson.isSystem)) AddLesson(lesson);
        GiveAwayTheFirst();
        AddSyntheticLessons();
        firstLessonIndex = GetLessonByNumber(Features.outOfOrderLessons?.FirstOrDefault() ?? 0)?.index ?? 0;

        var downloaded = lessons.Where(lesson => !lesson.isSystem && !lesson.isSynthetic && lesson.WasDownloaded).ToList();
        if (!hasSizes)
        {
            foreach (var lesson in downloaded) GetLessonSizeFromDict(lesson.number);
            SaveLessonsSizesDict();
        }
        Dbg.Log(FormattableString.Invariant(
            $"Downloaded lessons count: {downloaded.Count} total size={GetAllLessonsSizeFromDict(false) / 1048576.0:f2} MB"));

        foreach (var lesson in all.Where(lesson => lesson.isSystem && lesson.published)) systemLessonsMap.TryAdd(lesson.number, lesson);
        LoadSystemLessonsFromJson(false);
        return true;
    }

    /// <summary>Diamonds are earned in lessons: where each has a price, the first one on the home screen is free, so that a child can begin.</summary>
    static void GiveAwayTheFirst()
    {
        // An album has no price, and is the last of its group. The list of albums may not know it yet.
        var albums = tagsProp.Where(group => group.lessonIds.Length > 1).Select(group => group.lessonIds[^1]);
        Lesson[] published = [.. GetSortedTagsProp().SelectMany(group => LessonsOf(group.lessonIds)).Where(lesson => lesson.published)];
        if (published.Any(lesson => lesson.price == 0 && !albums.Contains(lesson.number))) return;
        if (Array.Find(published, lesson => lesson.price > 0) is { } first) first.price = 0;
    }
}
