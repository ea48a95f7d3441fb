using System.Globalization;

namespace Quendrix;

/// <summary>A badge that shows diamonds which were just won, with an optional line of text. It adds nothing: they are booked already.</summary>
public class DiamondReward : QuendrixController
{
    const float Height = 84, IconSide = 64, NumberSize = 48, RibbonHeight = 48, PopSeconds = 0.35f, HideSeconds = 0.25f;

    SceneObject number = null!, diamond = null!;
    int score;
    bool isHiding;

    /// <param name="onCreate">Called when it has popped up.</param>
    public static DiamondReward Create(SceneObject? pTrfm, Vec3 lPos, int score, string rewardText = "", Action? onCreate = null)
    {
        var badge = new SceneObject("DiamondReward", pTrfm) { LocalPosition = lPos }.Add<DiamondReward>();
        badge.score = score;
        badge.BuildPlate();
        if (rewardText != "") badge.BuildRibbon(rewardText);
        badge.Object.LocalScale = nearZeroVector;
        badge.Object.ScaleTo(1, PopSeconds).Ease(Ease.OutBack).Then(() => onCreate?.Invoke());
        soundControl?.PlayNewAudioOnce(soundControl.bubbleApear);
        return badge;
    }

    /// <summary>Brings the diamond counter up to the total.</summary>
    /// <param name="showFly">"+N" rises from <paramref name="pos"/>, a place in the world.</param>
    public static void AddScore(int diamonds, bool showFly, Vec3 pos)
    {
        DiamondScorePanel.Instance.UpdateScore();
        DiamondScorePanel.Instance.AddAdditionalScore(0);
        if (showFly) ScoreFly.Show(objectsTrf, Signed(diamonds), pos);
    }

    /// <summary>Lets its diamonds fly and shrinks away; only the first call acts. The caller destroys it.</summary>
    public void AddScoreAndHide(Action? callback = null)
    {
        if (isHiding) return;
        isHiding = true;
        // The flying number takes the place of the badge's own.
        number.Active = diamond.Active = false;
        AddScore(score, showFly: true, number.Position);
        Object.ScaleTo(nearZeroVector, HideSeconds).Ease(Ease.InBack).Then(() => callback?.Invoke());
    }

    static string Signed(int diamonds) => diamonds.ToString("+0;-0", CultureInfo.InvariantCulture);

    void BuildPlate()
    {
        var text = UTextCreate.CreateFitted(Object, "Score", Signed(score), new(ScreenWidth / 3, Height), Vec3.Zero,
            NumberSize, style: FontStyle.Bold);
        number = text.gameObj;
        float textWidth = text.preferredWidth, width = textWidth + IconSide + 4.5f * padding;
        AddPill("Plate", new(width, Height), Vec3.Zero, Color.White);
        number.LocalPosition = new(2 * padding + (textWidth - width) / 2, 0.25f * padding, -0.2f);
        diamond = QenSprite.CreateSpriteFromTexture("Diamond", Object, new(IconSide, IconSide), "Textures/diamond_100").Object;
        diamond.LocalPosition = new((width - IconSide) / 2 - 1.7f * padding, 0, -0.2f);
        diamond.ScaleTo(1.12f, 0.4f).Ease(Ease.InOutSine).Repeat(Loop.ThereAndBack);
    }

    /// <summary>Below the plate, moved as far as it takes to stay on the screen.</summary>
    void BuildRibbon(string rewardText)
    {
        var box = new Vec2(Math.Min(ScreenWidth, ScreenHeight) - 8 * padding, RibbonHeight - padding);
        var text = UTextCreate.CreateFitted(Object, "RewardText", rewardText, box, Vec3.Zero, maxSize: 26,
            ColorUtils.quendrixColors[QuendrixColors.TextDark], FontStyle.Bold);
        float width = Math.Min(text.preferredWidth, box.X) + 4 * padding, room = Math.Max(0, (ScreenWidth - width) / 2 - padding);
        var place = new Vec3(Math.Clamp(Object.Position.X, -room, room) - Object.Position.X, -(Height + RibbonHeight + padding) / 2, 0);
        AddPill("Ribbon", new(width, RibbonHeight), place, ColorUtils.quendrixColors[QuendrixColors.TaskDone]);
        text.gameObj.LocalPosition = place + new Vec3(0, 0.15f * padding, -0.2f);
    }

    void AddPill(string name, Vec2 size, Vec3 place, Color color)
    {
        var pill = TaskUtils.CreateSpriteFromCollection(name, Object, size, "ButtonIconCollection", "button2", border: 0.5f, sprScale: size.Y / 80);
        pill.Object.LocalPosition = place;
        pill.Color = color;
    }
}
