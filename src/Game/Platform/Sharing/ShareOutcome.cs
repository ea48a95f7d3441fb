namespace Quendrix;

/// <summary>What came of sharing; the action and the destination are words for the analytics events.</summary>
public readonly record struct ShareOutcome(bool IsShared, string Action, string Destination)
{
    public static ShareOutcome Failed(string destination) => new(false, "error", destination);
}
