/*
 * Builds the result screen: it reports the end of the lesson, shows the title, and adds a quiz
 * dialog or the partner edition's page where they apply. InitResultScreen fills isDone, next,
 * titleBottom and page, which StartEffects reads later, when the screen runs. The quiz dialog
 * opens from a callback once its icon is read, and its answer can lead back into the lesson.
 */
namespace Quendrix;

public sealed partial class DisplayLessonScreen
{
    /// <summary>From this progress on, in percent, a lesson counts as mostly done.</summary>
    const float MostlyDone = 67;

    bool isDone;
    float titleBottom;
    /// <summary>
    /// Filled by InitResultScreen and still null on the lesson info screen, so only result code may
    /// read it.
    /// </summary>
    NextStep next = null!;

    /// <summary>Null in the main edition, where the markers and the big star show what was done.</summary>
    LastPage? page;

    void InitResultScreen()
    {
        isRewardWasShown = true;
        // ReportEnd and ResultTitle both read this field, so it has to be set before them. In the
        // same way next must exist before the title, and titleBottom before the page.
        isDone = LessonResult.IsDoneOrEmpty(lesson.number);
        float progress = LessonResult.GetProgress(lesson.number);
        ReportEnd(progress);
        next = new(lesson);
        titleBottom = TitlePlate.Create(Object, lesson, ResultTitle(), "");
        if (lesson.quizMode && !Settings.isAutoTest) ShowQuizStatistics();
        if (LessonResult.currentLessonResult is { } result) ResultMails.Send(result);
        if (IsClean) page = LastPage.Create(Object, lesson, next, titleBottom - padding, NaviBarTopYPos + RatingRowHeight + padding, CardZ);
        next.Store();
        LessonResult.UploadUnseen();
        AddRatingButton();
        DiamondScorePanel.Instance.UpdateScore();
        StarScorePanel.Instance.UpdateScore();
    }

    string ResultTitle()
    {
        // An unfinished quiz with a second or less left gets an empty title, except in the partner
        // edition, where the title of the next step wins.
        bool isTimeUp = lesson.quizMode && !isDone && Lesson.timer <= 1;
        if (IsClean) return next.Title;
        if (isTimeUp) return "";
        return Localization.Translate(isDone ? "LessonFinished" : "LessonNotFinished");
    }

    void ReportEnd(float progress)
    {
        Main.lastFinishedLesson = lesson.number;
        Main.LessonFinished(lesson);
        lesson.timeOnLesson = (float)Clock.Time - lesson.lessonStartTime;
        var properties = LessonScene.EventProperties(lesson);
        properties["totalTimeOnLesson"] = Main.Fixed(lesson.timeOnLesson, 1);
        properties["lessonScore"] = LessonResult.currentLessonResult?.score ?? 0;
        properties["lessonIsDone"] = AsText(isDone);
        // The order within each condition matters: Main is asked only if the condition before it
        // holds. At 70 percent and not done, LessonDoneMost is called and LessonDone is not.
        properties["finishedNow"] = AsText(progress >= MostlyDone && Main.LessonDoneMost(lesson));
        properties["doneNow"] = AsText(isDone && Main.LessonDone(lesson));
        properties["progress"] = Main.Fixed(progress, 0);
        properties["additionalScore"] = LessonResult.currentLessonResult?.additionalScore ?? 0;
        if (Lesson.timeOnSolveLesson > 0) properties["timeOnSolveLesson"] = Main.Fixed(Lesson.timeOnSolveLesson, 1);
        Main.SendEvent("endLesson", properties);
        LessonResult.ReportResultsToAnalytics(lesson);

        static string AsText(bool value) => value ? "true" : "false";
    }

    void ShowQuizStatistics()
    {
        // A timer below zero counts as zero, so the time never exceeds the quiz's full length.
        // With 300 seconds and 42.7 left, 257 are shown.
        int answered = _LessonScene!.DoneTasksCount(out int all), elapsed = (int)(lesson.timerDefault - Math.Max(Lesson.timer, 0));
        bool isTimeUp = !isDone && Lesson.timer <= 0;
        string text = (isTimeUp ? Localization.Translate("TimeIsUp") + "\n" : "")
            + $"{Localization.Translate("qr_questions")}: {answered}/{all}\n"
            + $"{Localization.Translate("lr_mistakes")}: {lesson.mistakesCurrent}\n"
            + $"{Localization.Translate("lr_elapsed_time")}: {ClockText(elapsed)}";
        string[] answers = [Localization.Translate("OK")];
        // Continue comes second, so its index is the 1 that OnQuizStatisticsAnswer tests for. It
        // is left out when the quiz is done or its time has run out.
        if (!isDone && Lesson.timer > 0) answers = [.. answers, Localization.Translate("Continue")];
        string title = Localization.Translate("quiz_results");
        Storage.GetTextureFromDisk(lesson.LargeIconPath, icon =>
        {
            if (TextureUtils.IsShowable(icon)) DialogM.Show(icon, title, text, answers, fromTop: true);
            else DialogM.Show("info", title, text, answers, fromTop: true);
            DialogM.SubscribeToButtonClick(OnQuizStatisticsAnswer);
            if (isTimeUp) mainScript.StartSequence(EncourageData.PlayNextEncourageIe("[quiz]time-up"));
        });
    }

    static void OnQuizStatisticsAnswer(int answer)
    {
        // Unsubscribes first, or this handler would also answer the buttons of later dialogs. Only
        // Continue with an open marker leaves the screen; a negative index stays here.
        DialogM.UnSubscribeToButtonClick();
        if (answer == 1 && TransitionScreen.Markers is { iFirstNotDoneLast: >= 0 and var open })
            _LessonNavigation!.GoToTask(open, true, true, TransitionMode.Norm, true);
    }
}
