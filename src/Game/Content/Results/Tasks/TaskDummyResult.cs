/*
 * Remembers a single reward number between runs.
 */
namespace Quendrix.Models.Results;

public sealed class TaskDummyResult(int taskId_ = 0) : TaskResult(taskId_)
{
    /// <summary>The daily welcome gift that was given last.</summary>
    public int lastReward;

    protected override void WriteResult(Json result)
    {
        // Zero is not written; on reading, a value that isn't a number leaves the field as it is.
        if (lastReward >= 1) result["last_reward"] = lastReward;
    }

    protected override void ReadResult(Json result) => lastReward = Number(result["last_reward"], lastReward);
}
