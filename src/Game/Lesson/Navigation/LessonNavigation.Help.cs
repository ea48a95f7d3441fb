namespace Quendrix;

public sealed partial class LessonNavigation
{
    const float HintsPanelHeight = 0.24f, PanelSeconds = 0.5f;

    Sequence? AnimHelperToFwdCo;

    public void ShowTextHint()
    {
        if (Player.GetCurrentTaskScript() is not { } screen) return;
        // It would cover the hint.
        if (screen.HintText != "") BibleHintPanel.CloseIfOpen();
        screen.ShowHint(new(0, -ScreenHeight / 2 - padding), new(0, NaviBarTopYPos + padding), delay: 0, hiddeDelay: -1, hideIfShown: true);
        screen.RepeatQuestion();
    }

    /// <summary>Opens or closes the hints. In a solved task the hand points at Forward instead.</summary>
    public void ShowHintsPanel()
    {
        if (Player.GetCurrentTaskScript() is not { currentTask: { hintsProp.Count: > 0 } task } screen) return;
        bool isSolved = screen.currStatus == TaskResult.Status.Done;
        if (isSolved) NaviPanel.HideIfOpen();
        else task.historyStr += "hints;";
        DonePanel.HideIfOpen();

        var state = HintsPanel.IsInstance ? HintsPanel.Instance.State : DraggingHandler.StateOfShow.Hidden;
        if (state == DraggingHandler.StateOfShow.Showing) return;
        if (state == DraggingHandler.StateOfShow.Shown) HintsPanel.Instance.HidePanel(PanelSeconds);
        else if (isSolved) AnimHelperToFwd(0);
        else
        {
            // It would cover the cards, or what one of them costs.
            BibleHintPanel.CloseIfOpen();
            HintsPanel.Instance.CreatePanelObj(Player.Object, task.hintsProp, screen, HintsPanelHeight);
            HintsPanel.Instance.ShowPanel(PanelSeconds);
        }
    }

    /// <summary>Stories and jigsaws have settings.</summary>
    public void ShowTaskSettings() => (Player.GetCurrentTaskScript() as IHasTaskSettings)?.SettingsDialog();

    public void AnimHelperToHome(float delay) => AnimHelperToFwd(delay, isGoHome: true);

    /// <summary>After the delay the hand points at Forward, or at Home. A second call meanwhile does nothing.</summary>
    public void AnimHelperToFwd(float delay, bool isGoHome = false)
    {
        if (!this) return;
        if (_NavigationBar is { IsVisible: false } bar)
        {
            if (IsMovieMode || currentTaskScrpt?.currentTask is { isAnimatedStory: true, gotoTaskId: >= 0 }) GoForward(false);
            else bar.SetVisible(true);
        }
        if (this && !IsSwitching && AnimHelperToFwdCo is not { IsRunning: true })
            AnimHelperToFwdCo = StartSequence(AnimHelperToFwdIe(delay, isGoHome));
    }

    /// <summary>A pointer that was meant for one screen doesn't come on the next.</summary>
    public void StopHelperToFwd() => AnimHelperToFwdCo?.Stop();

    static IEnumerator<Wait> AnimHelperToFwdIe(float delay, bool isGoHome)
    {
        yield return Wait.Seconds(delay);
        if (_NavigationBar is not { } bar || Player.GetCurrentTaskScript() is not { IsPaused: false } || IsDisableHandHelper) yield break;
        // The partner edition's result screen has no Forward, and its buttons stand elsewhere.
        var target = isGoHome || Player.ShowingResult() && !bar.IsFwdButtonEnabled() ? bar.HintButtonScrt.Object.Position : bar.FwdButtonDefPos;
        // The hand arrives upside down, with its fingertip in the opposite corner.
        target += new Vec3(-HandHelper.size.X, HandHelper.size.X, 0);
        var above = target + new Vec3(padding, 4 * padding, 0);
        bool isQuick = Settings.isAutoTest && Settings.AccelerateTest;

        var hand = HandHelper.Instance;
        hand.Show(new(0, -100, handPosZ), Rotation.FromEuler(new(0, 0, -90)));
        hand.AnimHelper(target, above, above, "move1(1.0);doreal(0.5);upreal(0.1);move2(0.5);call(end);", returnToStartAndStop: true, step =>
        {
            if (step != "end") return;
            hand.Object.TurnLocallyTo(new(0, 0, -135), isQuick ? 0.1f : 0.5f);
            if (Settings.isAutoTest) HandHelper.AnimHelperStop();
        });
        hand.Object.TurnLocallyTo(new(0, 0, -180), isQuick ? 0.1f : 1);
    }
}
