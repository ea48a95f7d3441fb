/*
 * Holds three floats in an immutable value whose operators work component by component and return
 * new vectors. Implicit conversions tie it to Vec2 and to the Vector3 of System.Numerics, which is
 * how Rotation can hand it to the framework and return the outcome.
 */
using System.Numerics;

namespace Quendrix.Engine;

/// <summary>A point, direction or scale in space. "==" forgives rounding: a squared distance below 1e-10 counts as equal.</summary>
public readonly struct Vec3(float x, float y, float z = 0) : IEquatable<Vec3>
{
    public readonly float X = x, Y = y, Z = z;

    public static readonly Vec3 Zero = new(0, 0, 0), One = new(1, 1, 1);

    public float SquaredLength => X * X + Y * Y + Z * Z;
    public float Length => MathF.Sqrt(SquaredLength);
    public Vec3 Normalized => Length is > 0 and var l ? this / l : Zero;

    public Vec3 WithX(float x) => new(x, Y, Z);
    public Vec3 WithY(float y) => new(X, y, Z);
    public Vec3 WithZ(float z) => new(X, Y, z);

    /// <summary>
    /// The factor isn't held to 0 to 1: from 0 to 10, a t of 1.5 gives 15.
    /// </summary>
    public static Vec3 Lerp(Vec3 a, Vec3 b, float t) => a + (b - a) * t;
    public static float Distance(Vec3 a, Vec3 b) => (a - b).Length;
    public static float Dot(Vec3 a, Vec3 b) => a.X * b.X + a.Y * b.Y + a.Z * b.Z;
    /// <summary>
    /// At right angles to both; x with y gives z, and swapping the two flips the sign.
    /// </summary>
    public static Vec3 Cross(Vec3 a, Vec3 b) => new(a.Y * b.Z - a.Z * b.Y, a.Z * b.X - a.X * b.Z, a.X * b.Y - a.Y * b.X);

    public static Vec3 operator +(Vec3 a, Vec3 b) => new(a.X + b.X, a.Y + b.Y, a.Z + b.Z);
    public static Vec3 operator -(Vec3 a, Vec3 b) => new(a.X - b.X, a.Y - b.Y, a.Z - b.Z);
    public static Vec3 operator -(Vec3 a) => new(-a.X, -a.Y, -a.Z);
    public static Vec3 operator *(Vec3 a, Vec3 b) => new(a.X * b.X, a.Y * b.Y, a.Z * b.Z);
    public static Vec3 operator *(Vec3 a, float f) => new(a.X * f, a.Y * f, a.Z * f);
    public static Vec3 operator *(float f, Vec3 a) => a * f;
    public static Vec3 operator /(Vec3 a, float f) => new(a.X / f, a.Y / f, a.Z / f);
    /// <summary>
    /// That is a distance of 1e-5. Floats from 128 on lie further apart than this, so there only
    /// the same numbers are equal. Vectors equal here may still differ as keys, which go by Equals
    /// and the hash.
    /// </summary>
    public static bool operator ==(Vec3 a, Vec3 b) => (a - b).SquaredLength < 1e-10f;
    public static bool operator !=(Vec3 a, Vec3 b) => !(a == b);

    /// <summary>
    /// Z becomes 0. As Vec3 converts back as well, adding a Vec2 to a Vec3 is ambiguous to the
    /// compiler until one of them is cast.
    /// </summary>
    public static implicit operator Vec3(Vec2 v) => new(v.X, v.Y);
    public static implicit operator Vector3(Vec3 v) => new(v.X, v.Y, v.Z);
    public static implicit operator Vec3(Vector3 v) => new(v.X, v.Y, v.Z);

    /// <summary>Exact, so that vectors can be keys.</summary>
    public bool Equals(Vec3 other) => X.Equals(other.X) && Y.Equals(other.Y) && Z.Equals(other.Z);
    public override bool Equals(object? obj) => obj is Vec3 v && Equals(v);
    public override int GetHashCode() => HashCode.Combine(X, Y, Z);
    public override string ToString() => FormattableString.Invariant($"({X:0.###}, {Y:0.###}, {Z:0.###})");
}
