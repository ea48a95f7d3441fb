/*
 * Takes the start from the property when the base class asks for it, then sets a value between
 * start and goal for each share. Numbers is a bit mask of the components that it moves.
 */
using System.Numerics;

namespace Quendrix.Engine;

/// <summary>Moves one to four numbers in a straight line.</summary>
sealed class ValueTween : Tween
{
    readonly TweenProperty property;
    readonly Vector4 wanted;
    Vector4 start;

    public ValueTween(EngineObject? target, TweenProperty property, Vector4 to, float seconds, int? numbers = null)
        : base(target, moves: property.Of)
    {
        this.property = property;
        Numbers = numbers ?? property.Numbers;
        wanted = to;
        Duration = Math.Max(seconds, 0);
        // Comes last, when the fields that TakeStart and Apply read are filled.
        if (Duration == 0) ApplyAtOnce();
    }

    private protected override double Duration { get; }

    private protected override void TakeStart() => start = property.Get(Target!);

    private protected override void Apply(float share)
    {
        // The goal itself is used at 1, free of rounding errors. From 2 to 6, a share of 0.25
        // gives 3 and 1.5 gives 8.
        var value = share == 1 ? wanted : start + (wanted - start) * share;
        if (InWholeUnits) value = Vector4.Round(value);
        if (Numbers != property.Numbers)
        {
            // Read afresh at each step, so changes made elsewhere to the other components survive.
            // A mask of 3 writes components 0 and 1 only.
            var others = property.Get(Target!);
            for (var i = 0; i < 4; i++)
                if ((Numbers & 1 << i) == 0) value[i] = others[i];
        }
        property.Set(Target!, value);
    }
}
