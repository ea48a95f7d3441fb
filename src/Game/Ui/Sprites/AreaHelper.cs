namespace Quendrix;

/// <summary>The background of an area that a task is laid out in.</summary>
public class AreaHelper : Behaviour
{
    public void SetSize(Vec2 size)
    {
        if (Object.Get<Sprite>() is { } sprite) sprite.Stretch(size);
    }

    /// <summary>Shows or hides the area's highlight.</summary>
    public void SelectEffect(bool enabled)
    {
        if (Object.Get<Sprite>() is { } sprite) sprite.Enabled = enabled;
    }
}
