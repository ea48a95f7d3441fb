namespace Quendrix.Models.Results;

public sealed class TaskFirstLetterResult(int taskId_ = 0) : TaskResult(taskId_)
{
    /// <summary>The letters of each row, with "_" for an empty place.</summary>
    public string[]? words;

    protected override void WriteResult(Json result)
    {
        if (words is [_, ..]) result["words"] = ArrayOf(words);
    }

    protected override void ReadResult(Json result)
    {
        if (result["words"].IsArray) words = result["words"].EachText();
    }
}
