namespace Quendrix;

public partial class HandHelper
{
    const float PressSeconds = 0.3f, CirclesSeconds = 1.3f * PressSeconds, PressedScale = 0.8f, SmallCircles = 0.3f;

    /// <summary>The size of the hand's picture.</summary>
    public static Vec2 size { get; private set; } = new(96, 96);

    Sprite image = null!, circles = null!;

    static HandHelper CreateSceneObject()
    {
        var hand = new SceneObject("oHelper", objectsTrf).Add<HandHelper>();
        // The picture hangs at its fingertip: a pressing hand shrinks towards it.
        hand.image = Sprite.Create("HelperSprite", hand.Object, Assets.Picture("Textures/helper"));
        hand.image.Anchor = Anchor.UpperLeft;
        size = hand.image.Size;
        hand.image.Object.LocalPosition = new(-size.X / 2, size.Y / 2, 0);
        hand.image.Alpha = 0;

        hand.circles = Sprite.Create("circle", hand.Object, Assets.Picture("Textures/hand-circles"));
        hand.circles.Object.LocalPosition = new(-0.42f * size.X, 0.42f * size.Y, 1);
        hand.ResetLooks();
        hand.Object.LocalPosition = new(ScreenWidth / 2 - size.X, -50 - size.Y, handPosZ);
        return hand;
    }

    /// <summary>The fingertip's position in the world.</summary>
    public Vec3 GetFingerPointPos() => Object.ToWorld(new Vec2(-size.X / 2, size.Y / 2));

    /// <summary>Where the hand has to be for its tip to touch a place. A turned hand goes there as if it weren't.</summary>
    static Vec2 HandAt(Vec2 tip) => tip + new Vec2(size.X / 2, -size.X / 2);

    void ShowClick()
    {
        FinishPress();
        image.Object.ScaleTo(PressedScale, PressSeconds).Repeat(Loop.ThereAndBack, 2);
        circles.FadeTo(1, CirclesSeconds).Repeat(Loop.ThereAndBack, 2);
        circles.Object.ScaleTo(1, PressSeconds).Repeat(Loop.ThereAndBack, 2);
    }

    void ShowPress(bool isDown)
    {
        FinishPress();
        image.Object.ScaleTo(isDown ? PressedScale : 1, PressSeconds);
        circles.FadeTo(isDown ? 1 : 0, CirclesSeconds);
        circles.Object.ScaleTo(isDown ? 1 : SmallCircles, PressSeconds);
    }

    /// <summary>Completes the press at once. The next press would otherwise start from a half pressed hand, and return to it.</summary>
    void FinishPress()
    {
        image.Object.CompleteTweens();
        circles.Object.CompleteTweens();
        circles.CompleteTweens();
    }

    void ResetLooks()
    {
        FinishPress();
        image.Object.LocalScale = Vec3.One;
        circles.Object.LocalScale = new(SmallCircles, SmallCircles, 1);
        circles.Alpha = 0;
    }

    void FadeOut(float seconds, float circlesSeconds)
    {
        FinishPress();
        image.FadeTo(0, seconds);
        circles.FadeTo(0, circlesSeconds);
    }
}
