namespace Quendrix.Models.Results;

public sealed class TaskVideoResult(int taskId_ = 0) : TaskResult(taskId_);
