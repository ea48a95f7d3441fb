namespace Quendrix;

/// <summary>A light panel with a text, right above a picture or an answer.</summary>
public class TextPanel : Behaviour
{
    const int LongText = 16;

    Sprite slicedSprite = null!;

    public IQenText QenText { get; set; } = null!;
    public Vec2 Size { get; set; }

    /// <summary>Creates a caption for an object of the given size that is centred in the parent.</summary>
    public static TextPanel CreatePanel(SceneObject parentTrf, Vec2 plholderSize, string text, Color textColor)
    {
        var height = QuendrixController.padding * (text.Length < LongText ? 4 : 8);
        var size = new Vec2(plholderSize.X, height);
        var ground = UiSprites.CreateRounded("TextPanel", parentTrf, "128x128_circle", size,
            ColorUtils.quendrixColors[QuendrixController.QuendrixColors.ShadeWhite], QuendrixController.padding);
        ground.Object.LocalPosition = new(0, (plholderSize.Y + height) / 2, -3);

        var panel = ground.Object.Add<TextPanel>();
        panel.slicedSprite = ground;
        panel.Size = size;
        panel.QenText = UTextCreate.CreateUiTextGO(ground.Object, "Text");
        panel.QenText.Init(new(0.92f * size.X, 0.8f * size.Y), 15, 40, textColor, text, TextAlignment.MiddleCenter, new(0.5f, 0.5f));
        return panel;
    }

    public void DoFade(float endValue, float duration)
    {
        slicedSprite.FadeTo(endValue, duration);
        QenText.DoColor(QenText.color.WithAlpha(endValue), duration);
    }

    public void DoFadeKill()
    {
        slicedSprite.KillTweens();
        QenText.DoColorKill();
    }
}
