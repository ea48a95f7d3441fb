namespace Quendrix;

/// <summary>What the game does in every frame, and when somebody turns to it or away.</summary>
public partial class Main
{
    /// <summary>A button with a price has to lie so long under a finger that taps on.</summary>
    const double SecondsBeforeBuying = 1.5;

    /// <summary>The game came to the foreground for the first time.</summary>
    public bool isFirstForeground = true;

    protected override void OnFrame()
    {
        TapFilter.IsOn = !IsGamePlayed;
        TapFilter.ShortestWait = MessageBox.IsOfferOpen ? SecondsBeforeBuying
            : AvatarsScene.IsOpen ? AvatarsScene.SecondsBetweenTaps : TapFilter.UsualWait;
        // Until a bought hint has shown its first step, only the buttons of the bar take taps.
        TapFilter.Approves = HandHelper.IsOwed ? static o => o?.GetAbove<NaviBar>() is not null : null;
        if (!didMainStartCompleted) MoveLoadingBar();
        NoticeSleep();
        UpdateAppTime();
        if (didMainStartCompletedWithHome) DownloadLessonAssetsController.CheckForDownload();
        if (DeviceInput.KeyWentDown("Escape") && IsBackController)
        {
            if (!didMainStartCompleted) return;
            BackController.DoBack();
        }
    }

    static bool IsGamePlayed => _LessonScene is { } scene && scene.ShowingTask() && scene.GetCurrentTaskScript() is { IsGame: true }
        && !HintsPanel.IsInSight && !DialogM.isShown() && !CustomDialog.isInstance;

    protected override void OnApplicationStateChange(bool isBackground, string eventName, string flavor, float seconds)
    {
        if (isBackground) EngagementFlow_OnBackground(seconds);
        else
        {
            totalTimeSpentInBackground += seconds;
            if (didMainStartCompleted || isFirstForeground) EngagementFlow_OnForeground(seconds);
        }
        var properties = WhereTheChildIs();
        (properties["flavor"], properties["timeInMode"]) = (flavor, seconds);
        SendEvent(eventName, properties);
        if (isBackground) Analytics?.EndSession();
    }

    protected override void OnQuit()
    {
        // Another font takes effect with the next start.
        if (Features.HasFlag("enableNewFont")) Settings.SetFlag(Settings.IsNewFont, true);
        Painting.PaintingFiles.Flush();
        ResultFolder.RetryFailedSaves();
        LessonIconController.SaveIconsToFetch();
        SendEvent("appQuit", []);
    }
}
