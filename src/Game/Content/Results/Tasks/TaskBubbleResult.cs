/*
 * Adds no answers of its own, so only the keys common to all results are stored.
 */
namespace Quendrix.Models.Results;

public sealed class TaskBubbleResult(int taskId_ = 0) : TaskResult(taskId_);
