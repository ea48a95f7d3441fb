namespace Quendrix.Engine;

/// <summary>
/// What moves, turns, scales and colours things over time. A newer tween takes the value over from an older one, unless
/// that is endless or a part of a sequence; shakes and punches come on top. Without seconds it is done at once.
/// </summary>
public static class Tweens
{
    public static Tween MoveTo(this SceneObject o, Vec3 to, float seconds) => Place(o, TweenProperty.Position, to, seconds);

    /// <summary>Keeps the depth.</summary>
    public static Tween MoveTo(this SceneObject o, Vec2 to, float seconds) => Place(o, TweenProperty.Position, to, seconds, TweenProperty.XY);

    public static Tween MoveTo(this SceneObject o, Axis axis, float to, float seconds) =>
        Place(o, TweenProperty.Position, All(to), seconds, (int)axis);

    public static Tween MoveLocallyTo(this SceneObject o, Vec3 to, float seconds) => Place(o, TweenProperty.LocalPosition, to, seconds);

    /// <summary>Keeps the depth.</summary>
    public static Tween MoveLocallyTo(this SceneObject o, Vec2 to, float seconds) =>
        Place(o, TweenProperty.LocalPosition, to, seconds, TweenProperty.XY);

    public static Tween MoveLocallyTo(this SceneObject o, Axis axis, float to, float seconds) =>
        Place(o, TweenProperty.LocalPosition, All(to), seconds, (int)axis);

    public static Tween ScaleTo(this SceneObject o, Vec3 to, float seconds) => Place(o, TweenProperty.Scale, to, seconds);

    /// <summary>Keeps the scale of the depth.</summary>
    public static Tween ScaleTo(this SceneObject o, Vec2 to, float seconds) => Place(o, TweenProperty.Scale, to, seconds, TweenProperty.XY);

    public static Tween ScaleTo(this SceneObject o, float to, float seconds) => Place(o, TweenProperty.Scale, All(to), seconds);

    public static Tween ScaleTo(this SceneObject o, Axis axis, float to, float seconds) => Place(o, TweenProperty.Scale, All(to), seconds, (int)axis);

    /// <summary>The short way to these angles in the world.</summary>
    public static Tween TurnTo(this SceneObject o, Vec3 degrees, float seconds) => new TurnTween(o, degrees, seconds, added: false, world: true);

    public static Tween TurnLocallyTo(this SceneObject o, Vec3 degrees, float seconds) =>
        new TurnTween(o, degrees, seconds, added: false, world: false);

    /// <summary>All the way through the angles, several turns if they go beyond 360.</summary>
    public static Tween SpinTo(this SceneObject o, Vec3 degrees, float seconds) => Place(o, TweenProperty.Angles, degrees, seconds);

    /// <summary>About its own axes.</summary>
    public static Tween TurnBy(this SceneObject o, Vec3 degrees, float seconds) => new TurnTween(o, degrees, seconds, added: true, world: false);

    public static Tween ColorTo(this Visual visual, Color to, float seconds) =>
        new ValueTween(visual, TweenProperty.Color, TweenProperty.From(to), seconds);

    public static Tween FadeTo(this Visual visual, float alpha, float seconds) =>
        new ValueTween(visual, TweenProperty.Color, new(alpha), seconds, TweenProperty.W);

    /// <summary>Swings to and fro around wherever it is; <paramref name="randomness"/> is how many degrees a swing may go beside it.</summary>
    public static Tween ShakePosition(this SceneObject o, Vec3 strength, float seconds, float swingsPerSecond = 10,
        float randomness = 90, bool fading = true) =>
        ShakeTween.Shake(o, TweenProperty.LocalPosition, strength, seconds, swingsPerSecond, randomness, fading);

    public static Tween ShakeRotation(this SceneObject o, Vec3 strength, float seconds, float swingsPerSecond = 10,
        float randomness = 90, bool fading = true) =>
        ShakeTween.Shake(o, TweenProperty.Angles, strength, seconds, swingsPerSecond, randomness, fading);

    public static Tween ShakeScale(this SceneObject o, Vec3 strength, float seconds, float swingsPerSecond = 10,
        float randomness = 90, bool fading = true) =>
        ShakeTween.Shake(o, TweenProperty.Scale, strength, seconds, swingsPerSecond, randomness, fading);

    /// <summary>A push that swings out; with an elasticity of 0 it never swings to the other side.</summary>
    public static Tween PunchPosition(this SceneObject o, Vec3 by, float seconds, float swingsPerSecond = 10, float elasticity = 1) =>
        ShakeTween.Punch(o, TweenProperty.LocalPosition, by, seconds, swingsPerSecond, elasticity);

    public static Tween PunchRotation(this SceneObject o, Vec3 by, float seconds, float swingsPerSecond = 10, float elasticity = 1) =>
        ShakeTween.Punch(o, TweenProperty.Angles, by, seconds, swingsPerSecond, elasticity);

    public static Tween PunchScale(this SceneObject o, Vec3 by, float seconds, float swingsPerSecond = 10, float elasticity = 1) =>
        ShakeTween.Punch(o, TweenProperty.Scale, by, seconds, swingsPerSecond, elasticity);

    // An object's tweens are those of its place, rotation and scale; a visual has its own, of its colour.

    public static bool HasTweens(this EngineObject target) => TweenRunner.Any(target);

    /// <summary>The target's tweens stop where they are and call no <see cref="Tween.Then"/>.</summary>
    public static void KillTweens(this EngineObject target) => TweenRunner.ForEach(target, static (t, o) => t.KillFor(o));

    /// <summary>The target's tweens jump to their ends and call back.</summary>
    public static void CompleteTweens(this EngineObject target) => TweenRunner.ForEach(target, static (t, o) => t.CompleteFor(o));

    /// <summary>Like <see cref="CompleteTweens"/>, but what runs without an end goes on.</summary>
    public static void FinishTweens(this EngineObject target) => TweenRunner.ForEach(target, static (t, o) =>
    {
        if (!t.IsEndless) t.CompleteFor(o);
    });

    public static void PauseTweens(this EngineObject target) => TweenRunner.ForEach(target, static (t, _) => t.Pause());
    public static void ResumeTweens(this EngineObject target) => TweenRunner.ForEach(target, static (t, _) => t.Resume());

    static ValueTween Place(SceneObject o, TweenProperty property, Vec3 to, float seconds, int? numbers = null) =>
        new(o, property, TweenProperty.From(to), seconds, numbers);

    static Vec3 All(float v) => new(v, v, v);
}
