using static Quendrix.QuendrixController;

namespace Quendrix;

/// <summary>
/// What the puppy says by itself at the start of a task. Its bubble lies over the bar for a moment, where it covers nothing of
/// the task, and takes no taps.
/// </summary>
public sealed class PuppyHint : Behaviour
{
    const float SlideSeconds = 0.35f, Widest = 640, LargestFont = 28, BeforeBar = 30;

    static readonly Vec2 puppySize = new(86, 60);

    float hiddenY;

    public static PuppyHint Show(SceneObject screen, string text)
    {
        var size = new Vec2(Math.Min(ScreenWidth - 3 * padding, Widest), NaviBarHeight - 1.2f * padding);
        float shownY = NaviBarTopYPos - NaviBarHeight / 2;
        var hint = UiSprites.CreateRounded("PuppyHint", screen, "circleR40", size, ColorUtils.Cream, 2 * padding).Object.Add<PuppyHint>();
        hint.hiddenY = shownY - NaviBarHeight - padding;
        hint.Object.Position = new(0, hint.hiddenY, naviBarPosZ - BeforeBar);
        UiSprites.CreateRounded("rim", hint.Object, "circleR40", size + new Vec2(6, 6), ColorUtils.SunYellow, 2 * padding + 3)
            .Object.LocalPosition = new(0, 0, 0.1f);

        var puppy = Sprite.Create("puppy", hint.Object, Assets.Picture("Textures/puppy"));
        puppy.Size = puppySize;
        puppy.Object.LocalPosition = new((puppySize.X - size.X) / 2 + padding, 0, -0.1f);
        var room = new Vec2(size.X - puppySize.X - 4 * padding, size.Y - 0.6f * padding);
        UTextCreate.CreateFitted(hint.Object, "Text", text, room, new((puppySize.X + padding) / 2, 0, -0.1f), LargestFont, ColorUtils.Ink);
        hint.Object.MoveTo(Axis.Y, shownY, SlideSeconds).Ease(Ease.OutBack);
        return hint;
    }

    public void Hide() => Object.MoveTo(Axis.Y, hiddenY, SlideSeconds).Then(Object.Destroy);
}
