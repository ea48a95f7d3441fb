namespace Quendrix.TaskScripts;

/// <summary>A placeholder of the sticker screen. Its measures are in the world.</summary>
public sealed class StickerPhScript : Behaviour
{
    /// <summary>A sticker that is let go in this rectangle lands here.</summary>
    public Rect target;

    /// <summary>Where the sticker lies, and the height that it takes.</summary>
    public Vec3 middle;
    public float height;
}
