namespace Quendrix;

/// <summary>The stars and progress of each lesson, so that the home screen needs no lesson's own file.</summary>
public sealed partial class Scores
{
    public const string separator = ",";

    /// <summary>How many levels have a key of their own in "all.json", and how many scores its long form holds.</summary>
    const int UserLevels = UserScoreEntry.Levels, UserScores = UserLevels + 1;

    /// <summary>A lesson at one level; after the levels comes one more entry, whose score is the diamonds.</summary>
    public struct ScoreAndIsDone
    {
        public bool isDone;
        /// <summary>The two counts are not stored.</summary>
        public int score, taskCount, doneTaskCount;
        /// <summary>In percent.</summary>
        public int progress;
    }

    readonly Dictionary<int, ScoreAndIsDone[]> entriesByLesson = [];

    /// <summary>The lesson has a stored score, if only one of zeros.</summary>
    public bool HasLesson(int lessonNum) => lessonScores.Has(ScoreString.Text(lessonNum));

    /// <summary>Zeros when there is none.</summary>
    public ScoreAndIsDone GetLessonScoresAndIsDoneForCurrLevel(int lessonNum)
    {
        int level = Settings.LevelOfDifficulty;
        return entriesByLesson.TryGetValue(lessonNum, out var entries) && level < entries.Length - 1 ? entries[level] : default;
    }

    public int GetScoreByLessonNum(int lessonNum) => GetLessonScoresAndIsDoneForCurrLevel(lessonNum).score;
    public int GetLessonProgress(int lessonNum) => GetLessonScoresAndIsDoneForCurrLevel(lessonNum).progress;

    /// <summary>On the level where the child got furthest.</summary>
    public int GetBestLessonProgress(int lessonNum) => entriesByLesson.TryGetValue(lessonNum, out var entries)
        ? entries.SkipLast(1).Select(entry => entry.progress).DefaultIfEmpty().Max() : 0;

    /// <summary>In memory only.</summary>
    public void SaveScoresAndIsDoneByLevel(int lessonNum, ScoreAndIsDone[] entries) => entriesByLesson[lessonNum] = entries;

    /// <summary>The score string; empty when the result has no entries.</summary>
    /// <param name="scoreByLevelForUsers">The time and five scores, negative where the lesson is done: "1798281600, -3, -3, 0, 0, 5".</param>
    public static string GetLevelsScoresString(LessonResult lr, out string scoreByLevelForUsers, ulong resultTs)
    {
        scoreByLevelForUsers = "";
        if (lr.scoresAndIsDonePerLevel is not [_, ..] entries) return "";
        // The last entry is the diamonds, however many levels there are.
        var signed = Enumerable.Range(0, UserLevels).Select(entries[..^1].ElementAtOrDefault).Append(entries[^1])
            .Select(entry => entry.isDone ? -entry.score : entry.score);
        scoreByLevelForUsers = string.Join(", ", signed.Select(score => ScoreString.Text(score)).Prepend(ScoreString.Text((long)resultTs)));
        return ScoreString.Write(entries);
    }

    /// <summary>Into the entries and into <see cref="scoresJsonByLg"/>; the next save writes it.</summary>
    public void SaveCurrentLangScoreByLessonNum(int lessonNum, string scores)
    {
        if (!lessonScores.Exists) lessonScores = new();
        lessonScores[ScoreString.Text(lessonNum)] = scores;
        entriesByLesson[lessonNum] = ScoreString.Read(scores);
    }

    /// <summary>Puts a lesson into "all.json": under its level when only one has a score, else with all its scores.</summary>
    public void ToUserScoresJson(int lNum, string scorebyLvlStr, ulong scoresTs)
    {
        if (!Json.TryParse($"[{scorebyLvlStr}]", out var form) || form.Count != UserScores + 1) return;
        if (!userScores.Exists) userScores = new();
        if (scoresTs != 0) userScores["ts"] = scoresTs;
        SetTotalsOfUserScores();

        int[] scored = [.. Enumerable.Range(0, UserLevels).Where(level => form[level + 1].AsInt() != 0)];
        int current = Settings.LevelOfDifficulty, only = scored is [var one] ? one : current;
        bool isLong = scored.Length > 1 || current >= UserLevels;
        new UserScoreEntry(isLong ? UserScoreEntry.AllLevels : only, isLong ? form : Json.Array(form[0], form[only + 1])).PutInto(userScores, lNum);
    }

    /// <summary>Both lists hold what follows from the result.</summary>
    internal bool HasEntriesOf(LessonResult result) => GetLevelsScoresString(result, out _, 0) is var scores
        && (scores == "" || scores == lessonScores[ScoreString.Text(result.lessonNo)].AsText()
            && userScores.Members.Any(level => level.Value.Has(ScoreString.Text(result.lessonNo))));

    /// <summary>Takes over a result's entries and its time.</summary>
    internal void NoteLesson(LessonResult result)
    {
        if (GetLevelsScoresString(result, out string forUsers, result.resTs) is not "" and var scores)
        {
            SaveCurrentLangScoreByLessonNum(result.lessonNo, scores);
            ToUserScoresJson(result.lessonNo, forUsers, result.resTs);
        }
        // The lesson isn't on this computer, so its tasks are unknown.
        else if (UserEntries.TryGetValue(result.lessonNo, out var entry)) entry.Values[0] = result.resTs;
    }

    void SetTotalsOfUserScores()
    {
        userScores["tot_a_score"] = tills.Total;
        userScores["tot_score"] = stars;
        userScores["tills"] = tills.ToJson();
    }

    void ReadEntries()
    {
        entriesByLesson.Clear();
        foreach (var (key, scores) in lessonScores.Members)
            if (ScoreString.Parse(key, out int lesson)) entriesByLesson[lesson] = ScoreString.Read(scores.AsText());
    }
}
