namespace Quendrix;

/// <summary>The text of a lesson's result file.</summary>
public sealed partial class LessonResult
{
    /// <summary>Fractions are stored as whole numbers, times this.</summary>
    const float floatPrecision = 1000;

    /// <summary>A change of these alone is not worth a write.</summary>
    static readonly string[] timeKeys = ["ts", "timer", "time_on_solve"];

    public bool IsSuccessUpdateJson { get; private set; }

    /// <summary>The result was stored for another level, and worked out again when it was read.</summary>
    public bool isMigrated { get; private set; }

    /// <param name="systemLevel">A result of another level is worked out again, unless <paramref name="isMigrationLvl4"/>.</param>
    public LessonResult(string json, int lessonNumber, int systemLevel, bool isMigrationLvl4) : this(lessonNumber, Settings.Language)
    {
        var o = Parse(json);
        // A file that names another lesson would be saved over that lesson's own.
        if (o["number"].IsNumber && o["number"].AsInt() == lessonNumber) lesson = Lesson.GetLessonByNumber(lessonNumber);
        if (lesson is null) return;
        Read(o);
        if (level == -1 || isMigrationLvl4 || level == systemLevel && progress > -1) return;
        isMigrated = true;
        UpdateScoreAndIsDone(loadLesson: true);
    }

    /// <summary>Works the score out again first.</summary>
    /// <param name="toCompare">The text without the times.</param>
    public string ToJson(out string toCompare)
    {
        UpdateScoreAndIsDone(createLevelsScoresStr: true);
        KeepBestResults();
        foreach (var result in taskResults) result.lesson = lesson;
        var o = new Json
        {
            ["number"] = lessonNo,
            ["score"] = score,
            ["is_done"] = If(isDone, true),
            ["is_bonus_done"] = If(isBonusTaskDone, true),
            ["is_stickers_viewed"] = If(isStickersViewed, true),
            ["keeps_sticker"] = If(keepsSticker, true),
            ["progress"] = Whole(Math.Max(progress, 0)),
            ["additional_score"] = additionalScore,
            // The file tells whether the opening was paid.
            ["additional_score_on_start"] = If(!IsAddition, additionalScoreOnStart),
            ["additional_score_on_replay"] = additionalScoreOnReplay,
            ["teacher_score"] = teacherScore,
            ["published"] = published,
            ["mistakes"] = Positive(lesson?.mistakesCurrent),
            ["mistakes_total"] = Positive(lesson?.mistakesTotal),
            ["tasks_in_row"] = Positive(lesson?.tasksInRow),
            ["replays"] = Positive(lesson?.replays),
            ["task_replays"] = Some(from replay in lesson?.taskReplays ?? [] where replay is { Key: > 0, Value: > 0 }
                                    select new Json { ["id"] = replay.Key, ["cnt"] = replay.Value }),
            ["level"] = If(level >= 0, level),
            ["rating_asked"] = Positive(ratingAskedCount),
            ["task_results"] = Some(taskResults.Select(result => result.ToJsonNode())),
            ["best_results"] = Some(from best in bestResults where best is { taskId: > 0, value: not 0 }
                                    select new Json { ["task_id"] = best.taskId, ["value"] = best.value }),
            ["ratings"] = Some(from rating in lessonRating where rating.value > 0
                               select new Json { ["key"] = (int)rating.key, ["value"] = Whole(rating.value) }),
            ["feedback"] = If(feedback != "", feedback),
            // For other computers: the lesson was begun anew, and these pay no second star.
            ["paid"] = Some(Store.StarReceipts.Of(lessonNo).Where(id => GetTaskResult_(id)?.IsDone() != true).Select(id => (Json)id)),
        };
        toCompare = o.ToString();

        if (this == currentLessonResult) (timer, timeOnSolve) = (Lesson.timer, Lesson.timeOnSolveLesson);
        o["ts"] = resTs;
        o["timer"] = If(timer >= 0, Whole(timer));
        o["time_on_solve"] = If(timeOnSolve > 0, Whole(timeOnSolve));
        return o.ToString();
    }

