namespace Quendrix;

/// <summary>A sticker that takes the size of its placeholder and glides home. Its object has a picture and a box collider.</summary>
public sealed class StickerScript : QuendrixController
{
    /// <summary>Units a second.</summary>
    const float Speed = 1000, ArrivalSpeed = 1200;

    /// <summary>Its local position and its collider's size at home.</summary>
    public float origX, origY, origZ, origW, origH;
    public int stickerId;
    public string stickerName = "";

    /// <summary>Set it to send the sticker home; it is cleared on arrival.</summary>
    public bool returning;

    /// <summary>Shown at its home while the sticker is away.</summary>
    public SceneObject? blankObj;

    public void ResetPosition() => Object.LocalPosition = new(origX, origY, origZ);

    public void ResetSize() => SetWidth(origW);

    /// <param name="placeholder">Has a box collider and a <see cref="StickerPlaceholderScript"/>; its parent lies where the sticker's does.</param>
    public void PlaceTo(SceneObject placeholder)
    {
        returning = false;
        SetWidth(placeholder.Get<BoxCollider>()!.Size.X);
        Object.LocalPosition = (placeholder.LocalPosition - Object.Get<BoxCollider>()!.Center).WithZ(origZ - 2);
        placeholder.Get<StickerPlaceholderScript>()!.stickerSticked = this;
    }

    protected override void OnFrame()
    {
        if (!returning) return;
        var way = new Vec2(origX, origY) - (Vec2)Object.LocalPosition;
        if (way.Length >= ArrivalSpeed * Clock.Delta)
        {
            Object.LocalPosition += (Vec3)(way.Normalized * (Speed * Clock.Delta));
            return;
        }
        ResetPosition();
        if (blankObj) blankObj.Active = false;
        returning = false;
    }

    void SetWidth(float width)
    {
        var collider = Object.Get<BoxCollider>()!;
        if (collider.Size.X <= 0) return;
        float factor = width / collider.Size.X;
        collider.Size = (collider.Size * factor).WithZ(1);
        collider.Center *= new Vec3(factor, factor, 1);
        if (Object.Get<Sprite>() is { } sprite) sprite.Scale *= factor;
        else if (Object.Get<MeshVisual>() is { } quad) quad.Size *= factor;
    }
}
