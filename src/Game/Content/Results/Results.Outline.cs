using Quendrix.Models.Tasks;

namespace Quendrix;

// The public members of the two stores, until their real files land.

public sealed class Scores
{
    public record struct ScoreAndIsDone(bool isDone, int score, int taskCount, int doneTaskCount, int progress);

    public static Scores currLangScores { get; } = new();
    public static IReadOnlyDictionary<string, Scores> langScoresList => new Dictionary<string, Scores>();
    public static int TotalScores => currLangScores.CurrentLangTotalScore;
    public static int TotalAdditionalScores => currLangScores.CurrentLangTotalAdditionalScore;
    public static int RewardScores { get; set; }
    public static void InitTotalScores(bool isReset, bool isInitReward) { }
    public static void InitLessonsScores(bool isReset) { }
    public static void RefreshScoreForUsers() { }
    public static bool SaveScoreJsonToLocal(string superKeyLg = "", bool isReset = false) => false;
    public static IEnumerator<Wait> MigrateAllFromLessons(bool isScoresMigrate) { yield break; }

    public int CurrentLangTotalScore { get; set; }
    public int CurrentLangTotalAdditionalScore { get; set; }
    public Receipts StarReceipts { get; } = new();
    public Receipts DiamondReceipts { get; } = new();
    public void AddReceiptsForDoneTasks(LessonResult result) { }
    public bool HasLesson(int lessonNum) => false;
    public ScoreAndIsDone GetLessonScoresAndIsDoneForCurrLevel(int lessonNum) => default;
    public int GetScoreByLessonNum(int lessonNum) => 0;
    public int GetLessonProgress(int lessonNum) => 0;
}

public sealed partial class LessonResult
{
    public enum Ratings { Overall = 1, Graphics, Voiceover, Difficulty, Interesting }
    public record struct BestResult(int taskId, int value);
    public record struct LessonRating(Ratings key, float value);

    public static LessonResult? currentLessonResult;
    public int lessonNo, score, additionalScore, additionalScoreOnStart, additionalScoreOnReplay, ratingAskedCount;
    public bool isDone, isBonusTaskDone, isStickersViewed, published;
    public float progress;
    public Lesson? lesson;
    public List<TaskResult> taskResults = [];

    public static string Feedback { get; set; } = "";
    public static LessonRating GetRating(Ratings r) => default;
    public static void SetRating(Ratings r, float value) { }
    public static Ratings GetRatingType(string s) => default;
    public static bool ReadFromLocalByLesson(int lessonNum) => false;
    public static LessonResult? GetResultFromLocalByLesson(int lessonNum, bool isMigrationLvl4 = false) => null;
    public static void CreateNewLessonResult(int lessonNumber, List<BestResult>? brl = null, List<LessonRating>? lr = null, string fb = "") { }
    public static void RemoveLessonResult(bool saveBestResults) { }
    public static void RemoveAllFromLocal() { }
    public static void CheckTasksVersion(Lesson lesson) { }
    public static void SaveTaskResultToLocal() { }
    public static TaskResult? GetTaskResult(Task? task) => null;
    public static void AddTaskResult(Task? task, TaskResult taskResult_, bool forceNotAddScore = false) { }
    public static void DeleteTaskResult(Task task) { }
    public static void DeleteTaskGroupResult(Task task) { }
    public static void ReportResultsToAnalytics(Lesson? lesson) { }
    public static float GetProgress(int lessonNum) => 0;
    public static float GetProgress(IReadOnlyCollection<Lesson> list) => 0;
    public static float GetProgressForRegularLessons() => 0;
    public static float GetProgressForIntroLessons() => 0;
    public static float GetProgressTotalLessons() => 0;
    public static float GetProgressForEasterLessons() => 0;
    public static float GetProgressForChristmasLessons() => 0;
    public static bool IsDoneOrEmpty(int lessonNum) => false;
    public static bool IsDoneMost(int lessonNum) => false;
    public static string GetStorageResultPath(int lessonNum) => $"{Storage.GetResultPathByLanguage(Settings.Language)}/lesson-{lessonNum}.json";
    public void SaveToLocal() { }
    public string ToJson(out string toCompare) => toCompare = "";
    public bool UpdateScoreAndIsDone(bool loadLesson = false, bool createLevelsScoresStr = false) => false;
    public TaskResult? GetTaskResult_(int taskId_) => null;
    public int GetTaskBestResult(int taskId) => 0;
    public int GetTasksProgress() => 0;
}
