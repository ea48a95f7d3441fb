namespace Quendrix.TaskScripts;

/// <summary>How a sticker or a puzzle piece moves between its home, the finger and a placeholder.</summary>
public sealed class StickerPiece : Behaviour
{
    const float HomeSeconds = 0.2f, SnapSeconds = 0.1f, Lift = 100, PlacedDepth = -3, HeldScale = 1.08f;

    Vec3 home;
    float height;

    /// <summary>The plate that shows at its home while it is away; puzzle pieces have none.</summary>
    public SceneObject? blank;

    /// <summary>The piece's present place becomes its home.</summary>
    public static StickerPiece AddTo(SceneObject piece, Vec2 size)
    {
        piece.Tag = "item";
        piece.Add<BoxCollider>().Size = size;
        var sticker = piece.Add<StickerPiece>();
        (sticker.home, sticker.height) = (piece.Position, size.Y);
        return sticker;
    }

    public void PickUp(float placedHeight)
    {
        Object.KillTweens();
        Object.ScaleTo(HeldScale * placedHeight / height, HomeSeconds);
        ShowBlank(true);
    }

    public void Follow(Vec3 pointer) => Object.Position = pointer.WithZ(home.Z - Lift);

    public void PlaceOn(StickerPhScript placeholder)
    {
        Object.KillTweens();
        Object.MoveTo(placeholder.middle + new Vec3(0, 0, PlacedDepth), SnapSeconds);
        Object.ScaleTo(placeholder.height / height, HomeSeconds).Ease(Ease.OutBack, overshoot: 5);
        ShowBlank(true);
    }

    public void GoHome()
    {
        Object.KillTweens();
        Object.ScaleTo(1, HomeSeconds);
        Object.MoveTo(home, HomeSeconds).Then(() => ShowBlank(false));
    }

    void ShowBlank(bool isShown) => blank?.Active = isShown;
}
