namespace Quendrix.Engine;

/// <summary>What an animation does to one thing of a pose.</summary>
public abstract class SkeletonTimeline
{
    /// <summary>Equal for two timelines that move the same thing.</summary>
    public abstract (Type Kind, int Index) Target { get; }
    public abstract float End { get; }

    /// <summary>
    /// Changes the pose to how this timeline has it at a time; before its first key it changes nothing. With a weight
    /// below 1 the pose goes only part of the way.
    /// </summary>
    public abstract void Apply(SkeletonPose pose, float time, float weight);

    /// <summary>Takes over the thing that this timeline moves, and nothing else.</summary>
    public abstract void Copy(SkeletonPose from, SkeletonPose to);
}
