namespace Quendrix;

/// <summary>
/// The bar at the bottom of a lesson as all others see it. Its five buttons from left to right: 0 back, 1 hint or home,
/// 2 pause, 3 music, 4 forward with a ring that counts down.
/// </summary>
public interface INaviBar
{
    SceneObject sceneObject { get; }
    Lesson lesson { set; }
    Vec2 Size { get; }

    // Where things are, in the world.
    Vec3 FwdButtonDefPos { get; }
    Vec3 HintButtonPos { get; }
    Vec3 HomeButtonDefPos { get; }
    ButtonS FwdButtonScrt { get; }
    ButtonS HintButtonScrt { get; }

    // What it shows.
    bool IsDoneMode { get; }
    void SetMode(QuendrixController.NaviMode mode);
    void SetTaskMode();
    void SetPauseMenuMode();
    void SetResultMode();
    void SetLessonInfoMode();
    /// <summary>The done panel is open, or else the task is back.</summary>
    void SetDonePanelMode(bool value);
    /// <summary>For the screen that a closing done panel uncovers.</summary>
    void SetModeOnHideDonePanel();
    /// <summary>Only back and forward work.</summary>
    void SetOnErrorMode();
    /// <summary>The next mode is applied even when it is the current one.</summary>
    void ResetButtonsMode();

    // Single buttons.
    void EnableButton(int num, bool value);
    void EnableFwdButton(bool value);
    bool IsFwdButtonEnabled();
    void EnableFwdBackButtons();
    void EnableHomeButton();
    void EnablePlayButton();
    void EnableReplayButton(bool value);
    void DisableBackButton();
    void DisableAllButtons();
    void DisableButtonsUntilStable();
    /// <summary>Paused buttons ignore presses.</summary>
    void SetPause(bool enable);

    /// <summary>Opens the pause menu as its button does, if that can be pressed now.</summary>
    void OpenPauseMenu();

    // How the forward button asks for attention.
    void SetCheckMarkMode();
    void ExtraAnimDoneQ();
    void HighlightDoneQ();
    void SetFwdButtonPingPong();
    void SetScaleOnDone(bool value);
    void StopFwdButtonTimer();
    void DisableFwdButtonTimer();

    // Whether it is there.
    bool IsVisible { get; }
    void SetVisible(bool value);
    void ShowPanel(float duration);
    void HidePanel(float duration);

    /// <summary>One listener for all presses, which may replace what the buttons do by themselves.</summary>
    void SubscribeOnNaviButtons(Action<QuendrixController.ButtonTypes> callback, bool isInsteadDefNavi);
    void UnsubscribeOnNaviButtons();

    /// <summary>Builds the bar, or lays it out again.</summary>
    void InitObjs();
}
