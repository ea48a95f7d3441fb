namespace Quendrix;

/// <summary>The stars and diamonds of one language, and which tasks have paid them.</summary>
public sealed partial class Scores
{
    int stars;
    Tills tills = new(Json.Missing, 0);
    Sequence? saveAtEndOfFrame;

    /// <summary>A task pays its stars once for ever.</summary>
    public Receipts StarReceipts { get; } = new();

    /// <summary>
    /// A computer that is new to a pupil takes the server's total before it knows for which tasks it was paid. These are the lessons whose
    /// files are still to come, each with what of the total was paid for it. What the entries in "all.json" don't explain, such as extra
    /// games, stands under <see cref="Others"/>.
    /// </summary>
    readonly SortedDictionary<int, int> paidAhead = [];

    const int Others = -1;

    /// <summary>A task pays its diamonds once a play: a replay removes the receipt.</summary>
    public Receipts DiamondReceipts { get; } = new();

    /// <summary>Stars. Setting saves.</summary>
    public int CurrentLangTotalScore
    {
        get => stars;
        set
        {
            if (stars == value) return;
            stars = value;
            SaveTotals();
        }
    }

    /// <summary>Diamonds. Setting saves. They may be negative, since a price is checked against all languages together.</summary>
    public int CurrentLangTotalAdditionalScore
    {
        get => tills.Total;
        set
        {
            if (tills.Total == value) return;
            tills.Add(value - tills.Total);
            SaveTotals();
        }
    }

    /// <summary>Takes the price of a thing, and saves.</summary>
    /// <param name="thing">A name that is the same at all computers.</param>
    public void Buy(string thing, int price)
    {
        tills.Buy(thing, price);
        SaveTotals();
    }

    public bool HasBought(string thing) => tills.HasBought(thing);

    /// <summary>What of the stars is still to be paid.</summary>
    /// <param name="isInEntry">False for what counts at no level.</param>
    public int UnpaidOf(int lessonNum, int points, bool isInEntry)
    {
        if (!paidAhead.ContainsKey(lessonNum)) return points;
        return TakeFrom(Others, isInEntry ? TakeFrom(lessonNum, points) : points);

        int TakeFrom(int key, int wanted)
        {
            int paid = Math.Min(wanted, paidAhead.GetValueOrDefault(key));
            if (paid > 0) paidAhead[key] -= paid;
            return wanted - paid;
        }
    }

    internal void TakeTotal(int total, IEnumerable<KeyValuePair<int, UserScoreEntry>> entries)
    {
        stars = total;
        foreach (var (lesson, entry) in entries)
        {
            int ofLesson = Math.Min(total, BestLevel(entry.ToLevels()));
            paidAhead[lesson] = ofLesson;
            total -= ofLesson;
        }
        paidAhead[Others] = total;
    }

    /// <summary>The lesson's file has arrived, so that there are receipts for all that was paid.</summary>
    internal void Settle(int lessonNum)
    {
        paidAhead.Remove(lessonNum);
        if (paidAhead.Keys.All(lesson => lesson == Others)) paidAhead.Clear();
    }

    /// <summary>Pays the stars of tasks that were paid on another computer and not here. The next save writes it.</summary>
    /// <param name="lesson">Without tasks while it isn't on this computer: then they share the stars of its entry.</param>
    internal void Pay(Lesson lesson, IReadOnlyCollection<int> tasks, UserScoreEntry? entry)
    {
        var unpaid = tasks.Where(id => StarReceipts.Add(lesson.number, id)).ToList();
        if (lesson.isSystem || unpaid.Count == 0) return;
        var known = lesson.somePropertiesOfTasks.Where(task => task.IsAloneOrHead && unpaid.Contains(task.taskId))
            .ToLookup(task => task.CountsSomewhere);
        int inEntry = lesson.somePropertiesOfTasks.Length > 0 ? known[true].Sum(task => task.points)
            : entry is null ? 0 : BestLevel(entry.ToLevels()) * unpaid.Count / tasks.Count;
        stars += UnpaidOf(lesson.number, inEntry, isInEntry: true);
        stars += UnpaidOf(lesson.number, known[false].Sum(task => task.points), isInEntry: false);
    }

    /// <summary>Called when a lesson was left: the stars are never less than the lessons' icons show.</summary>
    public void CatchUpWithLessons()
    {
        int earned = StarsOfLessons();
        if (earned <= stars) return;
        stars = earned;
        SaveWithRunningTask();
        Reloaded?.Invoke();
    }

    /// <summary>Of each lesson that has a file here the best level, without the system lessons.</summary>
    int StarsOfLessons() => language != Settings.Language ? 0 : folder.Lessons
        .Where(lesson => Lesson.GetLessonByNumber(lesson) is { isSystem: false }).Sum(lesson => BestLevel(entriesByLesson.GetValueOrDefault(lesson, [])));

    static int BestLevel(ScoreAndIsDone[] entries) => entries.SkipLast(1).Select(level => level.score)
        .Where(stars => stars <= UserScoreEntry.MostStarsOfLevel).DefaultIfEmpty().Max();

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
    void SaveTotals()
    {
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
        stars = 0;
        tills = new(Json.Missing, 0);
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
            ["diamonds"] = tills.Total,
            ["tills"] = tills.ToJson(),
            ["diamonds_worked_out"] = tills.IsWorkedOut ? true : Json.Missing,
            ["paid_stars"] = StarReceipts.ToJson(),
            ["paid_diamonds"] = DiamondReceipts.ToJson(),
        };
        var ahead = new Json();
        foreach (var (lesson, paid) in paidAhead)
            ahead[ScoreString.Text(lesson)] = paid;
        if (ahead.Count > 0) json["paid_ahead"] = ahead;
        return json;
    }

    void ReadTotals(Json json)
    {
        stars = json["stars"].AsInt();
        tills = new(json["tills"], json["diamonds"].AsInt()) { IsWorkedOut = json["diamonds_worked_out"].AsBool() };
        StarReceipts.Read(json["paid_stars"]);
        DiamondReceipts.Read(json["paid_diamonds"]);
        paidAhead.Clear();
        foreach (var (key, ahead) in json["paid_ahead"].Members)
            if (ScoreString.Parse(key, out int lesson)) paidAhead[lesson] = ahead.AsInt();
    }
}
