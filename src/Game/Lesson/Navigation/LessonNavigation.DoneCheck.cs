using Quendrix.Models.Tasks;
using Quendrix.TaskScripts;

namespace Quendrix;

public sealed partial class LessonNavigation
{
    const float LongestPraise = 10;

    /// <summary>The end-of-task sequence of the transition screen. At most one runs.</summary>
    public Sequence? ShowRewardAndDonePanelCo { get; private set; }

    /// <summary>The screen whose done check started that sequence.</summary>
    TaskScript? checkedScreen;

    /// <summary>The task that was solved last.</summary>
    UntouchedTask? untouched;

    public bool IsShowingReward => ShowRewardAndDonePanelCo is { IsRunning: true };

    /// <summary>Judges the task, saves it and shows the done panel.</summary>
    /// <param name="isResultLoading">The answers are those of a stored result.</param>
    public void CheckDone(bool isResultLoading, TaskScript taskScript)
    {
        if (IsSwitching || IsShowingReward && checkedScreen || taskScript.currentTask is not { } task) return;
        taskScript.EndHints();
        if (task.viewStr != "map" && taskScript.NextSlide()) return;
        isCheckDone = true;
        bool isDone = taskScript.currStatus == TaskResult.Status.Done;
        if (isDone) taskScript.ShowWhatIsRight();
        else taskScript.ShowWhatIsMissing();
        if (task.IsNeedToResolve && !isDone && !isResultLoading) CountMistake();

        if (_lesson.isSystem || task.flow == Task.Flow.Preroll) LessonResult.SaveTaskResultToLocal();
        else
        {
            StartRewardAndDonePanel(NaviPanel.IsOpen ? ShowDoneMode.UpButtonClick : ShowDoneMode.DoneButtonClick, taskScript);
            checkedScreen = taskScript;
            if (isDone && taskScript.AnswerItems is { } row && row) row.AnimToCorrectAnswer();
        }
        if (isDone && !_lesson.isSystem) StartSequence(ForwardAfterReward(taskScript));
    }

    public void CountMistake()
    {
        _lesson.tasksInRow = 0;
        _lesson.mistakesCurrent++;
        _lesson.mistakesTotal++;
    }

    IEnumerator<Wait> ForwardAfterReward(TaskScript screen)
    {
        yield return Wait.Until(() => !IsShowingReward);
        // A tap beside the panel sends it away early. Where the next task comes at once, the praise is still said to its end.
        if (screen.currentTask is { AutoForwardWhenDone: true })
            yield return Wait.Until(() => !TaskScript.isAnswerPlaying && !TaskScript.isEncouragePlaying, LongestPraise);
        if (!screen || IsSwitching) yield break;
        if (!screen.IsPaused) screen.TryForwardNextTask();
        untouched = new(screen);
    }

    protected override void OnFrame() => untouched?.Update();

    /// <param name="isPause">Opens the thumbnail panel; false closes it.</param>
    public void OnClickPauseButton(bool isPause, TaskScript? taskScript)
    {
        if (IsSwitching) return;
        if (isPause && taskScript) StartRewardAndDonePanel(ShowDoneMode.UpButtonClick, taskScript);
        else if (!isPause && NaviPanel.IsInstance) NaviPanel.Instance.GoToSelectedTask(-1);
    }

    void StartRewardAndDonePanel(ShowDoneMode mode, TaskScript? screen)
    {
        ShowRewardAndDonePanelCo?.Stop();
        checkedScreen = null;
        if (screen) ShowRewardAndDonePanelCo = StartSequence(TransitionScreen.Instance.ShowRewardAndDonePanel(mode, screen));
    }

    /// <summary>A task whose done check is cut short goes on, unless it is being left.</summary>
    public void StopRewardAndDonePanelCo()
    {
        var interrupted = IsShowingReward ? checkedScreen : null;
        ShowRewardAndDonePanelCo?.Stop();
        (ShowRewardAndDonePanelCo, checkedScreen) = (null, null);
        if (NaviPanel.IsInstance) NaviPanel.Instance.CompleteThumbnailAnim();
        if (interrupted && !interrupted.isLeavingTask) Player.SetPauseTaskAndNavi(Player.IsPaused);
    }
}
