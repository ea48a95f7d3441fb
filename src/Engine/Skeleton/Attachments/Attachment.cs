using System.Numerics;

namespace Quendrix.Engine;

/// <summary>
/// Something that sits in a slot: points that follow one bone, or several bones with a weight each.
/// </summary>
public abstract class Attachment(string name, AttachmentPoints points)
{
    public string Name => name;
    public AttachmentPoints Points => points;

    /// <summary>The attachment whose bending animations hold for this one: itself, or the one it borrows its points from.</summary>
    public Attachment Shape => Lender ?? this;
    internal Attachment? Lender { get; init; }

    /// <summary>Writes the points as they lie now, in the figure's own space.</summary>
    public void Place(SkeletonPose pose, int slot, Span<Vector2> target) =>
        points.Place(pose, pose.Data.Slots[slot].Bone.Index, pose.BendOf(slot, this), target);
}
