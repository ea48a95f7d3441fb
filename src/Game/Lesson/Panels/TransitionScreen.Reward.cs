using Quendrix.TaskScripts;

namespace Quendrix;

public sealed partial class TransitionScreen
{
    const float FadeOutSeconds = 0.4f, PanelSeconds = 0.5f;

    /// <summary>How long the done panel stays at the end, after a right and after a wrong answer.</summary>
    const float PraiseSeconds = 2, ComfortSeconds = 7;

    /// <summary>
    /// Saves and pauses the task, and shows what the mode asks for: nothing, the reward with the done panel, or the thumbnail
    /// panel. The navigation runs it. Only after a done check, and in mode None, does the overlay go by itself.
    /// </summary>
    public IEnumerator<Wait> ShowRewardAndDonePanel(ShowDoneMode mode, TaskScript screen)
    {
        taskScript = screen;
        Show(isDonePos: mode is ShowDoneMode.Default or ShowDoneMode.DoneButtonClick);
        SaveAndPause(screen);
        if (mode == ShowDoneMode.None)
        {
            RefreshLessonStarsOnDonePanel(isDisableInput: true);
            FadeOut(FadeOutSeconds);
            yield break;
        }

        bool isTask = screen.currentTask is not null, isDone = screen.currStatus == TaskResult.Status.Done;
        bool isSolved = isDone || screen.isCorrectAllAnswers;
        bool isChecked = mode == ShowDoneMode.DoneButtonClick, isMenu = mode == ShowDoneMode.UpButtonClick;
        bool showsReward = isTask && (isChecked || !isMenu && !screen.isRewardWasShown);
        bool showsPanel = isChecked || mode == ShowDoneMode.Default && !screen.isRewardWasShown;
        if (isTask && (isChecked || isMenu)) screen.SetResultStatus();

        if (showsReward) RewardPanel.DestroyInstance();
        if (showsReward && isSolved) screen.EffectStarsFly(Object);
        if (showsPanel && !IsMovieMode) screen.ShowDonePanel(isShowStarAnim: false, isFail: !isDone, showsReward);
        if (showsPanel) screen.isRewardWasShown = true;
        if (isMenu) yield return Wait.For(OpenMenu(screen));
        // The counter grows when the big star reaches it.
        if (isChecked && isDone && screen.AnswerItems is { } row && row) screen.bShowStarScoreOnExit = false;
        _LessonScene!.UpdateScoreAndPanels(screen, showsReward && isSolved, forceNotShow: !showsReward || !screen.isCorrectAllAnswers);

        if (showsPanel) yield return Wait.Seconds(LessIfTest(1));
        if (isChecked) yield return Wait.For(Resume(screen, isSolved));
        yield return Wait.For(TimeDonePanel(isSolved));
        if (isChecked) FadeOut(FadeOutSeconds);
    }

    static void SaveAndPause(TaskScript screen)
    {
        screen.SaveResult();
        if (screen.currentTask is { } task && LessonResult.GetTaskResult(task) is { } result)
            result.selectedThumbStarsCount = result.selectedAnswCount;
        LessonResult.currentLessonResult?.SaveToLocal();
        screen.SetPause(true);
        screen.StopShowHintWithDelay();
    }

    IEnumerator<Wait> Resume(TaskScript screen, bool isSolved)
    {
        if (isSolved) screen.EndQuestion();
        else yield return Wait.Seconds(LessIfTest(AppConfig.forceFinalizingTask ? 4 : 1));
        screen.SetPause(_pause);
        if (isSolved) yield return Wait.Seconds(LessIfTest(1.5f));
    }

    /// <summary>The panel of a solved task stays when a dialog covered it meanwhile.</summary>
    IEnumerator<Wait> TimeDonePanel(bool isSolved)
    {
        if (!DonePanel.IsOpen) yield break;
        bool wasCovered = false;
        for (float waited = 0; waited < LessIfTest(isSolved ? PraiseSeconds : ComfortSeconds); waited += Clock.Delta)
        {
            wasCovered |= isSolved && _pause;
            yield return Wait.Frame;
        }
        if (!wasCovered) DonePanel.HideIfOpen(PanelSeconds);
    }
}
