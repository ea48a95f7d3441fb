/*
 * Keeps one typed text; null and empty text stay distinct on reading, because TextOrNull passes
 * null through.
 */
namespace Quendrix.Models.Results;

public sealed class TaskInputTextResult(int taskId_ = 0) : TaskResult(taskId_)
{
    /// <summary>What the child typed.</summary>
    public string? text;

    protected override void WriteResult(Json result) => result["text"] = text;

    protected override void ReadResult(Json result) => text = TextOrNull(result["text"]);
}
