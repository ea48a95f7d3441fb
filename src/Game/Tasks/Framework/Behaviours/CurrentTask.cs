using Quendrix.Models.Tasks;

namespace Quendrix.Handlers;

/// <summary>On the lesson's "Task" object: tells the behaviour beside it and the screen below it which task to show.</summary>
public sealed class CurrentTask : Behaviour
{
    public Task? task;
}
