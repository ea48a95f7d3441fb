using Quendrix.Models.Tasks;

namespace Quendrix;

public sealed partial class NaviBar
{
    NaviMode currentMode;

    /// <summary>False while the bar shows the pause layout.</summary>
    bool isFirst = true;

    /// <summary>The check mark that the pause layout replaced comes back after it.</summary>
    bool hadCheckMark;

    public static ButtonTypes DefaultHintBtn => AppConfig.IsPartner ? ButtonTypes.Ru : ButtonTypes.Question;

    static Task? RunningTask => _LessonScene ? _LessonScene.GetCurrentTaskScript()?.currentTask : null;
    static bool IsAnyTaskViewed => _LessonNavigation && _LessonNavigation.IsAnyViewedTask();

    public NaviMode ButtonsMode { get => currentMode; set => SetMode(value); }
    public bool IsDoneMode => currentMode == NaviMode.Done;

    public void SetTaskMode() => SetMode(NaviMode.Task);
    public void SetResultMode() => SetMode(NaviMode.LResult);
    public void SetLessonInfoMode() => SetMode(NaviMode.LInfo);
    public void SetPauseMenuMode() => ChangeMode(NaviMode.Pause);
    public void SetDonePanelMode(bool value) => ChangeMode(value ? NaviMode.Done : NaviMode.Task);
    public void ResetButtonsMode() => currentMode = NaviMode.None;

    public void SetModeOnHideDonePanel()
    {
        int screen = _lesson?.currentTaskIdx ?? 0;
        bool restoresCheckMark = currentMode == NaviMode.Pause && hadCheckMark;
        ChangeMode(screen < 0 ? NaviMode.LInfo : screen == LessonNavigation.resultScreenTaskIdx ? NaviMode.LResult : NaviMode.Task);
        if (restoresCheckMark && currentMode == NaviMode.Task) SetCheckMarkMode();
    }

    public void SetOnErrorMode()
    {
        SetMode(NaviMode.Task);
        StopFwdButtonTimer();
        for (int slot = HintSlot; slot < ForwardSlot; slot++) EnableButton(slot, false);
    }

    void ChangeMode(NaviMode mode)
    {
        if (mode != currentMode) SetMode(mode);
    }

    public void SetMode(NaviMode mode)
    {
        hadCheckMark = mode == NaviMode.Pause && Forward.ButtonType == ButtonTypes.CheckMark;
        currentMode = mode;
        SetScaleOnDone(false);
        for (int slot = 0; slot < ForwardSlot; slot++) buttonScripts[slot].Object.LocalPosition = SlotPos(slot);
        var looks = LooksOf(mode);
        for (int slot = 0; slot < ForwardSlot; slot++) Dress(slot, looks[slot]);
        TurnPauseIcon(isOver: mode == NaviMode.Pause);
        Forward.isVisible = true;
        DressForward(mode);
        if (looks[MusicSlot] is (ButtonTypes.Music, true) && !Settings.MusicOn) buttonScripts[MusicSlot].SetButtonOff();
    }

    /// <summary>The four left buttons. An icon of null hides the button.</summary>
    (ButtonTypes? Icon, bool IsEnabled)[] LooksOf(NaviMode mode)
    {
        (ButtonTypes?, bool) back = (ButtonTypes.Backward, true), home = (ButtonTypes.Home, true), up = (ButtonTypes.Up, true);
        (ButtonTypes?, bool) hint = (DefaultHintBtn, true), music = (ButtonTypes.Music, true), none = (null, false);
        var task = RunningTask;
        return mode switch
        {
            NaviMode.Task => [back, HintLookOf(task), up, (ButtonTypes.Music, task?.isAllowBgMusic ?? true)],
            NaviMode.Pause =>
            [
                (ButtonTypes.Backward, SelectedThumbnail > 0), home, up,
                (ButtonTypes.Replay, _lesson?.isThereViewedTask() == true && task?.viewStr != "quiz"),
            ],
            NaviMode.Done => [back, (OperatingSystem.IsAndroid() ? ButtonTypes.ShareAndroid : ButtonTypes.ShareiOS, true), up, music],
            NaviMode.LResult => [back, home, up, (ButtonTypes.Replay, IsAnyTaskViewed)],
            NaviMode.LInfo => [(ButtonTypes.Backward, false), home, up, (ButtonTypes.Replay, IsAnyTaskViewed)],
            NaviMode.Video => [back, none, home, none],
            NaviMode.LInfo_NoTasks => [home, none, none, none],
            _ => [back, hint, (ButtonTypes.Group, true), music],
        };
    }

