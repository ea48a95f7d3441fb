namespace Quendrix;

public sealed partial class LessonScene
{
    const float UncoverSeconds = 0.4f;

    public void ShowLessonInfo(TransitionMode transitionMode) => StartSequence(ShowLessonScreen(isResult: false, transitionMode));
    public void ShowResult(TransitionMode transitionMode) => StartSequence(ShowLessonScreen(isResult: true, transitionMode));

    IEnumerator<Wait> ShowLessonScreen(bool isResult, TransitionMode mode)
    {
        if (lesson is null || !_LessonNavigation) yield break;
        // These have no first and no last page.
        if (lesson.isSystem || lesson.isStickersScene)
        {
            _LessonNavigation.GoHome();
            yield break;
        }
        yield return Wait.For(TurnUpright());
        StopTaskStarting();
        if (mode == TransitionMode.None && GetCurrentTaskScript()) TransitionScreen.Instance.Freeze();
        LeaveTask();
        CloseLessonScreen();

        lesson.currentTaskIdx = isResult ? LessonNavigation.resultScreenTaskIdx : -1;
        _LessonNavigation.currentTaskScrpt = lessonScreen = DisplayLessonScreen.CreateInstance(Object, isResult);
        BackController.Push(isResult ? SceneType.LessonResult : SceneType.LessonInfo, lesson.number);
        BackController.isBackPrevent = false;
        Uncover();
        lessonScreen.RunTaskSafe(true);

        // Built a little later, so that the first picture of the lesson doesn't wait for it.
        yield return Wait.EndOfFrame;
        yield return Wait.Frame;
        if (ShowingLessonInfo() && !NaviPanel.IsInstance) NaviPanel.Instance.InitPanelObj(Object, lessonScreen);
    }

    static void Uncover()
    {
        if (TransitionScreen.IsInstance) TransitionScreen.Instance.Hide(UncoverSeconds);
    }

    void CloseLessonScreen()
    {
        if (!lessonScreen) return;
        NaviPanel.CloseAtOnce();
        if (_LessonNavigation) _LessonNavigation.StopRewardAndDonePanelCo();
        if (TransitionScreen.IsInstance) TransitionScreen.Instance.ParkMarkers();
        lessonScreen.StopTask(true);
        lessonScreen.BeforeDestroyTaskObj();
        lessonScreen.Object.Destroy();
        lessonScreen = null;
        ForgetScreen();
        taskIdxPrev = lesson!.currentTaskIdx;
    }
}
