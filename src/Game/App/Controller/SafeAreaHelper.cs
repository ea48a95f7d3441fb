namespace Quendrix;

/// <summary>
/// The part of the screen that no notch or system bar covers, in fractions from the lower left corner. A desktop has no
/// such things, so it is the whole screen there, unless a developer simulates a phone.
/// </summary>
public static class SafeAreaHelper
{
    public enum SimDevice { None, iPhoneX, iPhoneXsMax, Pixel3XL_LSL, Pixel3XL_LSR }

    // How much of the bar at the bottom is used after all.
    const float UsedOfBottom = 0.4f;

    static readonly Dictionary<SimDevice, (Rect Portrait, Rect Landscape)> simulated = new()
    {
        [SimDevice.iPhoneX] = (new(0, 0.04187192f, 1, 0.9039409f), new(0.054187194f, 0.056f, 0.89162564f, 0.944f)),
        [SimDevice.iPhoneXsMax] = (new(0, 0.03671706f, 1, 0.912527f), new(0.04910714f, 0.050724637f, 0.90178573f, 0.9492754f)),
        [SimDevice.Pixel3XL_LSL] = (new(0, 0, 1, 0.94222975f), new(0, 0, 0.94222975f, 1)),
        [SimDevice.Pixel3XL_LSR] = (new(0, 0, 1, 0.94222975f), new(0.05777027f, 0, 0.94222975f, 1)),
    };

    public static Rect GetSafeAreaScale(SimDevice simDevice, bool isLandscape)
    {
        if (!simulated.TryGetValue(simDevice, out var device)) return new(0, 0, 1, 1);
        return Widened(isLandscape ? device.Landscape : device.Portrait);
    }

    /// <summary>Gives back a part of the bar at the bottom, and as much at the top, as far as there is screen.</summary>
    public static Rect Widened(Rect safe)
    {
        float used = UsedOfBottom * safe.Y;
        return Rect.FromEdges(safe.Left, safe.Bottom - used, safe.Right, Math.Min(1, safe.Top + used));
    }
}