    static int SelectedThumbnail => _LessonScene && _LessonScene.thumbnailsWidget ? _LessonScene.thumbnailsWidget.CurrentSelectedIdx : 0;

    static (ButtonTypes?, bool) HintLookOf(Task? task)
    {
        if (task is null) return (DefaultHintBtn, false);
        if (task.isAnimatedStory || task.TaskTypeView == "unjumble_jigsaw")
            return (AppConfig.IsPartner ? DefaultHintBtn : ButtonTypes.Settings, true);
        return (DefaultHintBtn, task.simpleTextHint != "" || task.hintsProp.Count > 0 && task.viewStr != "quiz");
    }

    void Dress(int slot, (ButtonTypes? Icon, bool IsEnabled) look)
    {
        var button = buttonScripts[slot];
        button.isVisible = look.Icon is not null;
        if (look.Icon is not { } icon) return;
        button.ButtonType = icon;
        if (button.OfflineTrfm) button.OfflineTrfm.Active = false;
        button.EnableButtonUI(look.IsEnabled);
    }

    void TurnPauseIcon(bool isOver)
    {
        if (isFirst != isOver) return;
        isFirst = !isOver;
        if (isOver) buttonUpRotateHandler.AnimToSecond();
        else buttonUpRotateHandler.AnimToFirst();
    }

    void DressForward(NaviMode mode)
    {
        switch (mode)
        {
            case NaviMode.Task:
                Forward.SetPauseTimer(false);
                Forward.StopPingPong(true);
                // Closing the pause menu doesn't free an arrow that waits for its ring.
                ShowForwardAs(ButtonTypes.Forward, isEnabled: !b4timer.IsTimerRun);
                break;
            case NaviMode.Pause:
                Forward.SetPauseTimer(true);
                Forward.StopPingPong();
                int count = _LessonScene && _LessonScene.thumbnailsWidget ? _LessonScene.thumbnailsWidget.ThumbnailsCount : 0;
                ShowForwardAs(ButtonTypes.Forward, isEnabled: SelectedThumbnail < count - 1);
                break;
            case NaviMode.Done:
                // Who taps on must not skip the praise.
                guards[ForwardSlot].BeginWait();
                StopFwdButtonTimer();
                SetFwdButtonPingPong();
                ShowForwardAs(ButtonTypes.ForwardBigBlu);
                break;
            case NaviMode.LResult:
                StopFwdButtonTimer();
                ShowForwardAs(ButtonTypes.Rewind, isEnabled: _lesson is not null && Lesson.IsNextAvailableAndDownloaded(_lesson.index));
                if (AppConfig.hideRewindButton) SpreadFourButtons();
                break;
            case NaviMode.Video:
                StopFwdButtonTimer();
                ShowForwardAs(ButtonTypes.Info);
                break;
            default:
                ShowForwardAs(mode == NaviMode.LInfo_NoTasks ? ButtonTypes.Rewind : ButtonTypes.Forward);
                break;
        }
    }

    /// <summary>Hides the forward button. The other four share the whole width.</summary>
    void SpreadFourButtons()
    {
        Forward.isVisible = false;
        for (int slot = 0; slot < ForwardSlot; slot++)
            buttonScripts[slot].Object.LocalPosition = SlotPos(BackSlot) + new Vec3(slot * 4 * BtnStep / 3, 0, 0);
    }
}
