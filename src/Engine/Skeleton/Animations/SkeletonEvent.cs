namespace Quendrix.Engine;

/// <summary>A sign that an animation gives at a certain time.</summary>
public sealed record SkeletonEvent(string Name)
{
    public float Time { get; init; }
    public int Int { get; init; }
    public float Float { get; init; }
    public string Text { get; init; } = "";
    public string AudioPath { get; init; } = "";
    public float Volume { get; init; } = 1;
}
