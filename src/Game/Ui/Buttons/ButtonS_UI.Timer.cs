namespace Quendrix;

public partial class ButtonS_UI
{
    CircleTimerScript? Timer => Object.GetBelow<CircleTimerScript>();

    public bool IsTimerRun => Timer is { IsTimerRun: true };

    /// <summary>Adds a ring that counts down the seconds until the button works again.</summary>
    public CircleTimerScript AttachTimer(float parentScale = 1, float radiusMaxShift = 16,
        QuendrixColors color = QuendrixColors.Red, float radiusMinShift = 35)
    {
        var timer = Object.GetOrAdd<CircleTimerScript>();
        timer.SetShowMode(false, false, parentScale, radiusMaxShift, ColorUtils.quendrixColors[color], radiusMinShift);
        return timer;
    }

    public void SetWithTimer(int timeSec) => Timer?.SetCircleTimer(timeSec);
    public void SetStopTimer() => Timer?.timStop();

    public void SetPauseTimer(bool value)
    {
        if (Timer is { } timer) timer.timPaused = value;
    }
}
