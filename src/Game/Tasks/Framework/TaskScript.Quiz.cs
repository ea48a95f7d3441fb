namespace Quendrix.TaskScripts;

/// <summary>The countdown of a lesson that is played against the clock.</summary>
public partial class TaskScript
{
    const float UrgentSeconds = 15, UrgentShare = 0.15f;

    /// <summary>The countdown's badge; null outside such a lesson.</summary>
    protected BestResult? quizTimer;

    /// <summary>75.9 seconds are "1:15".</summary>
    public static string ClockText(float seconds) => $"{(int)seconds / 60}:{(int)seconds % 60:00}";

    void ShowTimer()
    {
        if (!quizTimer && Lesson.timer >= 0) quizTimer = BestResult.Init(ClockText(Lesson.timer), "", BestResult.Flag.ShowCounter, null);
    }

    void HideTimer()
    {
        if (quizTimer) quizTimer.Object.Destroy();
    }

    /// <summary>False when the time was up before this frame.</summary>
    bool UpdateQuizTime()
    {
        if (OpenLesson is not { } lesson) return true;
        // The clock stops during a switch of tasks, when GoToResults would be ignored, and while a reply or a bought hint bars the answers.
        if (quizTimer && Lesson.timer > 0 && Navigation?.IsSwitching != true && !DonePanel.IsOpen && !HandHelper.IsOwed)
        {
            Lesson.timer = Math.Max(0, Lesson.timer - Clock.Delta);
            quizTimer.CounterText = ClockText(Lesson.timer);
            if (Lesson.timer < Math.Max(UrgentSeconds, UrgentShare * lesson.timerDefault))
                (quizTimer.CounterColor, quizTimer.BackColor) = (ColorUtils.quendrixColors[QuendrixColors.Red], Color.White);
            if (Lesson.timer == 0) Navigation?.GoToResults();
            return true;
        }
        if (!lesson.quizMode || Lesson.timer > 0) return true;
        SetPause(true);
        return false;
    }
}
