namespace Quendrix.Engine;

/// <summary>
/// The picture as the game knows it: always 960 units high, one pixel a unit, whatever the real display has.
/// Points on it count from the lower left corner.
/// </summary>
public static class Screen
{
    public const float Height = 960;

    public static float Width { get; private set; } = 540;

    public static float Aspect => Width / Height;

    /// <summary>Real pixels of one unit; only drawing needs it.</summary>
    public static float Density { get; private set; } = 1;

    /// <summary>The upright shape while the picture is turned.</summary>
    static float? uprightAspect;

    /// <summary>The picture has another shape now, which the window should follow.</summary>
    internal static event Action? Turned;

    /// <summary>Swaps an upright picture's shape for landscape, or back. One that was wide from the start stays as it is.</summary>
    public static void Turn(bool toLandscape)
    {
        if (toLandscape ? Aspect >= 1 : uprightAspect is null) return;
        float aspect = toLandscape ? 1 / Aspect : uprightAspect!.Value;
        uprightAspect = toLandscape ? Aspect : null;
        Shape(aspect, Density);
        Turned?.Invoke();
    }

    public static void Shape(float aspect, float density)
    {
        if (Height * aspect == Width && density == Density) return;
        Width = Height * aspect;
        Density = density;
        Scene.PictureChanged();
    }
}
