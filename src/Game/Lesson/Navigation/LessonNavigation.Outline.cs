using Quendrix.TaskScripts;

namespace Quendrix;

public partial class LessonNavigation
{
    public const int resultScreenTaskIdx = 100000;

    public TaskScript? currentTaskScrpt;
    public bool isCheckDone, isReplay;

    public void GoForward(bool isForce) { }
    public void GoBack() { }
    public void GoToResults() { }
    public void GoNextLesson() { }
    public void GoReplayTask(int taskIdx) { }
    public void ShowReplayDialog(int taskIdx) { }
    public void CheckDone(bool isResultLoading, TaskScript taskScript) { }
    public void AnimHelperToFwd(float delay, bool isGoHome = false) { }
    public void AnimHelperToHome(float delay) { }
    public void StopRewardAndDonePanelCo() { }
    public void ShowHintsPanel() { }
    public void ShowTextHint() { }
    public int GetNextRelevantTask(int taskIdx, bool isMovie) => taskIdx;
    public int GetPrevRelevantTask(int taskIdx, bool isHasThumbnail) => taskIdx;
    public int[] GetTasksListForThumnails() => [];
    public bool IsAnyViewedTask() => false;
    public bool isNextPostrollLastAndNotViewed() => false;
}
