namespace Quendrix.TaskScripts;

/// <summary>A pill that pops up over a blank and shows what it is worth: up to three diamonds, of which the lost ones fade.</summary>
public class FBScoreDiamond : QuendrixController
{
    const int MostDiamonds = 3;

    /// <summary>Which icon goes when the worth falls below 3, 2 and 1. The middle one is the last.</summary>
    static readonly int[] fadingOrder = [2, 0, 1];

    QenSprite[] diamonds = [];
    QenSprite? pill;
    Tween? showing;
    int worth;

    /// <summary>Only the first call acts, and only the height of the size counts.</summary>
    public void Init(Vec2 size, int count)
    {
        if (pill) return;
        pill = QenSprite.CreateSpriteFromCollection("ScoreDiamond", Object, new(size.Y, size.Y), "ButtonIconCollection", "circleR40",
            border: 0.5f, sprScale: size.Y / 80);
        diamonds = [.. fadingOrder.Select(_ => QenSprite.CreateSpriteFromCollection("ScoreDiamond", pill.Object,
            0.8f * new Vec2(size.Y, size.Y), "FrameCollection", "diamond_final"))];
        worth = Math.Clamp(count, 0, MostDiamonds);
        UpdateDiamonds();
        pill.Object.LocalScale = nearZeroVector;
    }

    /// <summary>Pops up, shows the change to a new worth, and pops away. A badge that is worth nothing stays hidden and doesn't call back.</summary>
    public void Show(float pauseDur, int count, Action? callback = null)
    {
        bool hasDiamonds = pill && worth > 0;
        worth = Math.Clamp(count, 0, MostDiamonds);
        if (!hasDiamonds) return;
        soundControl?.PlayNewAudioOnce(soundControl.bubbleApear);
        // The caller of a show that is cut short still hears of its end: it credits the diamonds then.
        showing?.Complete();
        showing = new TweenSequence()
            .Append(pill!.Object.ScaleTo(1, 0.3f)).Call(() => UpdateDiamonds(0.5f)).Wait(pauseDur)
            .Append(pill.Object.ScaleTo(nearZeroVector, 0.1f)).Call(() => callback?.Invoke())
            .For(this);
    }

    /// <summary>Fades the icon that was lost last, and then narrows the pill.</summary>
    public void UpdateDiamonds(float dur = 0)
    {
        if (!pill) return;
        int lost = MostDiamonds - worth;
        for (int i = 0; i < lost - 1; i++) diamonds[fadingOrder[i]].DoFade(0, 0);
        if (lost > 0) diamonds[fadingOrder[lost - 1]].DoFade(0, dur, PositionedDiamonds);
        else PositionedDiamonds();
    }

    void PositionedDiamonds()
    {
        float height = pill!.Size.Y;
        pill.Size = new(height * Math.Max(worth, 1), height);
        for (int i = 0; i < diamonds.Length; i++)
            diamonds[i].Object.LocalPosition = new(worth >= 2 ? (i + 0.5f - worth / 2f) * height : 0, 0, -0.1f);
    }
}
