using System.Numerics;

namespace Quendrix.Engine;

/// <summary>
/// Moves the points of one attachment, as long as its slot shows it. The curve's value at key n is n, so that what lies
/// between two keys says how far the points have gone from the one shape to the other.
/// </summary>
public sealed class BendTimeline(int slot, Attachment attachment, KeyCurve curve, Vector2[][] offsets) : SkeletonTimeline
{
    public override (Type, int) Target => (typeof(BendTimeline), slot);
    public override float End => curve.End;

    public override void Apply(SkeletonPose pose, float time, float weight)
    {
        if (time < curve.Start || pose.AttachmentOf(slot)?.Shape != attachment) return;
        var key = curve.KeyAt(time);
        var part = curve.At(time) - key;
        var from = offsets[key];
        var to = offsets[Math.Min(key + 1, offsets.Length - 1)];
        var bend = pose.Bend(slot, attachment);
        for (var i = 0; i < bend.Length; i++)
            bend[i] = Vector2.Lerp(bend[i], Vector2.Lerp(from[i], to[i], part), weight);
    }

    public override void Copy(SkeletonPose from, SkeletonPose to) => to.CopyBend(from, slot);
}
