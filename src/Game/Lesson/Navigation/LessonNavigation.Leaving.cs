namespace Quendrix;

public sealed partial class LessonNavigation
{
    bool isGoingHome;

    public void GoHome()
    {
        if (isGoingHome || !this) return;
        isGoingHome = true;
        ActivateLoadingProcess();
        goToTaskCoId?.Stop();
        Player.StopTaskStarting();
        StartSequence(GoHomeIe());
    }

    static IEnumerator<Wait> GoHomeIe()
    {
        yield return Wait.For(LessonScene.TurnUpright());
        if (Player.RunningTask is { } task) task.historyStr += "GoHome;";
        StopVoicesAndSounds();
        Player.LeaveTask();
        // A demonstration forgets the lesson for the next visitor. The result of a system lesson holds what was bought.
        if (!IsDemoMode || Player.lesson!.isSystem)
        {
            LoadHome();
            yield break;
        }
        LessonResult.RemoveLessonResult(saveBestResults: false);
        LoadAccount();
    }

    public static void StopVoicesAndSounds()
    {
        foreach (var channel in (AudioControlBase?[])[voiceOverAudio, voiceOver4Answers, soundControl])
            channel?.StopAudio();
        EncourageData.StopSpeaking();
    }

    /// <summary>The lesson that follows this one; null at the end. The automatic test passes over the generated ones.</summary>
    public Lesson? NextLesson()
    {
        var next = Lesson.GetNextAvailableLesson(_lesson.index, notDownloaded: false);
        while (Settings.isAutoTest && next is { isSynthetic: true }) next = Lesson.GetNextAvailableLesson(next.index, notDownloaded: false);
        return next;
    }

    public void GoNextLesson()
    {
        if (NextLesson() is not { IsDownloaded: true } next || !LessonLocks.IsOpen(next)) GoHome();
        else if (mainScript.MaybeShowSystemScene(false))
        {
            (Settings.LastLessonId, Settings.LastTaskId) = (next.number, 0);
            mainScript.startingNextLessonAfterEngagement = true;
        }
        else
        {
            next.SetCurrent();
            LoadLesson();
        }
    }
}
