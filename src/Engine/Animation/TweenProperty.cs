/*
 * Lets tweens treat positions, angles, scales and colours alike, as a Vector4 read and written
 * through two delegates. The kind and the number bits tell Tween.GiveWay when a newer tween takes
 * over from an older one.
 */
using System.Numerics;

namespace Quendrix.Engine;

/// <summary>Something that tweens change, as up to four numbers. Only one of a kind moves each number of a target.</summary>
sealed record TweenProperty(TweenProperty.Kind Of, int Numbers, Func<EngineObject, Vector4> Get, Action<EngineObject, Vector4> Set)
{
    /// <summary>Its numbers, one bit each.</summary>
    public const int X = 1, Y = 2, Z = 4, W = 8, XY = X | Y, XYZ = XY | Z, All = XYZ | W;

    public enum Kind { Value, Position, Rotation, Scale, Color }

    /// <summary>
    /// Position and LocalPosition share a kind, so a tween of one replaces an older tween of the
    /// other on the same object. Color casts its target to Visual and throws for anything else.
    /// </summary>
    public static readonly TweenProperty
        Position = Place(Kind.Position, o => o.Position, (o, v) => o.Position = v),
        LocalPosition = Place(Kind.Position, o => o.LocalPosition, (o, v) => o.LocalPosition = v),
        Angles = Place(Kind.Rotation, o => o.LocalEulerAngles, (o, v) => o.LocalEulerAngles = v),
        Scale = Place(Kind.Scale, o => o.LocalScale, (o, v) => o.LocalScale = v),
        Color = new(Kind.Color, All, o => From(((Visual)o).Color), (o, v) => ((Visual)o).Color = ToColor(v));

    /// <summary>
    /// The delegates ignore the object they are given, so the tween needs no target.
    /// </summary>
    public static TweenProperty Free(Func<Vector4> get, Action<Vector4> set) => new(Kind.Value, All, _ => get(), (_, v) => set(v));

    /// <summary>
    /// W is read as 0 and dropped when written, hence the numbers XYZ. The target has to be a
    /// SceneObject, or the cast throws.
    /// </summary>
    static TweenProperty Place(Kind of, Func<SceneObject, Vec3> get, Action<SceneObject, Vec3> set) =>
        new(of, XYZ, o => From(get((SceneObject)o)), (o, v) => set((SceneObject)o, ToVec3(v)));

    public static Vector4 From(Vec3 v) => new(v.X, v.Y, v.Z, 0);
    public static Vector4 From(Color c) => new(c.R, c.G, c.B, c.A);
    public static Vec3 ToVec3(Vector4 v) => new(v.X, v.Y, v.Z);
    public static Color ToColor(Vector4 v) => new(v.X, v.Y, v.Z, v.W);
}
