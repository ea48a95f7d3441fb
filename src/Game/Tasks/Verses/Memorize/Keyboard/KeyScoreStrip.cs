/*
 * Shows the running reward in a badge on the left, beside a legend of what each colour earns.
 * Create gives the badge the width that the legend leaves. After a letter, ShowItemScore lets its
 * points rise and ShowReward counts the badge up or down; SetReward sets a number without motion,
 * and ShowRecord announces a new best. ShowReward and ShowRecord share incCo, so that each cancels
 * the delayed move the other left behind. Raise moves the badge between its raised state and its
 * rest state, kept in brPos and brScale.
 */
namespace Quendrix.TaskScripts;

/// <summary>The strip above the keys: the best result with the running reward, and what each colour is worth.</summary>
public sealed class KeyScoreStrip : QuendrixController
{
    public const float Height = 42;

    const int Colors = 8;
    const float LegendSide = 33, LargestBadge = 0.85f, MoveSeconds = 0.2f, CountSeconds = 1, RaisedSeconds = 1.7f, RiseSeconds = 0.5f;
    const BestResult.Flag WithCounter = BestResult.Flag.Inline | BestResult.Flag.CounterDefault;

    static readonly Vec3 raised = new(0, 20, -40), aboveKey = new(0, 30, -100);

    BestResult bestResult = null!;
    /// <summary>
    /// The best result from before this verse; ShowRecord compares with it.
    /// </summary>
    int bestResValue;
    float brScale;
    Vec3 brPos;
    /// <summary>
    /// The delayed raising or lowering of the badge that is still to come.
    /// </summary>
    Sequence? incCo;

    public static KeyScoreStrip Create(SceneObject parent, float width, Vec3 place, int best)
    {
        var ground = UiSprites.CreateRounded("TopInfoPanel", parent, "circleR40", new(width, Height), Color.White.WithAlpha(0.7f));
        ground.Object.LocalPosition = place;
        var strip = ground.Object.Add<KeyScoreStrip>();
        // Set before CreateBadge, which writes it into the label.
        strip.bestResValue = best;
        strip.CreateBadge(-width / 2, width - Colors * LegendSide - padding / 2);
        // Runs from right to left: colour 0 is centred half a side from the legend's right end.
        for (int i = 0; i < Colors; i++) strip.CreateLegend(i, width / 2 - padding / 2 - (i + 0.5f) * LegendSide);
        return strip;
    }

    /// <summary>The badge is measured with its longest numbers, so that it never runs into the legend.</summary>
    void CreateBadge(float left, float room)
    {
        string label = Localization.Translate("BestResult").Replace('_', ' ');
        bestResult = BestResult.Init("999", $"{label}: 999", WithCounter);
        bestResult.Object.SetParent(Object, keepWorld: false);
        bestResult.Object.Get<BoxCollider>()!.Enabled = false;
        // For a badge 250 wide, a room of 170 gives 0.68, while a room of 300 would give 1.2 and
        // is held at 0.85.
        brScale = Math.Min(LargestBadge, room / bestResult.Size.X);
        bestResult.Object.LocalScale = brScale * Vec3.One;
        bestResult.Object.LocalPosition = brPos = new(left + 0.3f * padding, 0, -1);
        (bestResult.BestResultText, bestResult.CounterText, bestResult.Flags) = ($"{label}: {bestResValue}", "0", BestResult.Flag.Inline);
        bestResult.CounterColor = bestResult.BestResultColor = ColorUtils.quendrixColors[QuendrixColors.TextDark];
    }

