using Quendrix.Models.Tasks;
using static Quendrix.Models.Results.TaskResult;

namespace Quendrix.TaskScripts;

/// <summary>A video in a lesson. It is done when it has been watched to its end, or when it can't be played on this computer.</summary>
public sealed class TaskVideoScript : TaskScript
{
    const float SurfaceDepth = -50, ViewedPercent = 20, DonePercent = 99.5f, QuickTestStart = 0.95f;

    TaskVideo task = null!;
    VideoScreen? videoCtl;
    bool isForwarding, hasFailed;

    protected override void OnFirstFrame()
    {
        if (InitCurrentTask() is not TaskVideo video) return;
        task = video;
        task.forceDisableBiblePanel = true;
        SetScorePanels(isForceHide: true);
        videoCtl = VideoScreen.CreateVideoScreen(Object, new(0, 0, SurfaceDepth), task.toFitWidth ? Fit.Width : Fit.Height, true);
        videoCtl.hideNaviBarOnDestroy = false;
        videoCtl.OnPogress = OnProgress;
        var setTask = WhenLoaded<bool>(_ => SetTask());
        videoCtl.OnPlayerStarted = isPlaying =>
        {
            hasFailed = !isPlaying;
            if (!IsLoaded) setTask(isPlaying);
            else if (hasFailed) SetDone();
        };
        SetBgMusic();
        if (!videoCtl.DownloadVideoAndPlay(task.videoPath)) Quit("The task names no video.");
    }

    public override void RunTask(bool isNavigationEnable)
    {
        if (isTaskRun()) return;
        (_loaded, isShowDonePanelOnDone, forceHideDonePanelForOldNav) = (true, false, true);
        if (AskIfTaskHasChanged(task)) return;
        _NavigationBar?.SetVisible(false);
        _NavigationBar?.SetTaskMode();
        frwButtonTScript?.SetCircleTimer(0);
        bool isSeenAgain = currStatus == Status.Done && !IsMovieMode;
        if (isSeenAgain) NotifyOnNewAnswerGiven(true, isResultLoading: true);
        if (isSeenAgain && task.belongsToGroupId < 0 || hasFailed) videoCtl!.ShowControls(isNaviShow: true);
        SaveLastTaskId();
        BackController.isBackPrevent = false;
        if (hasFailed) SetDone();
        else if (Settings.isAutoTest && Settings.AccelerateTest) videoCtl!.Seek(QuickTestStart);
    }

    void OnProgress(float percent)
    {
        if (!IsLoaded) return;
        if (percent > ViewedPercent) SetViewed();
        if (percent < DonePercent)
        {
            if (isForwarding) StopForwardNextTask();
            isForwarding = false;
        }
        else if (!isForwarding)
        {
            isForwarding = true;
            SetDone();
            if (task.AutoForwardWhenDone || IsMovieMode) TryForwardNextTask();
        }
    }

    void SetDone()
    {
        bShowStarScoreOnExit |= currStatus != Status.Done && task.points > 0;
        currStatus = Status.Done;
        frwButtonTScript?.SetCircleTimer(0, isDoBtnPingPong: true);
        if (Settings.isAutoTest) StartSequence(OnAutoTestFinish());
    }

    public override void BringBackBar()
    {
        if (videoCtl) videoCtl.ShowControls(isNaviShow: true);
    }

    public override void SetPause(bool value)
    {
        if (!value && NaviPanel.IsOpen) return;
        bool isChanged = value != IsPaused;
        base.SetPause(value);
        if (!videoCtl || !isChanged) return;
        if (value) videoCtl.Pause();
        else if (!isForwarding) videoCtl.Play();
    }

    public override void SaveResult()
    {
        if (IsLoaded) SaveCurrentResult(new TaskVideoResult(task.taskId));
    }
}
