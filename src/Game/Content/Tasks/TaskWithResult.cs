namespace Quendrix.Models.Tasks;

/// <summary>A task whose answers are kept.</summary>
public class TaskWithResult : Task
{
    public override bool HasResult => true;
}
