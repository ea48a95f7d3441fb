namespace Quendrix;

/// <summary>What came of sharing; the action and the destination are words for the analytics events.</summary>
/// <param name="IsNew">False when the family had the same copy already: there is no reward for it.</param>
public readonly record struct ShareOutcome(bool IsShared, string Action, string Destination, bool IsNew = true)
{
    public static ShareOutcome Failed(string destination) => new(false, "error", destination);
}
