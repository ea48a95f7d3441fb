namespace Quendrix;

/// <summary>A picture that shows whole, half or not at all, with a soft edge: the stars of a result.</summary>
public class SpriteWithMask : QenSprite
{
    public enum DisplayMode { Hidden, Half, Full }

    public DisplayMode CurrentDisplayMode { get; private set; } = DisplayMode.Full;

    public static new SpriteWithMask CreateSpriteFromTexture(string name, SceneObject? parentTrf, Vec2 size, Picture? texture,
        bool isCollider3d = false, bool isCollider2d = false, float roundEdges = 0) =>
        OnQuad<SpriteWithMask>(name, parentTrf, size, texture, isCollider3d, isCollider2d, roundEdges);

    public static new SpriteWithMask CreateSpriteFromTexture(string name, SceneObject? parentTrf, Vec2 size, string textureResurcePath,
        bool isCollider3d = false, bool isCollider2d = false, float roundEdges = 0) =>
        OnQuad<SpriteWithMask>(name, parentTrf, size, Load(textureResurcePath), isCollider3d, isCollider2d, roundEdges);

    public void SetDisplayMode(DisplayMode mode)
    {
        CurrentDisplayMode = mode;
        SprRenderer.Reveal = mode switch
        {
            DisplayMode.Hidden => 0,
            DisplayMode.Half => 0.5f,
            _ => 1,
        };
    }
}
