namespace Quendrix;

/// <summary>Keeps the display from going dark for a while after every touch, and while stories play.</summary>
public class NeverSleep : Behaviour
{
    const double Seconds = 15, SecondsInAutoTest = 180;

    static double lastRequest = double.NegativeInfinity;

    public static bool IsAwake => Clock.RealTime - lastRequest <= (Settings.isAutoTest ? SecondsInAutoTest : Seconds);

    public static void SetNeverSleep() => lastRequest = Clock.RealTime;

    protected override void OnLateFrame()
    {
        if (Host.Current is { } host && host.StaysAwake != IsAwake) host.StaysAwake = IsAwake;
    }
}
