namespace Quendrix;

/// <summary>The stars and diamonds of one language, and which tasks have paid them.</summary>
public sealed partial class Scores
{
    int stars, diamonds;
    Sequence? saveAtEndOfFrame;

    /// <summary>A task pays its stars once for ever.</summary>
    public Receipts StarReceipts { get; } = new();

    /// <summary>
    /// Stars that a merge has added for a lesson, by its number, until the file arrives that tells for which tasks. Whoever plays the
    /// lesson before that isn't paid them again.
    /// </summary>
    readonly SortedDictionary<int, int> paidAhead = [];

    /// <summary>A task pays its diamonds once a play: a replay removes the receipt.</summary>
    public Receipts DiamondReceipts { get; } = new();

    /// <summary>Stars. Setting saves.</summary>
    public int CurrentLangTotalScore { get => stars; set => SetTotal(ref stars, value); }

    /// <summary>Diamonds. Setting saves. They may be negative, since a price is checked against all languages together.</summary>
    public int CurrentLangTotalAdditionalScore { get => diamonds; set => SetTotal(ref diamonds, value); }

    /// <summary>What of a task's stars is still to be paid.</summary>
    public int UnpaidOf(int lessonNum, int points)
    {
        int paid = Math.Min(points, paidAhead.GetValueOrDefault(lessonNum));
        if (paid > 0) paidAhead[lessonNum] -= paid;
        return points - paid;
    }

    /// <summary>Called when a lesson was left, or its result came from another computer.</summary>
    /// <param name="atLeast">The total of another computer, when all that it was paid for is known here.</param>
    public void CatchUpWithLessons(int atLeast = 0)
    {
        if (!RaiseToLessons(atLeast)) return;
        SaveWithRunningTask();
        Reloaded?.Invoke();
    }

    /// <summary>
    /// Raises the stars to what the lessons' icons show: those of another computer were paid there. True when that changed them.
    /// </summary>
    bool RaiseToLessons(int atLeast = 0)
    {
        int earned = Math.Max(atLeast, StarsOfLessons());
        if (earned <= stars) return false;
        stars = earned;
        return true;
    }

    /// <summary>When two computers have new results, the greater total holds. The next save writes it.</summary>
    internal void RaiseDiamonds(int onServer)
    {
        if (onServer <= diamonds || !UserScoreEntry.ArePossibleDiamonds(onServer)) return;
        diamonds = onServer;
        Reloaded?.Invoke();
    }

    /// <summary>Of each lesson the best level, without the system lessons.</summary>
    int StarsOfLessons()
    {
        var index = new Lazy<Json>(() => Lesson.ReadStoredIndex(language));
        return entriesByLesson.Where(lesson => BestLevel(lesson.Value) > 0 && Find(lesson.Key) is { isSystem: false })
            .Sum(lesson => BestLevel(lesson.Value));

        Lesson? Find(int number) => language == Settings.Language ? Lesson.GetLessonByNumber(number)
            : Lesson.ParseSpecificLessonFromJson(language, index.Value, number);
    }

    static int BestLevel(ScoreAndIsDone[] entries) => entries.SkipLast(1).Select(level => level.score)
        .Where(stars => stars <= UserScoreEntry.MostStarsOfLevel).DefaultIfEmpty().Max();

    /// <summary>The file of another computer has arrived: it tells which tasks were paid there.</summary>
    internal void Settle(LessonResult fetched)
    {
        paidAhead.Remove(fetched.lessonNo);
        AddReceiptsForDoneTasks(fetched);
    }

    /// <summary>For results that were paid elsewhere: on another device, or by a version without receipts.</summary>
    public void AddReceiptsForDoneTasks(LessonResult result)
    {
        foreach (var task in result.taskResults.Where(task => task.IsDone()))
        {
            StarReceipts.Add(result.lessonNo, task.taskId);
            DiamondReceipts.Add(result.lessonNo, task.taskId);
        }
    }

    /// <summary>Inside a lesson a total is saved together with the result that earned it, at the latest when the frame ends.</summary>
    void SetTotal(ref int total, int value)
    {
        if (total == value) return;
        total = value;
        if (!IsInLesson) Save();
        else if (saveAtEndOfFrame is not { IsRunning: true })
        {
            // The lesson may be closed within this frame, so the sequence belongs to something that outlives it.
            Behaviour owner = QuendrixController.mainScript ? QuendrixController.mainScript : QuendrixController._LessonScene!;
            saveAtEndOfFrame = owner.StartSequence(SaveAtEndOfFrame());
        }
    }

    IEnumerator<Wait> SaveAtEndOfFrame()
    {
        yield return Wait.EndOfFrame;
        if (IsHeld) SaveWithRunningTask();
    }

    void ResetTotals()
    {
        stars = diamonds = 0;
        StarReceipts.Clear();
        DiamondReceipts.Clear();
        paidAhead.Clear();
        folder.Put(ResultFolder.TotalsFile, TotalsToJson().ToString());
        Save();
    }

    Json TotalsToJson()
    {
        var json = new Json
        {
            ["stars"] = stars,
            ["diamonds"] = diamonds,
            ["paid_stars"] = StarReceipts.ToJson(),
            ["paid_diamonds"] = DiamondReceipts.ToJson(),
        };
        var ahead = new Json();
        foreach (var (lesson, paid) in paidAhead)
            if (paid > 0) ahead[ScoreString.Text(lesson)] = paid;
        if (ahead.Count > 0) json["paid_ahead"] = ahead;
        return json;
    }

    void ReadTotals(Json json)
    {
        stars = json["stars"].AsInt();
        diamonds = json["diamonds"].AsInt();
        StarReceipts.Read(json["paid_stars"]);
        DiamondReceipts.Read(json["paid_diamonds"]);
        paidAhead.Clear();
        foreach (var (key, ahead) in json["paid_ahead"].Members)
            if (ScoreString.Parse(key, out int lesson)) paidAhead[lesson] = ahead.AsInt();
    }
}
