namespace Quendrix.TaskScripts;

/// <summary>A plate with a caption, a number and the picture of toys.</summary>
public sealed class BestResultLine : QuendrixController
{
    /// <param name="captionKey">An app text.</param>
    public static BestResultLine Create(SceneObject parent, Vec3 place, string captionKey, int count)
    {
        var line = new SceneObject("youResLine", parent) { LocalPosition = place };
        var toys = new Vec2(3.2f, 3) * padding;
        var caption = $"{Localization.Translate(captionKey).Replace('_', '\u00A0')}:\u00A0{count}";
        var box = new Vec2(0.95f * ScreenWidth - 2 * toys.X, 4 * padding);
        var text = UTextCreate.CreateFitted(line, "youResText", caption, box, new(-(toys.X + padding) / 2, 0, -1), 3 * padding,
            Color.Parse("85654E"), minSize: padding);
        float width = Math.Min(text.preferredWidth, box.X) + padding + toys.X;
        QenSprite.CreateSpriteFromTexture("Toys", line, toys, "Textures/Toys").Object.LocalPosition = new((width - toys.X) / 2, 0, -1);
        QenSprite.CreateSpriteFromCollection("youResBgd", line, new(width + 2.5f * padding, box.Y), "ButtonIconCollection", "button2",
            border: 0.5f, sprScale: 0.5f).Color = ColorUtils.Cream;
        return line.Add<BestResultLine>();
    }
}
