namespace Quendrix.Models.Results;

public sealed class TaskMemorizeKeyVerseResult(int taskId_ = 0) : TaskResult(taskId_)
{
    /// <summary>The verse as the child left it, in the form of its view.</summary>
    public string text = "";
    /// <summary>What the wheel of the sea battle points at.</summary>
    public string selected = "";
    public int additionalPoints;

    protected override void WriteResult(Json result)
    {
        result["text"] = text;
        result["selected"] = selected;
        result["additional_points"] = additionalPoints;
    }

    protected override void ReadResult(Json result)
    {
        text = result["text"].AsText();
        selected = result["selected"].AsText();
        additionalPoints = result["additional_points"].AsInt();
    }
}
