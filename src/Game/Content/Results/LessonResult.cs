namespace Quendrix;

/// <summary>What the child did in one lesson, in one language: a result for each task, and the score that follows from them.</summary>
public sealed partial class LessonResult
{
    public enum Ratings { Overall = 1, Graphics, Voiceover, Difficulty, Interesting }

    /// <summary>The best value that a task reached, as its screen measures it.</summary>
    public record struct BestResult(int taskId, int value);

    /// <param name="value">0 to 1.</param>
    public record struct LessonRating(Ratings key, float value);

    /// <summary>The result of the running lesson.</summary>
    public static LessonResult? currentLessonResult;

    public int lessonNo;
    public Lesson? lesson;
    /// <summary>The language whose folder it is saved in, also when the current language has changed since.</summary>
    public readonly string language;

    /// <summary>In the order of the lesson's tasks.</summary>
    public List<TaskResult> taskResults = [];

    // Worked out from the task results.
    /// <summary>Entry 4 of the levels, which with four levels is the diamonds. The results server expects it so.</summary>
    public int score;
    public int additionalScore;
    public bool isDone;
    /// <summary>In percent; -1 until it is known.</summary>
    public float progress = -1;
    /// <summary>The difficulty for which they were worked out.</summary>
    public int level = -1;
    /// <summary>One for each level, and the diamonds last.</summary>
    public Scores.ScoreAndIsDone[]? scoresAndIsDonePerLevel;

    // Set by the info and the result screen.
    public int additionalScoreOnStart, additionalScoreOnReplay, ratingAskedCount;
    public bool isBonusTaskDone, isStickersViewed;

    // Kept over replays.
    public List<BestResult> bestResults = [];
    public List<LessonRating> lessonRating = [];
    public string feedback = "";
    /// <summary>The child had earned the lesson's sticker before playing again.</summary>
    public bool keepsSticker;

    public int teacherScore;
    public bool published;
    /// <summary>The time of the last save, in seconds since 1970.</summary>
    public ulong resTs;
    /// <summary>Seconds left and spent, as they were read. The running lesson counts in the statics of <see cref="Lesson"/>.</summary>
    public float timer = -1, timeOnSolve;

    public LessonResult(int lessonNo_) : this(lessonNo_, Settings.Language) => lesson = Lesson.GetLessonByNumber(lessonNo_);

    LessonResult(int lessonNumber, string ofLanguage) => (lessonNo, language) = (lessonNumber, ofLanguage);

    /// <summary>The scores of a pupil who isn't the current user.</summary>
    Scores? otherScores;

    Scores Store => otherScores ?? Scores.Of(language);

    /// <summary>What was written about the running lesson.</summary>
    public static string Feedback
    {
        get => currentLessonResult?.feedback ?? "";
        set => currentLessonResult?.feedback = value.TrimEnd();
    }

    /// <summary>Of the running lesson; all zeros when there is none.</summary>
    public static LessonRating GetRating(Ratings r) => currentLessonResult?.lessonRating.Find(rating => rating.key == r) ?? default;

    public static void SetRating(Ratings r, float value)
    {
        currentLessonResult?.lessonRating.Remove(GetRating(r));
        currentLessonResult?.lessonRating.Add(new(r, Math.Clamp(value, 0, 1)));
    }

    public static Ratings GetRatingType(string s) => s switch
    {
        "Graphics" => Ratings.Graphics,
        "Voiceover" => Ratings.Voiceover,
        "Difficulty" => Ratings.Difficulty,
        "Interesting" => Ratings.Interesting,
        _ => Ratings.Overall,
    };
}
