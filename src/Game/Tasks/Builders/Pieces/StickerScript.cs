namespace Quendrix;

/// <summary>A sticker that takes the size of its placeholder and glides home.</summary>
public sealed class StickerScript : QuendrixController
{
    /// <summary>Units a second.</summary>
    const float Speed = 1000, ArrivalSpeed = 1200;

    /// <summary>Its local position and its width at home.</summary>
    public float origX, origY, origZ, origW;
    public int stickerId;
    public string stickerName = "";

    /// <summary>Set it to send the sticker home; it is cleared on arrival.</summary>
    public bool returning;

    /// <summary>Shown at its home while the sticker is away.</summary>
    public SceneObject? blankObj;

    public void ResetPosition() => Object.LocalPosition = new(origX, origY, origZ);

    public void ResetSize() => Object.LocalScale = Vec3.One;

    /// <param name="placeholder">Has a box collider and a <see cref="StickerPlaceholderScript"/>; its parent lies where the sticker's does.</param>
    public void PlaceTo(SceneObject placeholder)
    {
        returning = false;
        float scale = TaskUtils.GetAreaSize(placeholder).X / origW;
        Object.LocalScale = new(scale, scale, 1);
        Object.LocalPosition = placeholder.LocalPosition.WithZ(origZ);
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
}
