namespace Quendrix;

/// <summary>What happens to one object when a task's event comes.</summary>
public sealed class TEventHandler
{
    public TEventObject? tObject;
    public string[] actions = [];
    public string parameters = "";
}
