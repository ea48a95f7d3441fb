namespace Quendrix.Models.Results;

public sealed class TaskMemorizeKeyVerseResult(int taskId_ = 0) : TaskResult(taskId_)
{
    /// <summary>The verse as the child left it, in the form of its view.</summary>
    public string text = "";
    /// <summary>What the wheel of the sea battle points at.</summary>
    public string selected = "";
    public int additionalPoints;
    /// <summary>What the keys of the keyboard view have earned so far. It is paid when the verse is complete.</summary>
    public int runningReward;

    protected override void WriteResult(Json result)
    {
        result["text"] = text;
        result["selected"] = selected;
        result["additional_points"] = additionalPoints;
        if (runningReward > 0) result["running_reward"] = runningReward;
    }

    protected override void ReadResult(Json result)
    {
        text = result["text"].AsText();
        selected = result["selected"].AsText();
        additionalPoints = result["additional_points"].AsInt();
        runningReward = result["running_reward"].AsInt();
    }
}
