namespace Quendrix;

/// <summary>Tells of taps on a thing in a list, and not of drags that began on it. Nothing in the game makes one.</summary>
public class ScrollUIEv : Behaviour
{
    public delegate void ClickScroll(SceneObject element);

    public static event ClickScroll? OnClickScroll;

    Vec2 pressedAt;

    protected override void OnPointerDown() => pressedAt = InputS.mousePosition;

    protected override void OnPointerClick()
    {
        if (Vec2.Distance(pressedAt, InputS.mousePosition) < TapFilter.TapWay) OnClickScroll?.Invoke(Object);
    }
}
