namespace Quendrix.Models.Results;

public sealed class TaskSlideshowResult(int taskId_ = 0) : TaskResult(taskId_)
{
    /// <summary>Not stored.</summary>
    public bool isLastSlide;
}
