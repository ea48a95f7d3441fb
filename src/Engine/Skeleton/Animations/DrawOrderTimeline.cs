/*
 * Copies the complete order of the last key reached over the pose's own.
 */
namespace Quendrix.Engine;

/// <summary>Brings slots forward and back.</summary>
public sealed class DrawOrderTimeline(float[] times, int[][] orders) : SkeletonTimeline
{
    readonly KeyCurve keys = new(times, times);

    /// <summary>
    /// The order belongs to the whole pose, not to one slot, so two such timelines share index 0
    /// and count as one target.
    /// </summary>
    public override (Type, int) Target => (typeof(DrawOrderTimeline), 0);
    public override float End => keys.End;

    public override void Apply(SkeletonPose pose, float time, float weight)
    {
        if (time >= keys.Start && weight >= 0.5f) orders[keys.KeyAt(time)].CopyTo(pose.DrawOrder, 0);
    }

    public override void Copy(SkeletonPose from, SkeletonPose to) => from.DrawOrder.CopyTo(to.DrawOrder, 0);
}
