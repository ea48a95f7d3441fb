namespace Quendrix;

/// <summary>The diamonds of all languages, at the right end of the top bar.</summary>
public class DiamondScorePanel : ScorePanel
{
    const int DiamondsForAchievement = 3000;

    /// <summary>Null until its first use.</summary>
    public static DiamondScorePanel? instance;

    public static DiamondScorePanel Instance
    {
        get
        {
            if (instance) return instance;
            instance = Create<DiamondScorePanel>("diamond_score", "Textures/diamond_100");
            if (AppConfig.EnableStore) instance.Object.Add<ButtonS>();
            return instance;
        }
    }

    /// <summary>Only an edition with a store has one.</summary>
    public static ButtonS? ButtonScript => instance ? instance.Object.Get<ButtonS>() : null;

    protected override int DirectionToShiftScoreBoard => -1;
    protected override int Total => Scores.TotalAdditionalScores;

    public static void SubscribeOnClick(Action<int> onClick) => ButtonScript?.SubscribeOnButtonClick(onClick);

    public static void DestroyInstance()
    {
        if (instance) TaskUtils.DestroyTrf(instance.Object);
        instance = null;
    }

    public override void AddAdditionalScore(int scoreToAdd)
    {
        base.AddAdditionalScore(scoreToAdd);
        if (achievementHandler && actualScore >= DiamondsForAchievement) achievementHandler.UnlockAchievement(AchievementsIds.Diamonds3000);
    }
}
