namespace Quendrix;

/// <summary>One pupil's exchange with the results server, in one language. <see cref="IsFailed"/> tells how the last step ended.</summary>
sealed class ResultSync(string language, UploadQueue uploads)
{
    const int Priority = 2;

    /// <summary>In seconds. A server that has stopped answering would hold up a run for long, since each request waits for it.</summary>
    const int LongestRun = 30;

    /// <summary>A server may name any number of lessons that the catalogue doesn't know. So many of their files are fetched in a run.</summary>
    const int MostUnknownLessons = 5;

    readonly string pupil = uploads.Pupil, folderPath = Storage.GetResultPathByLanguage(language, uploads.Pupil);
    readonly bool isOfCurrentUser = uploads.Pupil == User.GetIdentifier();
    readonly ResultFolder folder = ResultFolder.Of(language, uploads.Pupil);
    readonly double end = Clock.Time + LongestRun;

    /// <summary>The lessons in the server's "all.json"; null until it was read.</summary>
    Dictionary<int, UserScoreEntry>? entries;

    /// <summary>Of those the lessons whose entry isn't that of the file which this computer put there or took from there last.</summary>
    readonly HashSet<int> changed = [];

    Scores? otherScores;
    string? received;
    int starsOnServer;
    bool lacksDiamonds;

    public string Language => language;

    public bool IsFailed { get; private set; }

    public bool IsOver => Clock.Time > end;

    Scores Store => otherScores ?? Scores.Of(language);
    Json Index => field ??= Lesson.ReadStoredIndex(language);

    public IEnumerator<Wait> FetchScores()
    {
        if (!isOfCurrentUser) otherScores = Scores.OfOther(pupil, language);
        if (IsFailed = !isOfCurrentUser && otherScores is null) yield break;
        yield return Wait.For(Get(ResultFolder.UserScoresFile));
        var remote = new Json();
        IsFailed = received is null || received != "" && !(Json.TryParse(received, out remote) && remote.IsObject);
        Dbg.Log($"Dnld {(IsFailed ? "FAILED" : "SUCCESS")} Scores Results");
        if (IsFailed) yield break;
        entries = UserScoreEntry.AllOf(remote);
        int stars = remote["tot_score"].AsInt();
        starsOnServer = UserScoreEntry.ArePossibleStars(stars) ? stars : 0;
        lacksDiamonds = Store.JoinDiamonds(remote);
        changed.UnionWith(from entry in entries where !Store.Notes.HasEntry(entry.Key, entry.Value) || Read(entry.Key) is null select entry.Key);
        var known = entries.Where(entry => changed.Contains(entry.Key) && IsKnown(entry.Key)).ToList();
        if (known.Count == 0) yield break;
        if (Store.IsNew) Store.TakeTotal(starsOnServer, known);
        Store.TakeEntries(known);
    }

    /// <summary>Fetches and joins what another computer has changed, and queues what the server lacks.</summary>
    public IEnumerator<Wait> FetchLessons()
    {
        bool isAnyFailed = false;
        var unknown = changed.Where(lesson => !IsKnown(lesson)).Take(MostUnknownLessons);
        foreach (int lesson in changed.Where(IsKnown).Concat(unknown).Where(lesson => !IsOpen(lesson)).ToList())
        {
            yield return Wait.For(FetchLesson(lesson));
            isAnyFailed |= IsFailed;
            if (IsOver) break;
        }
        IsFailed = isAnyFailed;
        foreach (var (lesson, own) in Store.UserEntries)
            if (own.Ts > (entries!.GetValueOrDefault(lesson)?.Ts ?? 0) && !uploads.Lessons.ContainsKey(lesson)) Queue(lesson, own);
        // The totals go with a lesson.
        bool lacksTotals = lacksDiamonds || Store.CurrentLangTotalScore > starsOnServer;
        if (lacksTotals && !uploads.Lessons.Keys.Any(HasFile))
            _ = Store.UserEntries.OrderByDescending(entry => entry.Value.Ts).Any(entry => Queue(entry.Key, entry.Value));
    }

    /// <summary>False when the lesson has no file here that can be read.</summary>
    bool Queue(int lesson, UserScoreEntry own)
    {
        if (Read(lesson) is not { } file) return false;
        uploads.Add(lesson, own.Ts, file["score"].AsInt());
        return true;
    }

    /// <summary>Fetches and joins the server's file of a lesson, then sends "all.json" and the whole.</summary>
    public IEnumerator<Wait> SendLesson(int lesson)
    {
        if (entries is null)
        {
            yield return Wait.For(FetchScores());
            if (IsFailed) yield break;
        }
        yield return Wait.For(FetchLesson(lesson));
        if (IsFailed || Read(lesson) is null) yield break;
        string text = TextOf(lesson)!;
        var entry = Store.UserEntries.GetValueOrDefault(lesson);
        changed.Remove(lesson);
        // The reply may get lost. Then the server has one of the two files.
        Store.Notes.Set(lesson, entry, received!, text);
        Store.SaveNotes();
        if (Store.ToServer(entries!.Where(other => changed.Contains(other.Key)), starsOnServer) is { } scores) yield return Wait.For(Post("all", scores));
        if (!IsFailed) yield return Wait.For(Post("lesson-" + ScoreString.Text(lesson), text));
        Dbg.Log($"{(IsFailed ? "Fail" : "Success")} UPLOAD Lesson L#{lesson}");
        if (IsFailed) yield break;
        Store.Notes.Set(lesson, entry, text);
        Store.SaveNotes();
    }

