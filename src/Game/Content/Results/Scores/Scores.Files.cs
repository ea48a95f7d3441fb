namespace Quendrix;

/// <summary>Reads and saves the three score files of a language.</summary>
public sealed partial class Scores
{
    readonly string language;
    internal readonly ResultFolder folder;

    // Missing while their files are empty.
    Json lessonScores = Json.Missing, userScores = Json.Missing;

    Scores(string ofLanguage, string? ofUser = null)
    {
        language = ofLanguage;
        folder = ResultFolder.Of(language, ofUser);
    }

    /// <summary>
    /// The scores of a user who isn't the current one, for a short use: choosing that user reads them anew. Null when a file can't be
    /// read, since repairing it needs the user's lessons.
    /// </summary>
    internal static Scores? OfOther(string user, string language)
    {
        var scores = new Scores(language, user);
        string[] files = [ResultFolder.ScoresFile, ResultFolder.UserScoresFile, ResultFolder.TotalsFile];
        if (files.Any(name => scores.folder.Read(name) is { } text && !ObjectOf(text).Exists)) return null;
        scores.Load();
        return scores.unread.Count == 0 ? scores : null;
    }

    /// <summary>The text of "scores.json". After setting it, <see cref="InitLessonsScores"/> renews the entries.</summary>
    public string scoresJsonByLg { get => lessonScores.ToString(); set => lessonScores = ObjectOf(value); }

    /// <summary>The text of "all.json", which a class pupil uploads.</summary>
    public string userScoresJson { get => userScores.ToString(); set => userScores = ObjectOf(value); }

    /// <summary>These are the current user's scores.</summary>
    bool IsHeld => held.GetValueOrDefault(language) == this;

    bool IsInLesson => IsHeld && QuendrixController._LessonScene && LessonResult.currentLessonResult?.language == language;

    /// <summary>True when both score texts are on disk.</summary>
    /// <param name="superKeyLg">The current language when empty.</param>
    /// <param name="isReset">Empty lists are written too.</param>
    public static bool SaveScoreJsonToLocal(string? superKeyLg = "", bool isReset = false)
    {
        var scores = string.IsNullOrEmpty(superKeyLg) ? currLangScores : Of(superKeyLg);
        if (isReset)
        {
            scores.folder.Put(ResultFolder.ScoresFile, scores.scoresJsonByLg);
            scores.folder.Put(ResultFolder.UserScoresFile, scores.userScoresJson);
        }
        return scores.SaveWithRunningTask() && (isReset || scores.lessonScores.Exists && scores.userScores.Exists);
    }

    /// <summary>Writes what changed, together with the lesson files that were put into the folder.</summary>
    internal bool Save()
    {
        PutIntoFolder();
        return folder.Commit();
    }

    void PutIntoFolder()
    {
        if (lessonScores.Exists) Put(ResultFolder.ScoresFile, scoresJsonByLg);
        if (userScores.Exists)
        {
            SetTotalsOfUserScores();
            Put(ResultFolder.UserScoresFile, userScoresJson);
        }
        // No file is made for nothing: the migration takes a missing one as a sign that totals are still to be worked out.
        bool hasTotals = stars != 0 || !tills.IsEmpty || !StarReceipts.IsEmpty || !DiamondReceipts.IsEmpty;
        if (hasTotals || folder.Read(ResultFolder.TotalsFile) != null) Put(ResultFolder.TotalsFile, TotalsToJson().ToString());
        if (!Notes.IsEmpty || folder.Read(ResultFolder.NotesFile) != null) folder.Put(ResultFolder.NotesFile, Notes.ToString());

        void Put(string name, string text) => folder.Put(name, text, isAddition: unread.Contains(name));
    }

    bool SaveWithRunningTask()
    {
        if (!IsInLesson) return Save();
        LessonResult.SaveTaskResultToLocal();
        return !folder.HasUnsaved;
    }

    void Load()
    {
        bool areTotalsWhole = Read(ResultFolder.TotalsFile, out var totals);
        bool areLessonsWhole = Read(ResultFolder.ScoresFile, out lessonScores) & Read(ResultFolder.UserScoresFile, out userScores);
        ReadTotals(totals);
        // "all.json" has a copy of the diamonds.
        if (!totals.Exists) tills = new(userScores["tills"], userScores["tot_a_score"].AsInt());
        // Without its notes the computer joins the server's files again, and a lesson that was begun anew may get its old tasks back.
        Notes = new(ObjectOf(folder.Read(ResultFolder.NotesFile)) is { Exists: true } notes ? notes : new());
        ReadEntries();
        folder.Join = Join;
        if (!areTotalsWhole || !areLessonsWhole) Rebuild(withTotals: !areTotalsWhole);
        if (folder.HasUnsaved) Save();
        if (LessonResult.currentLessonResult is null) folder.JoinLate();
    }

    /// <summary>False when the file is damaged or can't be read.</summary>
    bool Read(string name, out Json json)
    {
        string? text = folder.Read(name, out bool isHeld);
        json = ObjectOf(text);
        bool isWhole = json.Exists || text is null;
        if (isHeld || !isWhole && !folder.SetAside(name)) unread.Add(name);
        return isWhole;
    }

    static Json ObjectOf(string? text) => Json.TryParse(text, out var json) && json.IsObject ? json : Json.Missing;
}
