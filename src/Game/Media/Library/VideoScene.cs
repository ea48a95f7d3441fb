namespace Quendrix;

/// <summary>The list of videos. A bought one plays over the whole screen; the music waits meanwhile.</summary>
public sealed class VideoScene : MediaBaseScene
{
    const float SurfaceDepth = -200;

    VideoScreen? videoCtl;

    protected override string mediaType => "video";

    protected override void OnStart() => backgroundAudio.PauseAudio();

    protected override void InitScene()
    {
        AddButtonRow();
        KeepMusicTime();
    }

    protected override void OnIconBtnsClick(MediaIcon icon)
    {
        played = icon;
        if (icon.isPurchased) ShowVideo(icon);
        else if (VideoPlayer.HasProgram) OfferToBuy(icon);
        else ShowPanel(Localization.Translate("VideoNeedsProgram"));
    }

    protected override void OnMediaAlreadyBeenPaid(MediaIcon icon) => ShowVideo(icon);

    protected override void OnBeforeLeavingTask()
    {
        _NavigationBar?.UnsubscribeOnNaviButtons();
        backgroundAudio.UnPauseAudio();
    }

    public override void SetPause(bool value)
    {
        base.SetPause(value);
        if (value && videoCtl) videoCtl.Pause();
    }

    public override bool CloseWhatIsOpen()
    {
        if (base.CloseWhatIsOpen()) return true;
        if (!videoCtl) return false;
        OnClickNaviBtns(ButtonTypes.Backward);
        return true;
    }

    void ShowVideo(MediaIcon icon)
    {
        if (videoCtl) return;
        MessageBox.HideAllPanel();
        HomeScene.ShowCounters(false);
        naviArea.Active = false;
        videoCtl = VideoScreen.CreateVideoScreen(Object, new(0, 0, SurfaceDepth), Fit.Best, isDiamondsOnProgress: false);
        videoCtl.OnPogress = percent => CountPlay(icon, percent);
        if (_NavigationBar is { } bar)
        {
            bar.SetMode(NaviMode.Video);
            bar.EnableFwdButton(task.simpleTextHint != "");
            bar.SubscribeOnNaviButtons(OnClickNaviBtns, isInsteadDefNavi: true);
        }
        videoCtl.ShowControls(isNaviShow: true);
        videoCtl.DownloadVideoAndPlay(icon.mediaPath, onKept: () => NoteKept(icon));
    }

    /// <summary>A bought film stays on the device, like a song.</summary>
    void NoteKept(MediaIcon icon)
    {
        // First of all, or it would be the oldest of those that make room.
        PlayCounts.RefreshLastPlayTime(icon.FileKey);
        icon.isDownloded = true;
        AllowSharing(icon);
        Lesson.SetLessonSizeToDict(task.lesson.number, Lesson.LessonAssetsSize(task.lesson.number));
        Lesson.SaveLessonsSizesDict();
        ClearAssets.CheckAfterDownload();
    }

    void CountPlay(MediaIcon icon, float percent)
    {
        if (!ReportPlayback(icon, percent)) return;
        PlayCounts.SetPlayCount(icon.FileKey, PlayCounts.GetPlayCount(icon.FileKey) + 1);
        icon.UpdatePlaysCounter();
    }

    void OnClickNaviBtns(ButtonTypes btnType)
    {
        if (btnType == ButtonTypes.Info)
        {
            ShowInfo();
            return;
        }
        MessageBox.HideAllPanel();
        videoCtl?.Object.Destroy();
        naviArea.Active = true;
        if (btnType == ButtonTypes.Home) GoToHome();
        else StartSequence(BringBackCounters());
    }

    /// <summary>The counters stand at the sides of the screen, which is upright again only when the film is gone: at the end of this frame.</summary>
    static IEnumerator<Wait> BringBackCounters()
    {
        yield return Wait.Frame;
        HomeScene.ShowCounters(true);
    }
}
