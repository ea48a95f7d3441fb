namespace Quendrix.Brivo2d;

/// <summary>Lights up its child "JumpButton" while it is pressed, and does nothing else.</summary>
public class JumpButton : Behaviour
{
    const float RestingAlpha = 0.2f;

    Sprite? picture;

    protected override void OnFirstFrame()
    {
        picture = Object.Find("JumpButton")?.Get<Sprite>();
        if (picture) MobileJoystick.Blink(picture, RestingAlpha);
    }

    protected override void OnPointerDown() => picture?.FadeTo(1, 0.2f);
    protected override void OnPointerUp() => picture?.FadeTo(RestingAlpha, 0.2f);
}
