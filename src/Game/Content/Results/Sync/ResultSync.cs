namespace Quendrix;

/// <summary>One pupil's exchange with the results server, in one language. <see cref="IsFailed"/> tells how the last step ended.</summary>
sealed class ResultSync(string language, UploadQueue uploads)
{
    const int Priority = 2;

    readonly string pupil = uploads.Pupil, folderPath = Storage.GetResultPathByLanguage(language, uploads.Pupil);
    readonly bool isOfCurrentUser = uploads.Pupil == User.GetIdentifier();
    readonly ResultFolder folder = ResultFolder.Of(language, uploads.Pupil);
    readonly Lazy<Json> index = new(() => Lesson.ReadStoredIndex(language));

    /// <summary>
    /// By lesson, another computer's newer entries that the merge didn't take over, since they are not better. The file of each may
    /// hold a task that was done only there.
    /// </summary>
    readonly Dictionary<int, UserScoreEntry> passedOver = [];
    Scores? otherScores;
    string? received;
    int starsOnServer, diamondsOnServer;

    public bool IsFailed { get; private set; }

    Scores Store => otherScores ?? Scores.Of(language);

    /// <summary>Downloads "all.json" and merges it. What the server lacks is queued again: another computer may have overwritten it.</summary>
    public IEnumerator<Wait> MergeScores()
    {
        if (!isOfCurrentUser) otherScores = Scores.OfOther(pupil, language);
        if (IsFailed = !isOfCurrentUser && otherScores is null) yield break;
        yield return Wait.For(Get(ResultFolder.UserScoresFile));
        var remote = new Json();
        IsFailed = received is null || received != "" && !(Json.TryParse(received, out remote) && remote.IsObject);
        Dbg.Log($"Dnld {(IsFailed ? "FAILED" : "SUCCESS")} Scores Results");
        if (IsFailed) yield break;
        foreach (var (lesson, theirs) in UserScoreEntry.AllOf(remote))
            if (Store.UserEntries.TryGetValue(lesson, out var own) && theirs.Ts > own.Ts && !theirs.Beats(own)) passedOver[lesson] = theirs;
        (starsOnServer, diamondsOnServer) = (remote["tot_score"].AsInt(), remote["tot_a_score"].AsInt());
        var missing = Store.Merge(remote);
        var entries = Store.UserEntries;
        foreach (int lesson in missing.Where(lesson => !uploads.Lessons.ContainsKey(lesson)))
            uploads.Add(lesson, entries[lesson].Ts, entries[lesson].Score);
    }

    /// <summary>Downloads the lesson files that are behind their entries in "all.json", or were passed over, up to the first failure.</summary>
    /// <param name="only">A lesson number; all lessons when null.</param>
    public IEnumerator<Wait> FetchLessons(int? only = null)
    {
        IsFailed = false;
        foreach (var (lesson, entry) in Store.UserEntries)
        {
            if (lesson != (only ?? lesson) || !IsNeedDnld(lesson, entry)) continue;
            yield return Wait.For(Get(ResultFolder.LessonFile(lesson)));
            if (IsFailed = received is null) yield break;
            if (received != "") Join(received!, lesson, entry);
        }
        // Only now is it known for which tasks they were paid. The star of a bonus task doesn't count for its lesson.
        if (only is null && passedOver.Count == 0 && UserScoreEntry.ArePossibleStars(starsOnServer)) Store.CatchUpWithLessons(atLeast: starsOnServer);
    }

    /// <summary>Sends "all.json", then the lesson's file, unless there is none or the entry stems from a better file of another computer.</summary>
    public IEnumerator<Wait> SendScoresAndLesson(int lesson)
    {
        IsFailed = false;
        if (folder.Read(ResultFolder.UserScoresFile) is { Length: > 0 } scores) yield return Wait.For(Post("all", scores));
        if (IsFailed) yield break;
        if (FileOf(lesson) is not { } text || Store.UserEntries.TryGetValue(lesson, out var entry) && IsBehind(text, lesson, entry)) yield break;
        yield return Wait.For(Post("lesson-" + ScoreString.Text(lesson), text));
        Dbg.Log($"{(IsFailed ? "Fail" : "Success")} UPLOAD Lesson L#{lesson}");
    }

    public string? FileOf(int lesson) => folder.Read(ResultFolder.LessonFile(lesson)) is { Length: > 0 } text ? text : null;

    bool IsNeedDnld(int lesson, UserScoreEntry entry) =>
        entry.Ts > 0 && !IsRunning(lesson) && (FileOf(lesson) is not { } text || passedOver.ContainsKey(lesson) || IsBehind(text, lesson, entry));

    /// <summary>A file from the same save as the entry need not be scored. One that can't be scored is judged by its time.</summary>
    bool IsBehind(string text, int lesson, UserScoreEntry entry)
    {
        ulong saved = Json.TryParse(text, out var file) ? file["ts"].AsULong() : 0;
        return saved != entry.Ts && (IsLower(RankOf(text, lesson, entry), (entry.Score, entry.Stars)) ?? saved < entry.Ts);
    }

