using Quendrix.Models.Tasks;

namespace Quendrix;

// Playing again takes no reward away, and pays no stars a second time.
public sealed partial class LessonNavigation
{
    /// <summary>An index outside the tasks asks for the whole lesson.</summary>
    public void ShowReplayDialog(int taskIdx)
    {
        bool isTask = taskIdx >= 0 && taskIdx < _lesson.TaskCount;
        bool hasPaintings = (isTask ? GroupOf(Tasks[taskIdx]) : Tasks).OfType<TaskColorizeImage>()
            .Any(task => LessonResult.PaintingsOf(task).Any(result => result.colorizedImageData is not []));
        DialogM.Show("warning", Localization.Translate(isTask ? "ReplayTask" : "ReplayLesson"),
            Localization.Translate(hasPaintings ? "PaintingsWillBeLost" : "ProgressWillBeLost"),
            [Localization.Translate("Replay"), Localization.Translate("KeepAnswers")]);
        DialogM.PointOut(1);
        // It keeps the answers, and ends the spoken question.
        DialogM.SetAnswerOfBackKey(1);
        var voice = mainScript.StartSequence(Ask());
        DialogM.SubscribeToButtonClick(answer =>
        {
            DialogM.UnSubscribeToButtonClick();
            voice.Stop();
            voiceOver4Answers.StopAudio();
            if (answer != 0 || !this) return;
            if (isTask) GoReplayTask(taskIdx);
            else GoReplayLesson();
        });

        // The stars go as well. Lessons from a server may have no sentence for paintings yet.
        IEnumerator<Wait> Ask()
        {
            yield return Wait.For(EncourageData.PlayNextEncourageIe(isTask ? "[replay]task" : "[replay]lesson"));
            // A link can lead away from the question.
            if (hasPaintings && DialogM.isShown()) yield return Wait.For(EncourageData.PlayNextEncourageIe("[replay]paintings"));
        }
    }

    /// <summary>The task's whole group, with the head first. A task without one is its own head.</summary>
    Task[] GroupOf(Task task)
    {
        var head = LessonScene.IsGroupMember(task) ? _lesson.GetTaskById(task.belongsToGroupId) ?? task : task;
        return [head, .. Tasks.Where(other => other != head && other.belongsToGroupId == head.taskId)];
    }

    public void GoReplayTask(int taskIdx)
    {
        if (IsSwitching || _lesson.GetTaskByIndex(taskIdx) is not { } asked) return;
        var replayed = GroupOf(asked);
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
        SwitchToTask(_lesson.GetIndexByTask(replayed[0]), false, false, TransitionMode.ForceOverlay, false);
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
