/*
 * Keeps one text for an image task; a stored null comes back as null, not as empty text.
 */
namespace Quendrix.Models.Results;

public sealed class TaskImageResult(int taskId_ = 0) : TaskResult(taskId_)
{
    public string? text;

    protected override void WriteResult(Json result) => result["text"] = text;

    protected override void ReadResult(Json result) => text = TextOrNull(result["text"]);
}
