using Quendrix.Handlers;
using static Quendrix.Handlers.AnimStoryProgress;
using static Quendrix.Models.Results.TaskResult;
using Quendrix.Utils;

namespace Quendrix.TaskScripts;

/// <summary>The timeline, the navigation bar that a tap brings up for a while, and the story's settings.</summary>
public partial class TaskAnimatedStoryScript
{
    const float ControlsAtStart = 5, ControlsAfterTap = 3.5f, BarLeavesEarlier = 1;
    const float BetweenSeeks = 0.2f, BeforeSameSeek = 0.8f, SecondTapSeconds = 2;
    const string Subtitles = "Subtitles", Timeline = "Timeline", HideTimelineFlag = "hideTimelineByTimeout";

    AnimStoryProgress? strip;
    bool hideHeaderText;

    /// <summary>The seconds until the controls go; 0 once they have gone.</summary>
    float controlsLeft = ControlsAtStart;
    double lastSeekTime = double.NegativeInfinity, lastJumpTime, barLeftAt = double.NegativeInfinity;
    int lastSoughtMegaFrame = -1;

    static bool IsBarVisible => _NavigationBar is { IsVisible: true };
    /// <summary>What is told can only be read.</summary>
    bool IsSilent => task.voiceoverAudioPath == "";

    static bool HidesTimeline => Settings.HasFlag(HideTimelineFlag);

    void CreateStrip()
    {
        if (!task.isProgressArea) return;
        strip = CreateInstance(Object, disableCCBtn: !AppConfig.isSubtitleBtn || IsSilent);
        strip.TakesPresses = IsStripReady;
        strip.SubscribeOnOnCCBtnUnderline(EnableSubTitles);
        strip.SubscribeOnProgress(SeekByProgressPct);
    }

    /// <summary>
    /// The second tap on a lesson's arrow falls on the strip, and so does one on the bar's arrow that has just gone. It would jump to the
    /// last scene, or switch the subtitles off.
    /// </summary>
    bool IsStripReady() => isRunning && Clock.Time - Math.Max(startedAt, barLeftAt) >= SecondTapSeconds;

    void ShowStrip()
    {
        if (!strip) return;
        strip.InitCrystallCountAndPosition([.. timeline.MegaFrames.Select(mega => mega.Start - timeline.MegaFrames[0].Start)], timeline.Length,
            [.. clickFrames.Select(timeline.MegaFrameOf)]);
        bool staysAway = IsMovieMode || task.belongsToGroupId >= 0 && HidesTimeline;
        strip.Show(IsBarVisible ? ShowMode.up : staysAway ? ShowMode.hidden : ShowMode.def);
    }

    protected void EnableSubTitles(bool value)
    {
        if (!header) return;
        task.ccBtnPushCount++;
        header.Slide(value);
        (controlsLeft, hideHeaderText) = (ControlsAfterTap, !value);
    }

    void SeekByProgressPct(float percent, int idx, bool isDrag, bool isClick)
    {
        double now = Clock.RealTime;
        float to = timeline.MegaFrames[0].Start + timeline.Length * percent / 100;
        if (!MayGoTo(to)) strip?.SetProgress(Progress);
        if (!isRunning || _pause || percent is < 0 or > 100 || !MayGoTo(to) || now - lastSeekTime < BetweenSeeks) return;
        (lastSeekTime, controlsLeft) = (now, ControlsAfterTap);
        int sought = timeline.MegaFrameAt(to);
        if (sought == lastSoughtMegaFrame && (isDrag || now - lastJumpTime <= BeforeSameSeek)) return;
        (lastSoughtMegaFrame, lastJumpTime) = (sought, now);
        RestartCamera(sought);
    }

    /// <summary>A child winds forward only in a story that it has heard to its end.</summary>
    bool MayGoTo(float time) => TaskStatuses.MayOpenLocked || currStatus == Status.Done || time <= furthest;

    /// <summary>The part of a frame that takes input.</summary>
    protected virtual void UpdateInput()
    {
        if (InputS.GetMouseButtonDown(0) && IsTapOnStory()) ShowControls();
        if (pauseCrystal && isInternalPause && !pauseCrystal.isVisible) DoPause(false);
        if (controlsLeft <= 0 || endPlay || isClickAnimAndFramePaused) return;

        controlsLeft -= Clock.Delta;
        if (controlsLeft <= 0 && HidesTimeline) strip?.Show(ShowMode.hidden);
        if (controlsLeft > BarLeavesEarlier) return;
        if (!task.isShowNaviPanelAlways && IsBarVisible) HideBar();
        if (strip is { State: ShowMode.up } && !IsMovieMode && !IsBarVisible) strip.Show(ShowMode.def);
    }

    void HideBar()
    {
        _NavigationBar!.SetVisible(false);
        barLeftAt = Clock.Time;
    }

    bool IsTapOnStory()
    {
        if (Touched?.Name == PauseCrystalName) return false;
        if (Rays.Seen2D(mainCamera, posMouse)?.Object is not { } hit || hit.Name.Contains(nameof(AnimStoryProgress))) return false;
        bool isCrystal = hit.Name.Contains(FigureBoxes.Crystal);
        if (!isCrystal && !hit.Name.Contains("area") || hit.Parent?.Get<SkelAnimControl>() is not { } figure) return !isCrystal;
        if (endPlay) figure.PlayNext(hit.Name, force: true);
        return true;
    }

    public override void BringBackBar()
    {
        ShowControls();
        _NavigationBar?.SetVisible(true);
    }

    void ShowControls()
    {
        controlsLeft = ControlsAfterTap;
        if (!strip) return;
        if (IsMovieMode || strip.State != ShowMode.hidden) _NavigationBar?.SetVisible(true);
        if (!IsMovieMode && !isClickAnimAndFramePaused) strip.Show(IsBarVisible ? ShowMode.up : ShowMode.def);
    }

    public void SettingsDialog()
    {
        if (DialogM.isShown()) return;
        SetPause(true);
        DialogM.CbDialogItem[] items = [new(Subtitles, Localization.Translate(Subtitles), !hideHeaderText),
            new(Timeline, Localization.Translate(Timeline), !HidesTimeline)];
        DialogM.CreateCheckBoxDialog(Object, IsSilent ? items[1..] : items,
            OnToggleAnimStoryCheckBox, onFlagBtn: Backend.HasServer ? _ => BugSelectDialog.OpenOverDialog(task.lesson) : null,
            onCloseBtn: _ => DialogM.Destroy());
        StartSequence(ResumeAfterDialog());

        // However it is closed.
        IEnumerator<Wait> ResumeAfterDialog()
        {
            yield return Wait.Until(() => !DialogM.isShown());
            SetPause(false);
        }
    }

    void OnToggleAnimStoryCheckBox(bool isCheck, string flag)
    {
        if (flag == Subtitles) strip?.CCBtnBright = isCheck;
        else Settings.SetFlag(HideTimelineFlag, !isCheck);
    }
}
