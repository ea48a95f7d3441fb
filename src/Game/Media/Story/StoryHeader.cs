using static Quendrix.QuendrixController;

namespace Quendrix.TaskScripts;

/// <summary>The bubble at the top of a story that shows its words. Each text fades out before the next fades in.</summary>
public sealed class StoryHeader : Behaviour
{
    const float SlideSeconds = 0.2f, FadeInSeconds = 0.3f;

    BubbleUI_Script bubble = null!;
    Color color;
    float shownY, hiddenY, height, alpha, fadeOutSeconds;

    /// <summary>0 above the screen, 1 in its place.</summary>
    float slide;
    bool isShown;
    string wanted = "", shown = "", subtitle = "";

    /// <param name="gapAbove">Room for the row of answer stars.</param>
    public static StoryHeader AddTo(SceneObject area, BubbleUI_Script bubble, Color color, float gapAbove, string subtitle)
    {
        var header = area.Add<StoryHeader>();
        float height = header.height = TaskUtils.GetAreaSize(area).Y;
        (header.shownY, header.hiddenY) = ((ScreenHeight - height) / 2 - gapAbove, (ScreenHeight + height) / 2 + padding);
        (header.bubble, header.color, header.subtitle) = (bubble, color, subtitle == "" ? "" : $"[{subtitle}]");
        area.LocalPosition = area.LocalPosition.WithY(header.hiddenY);
        bubble.SetTextAligement(TextAlignment.MiddleCenter);
        return header;
    }

    public void Slide(bool isShown) => this.isShown = isShown;

    public void Show(string text, float fadeSeconds, QenTextBase.TextFitMode? fitMode = null)
    {
        if (text == wanted) return;
        (wanted, fadeOutSeconds) = (text, Math.Max(fadeSeconds, 0.01f));
        bubble.fitMode = fitMode ?? bubble.fitMode;
    }

    protected override void OnFrame()
    {
        if (wanted == shown && alpha == 1) return;
        alpha = Math.Clamp(alpha + Clock.Delta / (wanted == shown ? FadeInSeconds : -fadeOutSeconds), 0, 1);
        if (alpha == 0 && wanted != shown) bubble.BubbleAllUpdate((shown = wanted) + subtitle is not "" and var text ? text : " ");
        bubble.TextColor = color.WithAlpha(color.A * alpha);
    }

    /// <summary>When the counters come in, as after a crystal, they push the bubble down.</summary>
    protected override void OnLateFrame()
    {
        slide = Math.Clamp(slide + (isShown ? Clock.Delta : -Clock.Delta) / SlideSeconds, 0, 1);
        float y = shownY;
        if (StarScorePanel.instance is { } counter && counter) y = Math.Min(y, counter.Object.Position.Y - (counter.Size.Y + height) / 2);
        Object.LocalPosition = Object.LocalPosition.WithY(float.Lerp(hiddenY, y, Easing.At(Ease.InOutSine, slide)));
    }
}
