namespace Quendrix;

/// <summary>
/// Makes one event of all that the system says when somebody turns to the game or away from it: a window that is minimised
/// loses the keyboard as well.
/// </summary>
public class AppStateController : QuendrixController
{
    /// <summary>A message that repeats within so many seconds is ignored.</summary>
    const double Echo = 1;

    const string ToForeground = "appForeground", ToBackground = "appBackground";

    /// <summary>Whether the game went to the background, and "appFocus" or "appPause".</summary>
    public static event Action<bool, string>? OnAppStateChangeEvent;

    string lastEvent = "";
    double lastTime;

    public bool isAppPaused { get; private set; }

    /// <param name="seconds">Since the last change.</param>
    protected virtual void OnApplicationStateChange(bool isBackground, string eventName, string flavor, float seconds) { }

    protected override void OnFocus(bool focused) => Tell(!focused, "appFocus");
    protected override void OnPause(bool paused) => Tell(paused, "appPause");

    void Tell(bool isBackground, string flavor)
    {
        string eventName = isBackground ? ToBackground : ToForeground;
        double seconds = Clock.RealTime - lastTime;
        if (seconds <= Echo && eventName == lastEvent) return;
        isAppPaused = isBackground;
        OnAppStateChangeEvent?.Invoke(isBackground, flavor);
        OnApplicationStateChange(isBackground, eventName, flavor, (float)seconds);
        (lastEvent, lastTime) = (eventName, Clock.RealTime);
    }
}
