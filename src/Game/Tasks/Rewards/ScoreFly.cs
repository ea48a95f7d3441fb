using static Quendrix.QuendrixController;

namespace Quendrix;

/// <summary>A number with a small diamond that rises and fades where diamonds were won or spent. It cleans up after itself.</summary>
public static class ScoreFly
{
    const float RiseSeconds = 1.9f, HoldSeconds = 0.5f, FadeSeconds = 2;

    static readonly Color lightYellow = new(1, 1, 0.2f, 1);

    /// <param name="pos">In the world.</param>
    /// <param name="height">-1 is the usual one.</param>
    /// <param name="color">Light yellow when none is given.</param>
    public static SceneObject Show(SceneObject? parentTrf, string text, Vec3 pos, float height = -1, Color color = default, bool isCanvas = true)
    {
        if (height == -1) height = 5 * padding;
        var fly = new SceneObject("oScoreFly", parentTrf ? parentTrf : objectsTrf);
        var number = UTextCreate.CreateFitted(fly, "Text", text, new(ScreenWidth - 2 * padding, height), Vec3.Zero, maxSize: 50,
            color == default ? lightYellow : color, FontStyle.Bold, minSize: 15);
        number.EnableCanvas = isCanvas;
        number.SetOutline(ColorUtils.Ink);

        float side = 0.8f * height, halfText = number.preferredWidth / 2;
        var diamond = TaskUtils.CreateSpriteFromCollection("dim", fly, new(side, side), spriteName: "score-diamond");
        diamond.Object.LocalPosition = new(halfText + (side + padding) / 2, 0, 0);

        float edge = ScreenWidth / 2 - padding, scale = Math.Abs(fly.WorldScale.X);
        float x = pos.X > 0 ? Math.Min(pos.X, edge - scale * (halfText + side + padding / 2)) : Math.Max(pos.X, scale * halfText - edge);
        fly.Position = new(x, pos.Y, scoreFlyPosZ);
        fly.MoveTo(Axis.Y, pos.Y + 0.6f * ScreenHeight, RiseSeconds).Ease(Ease.InSine);
        number.gameObj.Get<Label>()!.FadeTo(0, FadeSeconds).Delay(HoldSeconds);
        diamond.FadeTo(0, FadeSeconds).Delay(HoldSeconds).Then(() => fly.Destroy());
        return fly;
    }
}