    public bool HasFile(int lesson) => TextOf(lesson) is { Length: > 0 };

    string? TextOf(int lesson) => folder.Read(ResultFolder.LessonFile(lesson));

    /// <summary>This computer's file. Null when it can't be read.</summary>
    Json? Read(int lesson) => Read(lesson, TextOf(lesson));

    static Json? Read(int lesson, string? text) => Json.TryParse(text, out var file) && LessonResult.IsOf(lesson, file) ? file : null;

    /// <summary>Leaves the server's text in <see cref="received"/>. Fails when another computer has changed a lesson that is open here.</summary>
    IEnumerator<Wait> FetchLesson(int lesson)
    {
        yield return Wait.For(Get(ResultFolder.LessonFile(lesson)));
        string? ownText = folder.Read(ResultFolder.LessonFile(lesson), out bool isHeld);
        if (IsFailed = received is null) yield break;
        var (own, theirs) = (Read(lesson, ownText), Read(lesson, received));
        if (own is not null && theirs is not null && Store.Notes.HasFile(lesson, received!)) Note(lesson, theirs);
        else if (IsOpen(lesson)) IsFailed = theirs is not null;
        else if (theirs is not null || own is not null && changed.Contains(lesson)) Join(lesson, own, theirs, isHeld);
    }

    /// <param name="isHeld">This computer's file can't be read now. What is known without it is sent, and joined with it later.</param>
    void Join(int lesson, Json? own, Json? theirs, bool isHeld)
    {
        if (IsFailed = own is null && !isHeld && HasFile(lesson) && !folder.SetAside(ResultFolder.LessonFile(lesson))) return;
        var (ownEntry, entry) = (Store.UserEntries.GetValueOrDefault(lesson), entries!.GetValueOrDefault(lesson));
        var whole = own is null ? theirs! : theirs is null ? own : ResultUnion.Of(own, theirs);
        int[] paid = theirs is null ? [] : [.. ResultUnion.SolvedTasks(theirs).Union(theirs["paid"].EachInt())];
        bool hasMore = theirs is null || uploads.Lessons.ContainsKey(lesson) || ResultUnion.HasMore(whole, theirs)
            || Store.StarReceipts.Of(lesson).Except(paid).Any();
        var summary = Lesson.ReadStoredSummary(language, Index, lesson);
        Store.Pay(summary, paid, entry);
        // The tasks are unknown then, and with them what follows from the whole.
        if (summary.somePropertiesOfTasks is [] && entry?.Stars > (ownEntry?.Stars ?? -1)) Store.Take(lesson, entry);

        var result = LessonResult.FromJson(whole, summary, otherScores);
        Store.AddReceiptsForDoneTasks(result);
        ulong theirTime = TimeOf(theirs), latest = new[] { TimeOf(own), theirTime, ownEntry?.Ts ?? 0, entry?.Ts ?? 0 }.Max();
        if (Note(lesson, theirs)) Store.Settle(lesson);
        result.SaveJoined(hasMore ? Math.Max(latest + 1, (ulong)TimeUtils.EpochSeconds) : theirTime, isHeld);
    }

    /// <summary>
    /// Remembers the received file. False while it is older than its entry: the other computer still uploads, and the file is fetched again.
    /// </summary>
    bool Note(int lesson, Json? theirs)
    {
        bool isWhole = entries!.TryGetValue(lesson, out var entry) && theirs?["ts"].AsULong() >= entry.Ts;
        if (isWhole) changed.Remove(lesson);
        Store.Notes.Set(lesson, isWhole ? entry : null, received!);
        return isWhole;
    }

    static ulong TimeOf(Json? file) => file?["ts"].AsULong() ?? 0;

    static bool IsKnown(int lesson) => Lesson.GetLessonByNumber(lesson) is not null;

    bool IsOpen(int lesson) =>
        isOfCurrentUser && LessonResult.currentLessonResult is { } open && (open.lessonNo, open.language) == (lesson, language);

    /// <summary>Leaves the text in <see cref="received"/>: empty when the server has none, null after a failure. A late answer is dropped.</summary>
    IEnumerator<Wait> Get(string file)
    {
        (bool IsThere, string? Text) answer = default;
        var download = DownloadScript.InstantiateDownload(Priority);
        download.StartDownloadStringAsZip(Storage.GetResultsUrl($"{folderPath}/{file}"), Storage.GetUrlSuffixForTimestamp(0, true), isWrite: false,
            text => answer = (true, text));
        yield return Wait.Until(() => answer.IsThere, User.LongestWait);
        if (!answer.IsThere) download.FinalizeDownload();
        received = answer.Text;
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