    /// <summary>The score and the stars that a lesson file holds, measured as the entry measures them. Null where that can't be told.</summary>
    (int? Score, int? Stars) RankOf(string text, int lesson, UserScoreEntry entry)
    {
        if (Read(text, lesson) is not { } result) return default;
        if (entry.Level != UserScoreEntry.AllLevels) return (result.StarsAt(entry.Level), result.StarsAt(entry.Level));
        return (Math.Abs(result.score), result.StarsAt(0) is null ? null : Enumerable.Range(0, UserScoreEntry.Levels).Sum(result.StarsAt));
    }

    static bool? IsLower((int? Score, int? Stars) one, (int? Score, int? Stars) other) =>
        one.Score is null || other.Score is null ? null
        : one.Score != other.Score ? one.Score < other.Score
        : one.Stars is null || other.Stars is null ? null : one.Stars < other.Stars;

    LessonResult? Read(string text, int lesson) => LessonResult.FromText(text, Lesson.ReadStoredSummary(language, index.Value, lesson));

    /// <summary>Joins a downloaded file and the stored one, unless it is unreadable or the lesson was opened meanwhile.</summary>
    void Join(string text, int lesson, UserScoreEntry entry)
    {
        if (IsRunning(lesson) || Read(text, lesson) is not { } theirs) return;
        string? stored = FileOf(lesson);
        var own = stored is null ? null : Read(stored, lesson);
        if (IsBehind(text, lesson, passedOver.GetValueOrDefault(lesson, entry))) TakeFromUnfinishedUpload(text, theirs, own);
        else
        {
            bool isOwnBetter = own is not null && IsLower(RankOf(text, lesson, entry), RankOf(stored!, lesson, entry)) == true;
            if (!isOwnBetter) folder.Put(ResultFolder.LessonFile(lesson), text);
            KeepBetter(theirs, own, isOwnBetter, entry);
        }
    }

    /// <summary>
    /// The other computer still uploads: its list is there before its file. What the file has more than the stored one is added, and the
    /// lesson's entry stays as it is.
    /// </summary>
    void TakeFromUnfinishedUpload(string text, LessonResult theirs, LessonResult? own)
    {
        if (own is null) folder.Put(ResultFolder.LessonFile(theirs.lessonNo), text);
        else if (own.CompleteWith(theirs)) Store.PutWithoutEntry(own);
        Store.AddReceiptsForDoneTasks(theirs);
        Scores.SaveScoreJsonToLocal(language);
    }

    /// <summary>The better result stays, with what was achieved only in the other, and goes to the server with the next upload.</summary>
    void KeepBetter(LessonResult theirs, LessonResult? own, bool isOwnBetter, UserScoreEntry entry)
    {
        int lesson = theirs.lessonNo;
        Store.Settle(theirs);
        var (better, other) = isOwnBetter ? (own!, theirs) : (theirs, own);
        bool isCompleted = other is not null && better.CompleteWith(other);
        bool isMoreThanTheirs = isOwnBetter && theirs.CompleteWith(own!);
        if (passedOver.Remove(lesson, out var newer))
        {
            Store.RaiseDiamonds(diamondsOnServer);
            // Without the newer time the same result would be downloaded again at each start. With a later one, the next merge uploads what
            // is only here.
            if (newer.Ts >= entry.Ts) Store.Redate(lesson, entry, newer.Ts + (isMoreThanTheirs ? 1ul : 0));
        }
        if (isCompleted) better.SaveToLocal();
        else Scores.SaveScoreJsonToLocal(language);
        Store.CatchUpWithLessons();
    }

    bool IsRunning(int lesson) => LessonResult.currentLessonResult is { } running && (running.lessonNo, running.language) == (lesson, language);

    /// <summary>Leaves the text in <see cref="received"/>: empty when the server has none, null after a failure. A late answer is dropped.</summary>
    IEnumerator<Wait> Get(string file)
    {
        (bool IsThere, string? Text) answer = default;
        var download = DownloadScript.InstantiateDownload(Priority);
        download.StartDownloadStringAsZip(Storage.GetResultsUrl($"{folderPath}/{file}"), Storage.GetUrlSuffixForTimestamp(0, true), isWrite: false,
            text => answer = (true, text));
        yield return Wait.Until(() => answer.IsThere, User.LongestWait);
        if (!answer.IsThere) download.FinalizeDownload();
        // The lesson download runs its own exchange, which a change of user doesn't stop.
        received = isOfCurrentUser && pupil != User.GetIdentifier() ? null : answer.Text;
    }

    IEnumerator<Wait> Post(string name, string text)
    {
        bool? isTaken = null;
        string path = $"/api{folderPath}/{name}";
        Backend.SendResultJson(text, path, Storage.GetResultsUrl(path), answer => isTaken = answer);
        yield return Wait.Until(() => isTaken is not null, User.LongestWait);
        IsFailed = isTaken != true;
    }
}
