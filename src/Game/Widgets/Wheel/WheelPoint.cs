/*
 * Holds one place of a wheel, whose objects are built once and then refilled for whichever entry
 * stands there. AddText builds the text and, if wanted, a picture and a button; Show fills them
 * for an entry, and SetColors tints them. AddText must run before the other two, since both use
 * the text unchecked.
 */
namespace Quendrix;

/// <summary>A place on a wheel, and what stands there now.</summary>
sealed class WheelPoint(SceneObject o)
{
    const float PictureShare = 0.6f;

    public SceneObject Object { get; } = o;

    /// <summary>The number in the list; -1 while it is empty.</summary>
    public int Entry { get; set; } = -1;

    // Only where texts stand.
    public SceneObject Face { get; private set; } = null!;
    public IQenText Text { get; private set; } = null!;
    public PointButton? Button { get; private set; }

    MeshVisual? picture;
    Vec2 size;

    /// <param name="turn">So that it is upright on a wheel that lies on its side.</param>
    public void AddText(Vec2 size, float turn, float fontSize, bool isRich, bool hasPicture, bool isButton)
    {
        this.size = size;
        Face = new SceneObject("Face", Object) { LocalEulerAngles = new(0, 0, turn) };
        Text = UTextCreate.CreateUiTextGO(Face, "Text", isCanvas: false);
        Text.richText = isRich;
        Text.fontStyle = FontStyle.Bold;
        Text.Init(size, Math.Min(8, fontSize), fontSize, Color.White, "", TextAlignment.MiddleCenter, new(0.5f, 0.5f));
        Text.gameObj.LocalPosition = new(0, 0, -0.2f);
        Text.gameObj.LocalRotation = Rotation.None;
        if (hasPicture) picture = MeshVisual.Create("Image", Face, Mesh.Quad(size));
        if (!isButton) return;
        var collider = Object.Add<BoxCollider2D>();
        // The collider sits on Object, which doesn't turn with Face, so its sides are swapped for
        // a turned text: 100 by 40 becomes 40 by 100.
        collider.Size = turn == 0 ? size : new(size.Y, size.X);
        Button = Object.Add<PointButton>();
    }

    public void Show(int entry, string text, Picture? picture)
    {
        Entry = entry;
        Text.text = text;
        if (this.picture is null) return;
        bool isShown = picture is { Size: { X: > 1, Y: > 1 } };
        this.picture.Enabled = isShown;
        // With a picture, a height of 100 leaves the text 40, centred at -30, and the picture the
        // 60 above, centred at 20.
        Text.TextContainerSize = isShown ? size.WithY(size.Y * (1 - PictureShare)) : size;
        Text.gameObj.LocalPosition = new(0, isShown ? -size.Y * PictureShare / 2 : 0, -0.2f);
        if (!isShown) return;
        // The tighter side decides: 200 by 100 in a place of 100 by 100 gives min(0.5, 0.54), so
        // 100 by 50.
        float scale = Math.Min(size.X / picture!.Size.X, 0.9f * PictureShare * size.Y / picture.Size.Y);
        this.picture.Mesh = Mesh.Quad(picture.Size * scale, 0.2f);
        this.picture.Picture = picture;
        this.picture.Object.LocalPosition = new(0, size.Y * (1 - PictureShare) / 2, -0.1f);
    }

    public void SetColors(Color text, float alpha)
    {
        Text.color = text.WithAlpha(text.A * alpha);
        if (picture) picture.Color = Color.White.WithAlpha(alpha);
    }
}
