using System.Numerics;

namespace Quendrix.Engine;

/// <summary>
/// The geometry of bones. A matrix holds the bone's own x axis (M11, M12), its y axis (M21, M22) and its origin.
/// </summary>
static class BoneMath
{
    public static Matrix3x2 Local(ReadOnlySpan<float> v)
    {
        var x = Direction(v[SkeletonPose.Rotation] + v[SkeletonPose.ShearX]) * v[SkeletonPose.ScaleX];
        var y = Direction(v[SkeletonPose.Rotation] + v[SkeletonPose.ShearY] + 90) * v[SkeletonPose.ScaleY];
        return new(x.X, x.Y, y.X, y.Y, v[SkeletonPose.X], v[SkeletonPose.Y]);
    }

    /// <summary>A child's place in the space of its parent's parent. The position always follows the parent wholly.</summary>
    public static Matrix3x2 Join(in Matrix3x2 child, in Matrix3x2 parent, BoneInheritance inheritance)
    {
        var joined = child * parent;
        if (inheritance == BoneInheritance.Normal) return joined;

        var axes = inheritance switch
        {
            BoneInheritance.NoRotation => child * StretchOf(parent),
            BoneInheritance.NoScale => child * TurnOf(child, parent, mirrored: parent.GetDeterminant() < 0),
            BoneInheritance.NoScaleOrMirroring => child * TurnOf(child, parent, mirrored: false),
            _ => child,
        };
        axes.Translation = joined.Translation;
        return axes;
    }

    /// <summary>The parent's stretch along its own axes, without its turn.</summary>
    static Matrix3x2 StretchOf(in Matrix3x2 parent)
    {
        var length = new Vector2(parent.M11, parent.M12).Length();
        if (length < 1e-9f) return default;
        var angle = MathF.Atan2(parent.M12, parent.M11);
        var stretch = Matrix3x2.CreateScale(length, MathF.Abs(parent.GetDeterminant()) / length);
        return Matrix3x2.CreateRotation(-angle) * stretch * Matrix3x2.CreateRotation(angle);
    }

    /// <summary>The turn that brings the child's x axis to where the parent points it.</summary>
    static Matrix3x2 TurnOf(in Matrix3x2 child, in Matrix3x2 parent, bool mirrored)
    {
        var own = new Vector2(child.M11, child.M12);
        var seen = Vector2.TransformNormal(own, parent);
        var before = MathF.Atan2(own.Y, own.X);
        var after = MathF.Atan2(seen.Y, seen.X);
        return Matrix3x2.CreateRotation(-before) * Matrix3x2.CreateScale(1, mirrored ? -1 : 1) * Matrix3x2.CreateRotation(after);
    }

    static Vector2 Direction(float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * (MathF.PI / 180));
        return new(cos, sin);
    }
}
