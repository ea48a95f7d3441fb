namespace Quendrix.Engine;

/// <summary>Remembers when something came to where a finger may be tapping on, for <see cref="TapFilter"/>.</summary>
public sealed class Arrival
{
    internal static readonly Arrival LongAgo = new() { CameAt = double.NegativeInfinity, WaitsFrom = double.NegativeInfinity };

    internal double CameAt { get; private init; } = Clock.RealTime;

    /// <summary>Later than its coming once a tap was refused.</summary>
    internal double WaitsFrom { get; set; } = Clock.RealTime;
}
