using System.Numerics;

namespace Quendrix.Engine;

/// <summary>
/// Keeps its object where the bone of a slot with a bounding box is, and a polygon collider on it in the shape of the box.
/// </summary>
public sealed class BoxFollower : BoneFollower
{
    const float Hair = 0.01f;

    Vec2[] corners = [];
    SlotData? known;

    public string Slot { get; set; } = "";

    /// <summary>The box that the slot shows now; null while it shows none.</summary>
    public BoxAttachment? Box { get; private set; }

    /// <summary>In the object's own space; empty while the slot shows no box.</summary>
    public IReadOnlyList<Vec2> Corners => corners;

    internal override void Follow(SkeletonFigure leader)
    {
        if (leader.Data is not { } data) return;
        if (known == null || known.Name != Slot || data.Slots.ElementAtOrDefault(known.Index) != known) known = data.FindSlot(Slot);
        if (known == null) return;
        Bone = known.Bone.Name;
        base.Follow(leader);
        Box = leader.Pose.AttachmentOf(known.Index) as BoxAttachment;
        Place(leader, known);
    }

    /// <summary>Mostly the corners only move with the object, and stay the same in its own space.</summary>
    void Place(SkeletonFigure leader, SlotData slot)
    {
        var count = Box?.Points.Count ?? 0;
        Span<Vector2> placed = count <= 128 ? stackalloc Vector2[count] : new Vector2[count];
        Box?.Place(leader.Pose, slot.Index, placed);
        var isSame = count == corners.Length;
        if (!isSame) corners = new Vec2[count];
        for (var i = 0; i < count; i++)
        {
            var corner = ToOwn(leader, placed[i]);
            isSame &= Vec2.Distance(corner, corners[i]) < Hair;
            if (!isSame) corners[i] = corner;
        }
        if (!isSame) Object.GetOrAdd<PolygonCollider2D>().Points = corners;
    }

    Vec2 ToOwn(SkeletonFigure leader, Vector2 point)
    {
        Vec3 at = new Vec2(point.X, point.Y);
        if (Object.Parent != leader.Object) return Object.ToLocal(leader.Object.ToWorld(at));
        at = Object.LocalRotation.Inverse * (at - Object.LocalPosition);
        var scale = Object.LocalScale;
        return new(scale.X == 0 ? 0 : at.X / scale.X, scale.Y == 0 ? 0 : at.Y / scale.Y);
    }
}
