/*
 * Swaps a slot's attachment at keys with nothing in between: the last key reached decides which
 * name the pose shows.
 */
namespace Quendrix.Engine;

/// <summary>Shows one attachment after the other in a slot.</summary>
public sealed class AttachmentTimeline(int slot, float[] times, string?[] names) : SkeletonTimeline
{
    readonly KeyCurve keys = new(times, times);

    public override (Type, int) Target => (typeof(AttachmentTimeline), slot);
    public override float End => keys.End;

    public override void Apply(SkeletonPose pose, float time, float weight)
    {
        // Names cannot be blended, so a weight below 0.5 leaves the slot alone.
        if (time >= keys.Start && weight >= 0.5f) pose.Show(slot, names[keys.KeyAt(time)]);
    }

    public override void Copy(SkeletonPose from, SkeletonPose to) => to.CopyAttachment(from, slot);
}
