namespace Quendrix;

/// <summary>What a child achieved beside its stars and diamonds. So far nobody makes one, and nothing is kept.</summary>
public partial class AchievementsHandler : QuendrixController
{
    /// <summary>Until there is a table to show.</summary>
    public bool panelIsShown => false;

    public bool IsShown => panelIsShown;

    public static AchievementsHandler InitAchievements() => new SceneObject("Achievements").Add<AchievementsHandler>();

    public void TaskDone(Models.Tasks.Task task) { }

    public void ShowAchievements() { }

    public void HideAndDestroyAchievementsTable() { }

    /// <param name="quiet">Without a word to the child.</param>
    public void UnlockAchievement(AchievementsIds achievementId, bool quiet = false) { }

    /// <param name="progress">In percent.</param>
    public void SetAchievementProgress(AchievementsIds achievementId, float progress, bool quiet = false) { }
}
