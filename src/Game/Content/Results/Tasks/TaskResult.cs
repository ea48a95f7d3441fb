namespace Quendrix.Models.Results;

/// <summary>
/// What the child did in one task. Each type of task has a subclass (see <see cref="TaskResultTypes"/>) that keeps, under
/// "result", what its screen needs to go on where it was left.
/// </summary>
public class TaskResult(int taskId_ = 0)
{
    public enum Status { Opened, FullyViewed, Done }

    public int taskId = taskId_;
    public string taskType = "", taskViewType = "";
    public Status status;

    /// <summary>The diamonds won and spent on single answers and hints.</summary>
    public int a_score;

    /// <summary>The answer stars at the time of the save, and what the file said was correct.</summary>
    public int selectedAnswCount, correctAnswCount;

    // Of the task as it was first played: they tell when it has changed since.
    public string taskJsonHash = "";
    public LessonVersion? taskVersion;

    /// <summary>The text that it was read from; null for a result made in this run.</summary>
    public string? originalJsonString;

    /// <summary>Where the task is looked up for writing; the open lesson when null.</summary>
    public Lesson? lesson;

    // Not stored with the result.
    public int selectedThumbStarsCount, taskProgressPc;
    /// <summary>The value of the best play. The lesson result keeps the highest.</summary>
    public int currentBestResult;

    public bool IsDone() => status == Status.Done;

    /// <summary>Equal content gives equal text.</summary>
    public string ToJson() => ToJsonNode().ToString();

    public Json ToJsonNode()
    {
        var json = CommonKeys();
        var result = json["result"].IsObject ? json["result"] : new Json();
        WriteResult(result);
        if (result.Count > 0) json["result"] = result;
        return json;
    }

    /// <summary>For a new object. Throws when the text can't be read.</summary>
    public void UpdateFromJson(string json) => UpdateFromJson(Json.Parse(json));

    public void UpdateFromJson(Json o)
    {
        originalJsonString = o.ToString();
        taskId = Number(o["task_id"], taskId);
        taskType = o["type"].OnlyText(taskType);
        taskViewType = o["view_type"].OnlyText(taskViewType);
        status = (Status)Math.Clamp(Number(o["status"], (int)status), (int)Status.Opened, (int)Status.Done);
        a_score = Number(o["a_score"], a_score);
        selectedAnswCount = Number(o["sel_answer"], selectedAnswCount);
        correctAnswCount = Number(o["correct_answer"], correctAnswCount);
        taskJsonHash = o["task_json_hash"].OnlyText(taskJsonHash);
        if (o["task_version"].OnlyText() is not "" and var version) taskVersion = new(version, " taskId=" + taskId);
        if (o["result"].IsObject) ReadResult(o["result"]);
    }

    /// <summary>Sets the keys of the task's type.</summary>
    protected virtual void WriteResult(Json result) { }

    protected virtual void ReadResult(Json result) { }

    protected static int Number(Json value, int otherwise) => value.IsNumber ? value.AsInt() : otherwise;
    protected static string? TextOrNull(Json value) => value.IsNull ? null : value.AsText();
    protected static Json ArrayOf(IEnumerable<string?>? texts) => Json.Array((texts ?? []).Select(text => (Json)(text ?? "")));
    protected static Json ArrayOf(IEnumerable<int>? numbers) => Json.Array((numbers ?? []).Select(number => (Json)number));

    /// <summary>An empty text leaves its key out.</summary>
    protected static Json UnlessEmpty(string? text) => string.IsNullOrEmpty(text) ? Json.Missing : text;

    Json CommonKeys()
    {
        // Without its task the result is written as it was read, so that it isn't lost.
        if ((lesson ?? QuendrixController._LessonScene?.lesson)?.GetTaskById(taskId) is not { } task)
        {
            Dbg.Log($"No task #{taskId} found.");
            return Json.TryParse(originalJsonString, out var original) && original.IsObject ? original : new Json();
        }
        (taskType, taskViewType) = (task.type, task.viewStr);
        return new Json
        {
            ["task_id"] = taskId,
            ["type"] = taskType,
            ["view_type"] = taskViewType,
            ["status"] = (int)status,
            ["a_score"] = a_score,
            ["result"] = new Json(),
            ["sel_answer"] = selectedAnswCount,
            ["correct_answer"] = selectedAnswCount,
            ["task_json_hash"] = UnlessEmpty(taskJsonHash),
            ["task_version"] = UnlessEmpty(task.version?.ToString()),
        };
    }
}
