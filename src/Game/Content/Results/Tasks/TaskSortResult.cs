namespace Quendrix.Models.Results;

/// <summary>The order of the answers. The screen is the quiz's, so both names and both keys mean the same list.</summary>
public sealed class TaskSortResult(int taskId_ = 0) : TaskChooseAnswersResult(taskId_)
{
    public int[]? answers { get => answerIds; set => answerIds = value; }

    protected override void WriteResult(Json result)
    {
        if (answers is [_, ..]) result["answers"] = ArrayOf(answers);
    }

    protected override void ReadResult(Json result)
    {
        base.ReadResult(result);
        if (result["answers"].IsArray) answers = result["answers"].EachInt();
    }
}
