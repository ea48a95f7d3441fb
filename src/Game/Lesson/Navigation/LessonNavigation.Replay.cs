using Quendrix.Models.Tasks;

namespace Quendrix;

// Playing again takes no reward away, and pays no stars a second time.
public sealed partial class LessonNavigation
{
    /// <summary>An index outside the tasks asks for the whole lesson.</summary>
    public void ShowReplayDialog(int taskIdx)
    {
        bool isTask = taskIdx >= 0 && taskIdx < _lesson.TaskCount;
        DialogM.Show("warning", Localization.Translate(isTask ? "ReplayTask" : "ReplayLesson"), Localization.Translate("ProgressWillBeLost"),
            [Localization.Translate("Replay"), Localization.Translate("KeepAnswers")]);
        DialogM.PointOut(1);
        // It keeps the answers, and ends the spoken question.
        DialogM.SetAnswerOfBackKey(1);
        mainScript.StartSequence(EncourageData.PlayNextEncourageIe(isTask ? "[replay]task" : "[replay]lesson"));
        DialogM.SubscribeToButtonClick(answer =>
        {
            DialogM.UnSubscribeToButtonClick();
            voiceOver4Answers.StopAudio();
            if (answer != 0 || !this) return;
            if (isTask) GoReplayTask(taskIdx);
            else GoReplayLesson();
        });
    }

    /// <summary>A member of a group stands for its head.</summary>
    public void GoReplayTask(int taskIdx)
    {
        if (IsSwitching || _lesson.GetTaskByIndex(taskIdx) is not { } asked) return;
        var head = LessonScene.IsGroupMember(asked) ? _lesson.GetTaskById(asked.belongsToGroupId) ?? asked : asked;
        Task[] replayed = [.. Tasks.Where(task => task == head || task.belongsToGroupId == head.taskId)];
        NaviPanel.CloseAtOnce();
        Player.LeaveTask(withResult: !replayed.Contains(Player.RunningTask));
        KeepSticker();

        foreach (var task in replayed)
        {
            LessonResult.DeleteTaskResult(task);
            Scores.currLangScores.DiamondReceipts.Remove(_lesson.number, task.taskId);
            task.isAllCorrect = false;
            _lesson.TaskReplaysAddCount(task.taskId);
        }
        LessonResult.currentLessonResult?.SaveToLocal();
        int[] chats = [.. from task in replayed where task.viewStr == "chat" select task.taskId];
        if (chats is not []) DBChat.ClearLessonRoom(_lesson.number, chats);
        // GoToTask would refuse in a lesson without stars, such as an album, now that no task is showing.
        SwitchToTask(_lesson.GetIndexByTask(head), false, false, TransitionMode.ForceOverlay, false);
    }

    public void GoReplayLesson()
    {
        if (IsSwitching) return;
        Player.LeaveTask();
        KeepSticker();
        isReplay = true;
        Player.lastAllAdditionalScore = LessonResult.currentLessonResult is { } old ? old.additionalScore + old.additionalScoreOnReplay : 0;
        CountLessonReplay();
        Scores.currLangScores.DiamondReceipts.RemoveLesson(_lesson.number);
        LessonResult.RemoveLessonResult(saveBestResults: true);
        Player.isCreateNewResult = true;
        if (Tasks.Any(task => task.viewStr == "chat")) DBChat.ClearLessonRoom(_lesson.number);

        _lesson.UpdateFromJson(_lesson.jsonString, Lesson.TaskParsing.FullTaskParsing);
        NaviPanel.CloseAtOnce();
        TransitionScreen.DestroyInstance();
        Player.ShowLessonInfo(TransitionMode.ForceOverlay);
    }

    /// <summary>The lesson is no longer complete when its answers are cleared, but its sticker has been earned.</summary>
    void KeepSticker()
    {
        if (LessonResult.currentLessonResult is { keepsSticker: false } result) result.keepsSticker = StickersScene.HasSticker(_lesson.number);
    }

    void CountLessonReplay()
    {
        _lesson.replays++;
        _lesson.mistakesCurrent = _lesson.tasksInRow = 0;
        Lesson.timeOnSolveLesson = 0;
        if (_lesson.quizMode) Lesson.timer = _lesson.timerDefault;
        // A task with a replay count pays no diamonds.
        if (!holdTaskReplaysOnReplayLesson) _lesson.taskReplays.Clear();
        else foreach (var task in Tasks.Where(task => LessonResult.GetTaskResult(task) is not null)) _lesson.TaskReplaysAddCount(task.taskId);
    }
}
