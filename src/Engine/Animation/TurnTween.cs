/*
 * Turns an object to a rotation or by added angles. TakeStart records the start and, for a turn to
 * a rotation, the axis and angle of the way there. Apply then works out the rotation from the
 * start and the share, so that no rounding errors add up over the frames.
 */
using System.Numerics;

namespace Quendrix.Engine;

/// <summary>Turns an object: the short way to a rotation, or by angles about its own axes.</summary>
sealed class TurnTween : Tween
{
    readonly SceneObject o;
    readonly Vec3 degrees;
    readonly bool added, world;
    Rotation start;
    Vector3 axis;
    float angle;

    public TurnTween(SceneObject o, Vec3 degrees, float seconds, bool added, bool world) : base(o, moves: TweenProperty.Kind.Rotation)
    {
        this.o = o;
        this.degrees = degrees;
        this.added = added;
        this.world = world;
        Duration = Math.Max(seconds, 0);
        // Stays last, since it calls TakeStart and Apply, which read the fields set above.
        if (Duration == 0) ApplyAtOnce();
    }

    private protected override double Duration { get; }

    private protected override void TakeStart()
    {
        start = world ? o.Rotation : o.LocalRotation;
        if (added) return;
        var way = (Rotation.FromEuler(degrees) * start.Inverse).ToQuaternion();
        // Half a turn goes the way in which it was given.
        if (way.W < -1e-4f) way = -way;
        axis = new(way.X, way.Y, way.Z);
        // The vector's length is the sine of half the angle and W its cosine: 0.707 and 0.707 give
        // 2 * 45 = 90 degrees.
        angle = 2 * MathF.Atan2(axis.Length(), way.W);
        // Without a turn there is no axis, and normalizing a zero vector would give NaN.
        axis = angle < 1e-6f ? Vector3.UnitZ : Vector3.Normalize(axis);
    }

    private protected override void Apply(float share)
    {
        // Added angles are scaled before they become a rotation, so 720 degrees make two full
        // turns. The end of the other way is set exactly, free of rounding.
        var now = added ? start * Rotation.FromEuler(degrees * share)
            : share == 1 ? Rotation.FromEuler(degrees)
            : new Rotation(Quaternion.CreateFromAxisAngle(axis, angle * share)) * start;
        if (world) o.Rotation = now;
        else o.LocalRotation = now;
    }
}
