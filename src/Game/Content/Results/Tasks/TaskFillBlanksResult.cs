namespace Quendrix.Models.Results;

public sealed class TaskFillBlanksResult(int taskId_ = 0) : TaskResult(taskId_)
{
    /// <summary>The text in each blank, or in a text to read the marks of each paragraph.</summary>
    public List<string?> fills = [];
    /// <summary>The diamonds that each blank is worth.</summary>
    public List<int> rewards = [];
    public float scrollPos;

    protected override void WriteResult(Json result)
    {
        result["fills"] = ArrayOf(fills);
        result["rewards"] = ArrayOf(rewards);
        result["scroll_pos"] = scrollPos;
    }

    protected override void ReadResult(Json result)
    {
        fills = [.. result["fills"].EachText()];
        rewards = [.. result["rewards"].EachInt()];
        if (result["scroll_pos"].IsNumber) scrollPos = result["scroll_pos"].AsFloat();
    }
}
