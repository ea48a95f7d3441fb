namespace Quendrix.Engine;

public static class Easing
{
    /// <summary>Where a movement names none.</summary>
    public const Ease Default = Ease.OutQuad;

    public const Ease None = Ease.Linear;

    /// <summary>Lets the back curves swing a tenth of the way beyond their end.</summary>
    public const float Overshoot = 1.70158f;

    /// <summary>The share of the way after a share of the time.</summary>
    public static float At(Ease ease, float time, float overshoot = Overshoot)
    {
        if (time <= 0) return 0;
        if (time >= 1) return 1;
        if (ease == Ease.Linear) return time;
        var (curve, way) = Math.DivRem((int)ease - 1, 3);
        return way switch
        {
            0 => In(time),
            1 => 1 - In(1 - time),
            _ => time < 0.5f ? In(2 * time) / 2 : 1 - In(2 - 2 * time) / 2,
        };

        float In(float t) => curve switch
        {
            0 => 1 - MathF.Cos(t * MathF.PI / 2),
            1 => t * t,
            2 => t * t * t,
            3 => t * t * t * t,
            4 => t * t * t * t * t,
            5 => MathF.Pow(2, 10 * (t - 1)),
            6 => 1 - MathF.Sqrt(1 - t * t),
            7 => t * t * ((overshoot + 1) * t - overshoot),
            8 => -MathF.Pow(2, 10 * (t - 1)) * MathF.Sin((t - 1.075f) * MathF.Tau / 0.3f),
            _ => 1 - Bounced(1 - t),
        };
    }

    /// <summary>A ball that falls and jumps up three times, each time less.</summary>
    static float Bounced(float t)
    {
        const float steepness = 7.5625f, part = 1 / 2.75f;
        var (middle, height) = t switch
        {
            < part => (0f, 0f),
            < 2 * part => (1.5f * part, 0.75f),
            < 2.5f * part => (2.25f * part, 0.9375f),
            _ => (2.625f * part, 0.984375f),
        };
        return steepness * (t - middle) * (t - middle) + height;
    }
}
