namespace Quendrix.Models.Results;

public sealed class TaskFindWordsResult(int taskId_ = 0) : TaskResult(taskId_)
{
    /// <summary>The cells of the found words, "first,last;first,last" or "a-b-c"; for a text to reveal, "x..x".</summary>
    public string? selections;

    protected override void WriteResult(Json result) => result["selections"] = selections;

    protected override void ReadResult(Json result) => selections = TextOrNull(result["selections"]);
}
