using Quendrix.Handlers;
using static Quendrix.Handlers.AnimStoryProgress;

namespace Quendrix;

/// <summary>Taps on the video, and the timeline and navigation bar, which leave while it plays.</summary>
public sealed partial class VideoScreen
{
    const float AtStartSeconds = 5, AfterTapSeconds = 4, BarLeavesEarlier = 1, SeekPatience = 0.5f;

    /// <summary>A tap between these shares of the height, counted from the middle, plays and pauses. One below brings the controls.</summary>
    const float PlayZoneBottom = -0.3f, PlayZoneTop = 0.35f;

    /// <summary>The seconds of playing until the controls have gone.</summary>
    float targetTime = AtStartSeconds;
    bool timerEnable, isSeekMode;

    /// <summary>Where a drag on the timeline wants to go. Each seek starts a decoder, so one waits for the one before.</summary>
    float? wantedPercent;

    /// <summary>For how long the picture of a seek has been missing.</summary>
    float seekSeconds;

    static bool IsBarVisible => _NavigationBar is { IsVisible: true };

    public void ShowControls(bool isNaviShow)
    {
        if (isNaviShow || animStoryProgress.State != ShowMode.hidden) _NavigationBar?.SetVisible(true);
        animStoryProgress.Show(IsBarVisible ? ShowMode.up : ShowMode.def);
        (targetTime, timerEnable) = (AfterTapSeconds, true);
    }

    void AddTimeline(bool isDiamondsOnProgress)
    {
        animStoryProgress = AnimStoryProgress.CreateInstance(Object, disableCCBtn: true);
        animStoryProgress.IsDimondsShow = isDiamondsOnProgress;
        animStoryProgress.Show(ShowMode.def);
        animStoryProgress.SubscribeOnSeekSet(isHeld => isSeekMode = isHeld);
        animStoryProgress.SubscribeOnProgress((percent, _, _, _) =>
        {
            if (percent is >= 0 and <= 100) wantedPercent = percent;
        });
    }

    protected override void OnMouseUpAsButtonS()
    {
        float y = mainCamera.ToWorld(InputS.mousePosition).Y / ScreenHeight;
        if (y <= PlayZoneBottom) ShowControls(isNaviShow: false);
        else if (y >= PlayZoneTop) return;
        else if (IsPlaying) Pause();
        else Play();
    }

    protected override void OnFrame()
    {
        if (wantedPercent is { } wanted && !videoPlayer.IsSeeking)
        {
            wantedPercent = null;
            Seek(wanted / 100);
        }
        TellOfSeeking();
        if (!IsPlaying) return;
        NeverSleep.SetNeverSleep();
        if (timerEnable) CountDown();
        if (videoPlayer.IsSeeking || isSeekMode) return;
        animStoryProgress.SetProgress(Percent);
        OnPogress?.Invoke(Percent);
    }

    /// <summary>That part of a film may still be on its way from the server.</summary>
    void TellOfSeeking()
    {
        if (videoPlayer.IsSeeking)
        {
            seekSeconds += Clock.Delta;
            if (seekSeconds > SeekPatience) ShowLoadingIndicatorSimple();
        }
        else if (seekSeconds > 0)
        {
            seekSeconds = 0;
            HideLoadingIndicatorSimple();
        }
    }

    void CountDown()
    {
        targetTime -= Clock.Delta;
        if (targetTime > BarLeavesEarlier) return;
        if (IsBarVisible) _NavigationBar!.SetVisible(false);
        timerEnable = targetTime > 0;
        if (!timerEnable) animStoryProgress.Show(ShowMode.hidden);
        else if (animStoryProgress.State == ShowMode.up) animStoryProgress.Show(ShowMode.def);
    }
}
