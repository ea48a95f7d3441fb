using System.Numerics;

namespace Quendrix.Engine;

/// <summary>
/// A turn in space. Euler angles are degrees, turned about z first, then x, then y, and read back as 0 to 360.
/// A positive turn about z goes from x to y: against the clock as the camera sees it.
/// </summary>
public readonly struct Rotation(Quaternion value) : IEquatable<Rotation>
{
    readonly Quaternion value = value;

    public static readonly Rotation None = new(Quaternion.Identity);

    public static Rotation FromEuler(Vec3 degrees)
    {
        if (degrees.X == 0 && degrees.Y == 0)
            return degrees.Z == 0 ? None : new(Axis(Vector3.UnitZ, degrees.Z));
        return new(Axis(Vector3.UnitY, degrees.Y) * Axis(Vector3.UnitX, degrees.X) * Axis(Vector3.UnitZ, degrees.Z));
    }

    public static Rotation AboutZ(float degrees) => new(Axis(Vector3.UnitZ, degrees));

    /// <summary>Along the shorter way.</summary>
    public static Rotation Slerp(Rotation a, Rotation b, float t) => new(Quaternion.Slerp(a.value, b.value, t));

    public Rotation Inverse => new(Quaternion.Conjugate(value));

    /// <summary>As it is seen in a space whose axes with a scale below 0 are turned round.</summary>
    public Rotation Mirrored(Vec3 scale)
    {
        if (scale is { X: >= 0, Y: >= 0, Z: >= 0 }) return this;
        float x = scale.X < 0 ? -1 : 1, y = scale.Y < 0 ? -1 : 1, z = scale.Z < 0 ? -1 : 1;
        return new(new Quaternion(value.X * y * z, value.Y * x * z, value.Z * x * y, value.W));
    }

    public Vec3 EulerAngles
    {
        get
        {
            var m = Matrix4x4.CreateFromQuaternion(value);
            var sin = -Math.Clamp(m.M32, -1, 1);
            var cos = MathF.Sqrt(m.M31 * m.M31 + m.M33 * m.M33);
            float x = MathF.Atan2(sin, cos), y, z;
            if (cos > 1e-3f)
            {
                y = MathF.Atan2(m.M31, m.M33);
                z = MathF.Atan2(m.M12, m.M22);
            }
            else
            {
                y = MathF.Atan2(-m.M13, m.M11);
                z = 0;
            }
            return new(Degrees(x), Degrees(y), Degrees(z));
        }
    }

    public static Rotation operator *(Rotation a, Rotation b) => new(a.value * b.value);
    public static Vec3 operator *(Rotation r, Vec3 v) => Vector3.Transform(v, r.value);
    public static bool operator ==(Rotation a, Rotation b) => MathF.Abs(Quaternion.Dot(a.value, b.value)) > 0.9999999f;
    public static bool operator !=(Rotation a, Rotation b) => !(a == b);

    public Quaternion ToQuaternion() => value;

    public bool Equals(Rotation other) => value.Equals(other.value);
    public override bool Equals(object? obj) => obj is Rotation r && Equals(r);
    public override int GetHashCode() => value.GetHashCode();
    public override string ToString() => EulerAngles.ToString();

    static Quaternion Axis(Vector3 axis, float degrees) => Quaternion.CreateFromAxisAngle(axis, degrees * MathF.PI / 180);

    static float Degrees(float radians)
    {
        var d = radians * 180 / MathF.PI;
        if (MathF.Abs(d) < 1e-4f) return 0;
        return d < 0 ? d + 360 : d;
    }
}
