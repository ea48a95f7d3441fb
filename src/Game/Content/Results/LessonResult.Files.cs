namespace Quendrix;

/// <summary>Reads and saves lesson results. A lesson's file is always saved together with the scores that follow from it.</summary>
public sealed partial class LessonResult
{
    /// <summary>All results of the current language by lesson number, after <see cref="ReadAllFromLocal"/>.</summary>
    public static readonly Dictionary<int, LessonResult> results = [];

    static ResultFolder CurrentFolder => ResultFolder.Of(Settings.Language);

    /// <summary>The lesson's file couldn't be read when the result was begun. Every save joins the two: see <see cref="ResultFolder"/>.</summary>
    public bool IsAddition { get; private set; }

    public static string GetStoragePath() => Storage.GetResultPathByLanguage(Settings.Language);
    public static string GetStorageResultPath(int lessonNum) => $"{GetStoragePath()}/{ResultFolder.LessonFile(lessonNum)}";

    /// <summary>Writes what changed of the lesson's file and of the score files, all or none.</summary>
    public void SaveToLocal()
    {
        PutIntoFolder();
        Store.Save();
        KeepNextOpen();
    }

    void KeepNextOpen()
    {
        if (isDone && language == Settings.Language && otherScores is null) LessonLocks.KeepNextOpen(lessonNo);
    }

    /// <summary>
    /// Makes the stored result the current one. False when there is none; a damaged file is set aside. While the file can't be read, the
    /// child begins with an empty result.
    /// </summary>
    public static bool ReadFromLocalByLesson(int lessonNum)
    {
        currentLessonResult = null;
        Scores.currLangScores.folder.JoinLate();
        if (ReadFile(lessonNum, Settings.LevelOfDifficulty) is not { } result) return false;
        if (!result.IsSuccessUpdateJson)
        {
            bool isUnknown = Lesson.GetLessonByNumber(lessonNum) is null;
            if (!result.IsAddition && (isUnknown || CurrentFolder.SetAside(ResultFolder.LessonFile(lessonNum)))) return false;
            CreateNewLessonResult(lessonNum, isAddition: true);
            return true;
        }
        currentLessonResult = result;
        if (result.timer >= 0) Lesson.timer = result.timer;
        Lesson.timeOnSolveLesson = result.timeOnSolve;
        if (result.isMigrated) result.SaveToLocal();
        return true;
    }

    /// <summary>Worked out for the current level, without becoming the current result. Null when there is no file.</summary>
    public static LessonResult? GetResultFromLocalByLesson(int lessonNum, bool isMigrationLvl4 = false) =>
        ReadFile(lessonNum, systemLevel: -1, isMigrationLvl4);

    /// <summary>Makes an empty result the current one, and saves it over whatever is stored.</summary>
    /// <param name="brl">Best results, ratings, feedback and sticker to begin with.</param>
    /// <param name="isAddition">What is stored can't be read now: it will be joined, not replaced.</param>
    public static void CreateNewLessonResult(int lessonNumber, List<BestResult>? brl = null, List<LessonRating>? lr = null, string fb = "",
        bool keepsSticker = false, bool isAddition = false)
    {
        Dbg.Log($"CreateNewLessonResult lessonNumber = {lessonNumber}");
        currentLessonResult = new(lessonNumber)
        {
            published = true,
            level = Settings.LevelOfDifficulty,
            bestResults = brl ?? [],
            lessonRating = lr ?? [],
            feedback = fb,
            keepsSticker = keepsSticker,
            IsAddition = isAddition,
        };
        currentLessonResult.SaveToLocal();
    }

    /// <summary>Begins the open lesson anew. The old file is not deleted first: a kill in between would make the lesson new.</summary>
    public static void RemoveLessonResult(bool saveBestResults)
    {
        if (currentLessonResult is { IsAddition: true } addition)
        {
            addition.SaveToLocal();
            ReadFromLocalByLesson(addition.lessonNo);
        }
        var old = currentLessonResult;
        var scene = QuendrixController._LessonScene;
        if ((scene?.lesson?.number ?? old?.lessonNo) is not { } number) return;
        if (old?.progress >= 100) QuendrixController.achievementHandler?.UnlockAchievement(QuendrixController.AchievementsIds.RepeatLesson);
        old?.KeepBestResults();
        // The list may not have been readable when the lesson was done.
        old?.KeepNextOpen();
        ForgetPaintings(scene?.lesson?.tasks ?? [], number);
        CreateNewLessonResult(number, saveBestResults ? old?.bestResults : null, old?.lessonRating, old?.feedback ?? "",
            old is { keepsSticker: true }, old is { IsAddition: true });
        scene?.isCreateNewResult = true;
    }

