namespace Quendrix.Models.Results;

public sealed class TaskTextsMapResult(int taskId_ = 0) : TaskResult(taskId_);
