namespace Quendrix;

/// <summary>Decides from the child's totals which achievements are earned. A desktop has no games service to mirror them on.</summary>
public class GamesServiceScript : QuendrixController
{
    const double SecondsBeforeDays = 14;

    static readonly (int Tasks, AchievementsIds Id)[] forTasks =
        [(70, AchievementsIds.Expert), (25, AchievementsIds.Pro), (5, AchievementsIds.Rookie), (1, AchievementsIds.PieceOfCake)];

    public static readonly (int Days, AchievementsIds Id)[] ForDays =
        [(2, AchievementsIds.TwoInRow), (3, AchievementsIds.ThreeInRow), (7, AchievementsIds.WeekInRow)];

    public void Init()
    {
        achievementHandler = AchievementsHandler.InitAchievements();
        After(SecondsBeforeDays, CheckDaysAndStars);
    }

    /// <summary>In a class each pupil has badges of their own.</summary>
    public void ChangeUser()
    {
        Main.UpdateTaskTypesDone();
        achievementHandler!.Load();
        After(SecondsBeforeDays, CheckDaysAndStars);
    }

    public static void CheckDaysAndStars()
    {
        CheckDaysInARow();
        achievementHandler?.CheckStars();
    }

    /// <summary>Called after every saved task result.</summary>
    public static void SetAchivements()
    {
        if (!achievementHandler) return;
        int done = User.IsClassUser ? Main.totalTaskTypeDone.Values.Sum() : Main.totalTasksDone;
        foreach (var (tasks, id) in forTasks)
            if (done >= tasks) achievementHandler.UnlockAchievement(id);
        SetProgress(AchievementsIds.Level1Done + Math.Min(Settings.LevelOfDifficulty, 3), LessonResult.GetProgressTotalLessons());
        SetProgress(AchievementsIds.SectionIntro, LessonResult.GetProgressForIntroLessons());
        SetProgress(AchievementsIds.SectionEaster, LessonResult.GetProgressForEasterLessons());
        SetProgress(AchievementsIds.SectionChristmas, LessonResult.GetProgressForChristmasLessons());
    }

    /// <summary>On the day itself the game may have been closed before the check, so a longer row earns the badge too.</summary>
    public static void CheckDaysInARow()
    {
        if (User.IsClassUser && User.IsCanceled) return;
        int row = Main.DaysInARowAppLaunched();
        foreach (var (days, id) in ForDays)
            if (row >= days) achievementHandler?.UnlockAchievement(id);
    }

    static void SetProgress(AchievementsIds id, float percent)
    {
        if (percent > 0) achievementHandler!.SetAchievementProgress(id, Math.Clamp(percent, 1, 100));
    }
}
