/*
 * Holds two floats in an immutable value: operators and With methods return new vectors, so one
 * can be shared or kept without being changed from elsewhere. Length, Normalized and Distance all
 * build on SquaredLength, while mixing with Vec3 goes through the implicit conversions.
 */
namespace Quendrix.Engine;

/// <summary>A point or size in two dimensions. "==" forgives rounding: a squared distance below 1e-10 counts as equal.</summary>
public readonly struct Vec2(float x, float y) : IEquatable<Vec2>
{
    public readonly float X = x, Y = y;

    public static readonly Vec2 Zero = new(0, 0), One = new(1, 1);

    public float SquaredLength => X * X + Y * Y;
    public float Length => MathF.Sqrt(SquaredLength);
    /// <summary>
    /// Zero for a vector without length, where dividing would give NaN; so the result isn't certain
    /// to have length 1. Components near 1e-23 count as none too, since their squares underflow to
    /// 0.
    /// </summary>
    public Vec2 Normalized => Length is > 0 and var l ? this / l : Zero;

    public Vec2 WithX(float x) => new(x, Y);
    public Vec2 WithY(float y) => new(X, y);

    /// <summary>The largest factor with which this size stays inside the room.</summary>
    public float ScaleToFit(Vec2 room) => Math.Min(room.X / X, room.Y / Y);

    public static Vec2 Lerp(Vec2 a, Vec2 b, float t) => a + (b - a) * t;
    public static float Distance(Vec2 a, Vec2 b) => (a - b).Length;
    public static float Dot(Vec2 a, Vec2 b) => a.X * b.X + a.Y * b.Y;
    /// <summary>
    /// Positive when b lies against the clock from a, with y up: (1, 0) and (0, 1) give 1, swapped
    /// they give -1. Parallel vectors give 0.
    /// </summary>
    public static float Cross(Vec2 a, Vec2 b) => a.X * b.Y - a.Y * b.X;

    public static Vec2 operator +(Vec2 a, Vec2 b) => new(a.X + b.X, a.Y + b.Y);
    public static Vec2 operator -(Vec2 a, Vec2 b) => new(a.X - b.X, a.Y - b.Y);
    public static Vec2 operator -(Vec2 a) => new(-a.X, -a.Y);
    public static Vec2 operator *(Vec2 a, Vec2 b) => new(a.X * b.X, a.Y * b.Y);
    public static Vec2 operator *(Vec2 a, float f) => new(a.X * f, a.Y * f);
    public static Vec2 operator *(float f, Vec2 a) => a * f;
    public static Vec2 operator /(Vec2 a, float f) => new(a.X / f, a.Y / f);
    public static bool operator ==(Vec2 a, Vec2 b) => (a - b).SquaredLength < 1e-10f;
    public static bool operator !=(Vec2 a, Vec2 b) => !(a == b);

    /// <summary>
    /// Drops Z without a cast in the code, so a Vec3 passed as a Vec2 loses its depth.
    /// </summary>
    public static implicit operator Vec2(Vec3 v) => new(v.X, v.Y);

    /// <summary>Exact, so that vectors can be keys.</summary>
    public bool Equals(Vec2 other) => X.Equals(other.X) && Y.Equals(other.Y);
    public override bool Equals(object? obj) => obj is Vec2 v && Equals(v);
    public override int GetHashCode() => HashCode.Combine(X, Y);
    public override string ToString() => FormattableString.Invariant($"({X:0.###}, {Y:0.###})");
}