    void CreateLegend(int color, float x)
    {
        var size = new Vec2(LegendSide - 1, LegendSide - 1);
        var bubble = TaskUtils.CreateSpriteFromCollection($"LegendScore_{color}", Object, size, "FrameCollection", "8primitiv_0").Object;
        bubble.LocalPosition = new(x, 0, -0.1f);
        var item = bubble.Add<ItemAnim>();
        item.SetColorScore_8(color, ItemAnim.ScoreObjType.Bubble);
        // One more than itemScore, as the script pays for a key; the two must agree.
        UTextCreate.CreateFitted(bubble, "points", $"{item.itemScore + 1}", size, new(0, 0, -0.1f), maxSize: 18, item.itemColor, FontStyle.Bold);
    }

    /// <summary>Lets the points of a letter rise from its key to the strip.</summary>
    public void ShowItemScore(string scoreText, SceneObject key, Color color)
    {
        var text = UTextCreate.CreateFitted(Object, "ItemScore", scoreText, new(300, 100), Vec3.Zero, maxSize: 56, color, FontStyle.Bold);
        text.SetOutline(Color.White);
        var score = text.gameObj;
        var scale = score.LocalScale;
        // Keeps the whole text on the screen: with a width of 800, a text of 100 and a padding of
        // 10, its centre stays within 340 of the middle.
        float side = ScreenWidth / 2 - text.preferredWidth / 2 - padding;
        score.Position = (key.Position + aboveKey).WithX(Math.Clamp(key.Position.X, -side, side));
        score.LocalScale = 0.4f * scale;
        score.ScaleTo(scale, RiseSeconds);
        // Only the height moves. The text reaches the strip after half a second, then fades for a
        // quarter and is destroyed.
        score.MoveTo(Axis.Y, Object.Position.Y, RiseSeconds);
        score.Get<Visual>()!.FadeTo(0, RiseSeconds / 2).Delay(RiseSeconds).Then(score.Destroy);
    }

    /// <summary>
    /// A reward of zero shows no counter.
    /// </summary>
    public void SetReward(int reward) =>
        (bestResult.CounterText, bestResult.Flags) = ($"{reward}", reward > 0 ? WithCounter : BestResult.Flag.Inline);

    /// <summary>The badge comes forward and counts to the new reward.</summary>
    public void ShowReward(int from, int to)
    {
        // Otherwise the lowering left from the last letter would pull the badge down in the middle
        // of this count.
        incCo?.Stop();
        bestResult.IncreaseCounter(from, to, CountSeconds);
        bestResult.Flags = to > 0 ? WithCounter : BestResult.Flag.Inline;
        Raise(to > 0);
        // Longer than the count, so the final number stands for 0.7 seconds before the badge
        // sinks.
        incCo = After(RaisedSeconds, () => Raise(false));
    }

    /// <summary>Announces the reward of a solved verse if it beats the stored one.</summary>
    public void ShowRecord(int reward)
    {
        // An equal result is no record.
        if (reward <= bestResValue) return;
        // Cancels the lowering that ShowReward planned for the last letter. None is planned here,
        // so the badge stays up.
        incCo?.Stop();
        bestResult.IncreaseCounter(reward, reward, 0);
        incCo = After(MoveSeconds, () =>
        {
            // Set before Raise, which measures the badge with this longer text.
            bestResult.CounterText = $"{Localization.Translate("newrecord")}! {reward}";
            Raise(true);
            soundControl?.PlayNewAudioOnce(soundControl.newRecord);
        });
    }

    void Raise(bool isUp)
    {
        // The width at scale 1, whatever the scale is at this moment.
        float width = bestResult.Size.X / bestResult.Object.LocalScale.X;
        bestResult.BackColor = isUp ? ColorUtils.quendrixColors[QuendrixColors.ShadeWhite] : Color.Clear;
        // Raised, the badge may reach as far right of the middle as it starts left of it, but not
        // beyond full size: from -200 and 500 wide, the scale is 400 / 500 = 0.8.
        bestResult.Object.ScaleTo(isUp ? Math.Min(1, -2 * brPos.X / width) : brScale, MoveSeconds);
        bestResult.Object.MoveLocallyTo(isUp ? brPos + raised : brPos, MoveSeconds);
    }
}
