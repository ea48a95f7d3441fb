namespace Quendrix;

/// <summary>All that happens when one event of a task comes.</summary>
public sealed class TEventHandlerContainer
{
    public TEventHandler[] handlers = [];
}
