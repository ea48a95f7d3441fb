using Quendrix.Models.Tasks;
using static Quendrix.Models.Results.TaskResult;

namespace Quendrix.TaskScripts;

/// <summary>A task that can't be played, and one that has changed since the child played it.</summary>
public partial class TaskScript
{
    const int CancelButton = 0, OkButton = 1;

    /// <summary>The screen has quit with an error.</summary>
    public bool isSomethingWrong;

    /// <summary>The error exit. A broken task counts as done, so that the lesson can be finished.</summary>
    public void Quit(string message = "")
    {
        NaviPanel.HideIfOpen();
        SaveWithoutPlaying(isDone: !Settings.isAutoTest);
        Dbg.Log($"QUIT - set status='{currStatus}' for task Id='{currentTask?.taskId}'");
        if (mainScript) mainScript.ResetLastLessonId();
        HandHelper.AnimHelperStop();
        StopTask(isStopHelperAutoTest: false);
        isSomethingWrong = true;
        TransitionScreen.DestroyInstance();
        StopLoadingProcess(isPause: false);
        BackController.isBackPrevent = false;
        if (IsSystemLesson) Navigation?.GoHome();

        DialogM.Show("warning", Localization.Translate("Oops"), Localization.Translate("SomethingWrong"),
            [Localization.Translate("OK")], fromTop: true);
        DialogM.SubscribeToButtonClick(OnErrorDialogClick);
        DialogM.SetAnswerOfBackKey(0);
        Dbg.LogDevWarning($"TaskScript loaded with errors! {message}", "TaskScript error", "SomethingWrong", forceShowOnScreen: true);
    }

    static void OnErrorDialogClick(int id)
    {
        DialogM.UnSubscribeToButtonClick();
        Navigation?.GoForward(false);
    }

    /// <summary>Keeps the answers that are stored, and changes only the status.</summary>
    protected void SaveWithoutPlaying(bool isDone)
    {
        if (currentTask is null) return;
        result = LessonResult.GetTaskResult(currentTask) ?? new TaskResult { taskId = currentTask.taskId };
        if (!isTaskSet) RestoreStatus(currentTask);
        if (isDone) currStatus = Status.Done;
        SetResultStatus();
        SaveCurrentResult(result);
    }

    protected bool AskIfTaskHasChanged(Task task)
    {
        if (result is null) return false;
        bool isNewer = result.taskVersion is { } played && task.version is { } version && !version.EqualsOrLessThan(played);
        string changes = (Differs(result.taskJsonHash, task.jsonHash) ? "new taskJsonHash" : "")
            + (Differs(result.taskViewType, task.viewStr) ? " new taskViewType" : "")
            + (isNewer ? " new taskVersion" : "");
        if (changes == "") return false;
        ShowHasChangesDialog();
        Dbg.Log("ShowHasChangesDialog: " + changes);
        return true;

        static bool Differs(string? stored, string current) => !string.IsNullOrEmpty(stored) && stored != current;
    }

    void ShowHasChangesDialog()
    {
        DialogM.Show("warning", Localization.Translate("TaskHasChanged"), Localization.Translate("DoYouWantToPlay"),
            [Localization.Translate("Cancel"), Localization.Translate("OK")]);
        DialogM.SubscribeToButtonClick(HasChangesDialog);
        DialogM.SetAnswerOfBackKey(CancelButton);
        if (!Settings.isAutoTest) return;
        After(Settings.AccelerateTest ? 1 : 2.5, () =>
        {
            if (Settings.isAutoTest) HasChangesDialog(OkButton);
        });
    }

    /// <summary>OK plays the task anew; Cancel goes on in the direction in which the child was moving.</summary>
    void HasChangesDialog(int btnId)
    {
        DialogM.UnSubscribeToButtonClick();
        if (OpenLesson is not { } lesson || Navigation is not { } navigation) return;
        if (btnId == OkButton)
        {
            navigation.GoReplayTask(lesson.currentTaskIdx);
            return;
        }

        bShowStarScoreOnExit = false;
        int previous = _LessonScene!.taskIdxPrev;
        if (previous < 1) _LessonScene.ShowLessonInfo(TransitionMode.Norm);
        else if (previous >= lesson.TaskCount) _LessonScene.ShowResult(TransitionMode.Norm);
        else if (previous < lesson.currentTaskIdx) navigation.GoForward(false);
        else navigation.GoBack();
    }
}
