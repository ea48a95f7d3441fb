/*
 * Makes tweens for values outside the engine's objects. The Value overloads turn getter, setter
 * and goal into Vector4, and Free makes a ValueTween of them. It has no target, so it runs to its
 * end unless it is killed or For gives it an owner.
 */
using System.Numerics;

namespace Quendrix.Engine;

// Values of anything, through a getter and a setter. With "For" they end with their owner.
public abstract partial class Tween
{
    public static Tween Value(Func<float> get, Action<float> set, float to, float seconds) =>
        Free(() => new(get(), 0, 0, 0), v => set(v.X), new(to, 0, 0, 0), seconds);

    /// <summary>
    /// Goes through the methods for Vec3, relying on the conversions between the two types.
    /// </summary>
    public static Tween Value(Func<Vec2> get, Action<Vec2> set, Vec2 to, float seconds) =>
        Free(() => TweenProperty.From(get()), v => set(TweenProperty.ToVec3(v)), TweenProperty.From(to), seconds);

    public static Tween Value(Func<Vec3> get, Action<Vec3> set, Vec3 to, float seconds) =>
        Free(() => TweenProperty.From(get()), v => set(TweenProperty.ToVec3(v)), TweenProperty.From(to), seconds);

    public static Tween Value(Func<Color> get, Action<Color> set, Color to, float seconds) =>
        Free(() => TweenProperty.From(get()), v => set(TweenProperty.ToColor(v)), TweenProperty.From(to), seconds);

    /// <summary>
    /// The property is of Kind.Value, which Tween.GiveWay leaves alone.
    /// </summary>
    static ValueTween Free(Func<Vector4> get, Action<Vector4> set, Vector4 to, float seconds) =>
        new(null, TweenProperty.Free(get, set), to, seconds);
}
