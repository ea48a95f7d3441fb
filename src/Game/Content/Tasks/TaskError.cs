namespace Quendrix.Models.Tasks;

/// <summary>Stands where a task can't be read; the rest of the lesson goes on.</summary>
public sealed class TaskError : Task
{
    public string description = "";
}
