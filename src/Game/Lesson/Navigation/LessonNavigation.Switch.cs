/*
 * Carries out one move between screens as a sequence that SwitchToTask starts. GoToTaskCo first
 * waits either for the open menu to close or for the reward to play, then leaves the running task
 * and opens the target. IsSwitching spans the whole run, and GoToTask drops the moves that arrive
 * meanwhile.
 */
using Quendrix.Models.Tasks;

namespace Quendrix;

public sealed partial class LessonNavigation
{
    const float ThumbnailSeconds = 0.8f, ClosePanelSeconds = 0.25f;

    Sequence? goToTaskCoId;

    /// <summary>From the request of a move until the next screen runs.</summary>
    public bool IsSwitching { get; private set; }

    IEnumerator<Wait> GoToTaskCo(int inxTask, bool isSaveResult, bool isThmbnailEffect, TransitionMode mode, bool isShowDonePanelOnDone)
    {
        IsSwitching = BackController.isBackPrevent = true;
        try
        {
            yield return Wait.For(LessonScene.TurnUpright());
            // Taken before LeaveTask, because the stack push and the quiz check below still need
            // the task that was left.
            var left = Player.RunningTask;
            if (left is { flow: Task.Flow.Preroll } or { noCongrats: true }) mode = TransitionMode.None;
            if (isSaveResult) LessonResult.SaveTaskResultToLocal();

            if (NaviPanel.IsOpen) yield return Wait.For(ClosePanelTowards(inxTask, isThmbnailEffect));
            else if (left is not null && isSaveResult) yield return Wait.For(ShowRewardOnTheWay(mode, isThmbnailEffect));

            // Comes after the reward, which in a movie therefore still goes by the earlier mode.
            if (IsMovieMode) mode = TransitionMode.None;
            if (mode == TransitionMode.None) TransitionScreen.Instance.Freeze();
            if (_lesson.isSystem) _NavigationBar?.SetVisible(false);
            Player.LeaveTask(isSaveResult);
            // Hiding the done panel may have enabled the buttons again.
            _NavigationBar?.DisableAllButtons();

            // With 5 tasks, a target of 5 or of resultScreenTaskIdx opens the result, and -1 opens
            // the info screen.
            int target = isSaveResult && !IsMovieMode ? CorrectForRolls(inxTask) : inxTask;
            if (target >= _lesson.TaskCount) Player.ShowResult(mode);
            else if (target < 0) Player.ShowLessonInfo(mode);
            else
            {
                if (left is not null) Player.TasksStackPush(left);
                Player.StartTask(target, mode, isShowDonePanelOnDone && left?.viewStr != "quiz");
                yield return Wait.Until(() => !Player.IsStartingTask);
            }
        }
        finally
        {
            // Runs also when a step above throws: if the flag stayed set, GoToTask would drop each
            // later move.
            IsSwitching = false;
        }
    }

    static IEnumerator<Wait> ClosePanelTowards(int taskIdx, bool isThmbnailEffect)
    {
        var panel = NaviPanel.Instance;
        // Otherwise the subscriber would be called on Hidden, in the middle of the move.
        panel.SubscribeOnHiddenPanelEvent(null);
        panel.EnabledInput(false);
        if (isThmbnailEffect)
        {
            panel.ThumbnailToTaskAnim(taskIdx);
            yield return Wait.Seconds(TransitionScreen.LessIfTest(ThumbnailSeconds));
        }
        // The panel may have been destroyed during the wait.
        if (panel) yield return Wait.For(panel.HidePanelIe(ClosePanelSeconds));
    }

    IEnumerator<Wait> ShowRewardOnTheWay(TransitionMode mode, bool isThmbnailEffect)
    {
        var show = mode is TransitionMode.None or TransitionMode.ForceOverlay ? ShowDoneMode.None
            : isThmbnailEffect ? ShowDoneMode.ThumbnailEffect : ShowDoneMode.Default;
        StartRewardAndDonePanel(show, Player.GetCurrentTaskScript());
        // Polls the flag, because waiting for the sequence itself would never end if it is stopped.
        if (IsShowingReward) yield return Wait.Until(() => !IsShowingReward);
    }
}
