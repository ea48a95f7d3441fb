namespace Quendrix;

/// <summary>A white card with round corners, a picture, and perhaps a word below it. It takes taps.</summary>
sealed class PictureCard : Behaviour
{
    const float Rim = 10, CaptionShare = 0.24f;

    /// <summary>The radius of the panel's corners.</summary>
    const float Corner = 30;

    /// <summary>Of the card's width: the longest words of two lines still fit, so that all cards of a row have the same letters.</summary>
    const float CaptionSize = 0.13f;

    /// <summary>The part of a thumbnail inside its own white rim.</summary>
    static readonly Rect insideRim = Rect.FromEdges(7 / 128f, 12 / 128f, 121 / 128f, 121 / 128f);

    MeshVisual face = null!;
    Picture? loaded;
    Vec2 size;

    public static PictureCard Create(string name, SceneObject parent, Vec2 size, Vec3 place, string caption = "")
    {
        var card = TaskUtils.CreatePanel(parent, place, size, panelColor: QuendrixController.QuendrixColors.White).Object.Add<PictureCard>();
        (card.Object.Name, card.size) = (name, size);
        float rim = Math.Min(Rim, 0.07f * size.X), below = caption == "" ? 0 : CaptionShare * size.Y - rim;
        var inner = size - new Vec2(2 * rim, 2 * rim + below);
        card.face = MeshVisual.Create("picture", card.Object, Mesh.Quad(inner, 2 * (Corner - rim) / Math.Min(inner.X, inner.Y)));
        card.face.Object.LocalPosition = new(0, below / 2, -0.5f);
        if (caption != "")
            UTextCreate.CreateFitted(card.Object, "caption", caption, new(0.82f * size.X, below), new(0, (rim + below - size.Y) / 2, -0.5f),
                CaptionSize * size.X, ColorUtils.Ink, FontStyle.Bold, minSize: 8);
        return card;
    }

    public void Show(Picture? picture)
    {
        face.Picture = picture;
        face.CropToFill();
    }

    /// <summary>Shows the task's own picture, or that of its kind.</summary>
    public void ShowTask(Models.Tasks.Task task)
    {
        Show(Assets.Picture("Thumbnails/" + task.ThumbnailAlias));
        face.PictureOffset = new Vec2(insideRim.X, insideRim.Y) + face.PictureOffset * insideRim.Size;
        face.PictureScale *= insideRim.Size;
        Load(task.thumbnailPath);
    }

    /// <summary>Shows a picture of the lesson when it has been read. One that can't be had changes nothing.</summary>
    public void Load(string path) => Storage.GetTexture(path, picture =>
    {
        if (this && TextureUtils.IsShowable(picture)) Show(loaded = picture);
    }, diskAsync: true);

    /// <summary>A green disc with a tick, on the upper right corner.</summary>
    public void Tick()
    {
        float side = 0.3f * size.X;
        var disc = UiSprites.CreateRounded("tick", Object, "circleR40", new(side, side), Color.White);
        disc.Object.LocalPosition = new(size.X / 2 - 0.35f * side, size.Y / 2 - 0.35f * side, -1);
        UiSprites.CreateRounded("ground", disc.Object, "circleR40", new Vec2(side, side) * 0.84f, ColorUtils.buttonColors[QuendrixController.ButtonColors.Green])
            .Object.LocalPosition = new(0, 0, -0.1f);
        var icon = Sprite.Create("icon", disc.Object, UiSprites.Icons, "checkMarkIcon");
        icon.Size = new Vec2(side, side) * 0.8f;
        icon.Object.LocalPosition = new(0, 0, -0.2f);
    }

    protected override void OnDestroy()
    {
        if (loaded is Texture) loaded.Free();
    }
}
