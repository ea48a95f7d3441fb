using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>In game mode each answer earns diamonds, which a badge counts and compares with the best result.</summary>
public sealed partial class TaskUnjumbleCodelockScript
{
    const float BadgeScale = 0.65f, BadgeDepth = -60, SecondsPerDiamond = 0.25f;

    BestResult? bestResult;
    int diamondsReward, bestResValue;

    /// <summary>The badge sits on the upper edge of the list. Without a best result it comes with the first answer.</summary>
    void CreateBadge(Task.Area area, Vec2 listSize)
    {
        bestResValue = LessonResult.currentLessonResult?.GetTaskBestResult(task.taskId) ?? 0;
        bestResult = BestResult.Init($"{diamondsReward}", $"{Localization.Translate("BestResult").Replace('_', ' ')}: {bestResValue}",
            BestResult.Flag.ShowBestResult | BestResult.Flag.CounterDefault);
        var color = area.itemsFontColor.Or(ColorUtils.quendrixColors[QuendrixColors.TextInverse]);
        (bestResult.BackColor, bestResult.CounterColor, bestResult.BestResultColor) =
            (area.itemsBgColor, color, color.WithAlpha(0.8f * color.A));
        var badge = bestResult.Object;
        badge.SetParent(oWorkArea);
        badge.LocalScale = Vec3.One * BadgeScale;
        badge.LocalPosition = new(0, listSize.Y / 2 - padding / 2, BadgeDepth);
        badge.LocalEulerAngles = new(0, 0, Chance.Range(-2, 2));
        if (bestResValue == 0) badge.LocalScale = Vec3.Zero;
    }

    /// <summary>Adds the diamonds for an answer. The action that it returns shows them.</summary>
    Action EarnGameReward()
    {
        if (bestResult is not { } badge) return () => { };
        int before = diamondsReward, after = diamondsReward = puzzle.GameDiamonds;
        return () =>
        {
            badge.IncreaseCounter(before, after, (after - before) * SecondsPerDiamond, () => ShowRecord(badge, after));
            badge.Object.ScaleTo(BadgeScale, 0.3f).Ease(Ease.OutBounce);
        };
    }

    void ShowRecord(BestResult badge, int diamonds)
    {
        if (diamonds <= bestResValue) return;
        badge.Flags = BestResult.Flag.CounterDefault;
        badge.CounterText = $"{Localization.Translate("newrecord")}! {diamonds}";
        Play(soundControl?.newRecord);
    }
}
