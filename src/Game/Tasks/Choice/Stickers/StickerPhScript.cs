namespace Quendrix.TaskScripts;

/// <summary>A placeholder of the sticker screen. Its measures are in the world.</summary>
public sealed class StickerPhScript : Behaviour
{
    const float SlideSeconds = 0.1f;

    /// <summary>A sticker that is let go in this rectangle lands here.</summary>
    public Rect target;

    /// <summary>The middle between the placeholder and its sticker, and the height that the sticker takes.</summary>
    public Vec3 middle;
    public float height;

    /// <summary>A picture moves so far to the left and its sticker so far to the right; 0 where the sticker covers the placeholder.</summary>
    public float shift;

    public Vec3 StickerPosition => middle + new Vec3(shift, 0);

    public void MakeRoom(bool hasSticker)
    {
        if (shift > 0) Object.MoveTo(Axis.X, middle.X - (hasSticker ? shift : 0), SlideSeconds);
    }
}
