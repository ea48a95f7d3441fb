/*
 * Copies the place, turn and scale of one bone to an object. While switched on, the follower
 * stands in its figure's Followers list; joining also places it at once. Follow(leader) finds the
 * bone by name and hands its matrix, which is in the figure's space, to the overload that writes
 * the object's transform.
 */
using System.Numerics;

namespace Quendrix.Engine;

/// <summary>
/// Keeps its object where a bone of a figure is. Its depth stays its own. Below the figure's object, or anywhere else.
/// </summary>
public class BoneFollower : Behaviour
{
    SkeletonFigure? figure;
    BoneData? known;

    /// <summary>The nearest figure above unless another one is set.</summary>
    public SkeletonFigure? Figure
    {
        get => figure ??= Object.GetAbove<SkeletonFigure>();
        set
        {
            // Must come before the field changes, or the old figure would keep this follower in
            // its list.
            if (IsOn) figure?.Followers.Remove(this);
            figure = value;
            if (IsOn) Join();
        }
    }

    public string Bone { get; set; } = "root";
    public bool FollowsRotation { get; set; } = true;
    public bool FollowsScale { get; set; } = true;

    protected internal override void OnEnable() => Join();

    protected internal override void OnDisable() => figure?.Followers.Remove(this);

    void Join()
    {
        if (Figure is not { } leader) return;
        leader.Followers.Add(this);
        Follow(leader);
    }

    internal virtual void Follow(SkeletonFigure leader)
    {
        if (leader.Data is not { } data) return;
        // The found bone is reused until the name changes or the figure's data holds a different
        // bone at that index.
        if (known == null || known.Name != Bone || data.Bones.ElementAtOrDefault(known.Index) != known) known = data.FindBone(Bone);
        if (known != null) Follow(leader, leader.Pose.Bone(known.Index));
    }

    private protected void Follow(SkeletonFigure leader, in Matrix3x2 bone)
    {
        Vec3 at = new Vec2(bone.M31, bone.M32);
        // A direct child of the figure already shares its space; any other object needs the detour
        // through world space.
        if (Object.Parent != leader.Object)
        {
            at = leader.Object.ToWorld(at);
            if (Object.Parent is { } parent) at = parent.ToLocal(at);
        }
        Object.LocalPosition = at.WithZ(Object.LocalPosition.Z);

        if (FollowsRotation)
        {
            var turn = Rotation.AboutZ(MathF.Atan2(bone.M12, bone.M11) * (180 / MathF.PI));
            if (Object.Parent == leader.Object) Object.LocalRotation = turn;
            else Object.Rotation = leader.Object.TurnToWorld(turn);
        }
        if (FollowsScale) Object.LocalScale = ScaleOf(bone).WithZ(1);
    }

    private protected static Vec3 ScaleOf(in Matrix3x2 bone)
    {
        // Dividing the determinant by the x length gives a signed height: axes (0, 2) and (-3, 0)
        // give 2 and 3, while (0, 2) and (3, 0) give 2 and -3, a mirrored bone. An x axis of
        // almost no length cannot divide, so the plain y length is used.
        var x = new Vector2(bone.M11, bone.M12).Length();
        return new(x, x < 1e-9f ? new Vector2(bone.M21, bone.M22).Length() : bone.GetDeterminant() / x);
    }
}
