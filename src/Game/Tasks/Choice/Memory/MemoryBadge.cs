using static Quendrix.BestResult;
using static Quendrix.QuendrixController;

namespace Quendrix.TaskScripts;

/// <summary>The badge above the memory cards: the countdown, the clock, and in the end the score beside the best one.</summary>
public sealed class MemoryBadge
{
    const float Lift = 32, RecordScale = 0.65f;

    readonly BestResult badge;
    readonly MemoryGame game;
    readonly int best;

    /// <param name="best">The best result of earlier games; 0 without one.</param>
    public MemoryBadge(SceneObject workArea, MemoryGame game, int best, Color color)
    {
        (this.game, this.best) = (game, best);
        badge = Init("", best > 0 && game.HasTimer ? BestText(best) : "", Flag.ShowBestResult);
        badge.BestResultColor = badge.CounterColor = color;
        badge.Object.SetParent(workArea);
        badge.Object.LocalPosition = new(0, TaskUtils.GetAreaSize(workArea).Y / 2 + Lift + padding, -1);
    }

    static string BestText(int score) => $"{Localization.Translate("BestResult").Replace('_', ' ')}: {score}";

    string ClockText => game.HasTimer ? TaskScript.ClockText(game.PlayTime) : "";

    void Show(string counter, Flag flags)
    {
        // The spaces keep a short number clear of the badge's round ends.
        (badge.CounterText, badge.Flags) = (flags == Flag.ShowCounter ? $"\u00A0{counter}\u00A0" : counter, flags);
        badge.BackColor = Color.White.WithAlpha(counter == "" ? 0 : 0.93f);
    }

    public void ShowClock()
    {
        if (game.Phase == MemoryGame.Phases.Preparing) Show($"{Math.Ceiling(game.PrepareTime)}", Flag.ShowCounter);
        else if (game is { HasTimer: true, Multiplier: > 0 }) Show($"{ClockText} X{game.Multiplier}", Flag.CounterDefault);
        else Show(ClockText, Flag.ShowCounter);
    }

    public void ShowTimeUp() => Show(Localization.Translate("TimeIsUp"), Flag.ShowCounter);

    /// <summary>The seconds that are left turn into the reward.</summary>
    public IEnumerator<Wait> FinalScoreCount()
    {
        Show(ClockText, game.TextMode || !game.HasTimer ? Flag.ShowCounter : Flag.CounterDefault);
        yield return Wait.Seconds(0.5);

        float duration = Math.Min(0.25f * game.Multiplier, 1);
        badge.BestResultText = BestText(best > 0 ? best : game.Reward);
        Show($"{(int)game.PlayTime}", Flag.CounterDefault);
        if (game is { TextMode: true, HasTimer: true })
            badge.Object.ScaleTo(nearZeroVector, 0.1f).Ease(Ease.InOutSine).Repeat(Loop.ThereAndBack, 2);
        else badge.IncreaseCounter((int)game.PlayTime, game.Reward, duration);
        yield return Wait.Seconds(duration + 0.1f);

        if (game.HasTimer && best > 0 && game.Reward > best)
        {
            badge.Object.LocalScale = Vec3.One * RecordScale;
            Show($"{Localization.Translate("newrecord")}! {game.Reward}", Flag.CounterDefault);
            soundControl?.PlayNewAudioOnce(soundControl.newRecord);
        }
        else Show($"{game.Reward}", Flag.CounterDefault | Flag.ShowBestResult);
        yield return Wait.Seconds(0.4);
    }
}
