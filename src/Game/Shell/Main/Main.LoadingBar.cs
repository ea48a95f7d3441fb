namespace Quendrix;

/// <summary>Moves the loading bar evenly from step to step, however quickly the steps are done.</summary>
public partial class Main
{
    /// <summary>For the whole bar, in seconds.</summary>
    const double ShortestStart = 0.7;

    double reachedProgress, stepStart, glideStart, glideSeconds;
    double glidePercent;

    /// <summary>A step that took long moves the bar at once; after a quick one it glides.</summary>
    IEnumerator<Wait> ReachProgress(double percent)
    {
        double way = percent - reachedProgress, seconds = way / 100 * ShortestStart;
        glideStart = Clock.RealTime;
        glideSeconds = Math.Max(0, seconds - (glideStart - stepStart));
        glidePercent = glideSeconds > 0 ? way * glideSeconds / seconds : 0;
        reachedProgress = percent;
        if (glideSeconds > 0) yield return Wait.RealSeconds(glideSeconds);
        stepStart = Clock.RealTime;
    }

    void MoveLoadingBar()
    {
        double left = glideSeconds > 0 ? Math.Clamp(1 - (Clock.RealTime - glideStart) / glideSeconds, 0, 1) : 0;
        float shown = (float)(reachedProgress - glidePercent * left);
        // The bar never goes back, even where its own clock was ahead.
        if (shown > LoadingProgress.Instance.Progress) LoadingProgress.Instance.SetProgress(shown);
    }
}
