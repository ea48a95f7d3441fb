using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>
/// A small record that a task is made of: an answer, a word, a frame of a story. Each reads itself from one JSON object;
/// made without one, it has the values that missing keys give.
/// </summary>
public abstract class TaskPart(Task? task = null)
{
    public readonly Task? task = task;
}
