using System.Globalization;

namespace Quendrix;

/// <summary>A badge for games: a counter with an optional diamond, and a caption with the best result.</summary>
public partial class BestResult : QuendrixController
{
    [Flags]
    public enum Flag
    {
        None = 0,
        ShowBestResult = 0x1,
        /// <summary>The caption stands beside the counter, not below it.</summary>
        BestResultAtSide = 0x10 | ShowBestResult,
        SwitchViewOnClick = 0x20,
        ShowCounter = 0x100,
        ShowDiamond = 0x1000,
        CounterDefault = ShowCounter | ShowDiamond,
        /// <summary>Caption and counter in one small line, which begins at the badge's position.</summary>
        Inline = 0x10000 | ShowBestResult,
    }

    const float CounterFontSize = 50, CaptionFontSize = 20, InlineFontSize = 25, DiamondSide = 42;

    IQenText counter = null!, caption = null!;
    QenSprite back = null!, diamond = null!, line = null!;
    SceneObject counterGroup = null!, captionGroup = null!;
    Sequence? counting;
    Flag flags;

    public Flag Flags
    {
        get => flags;
        set
        {
            if (flags == value) return;
            flags = value;
            FitObjects();
        }
    }

    public string CounterText { get => counter.text; set => SetText(counter, value); }
    public string BestResultText { get => caption.text; set => SetText(caption, value); }
    public Color CounterColor { get => counter.color; set => line.Color = counter.color = value; }
    public Color BestResultColor { get => caption.color; set => caption.color = value; }
    public Color BackColor { get => back.Color; set => back.Color = value; }
    public Vec2 Size => back.Size * Object.LocalScale.X;

    /// <param name="OnClick">Gets the flags after each tap.</param>
    public static BestResult Init(string counterText, string bestResultText, Flag flags, Action<Flag>? OnClick = null)
    {
        var back = QenSprite.CreateSpriteFromCollection("BestResult", objectsTrf, new(100, 100), "ButtonIconCollection", "button2",
            isCollider3d: true, border: 0.5f, sprScale: 0.5f,
            anchor: flags.HasFlag(Flag.Inline) ? TaskUtils.Anchor.MiddleLeft : TaskUtils.Anchor.MiddleCenter);
        back.Color = Color.Clear;
        var badge = back.Object.Add<BestResult>();
        (badge.back, badge.flags) = (back, flags);
        badge.CreateParts(counterText, bestResultText);
        back.Object.Add<ButtonS>().SubscribeOnButtonClick((int _) =>
        {
            if (badge.Has(Flag.SwitchViewOnClick)) badge.SwitchView();
            OnClick?.Invoke(badge.flags);
        });
        return badge;
    }

    /// <summary>From both to the caption alone, to the counter alone, to both.</summary>
    public void SwitchView() => Flags = (Has(Flag.ShowBestResult), Has(Flag.ShowCounter)) switch
    {
        (true, true) => flags & ~Flag.CounterDefault,
        (true, false) => (flags | Flag.CounterDefault) & ~Flag.ShowBestResult,
        (false, true) => flags | Flag.ShowBestResult,
        _ => flags,
    };

    /// <summary>Counts up in whole numbers, in place of a count that still runs.</summary>
    public void IncreaseCounter(int from, int to, float duration, Action? callback = null)
    {
        counting?.Stop();
        counting = StartSequence(CountUp(from, to, duration, callback));
    }

    bool Has(Flag flag) => flags.HasFlag(flag);

    void CreateParts(string counterText, string captionText)
    {
        counterGroup = new SceneObject("CounterTrfm", Object);
        captionGroup = new SceneObject("BRTrfm", Object);
        diamond = QenSprite.CreateSpriteFromTexture("Diamond", counterGroup, new(DiamondSide, DiamondSide), "Textures/diamond_100");
        counter = CreateText(counterGroup, "Counter", counterText, CounterFontSize);
        caption = CreateText(captionGroup, "BestResultString", captionText, Has(Flag.Inline) ? InlineFontSize : CaptionFontSize);
        line = QenSprite.CreateSpriteFromCollection("line", Object, new(LineWidth, LineWidth), "ButtonIconCollection", "square16x16");
        FitObjects();
    }

    static IQenText CreateText(SceneObject parent, string name, string text, float size)
    {
        var label = UTextCreate.CreateUiTextGO(parent, name);
        label.Init(new(ScreenWidth, ScreenHeight), size, ColorUtils.quendrixColors[QuendrixColors.TextDefault], text, pivot: new(0.5f, 0.5f));
        label.horizontalOverflow = HorizontalWrapMode.Overflow;
        label.verticalOverflow = VerticalWrapMode.Overflow;
        label.gameObj.LocalPosition = Vec3.Zero;
        return label;
    }

    void SetText(IQenText label, string text)
    {
        if (label.text == text) return;
        label.text = text;
        FitObjects();
    }

    IEnumerator<Wait> CountUp(int from, int to, float duration, Action? callback)
    {
        for (float time = 0; time <= duration;)
        {
            time += Clock.Delta;
            float share = duration > 0 ? Math.Min(time / duration, 1) : 1;
            CounterText = ((int)Math.Ceiling((to - from) * share + from)).ToString(CultureInfo.InvariantCulture);
            yield return Wait.Frame;
        }
        callback?.Invoke();
    }
}
