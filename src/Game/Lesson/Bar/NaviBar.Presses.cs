namespace Quendrix;

// A press acts on the icon that the button shows.
public sealed partial class NaviBar
{
    /// <summary>Forward is locked this long after the check mark was pressed.</summary>
    const int CheckSeconds = 5;

    /// <summary>
    /// The arrow takes the place of the check mark at once. A second tap on the mark must not skip the praise, nor a first one that
    /// comes when the game has judged by itself.
    /// </summary>
    const float DoubleTapSeconds = 0.7f, LateTapSeconds = 2.5f;

    /// <summary>The arrow takes no tap before this time.</summary>
    double arrowWorksFrom;

    Action<ButtonTypes>? onAnyButton;
    bool isInsteadDefNavi;

    public void SubscribeOnNaviButtons(Action<ButtonTypes> callback, bool isInsteadDefNavi) =>
        (onAnyButton, this.isInsteadDefNavi) = (callback, isInsteadDefNavi);

    public void UnsubscribeOnNaviButtons() => (onAnyButton, isInsteadDefNavi) = (null, false);

    void OnClickAnyBtns(int idx)
    {
        var icon = buttonScripts[idx].ButtonType;
        bool isReplaced = isInsteadDefNavi;
        onAnyButton?.Invoke(icon);
        if (!isReplaced && _LessonNavigation && _LessonScene) DoDefaultAction(icon, _LessonNavigation, _LessonScene);
    }

    void DoDefaultAction(ButtonTypes icon, LessonNavigation navigation, LessonScene scene)
    {
        var screen = scene.GetCurrentTaskScript();
        switch (icon)
        {
            case ButtonTypes.Forward or ButtonTypes.ForwardBigBlu:
                if (Clock.Time > arrowWorksFrom) navigation.GoForward(true);
                break;
            case ButtonTypes.Backward:
                navigation.GoBack();
                if (this && Forward.ButtonType == ButtonTypes.CheckMark) SetButtonForwardDefault();
                break;
            case ButtonTypes.CheckMark:
                arrowWorksFrom = Clock.Time + DoubleTapSeconds;
                SetButtonForwardDefault();
                b4timer.SetCircleTimer(CheckSeconds);
                screen?.CheckDoneWithDelay(isResultLoading: false, isClickBtn: true, isShowIfNotDone: true);
                break;
            case ButtonTypes.Group when currentMode == NaviMode.DoneQ:
                SetTaskMode();
                break;
            case ButtonTypes.Home when !isLoadingProcess:
                navigation.GoHome();
                break;
            case ButtonTypes.Music:
                SwitchMusic();
                break;
            case ButtonTypes.Question:
                navigation.ShowHintsPanel();
                break;
            case ButtonTypes.Ru:
                navigation.ShowTextHint();
                break;
            case ButtonTypes.Replay:
                navigation.ShowReplayDialog(_lesson!.currentTaskIdx);
                break;
            case ButtonTypes.Rewind:
                navigation.GoNextLesson();
                break;
            case ButtonTypes.Settings:
                navigation.ShowTaskSettings();
                break;
            case ButtonTypes.ShareAndroid or ButtonTypes.ShareiOS:
                screen?.ShowShareDialogForPicture(default, isAfterGoFwd: false);
                break;
            case ButtonTypes.Up:
                navigation.OnClickPauseButton(isFirst, screen);
                if (isFirst && NaviPanel.IsOpen) Pause();
                break;
        }
    }

    public void OpenPauseMenu()
    {
        var button = buttonScripts[PauseSlot];
        bool isPressable = IsVisible && button is { ButtonType: ButtonTypes.Up, Enabled: true, IsPaused: false };
        if (isPressable && isFirst && !isInsteadDefNavi) OnClickAnyBtns(PauseSlot);
    }

    void Pause()
    {
        SetPauseMenuMode();
        TaskScripts.TaskScript.HideBiblePanel(0.5f);
    }

    void SwitchMusic()
    {
        var button = buttonScripts[MusicSlot];
        if (!Settings.MusicOn)
        {
            Settings.MusicOn = true;
            button.SetButtonOn();
            SwitchMusicPlayback(true, fromLesson: true);
            return;
        }
        button.SetButtonOff();
        SwitchMusicPlayback(false, fromLesson: true);
        Settings.MusicOn = false;
    }
}
