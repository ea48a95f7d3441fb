namespace Quendrix;

/// <summary>When the top bar slides in and out. Both counters move the one factor, so a change of either brings the bar in.</summary>
public abstract partial class ScorePanel
{
    public const int ALWAYS_VISIBLE = 0, NEVER_VISIBLE = 1, VISIBLE_ON_NEW_SCORE = 2;

    /// <summary>Seconds that the bar stays after a change, and then of rest before it goes.</summary>
    const float animScoreFullTime = 1.1f, IdleSeconds = 1.4f;
    const float ShowSpeed = 3, HideSpeed = 2, LongestStep = 0.1f, NotSet = -1;

    /// <summary>Heights of the bar's lower edge. Nothing slides until <see cref="SetBarShownPosition"/> was called.</summary>
    public static float yShownPosition = NotSet, yHiddenPosition = NotSet, yHalfHiddenPosition = NotSet;
    public static bool ForceStayShown;

    static float currentHiddenPosY = NotSet, timeIdleSt;

    /// <summary>0 hidden, 1 shown; and the value that the bar was last placed for.</summary>
    static float topbarVisiblePosY, prevTopbarVisiblePosY = NotSet;

    /// <summary>How far the bar has come out of its resting place, from 0 to 1.</summary>
    public static float ShownPart => topbarVisiblePosY;

    double lastTimeActualScoreChanged = double.NegativeInfinity;
    int prevVisibilityMode = -1;
    bool isHidden, isFullHideMode;

    public int CurrentVisibilityMode { get; private set; } = NEVER_VISIBLE;

    public void SetVisibilityMode(int mode)
    {
        CurrentVisibilityMode = mode;
        isHidden = mode == NEVER_VISIBLE;
        ForceStayShown = false;
        if (mode != VISIBLE_ON_NEW_SCORE) SetBgFill(true);
        if (mode == ALWAYS_VISIBLE) RefreshScore(isFinal: true, forceUpdate: true);
    }

    /// <param name="yShownPos">The upper edge of the bar when it is shown.</param>
    /// <param name="centering">The counter stands in the middle of the bar, not in its upper half.</param>
    public void SetBarShownPosition(float yShownPos, bool centering = false)
    {
        float belowFrame = AppConfig.EnableHomeSceneBorder && !centering ? 0.8f * padding : 0;
        yShownPosition = yShownPos - topbarHightBase + 0.1f * padding - belowFrame;
        yHalfHiddenPosition = (ScreenHeight - topbarHightBase) / 2;
        currentHiddenPosY = yHiddenPosition;
        prevVisibilityMode = -1;
        prevTopbarVisiblePosY = NotSet;
        Object.LocalPosition = new(0, centering ? topbarHightBase / 2 : topbarHightBase - Size.Y / 2 + 0.2f * padding, CounterPosZ);
        Resize(Size.X);
    }

    /// <summary>Shows the bar until it is told to hide, or a score or the mode changes.</summary>
    public void ShowPanel(bool isNaviMode = false)
    {
        NoteNewScore();
        prevTopbarVisiblePosY = NotSet;
        ForceStayShown = true;
        if (isNaviMode) PlaceBar(z: naviBarPosZ);
    }

    public void HidePanel()
    {
        NoteNewScore();
        isHidden = true;
        ForceStayShown = false;
        timeIdleSt = IdleSeconds + LongestStep;
        prevTopbarVisiblePosY = NotSet;
        PlaceBar(z: topBarPosZ);
    }

    /// <summary>Hides the bar without sliding.</summary>
    public void ForceHidePanel()
    {
        HidePanel();
        topbarVisiblePosY = 0;
        UpdateTopBarPosY(0);
    }

    /// <summary>Whether the hidden bar leaves the screen, or keeps its lower half in it. Gives the previous value.</summary>
    public bool SetFullHiddenMode(bool value)
    {
        bool previous = isFullHideMode;
        isFullHideMode = value;
        currentHiddenPosY = value ? yHiddenPosition : yHalfHiddenPosition;
        prevTopbarVisiblePosY = NotSet;
        ForceStayShown = false;
        return previous;
    }

    /// <summary>Shows or hides the bar without sliding.</summary>
    public void SetTopBarPosition(bool isHide)
    {
        topbarVisiblePosY = isHide ? 0 : 1;
        if (yShownPosition != NotSet) PlaceBar(!isHide ? yShownPosition : isFullHideMode ? yHiddenPosition : yHalfHiddenPosition, topBarPosZ);
    }

    /// <param name="p">0 hidden, 1 shown.</param>
    public static void UpdateTopBarPosY(float p)
    {
        if (yShownPosition != NotSet) PlaceBar(yShownPosition * p + (1 - p) * currentHiddenPosY);
    }

    protected override void OnFrame()
    {
        if (CurrentVisibilityMode == NEVER_VISIBLE && prevVisibilityMode == NEVER_VISIBLE) return;
        prevVisibilityMode = CurrentVisibilityMode;
        if (yShownPosition == NotSet) return;

        float seconds = Math.Min(Clock.Delta, LongestStep);
        bool isCounting = ScoreShownInScorePanel != actualScore;
        if (isCounting)
        {
            Count(seconds);
            timeIdleSt = 0;
        }
        if (!isHidden && (isCounting || Clock.Time - lastTimeActualScoreChanged < animScoreFullTime)) SlideIn(seconds);
        else Rest(seconds);
        if (CurrentVisibilityMode != VISIBLE_ON_NEW_SCORE) topbarVisiblePosY = CurrentVisibilityMode == ALWAYS_VISIBLE ? 1 : 0;

        if (this is not StarScorePanel || topbarVisiblePosY == prevTopbarVisiblePosY) return;
        prevTopbarVisiblePosY = topbarVisiblePosY;
        UpdateTopBarPosY(topbarVisiblePosY);
    }

    static void SlideIn(float seconds)
    {
        topbarVisiblePosY = Math.Min(topbarVisiblePosY + ShowSpeed * seconds, 1);
        timeIdleSt = 0;
    }

    static void Rest(float seconds)
    {
        timeIdleSt += seconds;
        if (timeIdleSt > IdleSeconds && !ForceStayShown) topbarVisiblePosY = Math.Max(topbarVisiblePosY - HideSpeed * seconds, 0);
    }

    static void PlaceBar(float? y = null, float? z = null)
    {
        if (topbarObj) topbarObj.LocalPosition = new(0, y ?? topbarObj.LocalPosition.Y, z ?? topbarObj.LocalPosition.Z);
    }

    void NoteNewScore()
    {
        lastTimeActualScoreChanged = Clock.Time;
        isHidden = false;
    }
}
