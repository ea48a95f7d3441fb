namespace Quendrix.Models.Results;

/// <summary>A story's result that always writes its keys.</summary>
public sealed class TaskMapResult(int taskId_ = 0) : TaskAnimatedStoryResult(taskId_)
{
    protected override bool HasAnswers => true;
}
