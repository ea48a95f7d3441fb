namespace Quendrix;

/// <summary>The way around a carousel. Angles are whole degrees; what stands at 0 is in front.</summary>
/// <param name="Shift">Subtracted from each angle: with 90 the front is at the lower end of the ellipse.</param>
/// <param name="StepAngle">Between two neighbours.</param>
/// <param name="Speed">Degrees a second.</param>
/// <param name="ScaleLoss">How much smaller an item is at the very back.</param>
/// <param name="ColorLoss">How much darker; like the scale when it is negative.</param>
/// <param name="IsSingleChoice">The item that arrives in front is selected.</param>
public sealed record CarouselRing(Vec2 Center, Vec2 Radii, int Shift, int StepAngle, float Speed, float ScaleLoss, float ColorLoss = -1,
    bool IsColorEffect = false, bool IsFadeEffect = false, bool IsSingleChoice = false)
{
    const float FrontScale = 1.2f, DepthPerDegree = 0.5f, FadedFrom = 95;

    /// <summary>The position of an angle, relative to the ring's centre.</summary>
    public Vec2 PlaceOf(float angle)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angle - Shift));
        return Radii * new Vec2(cos, sin);
    }

    /// <summary>The same angle between 0 and 359.</summary>
    public static int ClampAngle(int angle) => (angle % 360 + 360) % 360;

    /// <summary>How far an angle is from the front: 0 to 180.</summary>
    public static int FromFront(int angle) => angle <= 180 ? angle : 360 - angle;

    public float ScaleAt(int angle) => FrontScale * (1 - ScaleLoss / 180 * FromFront(angle));

    /// <summary>How much further back than the front.</summary>
    public static float DepthAt(int angle) => DepthPerDegree * FromFront(angle);

    public Color ColorAt(int angle)
    {
        int away = FromFront(angle);
        float light = IsFadeEffect && away > FadedFrom ? 0 : 1 - (ColorLoss < 0 ? ScaleLoss : ColorLoss) / 180 * away;
        return new(light, light, light, IsFadeEffect ? light : 1);
    }
}
