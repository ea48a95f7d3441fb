namespace Quendrix;

/// <summary>Merges a pupil's "all.json" from the results server into this computer's.</summary>
public sealed partial class Scores
{
    internal Dictionary<int, UserScoreEntry> UserEntries => UserScoreEntry.AllOf(userScores);

    /// <summary>Keeps every lesson of both sides, and saves. Returns the lessons that the server lacks or is behind with.</summary>
    internal List<int> Merge(Json remote)
    {
        var (local, theirs) = (UserEntries, UserScoreEntry.AllOf(remote));
        var taken = theirs.Where(entry => !local.TryGetValue(entry.Key, out var own) || entry.Value.Beats(own)).ToDictionary();
        foreach (var (lesson, own) in local)
            if (theirs.TryGetValue(lesson, out var other) && own.Ts <= other.Ts && own.Surpasses(other)) Redate(lesson, own, other.Ts + 1);
        if (taken.Count > 0)
        {
            bool hasOwnResults = local.Any(own => !taken.ContainsKey(own.Key) && own.Value.Ts != theirs.GetValueOrDefault(own.Key)?.Ts);
            foreach (var (lesson, entry) in taken) Take(lesson, entry);
            userScores["ts"] = Math.Max(userScores["ts"].AsULong(), remote["ts"].AsULong());
            var (theirStars, theirDiamonds) = (remote["tot_score"].AsInt(), remote["tot_a_score"].AsInt());
            if (UserScoreEntry.ArePossibleStars(theirStars)) stars = Math.Max(stars, theirStars);
            if (UserScoreEntry.ArePossibleDiamonds(theirDiamonds)) diamonds = hasOwnResults ? Math.Max(diamonds, theirDiamonds) : theirDiamonds;
        }
        // Each side's total lacks the stars that only the other side knew.
        if (RaiseToLessons() || taken.Count > 0)
        {
            SaveWithRunningTask();
            if (IsHeld) Reloaded?.Invoke();
        }
        return [.. local.Keys.Except(taken.Keys).Where(lesson => !theirs.TryGetValue(lesson, out var entry) || local[lesson].Ts > entry.Ts)];
    }

    /// <summary>
    /// Another computer has uploaded a newer, lower result. With a later time the better one is uploaded again and wins everywhere;
    /// without it each computer would keep its own, and the server would show whichever came last.
    /// </summary>
    internal void Redate(int lesson, UserScoreEntry own, ulong ts)
    {
        string name = ResultFolder.LessonFile(lesson);
        // A file that is older than its entry is still to be fetched, and keeps its time.
        if (Json.TryParse(folder.Read(name), out var file) && file.IsObject && file["ts"].AsULong() >= own.Ts)
        {
            file["ts"] = ts;
            folder.Put(name, file.ToString());
        }
        own.Values[0] = ts;
        SaveWithRunningTask();
    }

    void Take(int lessonNum, UserScoreEntry entry)
    {
        int before = BestLevel(entriesByLesson.GetValueOrDefault(lessonNum, []));
        PutUserEntry(lessonNum, entry.Key, entry.Values.Clone());
        SaveCurrentLangScoreByLessonNum(lessonNum, ScoreString.Write(entry.ToLevels()));
        paidAhead[lessonNum] = paidAhead.GetValueOrDefault(lessonNum) + Math.Max(0, BestLevel(entriesByLesson[lessonNum]) - before);
    }
}
