namespace Quendrix;

/// <summary>
/// What the child has earned. The statics span all languages; an instance holds one language of the current user: its totals
/// and receipts, and the stars and progress of each lesson.
/// </summary>
public sealed partial class Scores
{
    public const string scoresFileName = "/" + ResultFolder.ScoresFile, userScoresFileName = "/" + ResultFolder.UserScoresFile;
    public const string rewardKeyName = "Reward";

    static readonly Dictionary<string, Scores> held = [];
    static string? heldUser;
    static int rewardScore;

    /// <summary>All scores were read anew, as for another child.</summary>
    public static event Action? Reloaded;

    public static Scores currLangScores => Of(Settings.Language);

    /// <summary>By language.</summary>
    public static IReadOnlyDictionary<string, Scores> langScoresList
    {
        get
        {
            Of(Settings.Language);
            return held;
        }
    }

    /// <summary>The stars of achievements. They are not stored here: the achievements add them at each start.</summary>
    public static int RewardScores { get => rewardScore; set => rewardScore = Math.Max(0, value); }

    /// <summary>Stars, of all languages together.</summary>
    public static int TotalScores => RewardScores + langScoresList.Values.Sum(scores => scores.stars);

    /// <summary>Diamonds, of all languages together.</summary>
    public static int TotalAdditionalScores => langScoresList.Values.Sum(scores => scores.tills.Total);

    /// <summary>The first call for a user reads all the user's languages.</summary>
    public static Scores Of(string language)
    {
        if (heldUser != User.GetIdentifier())
        {
            held.Clear();
            heldUser = User.GetIdentifier();
            foreach (string stored in ResultFolder.Languages()) Of(stored);
        }
        if (held.TryGetValue(language, out var scores)) return scores;
        held[language] = scores = new(language);
        scores.Load();
        return scores;
    }

    /// <param name="isReset">Writes zero totals without receipts for every language.</param>
    /// <param name="isInitReward">Has no effect: only the achievements set their stars.</param>
    public static void InitTotalScores(bool isReset = false, bool isInitReward = false)
    {
        foreach (string stored in ResultFolder.Languages()) Of(stored);
        if (!isReset) return;
        foreach (var scores in langScoresList.Values) scores.ResetTotals();
    }

    /// <summary>Rebuilds the lessons' entries of the current language from <see cref="scoresJsonByLg"/>.</summary>
    /// <param name="isReset">Empties them, and both files.</param>
    public static void InitLessonsScores(bool isReset)
    {
        var scores = currLangScores;
        if (isReset)
        {
            scores.scoresJsonByLg = scores.userScoresJson = "{}";
            SaveScoreJsonToLocal(isReset: true);
        }
        scores.ReadEntries();
    }

    /// <summary>Forgets all but the stars of achievements, and reads the files of the current user.</summary>
    public static void RefreshScoreForUsers()
    {
        Forget();
        InitTotalScores();
        Reloaded?.Invoke();
    }

    internal static void Forget() => heldUser = null;
}
