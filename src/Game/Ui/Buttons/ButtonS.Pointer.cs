namespace Quendrix;

public partial class ButtonS
{
    const float PressSeconds = 0.1f;
    const double SeriesSeconds = 0.5, LongSeconds = 1.3, VeryLongSeconds = 3, SuperLongSeconds = 9, SettlingSeconds = 3;
    const int ImpatientTaps = 5;

    bool isUp, isDown, isDoubleClick, wasDown;
    double? downTime, refusedSince;
    Vec3 pressPosition, swipe;
    Vec2 placeAtPress;

    // Taps that follow each other quickly.
    int taps;
    double firstTap;
    string tappedBelow = "";

    protected override void OnMouseDownS()
    {
        CountTaps();
        pressPosition = InputS.mousePosition;
        if (IsBlocked) return;
        downTime = Clock.Time;
        if (taps > 1) isDoubleClick = taps == 2;

        scaleTween?.Complete();
        jumpTween?.Complete();
        scaleTween = Object.ScaleTo(RestScale(Object) * (SetNotScaleOnClick ? 1 : clickScale), PressSeconds);
        wasDown = isDown = true;
        if (!muteClickSound) ButtonSounds.PlayPress();
        isLongPress = isVeryLongPress = isSuperLongPress = false;
        placeAtPress = Object.Position;
        onDown?.Call?.Invoke(Object.Name);
    }

    protected override void OnMouseUpAsButtonS()
    {
        if (allButtonsDisabled)
        {
            Refuse();
            return;
        }
        refusedSince = null;
        if (IsBlocked || Object.GetAbove<IPulled>()?.IsPull(InputS.mousePosition - pressPosition) == true) return;

        if (wasDown && !HasMovedAway) isUp = true;
        if (Clock.Time - downTime is > LongSeconds and var held)
        {
            isLongPress = true;
            isVeryLongPress = held > VeryLongSeconds;
            isSuperLongPress = held > SuperLongSeconds;
            downTime = null;
        }
        DoCompleteFrontAnim();
        if (isLongPress) onLongClick?.Call?.Invoke(Object.Name);
        TellClick();
    }

    protected override void OnMouseUpS()
    {
        if (!Enabled) return;
        swipe = InputS.mousePosition - pressPosition;
        if (IsSwipe)
        {
            taps = 0;
            onSwipe?.Call?.Invoke(swipe);
        }
        isDown = false;
        scaleTween?.Complete();
        scaleTween = Object.ScaleTo(RestScale(Object), PressSeconds).Ease(Ease.OutBack);
        if (!isPaused && !muteClickSound) ButtonSounds.PlayRelease();
    }

    bool IsBlocked => !Enabled || isPaused || mainScript && isLoadingProcess;

    bool IsSwipe => swipe.Length >= TapFilter.TapWay;

    /// <summary>A list was scrolled with the finger on the button.</summary>
    bool HasMovedAway => Vec2.Distance(Object.Position, placeAtPress) >= TapFilter.TapWay;

    void Refuse()
    {
        refusedSince ??= Clock.RealTime;
        if (Clock.RealTime - refusedSince < SettlingSeconds) return;
        Dbg.LogWarning("ButtonS Error: allButtonsDisabled = true !!! even after 3 seconds ");
        refusedSince = null;
    }

    void CountTaps()
    {
        var below = Object.Parent?.Name ?? "";
        if (below == tappedBelow && Clock.RealTime - firstTap <= SeriesSeconds && !IsSwipe) taps++;
        else (taps, firstTap, tappedBelow) = (1, Clock.RealTime, below);
        if (taps < ImpatientTaps) return;
        Dbg.LogDevWarning($"{PathForLog} flags status: IsEnabled={Enabled} isPaused={isPaused} LoadingProgressActive={isLoadingProcess}",
            "More than 5 clicks within 1.5 sec.", "ButtonS", forceShowOnScreen: true);
        taps = 0;
        tappedBelow = "";
        firstTap = double.NegativeInfinity;
    }

    string PathForLog => string.Join('.', Object.Path.Split('/').TakeLast(8));
}
