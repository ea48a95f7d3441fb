namespace Quendrix;

/// <summary>The background of an area that a task is laid out in.</summary>
public class AreaHelper : Behaviour
{
    public void SetSize(Vec2 size)
    {
        if (Object.Get<Sprite>() is { } sprite) sprite.Stretch(size);
    }

    /// <summary>Shows or hides the area's highlight.</summary>
    public void SelectEffect(bool enabled, bool isRight = false)
    {
        if (Object.Get<Sprite>() is not { } sprite) return;
        sprite.Enabled = enabled;
        sprite.TryShow(isRight ? "texture_ylw_stroke1" : "texture_blue_stroke1");
    }
}
