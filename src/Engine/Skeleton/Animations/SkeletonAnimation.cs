namespace Quendrix.Engine;

/// <summary>A named movement of a skeleton. Its length is the time of its last key.</summary>
public sealed class SkeletonAnimation
{
    readonly HashSet<(Type, int)> targets;

    public SkeletonAnimation(string name, IReadOnlyList<SkeletonTimeline> timelines, IReadOnlyList<SkeletonEvent> events)
    {
        Name = name;
        Timelines = timelines;
        Events = events;
        targets = [.. timelines.Select(t => t.Target)];
        Length = timelines.Select(t => t.End).Concat(events.Select(e => e.Time)).DefaultIfEmpty().Max();
    }

    public string Name { get; }
    public float Length { get; }
    public IReadOnlyList<SkeletonTimeline> Timelines { get; }

    /// <summary>In the order of their times.</summary>
    public IReadOnlyList<SkeletonEvent> Events { get; }

    public bool Moves(SkeletonTimeline timeline) => targets.Contains(timeline.Target);
}
