namespace Quendrix.Models.Results;

public sealed class TaskClassifyResult(int taskId_ = 0) : TaskResult(taskId_)
{
    /// <summary>The items of each group: "item|item|". A group without items has none.</summary>
    public string?[]? answers;

    protected override void WriteResult(Json result)
    {
        if (answers is [_, ..]) result["answers"] = Json.Array(answers.Select(answer => (Json)answer));
    }

    protected override void ReadResult(Json result)
    {
        if (result["answers"].IsArray) answers = result["answers"].Each(answer => answer.AsTextIfGiven());
    }
}
