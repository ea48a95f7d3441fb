using Quendrix.TaskScripts;
using static Quendrix.DraggingHandler;

namespace Quendrix;

public sealed partial class TransitionScreen
{
    /// <summary>Beyond what the camera sees.</summary>
    const float ParkedPosZ = 500;

    /// <summary>What the star counter's mode was before the menu opened.</summary>
    bool currFullHideMode;

    public static Vec2 MarkersArea => new(0.98f * ScreenWidth, 0.11f * ScreenHeight);

    IEnumerator<Wait> OpenMenu(TaskScript screen)
    {
        int taskIdx = _LessonScene!.lesson!.currentTaskIdx;
        screen.AnswerItems?.FinishReward();
        var panel = NaviPanel.Instance;
        panel.InitPanelObj(_LessonScene.Object, screen);
        NaviPanel.SubscribeOnChangeStateEvent(OnNaviPanelPositionEvent);
        if (screen.currentTask is not null) panel.SubscribeOnHiddenPanelEvent(screen.OnNaviPanelHidden);
        _LessonScene.thumbnailsWidget?.SubscribeOnSelectItem(OnSelectThumbnailItem);
        RefreshLessonStarsOnDonePanel(isDisableInput: false);
        Markers?.SetOutlineOfStarByTaskIdx(taskIdx);
        panel.EnabledInput(true);
        if (!NaviPanel.IsOpen)
        {
            if (screen.currentTask is not { hidenBiblePanelIcon: true } && BibleHintPanel.IsInstance)
                BibleHintPanel.Instance.EnableBibleIcon(true);
            yield return Wait.For(panel.ShowPanelIe(LessIfTest(PanelSeconds)));
        }
        if (screen.isCorrectAllAnswers) _LessonNavigation!.AnimHelperToFwd(LessIfTest(2.5f));
        yield return Wait.Frame;
        Markers?.SetEffectForCurrentTaskStar(taskIdx, isScoreAnim: false, isScaleOnSelect: true);
    }

    /// <summary>Brings the markers onto the thumbnail panel, if there is one.</summary>
    public void RefreshLessonStarsOnDonePanel(bool isDisableInput)
    {
        if (!NaviPanel.IsInstance) return;
        var panel = NaviPanel.Instance;
        var markers = PlaceMarkers(panel.Object, new(0, panel.Size.Y / 2 - 2.5f * padding - MarkersArea.Y / 2, -1), isDisableInput);
        markers.isFadeColor = true;
        markers.ShowOptionalTasks(false);
    }

    /// <summary>Builds the row of markers, or moves and redraws it.</summary>
    public LessonScoreStars PlaceMarkers(SceneObject parent, Vec3 place, bool isPaused)
    {
        bool hasOptional = _LessonScene!.lesson!.isOptionalTasks;
        if (lessonScoreStars) lessonScoreStars.RefreshStars(parent, place, isPaused);
        else lessonScoreStars = LessonScoreStars.CreateInstance(parent, false, isPaused, hasOptional, MarkersArea, place);
        return lessonScoreStars;
    }

    /// <summary>Takes the markers out of a screen that is about to be destroyed.</summary>
    public void ParkMarkers() => Markers?.RefreshStars(Object.Parent!, new(0, 0, ParkedPosZ), isPause: true);

    public void OnSelectThumbnailItem(int taskIdx, int thumbIdx)
    {
        if (!NaviPanel.IsOpen || _LessonNavigation!.IsSwitching) return;
        Markers?.SetZoomEffectForStar(taskIdx);
        _NavigationBar?.EnableButton(0, taskIdx >= 0);
        _NavigationBar?.EnableFwdButton(taskIdx != LessonNavigation.resultScreenTaskIdx);
    }

    public void OnNaviPanelPositionEvent(StateOfShow state)
    {
        switch (state)
        {
            case StateOfShow.Showing:
                currFullHideMode = StarScorePanel.Instance.SetFullHiddenMode(true);
                StarScorePanel.Instance.ShowPanel(isNaviMode: true);
                break;
            case StateOfShow.Hiding:
                Hide(FadeOutSeconds);
                StarScorePanel.Instance.SetFullHiddenMode(currFullHideMode);
                if (taskScript is DisplayLessonScreen cover && cover) cover.ShowLessonScoreStars();
                break;
            case StateOfShow.Hidden when taskScript && !_LessonNavigation!.IsSwitching:
                taskScript.SetPause(_pause);
                _NavigationBar?.SetModeOnHideDonePanel();
                break;
        }
    }
}
