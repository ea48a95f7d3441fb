namespace Quendrix.Models.Results;

public sealed class TaskClassifyResult(int taskId_ = 0) : TaskResult(taskId_)
{
    /// <summary>The items of each group: "item|item|".</summary>
    public string[]? answers;

    protected override void WriteResult(Json result)
    {
        if (answers is [_, ..]) result["answers"] = ArrayOf(answers);
    }

    protected override void ReadResult(Json result)
    {
        if (result["answers"].IsArray) answers = result["answers"].EachText();
    }
}
