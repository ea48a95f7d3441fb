using System.Numerics;

namespace Quendrix.Engine;

/// <summary>Swings a value around wherever it is, from offset to offset, and ends with none.</summary>
sealed class ShakeTween : Tween
{
    readonly TweenProperty property;
    readonly Vector4[] offsets;
    Vector4 offset, before, written;

    ShakeTween(SceneObject target, TweenProperty property, float seconds, Vector4[] offsets) : base(target, Easing.None)
    {
        this.property = property;
        this.offsets = offsets;
        Duration = Math.Max(seconds, 0);
    }

    private protected override double Duration { get; }

    /// <summary>Its offset is a part of the value.</summary>
    public bool IsOn { get; private set; }

    /// <summary>To and fro along the strength, each swing up to <paramref name="randomness"/> degrees beside it.</summary>
    public static ShakeTween Shake(SceneObject o, TweenProperty property, Vec3 strength, float seconds,
        float swingsPerSecond, float randomness, bool fading)
    {
        var offsets = Offsets(seconds, swingsPerSecond);
        var along = MathF.Atan2(MathF.Abs(strength.Y), MathF.Abs(strength.X));
        for (var i = 1; i < offsets.Length - 1; i++)
        {
            var (sin, cos) = MathF.SinCos(along + Chance.Range(-randomness, randomness) * MathF.PI / 180);
            var size = fading ? 1 - (i - 1f) / (offsets.Length - 2) : 1;
            offsets[i] = new Vector4(strength.X * cos, strength.Y * sin, strength.Z, 0) * (i % 2 == 0 ? -size : size);
        }
        return new(o, property, seconds, offsets);
    }

    /// <summary>Out along a way and back through the start, by less each time; an elasticity of 0 never swings beyond it.</summary>
    public static ShakeTween Punch(SceneObject o, TweenProperty property, Vec3 by, float seconds, float swingsPerSecond, float elasticity)
    {
        var offsets = Offsets(seconds, swingsPerSecond);
        for (var i = 1; i < offsets.Length - 1; i++)
            offsets[i] = TweenProperty.From(by) * (i % 2 == 0 ? -elasticity : 1) * (1 - (i - 1f) / (offsets.Length - 2));
        return new(o, property, seconds, offsets);
    }

    static Vector4[] Offsets(float seconds, float swingsPerSecond) => new Vector4[Math.Max((int)(seconds * swingsPerSecond), 2) + 1];

    private protected override void TakeStart() { }

    private protected override void Apply(float share)
    {
        var place = Math.Clamp(share, 0, 1) * (offsets.Length - 1);
        var i = Math.Min((int)place, offsets.Length - 2);
        var t = place - i;
        offset = Vector4.Lerp(offsets[i], offsets[i + 1], t * t * (3 - 2 * t));
        if (IsOn || offset == Vector4.Zero) return;
        IsOn = true;
        before = written = property.Get(Target!);
        ShakeLayer.Add(this);
    }

    /// <summary>A value that was set during the shake is kept.</summary>
    public void Lift()
    {
        if (property.Get(Target!) == written) property.Set(Target!, before);
    }

    public void Put()
    {
        if (!Target!.IsAlive) return;
        before = property.Get(Target);
        property.Set(Target, before + offset);
        written = property.Get(Target);
        IsOn = offset != Vector4.Zero;
    }
}
