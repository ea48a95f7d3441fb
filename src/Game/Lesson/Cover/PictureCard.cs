namespace Quendrix;

/// <summary>A white card with round corners and a picture that fills it. It takes taps.</summary>
sealed class PictureCard : Behaviour
{
    const float Rim = 10, Corner = 22;

    MeshVisual face = null!;
    Picture? loaded;

    public static PictureCard Create(string name, SceneObject parent, Vec2 size, Vec3 place)
    {
        var card = TaskUtils.CreatePanel(parent, place, size, panelColor: QuendrixController.QuendrixColors.White).Object.Add<PictureCard>();
        card.Object.Name = name;
        var inner = size - new Vec2(2 * Rim, 2 * Rim);
        card.face = MeshVisual.Create("picture", card.Object, Mesh.Quad(inner, 2 * Corner / Math.Min(inner.X, inner.Y)));
        card.face.Object.LocalPosition = new(0, 0, -0.5f);
        return card;
    }

    public void Show(Picture? picture)
    {
        face.Picture = picture;
        face.CropToFill();
    }

    /// <summary>Shows a picture of the lesson when it has been read. One that can't be had changes nothing.</summary>
    public void Load(string path) => Storage.GetTexture(path, picture =>
    {
        if (this && TextureUtils.IsShowable(picture)) Show(loaded = picture);
    }, diskAsync: true);

    protected override void OnDestroy()
    {
        if (loaded is Texture) loaded.Free();
    }
}
