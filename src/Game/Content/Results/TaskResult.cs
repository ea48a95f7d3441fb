/*
 * Holds how far a task has come; Status is saved as its number, so the order of its names matters.
 */
namespace Quendrix.Models.Results;

public partial class TaskResult
{
    public enum Status { Opened, FullyViewed, Done }

    public Status status;
}