    /// <summary>Fills <see cref="results"/>; false when there are none.</summary>
    public static bool ReadAllFromLocal()
    {
        Clear();
        if (Settings.LoadAllFromWeb) return false;
        foreach (int number in CurrentFolder.Lessons)
            if (ReadFile(number, Settings.LevelOfDifficulty) is { } result) results[number] = result;
        if (results.Values.Any(result => result.isMigrated)) SaveAllToLocal();
        return results.Count > 0;
    }

    public static void SaveAllToLocal()
    {
        foreach (var result in results.Values) result.PutIntoFolder();
        Scores.currLangScores.Save();
    }

    /// <summary>Deletes all results and scores of the current language.</summary>
    public static void RemoveAllFromLocal()
    {
        Clear();
        CurrentFolder.DeleteAll();
        Scores.Forget();
    }

    public static void Clear() => results.Clear();

    /// <summary>The result of a lesson that need not be in the catalogue, nor of the current language. Null when it can't be read.</summary>
    internal static LessonResult? ReadStored(Lesson lesson)
    {
        string? text = ResultFolder.Of(lesson.language).Read(ResultFolder.LessonFile(lesson.number), out bool isHeld);
        if (!Json.TryParse(text, out var file) || !IsOf(lesson.number, file)) return null;
        var result = FromJson(file, lesson);
        result.IsAddition = isHeld;
        return result;
    }

    internal static bool IsOf(int lessonNum, Json file) => file["number"].IsNumber && file["number"].AsInt() == lessonNum;

    /// <param name="otherScores">Of the pupil whose result it is, when that isn't the current user.</param>
    internal static LessonResult FromJson(Json file, Lesson lesson, Scores? otherScores = null)
    {
        var result = new LessonResult(lesson.number, lesson.language) { lesson = lesson, otherScores = otherScores };
        result.Read(file);
        return result;
    }

    /// <summary>Notes the file and the lesson's scores for the folder's next commit.</summary>
    internal void PutIntoFolder()
    {
        if (lesson is null) return;
        ulong lastTs = resTs;
        // Always later than the last save, also when the clock was set back: by it other computers see that there is something new.
        resTs = Math.Max((ulong)Math.Max(0, TimeUtils.EpochSeconds), (Store.UserEntries.GetValueOrDefault(lessonNo)?.Ts ?? 0) + 1);
        string text = ToJson(out string toCompare);
        if (IsAddition)
        {
            Store.PutAddition(this, text);
            if (User.IsDnldValid) User.Uploads.Add(lessonNo, resTs, score);
            return;
        }
        string stored = WithoutTimes(Store.folder.Read(ResultFolder.LessonFile(lessonNo)));
        bool hasEntries = Store.HasEntriesOf(this);
        if (toCompare == stored && hasEntries)
        {
            resTs = lastTs;
            return;
        }
        // What takes the place of a lost file lacks all that the server has.
        if (stored == "") Store.Notes.Forget(lessonNo);
        Store.folder.Put(ResultFolder.LessonFile(lessonNo), text);
        if (!hasEntries || User.IsDnldValid) Store.NoteLesson(this);
        // The queue is written before the results: an entry too many does no harm, a missing one would.
        if (User.IsDnldValid) User.Uploads.Add(lessonNo, resTs, score);
    }

    /// <summary>Notes a result that was joined with its file.</summary>
    /// <param name="isAddition">That can't be read yet.</param>
    internal void PutJoined(bool isAddition)
    {
        IsAddition = isAddition;
        PutIntoFolder();
        KeepNextOpen();
    }

    /// <summary>Saves a result that was joined with that of another computer.</summary>
    internal void SaveJoined(ulong ts, bool isAddition)
    {
        resTs = ts;
        Store.folder.Put(ResultFolder.LessonFile(lessonNo), ToJson(out _), isAddition);
        Store.NoteLesson(this);
        Store.SaveAndShow();
        KeepNextOpen();
    }

    static LessonResult? ReadFile(int lessonNum, int systemLevel, bool isMigrationLvl4 = false) =>
        CurrentFolder.Read(ResultFolder.LessonFile(lessonNum), out bool isHeld) is { } text
            ? new(text, lessonNum, systemLevel, isMigrationLvl4) { IsAddition = isHeld } : null;
}
