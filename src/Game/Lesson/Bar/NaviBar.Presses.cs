namespace Quendrix;

// A press acts on the icon that the button shows, and showed when the finger came.
public sealed partial class NaviBar
{
    /// <summary>Forward is locked this long after the check mark was pressed; while the answer is spoken, the time stands still.</summary>
    const int CheckSeconds = 5;

    /// <summary>A button takes no tap before it has done the same for this long. The check mark works at once.</summary>
    const double UsualWait = 1.5, BackWait = 0.7, HarmlessWait = 0.5, MenuWait = 0.3;

    readonly TapGuard[] guards = [.. firstIcons.Select(_ => new TapGuard())];

    Action<ButtonTypes>? onAnyButton;
    bool isInsteadDefNavi;

    public void SubscribeOnNaviButtons(Action<ButtonTypes> callback, bool isInsteadDefNavi) =>
        (onAnyButton, this.isInsteadDefNavi) = (callback, isInsteadDefNavi);

    public void UnsubscribeOnNaviButtons() => (onAnyButton, isInsteadDefNavi) = (null, false);

    protected override void OnFrame()
    {
        for (int slot = 0; slot < guards.Length; slot++) guards[slot].Watch(DeedOf(slot));
    }

    void OnClickAnyBtns(int idx)
    {
        if (Settings.isAutoTest || IsMeant(idx)) Press(idx);
    }

    bool IsMeant(int slot)
    {
        var deed = DeedOf(slot);
        bool isPraiseComing = _LessonScene && _LessonScene.GetCurrentTaskScript() is { IsPraiseComing: true };
        double wait = deed switch
        {
            { Icon: ButtonTypes.CheckMark } => 0,
            { IsInMenu: true } => MenuWait,
            { Icon: ButtonTypes.Backward } => BackWait,
            _ when isPraiseComing || IsDoneMode => UsualWait,
            { Icon: ButtonTypes.Up or ButtonTypes.Ru or ButtonTypes.Question or ButtonTypes.Music } => HarmlessWait,
            _ => UsualWait,
        };
        bool skipsPraise = isPraiseComing && deed is { Icon: ButtonTypes.Forward, IsInMenu: false };
        return guards[slot].IsMeant(deed, wait) && !skipsPraise;
    }

    /// <summary>Both forward arrows do the same. In each game they and Back lead somewhere else.</summary>
    TapGuard.Deed DeedOf(int slot)
    {
        var icon = buttonScripts[slot].ButtonType;
        if (icon == ButtonTypes.ForwardBigBlu) icon = ButtonTypes.Forward;
        bool isLeading = icon is ButtonTypes.Forward or ButtonTypes.Backward;
        return new(icon, NaviPanel.IsOpen, isLeading && _LessonScene ? _LessonScene.GetCurrentTaskScript() : null);
    }

    void Press(int idx)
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
                navigation.GoForward(true);
                break;
            case ButtonTypes.Backward:
                navigation.GoBack();
                if (this && Forward.ButtonType == ButtonTypes.CheckMark) SetButtonForwardDefault();
                break;
            case ButtonTypes.CheckMark:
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
        if (isPressable && isFirst && !isInsteadDefNavi) Press(PauseSlot);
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
