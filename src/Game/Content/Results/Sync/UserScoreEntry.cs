namespace Quendrix;

/// <summary>A lesson's array in "all.json": the time of the save, then the score of one level, or of all levels and the diamonds.</summary>
/// <param name="Level">-1 for the form with all levels.</param>
sealed record UserScoreEntry(int Level, Json Values)
{
    public const int Levels = 4, AllLevels = -1;

    /// <summary>No child can have more. A server that was tampered with may send anything.</summary>
    public const int MostStarsOfLevel = 1000;

    const int MostStars = 100_000, MostDiamonds = 100_000;

    static readonly int[] forms = [0, 1, 2, 3, AllLevels];

    public ulong Ts => (ulong)Math.Max(0, Values[0].AsLong());

    /// <summary>The stars of all its levels together.</summary>
    public int Stars => Enumerable.Range(0, Levels).Sum(StarsAt);

    /// <summary>By lesson number, without what no child can have earned. Of a lesson that stands under several keys, the last one counts.</summary>
    public static Dictionary<int, UserScoreEntry> AllOf(Json userScores)
    {
        var entries = new Dictionary<int, UserScoreEntry>();
        foreach (int level in forms)
            foreach (var (name, values) in userScores[KeyOf(level)].Members)
                if (values is { IsArray: true, Count: > 1 } && ScoreString.Parse(name, out int lesson)
                    && new UserScoreEntry(level, values) is { IsPossible: true } entry) entries[lesson] = entry;
        return entries;
    }

    /// <summary>Puts the entry under its level in "all.json", and removes the lesson from the others.</summary>
    public void PutInto(Json userScores, int lessonNum)
    {
        string lesson = ScoreString.Text(lessonNum), key = KeyOf(Level);
        foreach (var (other, lessons) in userScores.Members.ToArray())
            if (other != key && lessons.Remove(lesson) && lessons.Count == 0) userScores.Remove(other);
        if (!userScores[key].IsObject) userScores[key] = new();
        userScores[key][lesson] = Values.Clone();
    }

    bool IsPossible => Enumerable.Range(0, Levels).All(level => StarsAt(level) <= MostStarsOfLevel)
        && (Level != AllLevels || ArePossibleDiamonds(Values[Levels + 1].AsInt()));

    public static bool ArePossibleStars(int total) => total is >= 0 and <= MostStars;

    /// <summary>The diamonds of one language may be negative.</summary>
    public static bool ArePossibleDiamonds(int total) => total is >= -MostDiamonds and <= MostDiamonds;

    /// <summary>The entries for "scores.json". "all.json" knows no progress but done and not done.</summary>
    public Scores.ScoreAndIsDone[] ToLevels()
    {
        var levels = new Scores.ScoreAndIsDone[Math.Max(Levels, Features.difficultyLevelsWithUniversal) + 1];
        for (int level = 0; level < Levels; level++)
        {
            var value = ValueAt(level);
            levels[level] = new() { score = Magnitude(value), isDone = value.AsInt() < 0, progress = value.AsInt() < 0 ? 100 : 0 };
        }
        return levels;
    }

    Json ValueAt(int level) => Level == AllLevels ? Values[level + 1] : level == Level ? Values[1] : Json.Missing;
    int StarsAt(int level) => Magnitude(ValueAt(level));

    static string KeyOf(int level) => level == AllLevels ? "levelAll" : "level" + ScoreString.Text(level);
    static int Magnitude(Json value) => Math.Abs(Math.Max(value.AsInt(), -int.MaxValue));
}
