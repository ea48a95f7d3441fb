namespace Quendrix;

public partial class AchievementsHandler : QuendrixController
{
    /// <param name="quiet">Without a word to the child.</param>
    public void UnlockAchievement(AchievementsIds achievementId, bool quiet = false) { }

    /// <param name="progress">In percent.</param>
    public void SetAchievementProgress(AchievementsIds achievementId, float progress, bool quiet = false) { }
}
