namespace Quendrix;

/// <summary>What a pupil's scores take over from the results server.</summary>
public sealed partial class Scores
{
    internal ServerNotes Notes { get; private set; } = new(new());

    /// <summary>The lessons of "all.json". Their values can be changed in place.</summary>
    internal Dictionary<int, UserScoreEntry> UserEntries => UserScoreEntry.AllOf(userScores);

    /// <summary>This computer has paid the pupil nothing yet.</summary>
    internal bool IsNew => stars == 0 && StarReceipts.IsEmpty;

    /// <summary>Of lessons that have no file here the server's entries count, so that the home screen shows them before their files arrive.</summary>
    internal void TakeEntries(IEnumerable<KeyValuePair<int, UserScoreEntry>> entries)
    {
        var (own, files) = (UserEntries, folder.Lessons.ToHashSet());
        foreach (var (lesson, entry) in entries)
            if (!files.Contains(lesson) && own.GetValueOrDefault(lesson)?.Values.ToString() != entry.Values.ToString()) Take(lesson, entry);
        SaveAndShow();
    }

    internal void Take(int lessonNum, UserScoreEntry entry)
    {
        if (!userScores.Exists) userScores = new();
        entry.PutInto(userScores, lessonNum);
        SaveCurrentLangScoreByLessonNum(lessonNum, ScoreString.Write(entry.ToLevels()));
    }

    /// <summary>Joins the diamonds with those in the server's "all.json".</summary>
    /// <returns>True when the server lacks some.</returns>
    internal bool JoinDiamonds(Json onServer)
    {
        int shown = tills.Total, total = onServer["tot_a_score"].AsInt();
        if (!UserScoreEntry.ArePossibleDiamonds(total)) total = 0;
        // A server that was emptied has none. It would forgive what the pupil owes.
        bool isTotalNew = onServer.Has("tot_a_score") && total != Notes.Diamonds;
        bool isMissingThere = tills.JoinServer(new(onServer["tills"], total), isTotalNew);
        Notes.Diamonds = total;
        if (tills.Total == shown) SaveWithRunningTask();
        else SaveAndShow();
        return isMissingThere;
    }

    internal void SaveNotes()
    {
        folder.Put(ResultFolder.NotesFile, Notes.ToString());
        folder.Commit();
    }

    internal void SaveAndShow()
    {
        SaveWithRunningTask();
        if (IsHeld) Reloaded?.Invoke();
    }

    /// <summary>The text of "all.json" for the server, where lessons that aren't joined yet keep their entries. Null while there is none.</summary>
    internal string? ToServer(IEnumerable<KeyValuePair<int, UserScoreEntry>> notJoined, int starsOnServer)
    {
        if (!userScores.Exists) return null;
        var sent = userScores.Clone();
        sent["tot_score"] = Math.Max(stars, starsOnServer);
        foreach (var (lesson, entry) in notJoined) entry.PutInto(sent, lesson);
        return sent.ToString();
    }
}