    Json Parse(string json)
    {
        try
        {
            return Json.Parse(json);
        }
        catch (JsonParseException e)
        {
            Dbg.LogWarning($"Unable to parse results JSON for lesson #{lessonNo}  {e.Message}");
            Dbg.Log("Incorrect JSON = " + TextUtils.Truncate4Log(json, 1000));
            return Json.Missing;
        }
    }

    void Read(Json o)
    {
        resTs = o["ts"].AsULong();
        isDone = o["is_done"].AsBool();
        isBonusTaskDone = o["is_bonus_done"].AsBool();
        isStickersViewed = o["is_stickers_viewed"].AsBool();
        keepsSticker = o["keeps_sticker"].AsBool();
        progress = Fraction(o["progress"], progress);
        score = o["score"].AsInt();
        additionalScore = o["additional_score"].AsInt();
        additionalScoreOnStart = o["additional_score_on_start"].AsInt();
        additionalScoreOnReplay = o["additional_score_on_replay"].AsInt();
        teacherScore = o["teacher_score"].AsInt();
        published = o["published"].AsBool();
        timer = Fraction(o["timer"], timer);
        timeOnSolve = Fraction(o["time_on_solve"], timeOnSolve);
        level = o["level"].AsInt(level);
        ratingAskedCount = o["rating_asked"].AsInt();
        bestResults = [.. o["best_results"].Each(best => new BestResult(best["task_id"].AsInt(), best["value"].AsInt()))];
        lessonRating = [.. o["ratings"].Each(rating => new LessonRating((Ratings)rating["key"].AsInt(), Fraction(rating["value"], 0)))];
        feedback = o["feedback"].OnlyText();
        // The running lesson's counters are newer than its file.
        if (lesson != currentLessonResult?.lesson) ReadCounters(o, lesson!);
        foreach (var element in o["task_results"].Items) ReadTaskResult(element);
        IsSuccessUpdateJson = true;
    }

    static void ReadCounters(Json o, Lesson into)
    {
        into.mistakesCurrent = o["mistakes"].AsInt();
        into.mistakesTotal = o["mistakes_total"].AsInt();
        into.tasksInRow = o["tasks_in_row"].AsInt();
        into.replays = o["replays"].AsInt();
        into.taskReplays.Clear();
        foreach (var replay in o["task_replays"].Items) into.TaskReplaysSetCount(replay["id"].AsInt(), replay["cnt"].AsInt());
    }

    void ReadTaskResult(Json element)
    {
        string type = element["type"].AsText();
        if (type is "" or "error") return;
        var result = TaskResultTypes.Create(type, element["view_type"].AsText());
        try
        {
            result.UpdateFromJson(element);
        }
        catch (Exception e) when (e is FormatException or OverflowException)
        {
            Dbg.LogWarning($"Unable to update task <{TextUtils.ToCamelCase(type)}> result from JSON: “{e.Message}”.");
            return;
        }
        result.currentBestResult = GetTaskBestResult(result.taskId);
        taskResults.Add(result);
    }

    /// <summary>The text of a stored file as <see cref="ToJson"/> gives it for comparing.</summary>
    static string WithoutTimes(string? stored)
    {
        if (!Json.TryParse(stored, out var o)) return "";
        foreach (string key in timeKeys) o.Remove(key);
        return o.ToString();
    }

    // A missing node leaves its key out.
    static Json If(bool condition, Json value) => condition ? value : Json.Missing;
    static Json Positive(int? count) => count > 0 ? count.Value : Json.Missing;
    static Json Some(IEnumerable<Json> items) => Json.Array(items) is { Count: > 0 } array ? array : Json.Missing;

    // Through decimal, since 0.7f × 1000 is a little less than 700 and would lose a thousandth at every save.
    static int Whole(float fraction) => (int)((decimal)Math.Min(fraction, int.MaxValue / 2 / floatPrecision) * (decimal)floatPrecision);
    static float Fraction(Json stored, float otherwise) => stored.IsNumber ? stored.AsFloat() / floatPrecision : otherwise;
}
