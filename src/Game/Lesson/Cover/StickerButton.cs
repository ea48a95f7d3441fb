using Quendrix.TaskScripts.Common;

namespace Quendrix;

/// <summary>A lesson's sticker, large, to be tapped. It is grey until the child has won it.</summary>
sealed class StickerButton : QuendrixController
{
    const float ColourSeconds = 1.5f;

    float side, grey;
    SkeletonFigure? figure;
    MeshVisual? still;
    Picture? loaded;

    public ButtonS Button { get; private set; } = null!;

    public static StickerButton Create(SceneObject parent, Answer sticker, float side, Vec3 place, bool isGrey)
    {
        var holder = new SceneObject("Sticker", parent) { LocalPosition = place };
        holder.Add<BoxCollider>().Size = new(side, side, 0.1f);
        var button = holder.Add<StickerButton>();
        (button.side, button.grey) = (side, isGrey ? 1 : 0);
        button.Button = holder.Add<ButtonS>();
        button.Button.OnClickScaleValue = 1.08f;
        if (sticker.storySkel is { } record)
            holder.Add<SkelTask>().LoadSkelSkeletons([record], null, null, new(100, 100), button.PlaceFigure);
        else if (sticker.imagePaths is [var path, ..]) Storage.GetTexture(path, button.PlacePicture, diskAsync: true);
        return button;
    }

    public void OpenAlbumOnTap(LessonSticker won) =>
        Button.SubscribeOnButtonClick((int _) => mainScript.deepLinkCtrl.Goto(won.AlbumLink, withoutDialogs: true));

    public void TakeColours() => Tween.Value(() => grey, Show, 0, ColourSeconds).For(this);

    void PlaceFigure(SceneObject?[]? figures, SkelLoader.cSkeleton[]? skeletons)
    {
        if (!this || figures is not [{ } placed] || skeletons![0].CanvasOf(placed) is not { Width: > 0, Height: > 0 } canvas) return;
        float scale = side / Math.Max(canvas.Width, canvas.Height);
        placed.SetParent(Object, keepWorld: false);
        placed.LocalScale = new(scale, scale, 1);
        placed.LocalPosition = ((Vec3)(-scale * canvas.Center)).WithZ(-0.5f);
        foreach (var collider in placed.GetAllBelow<Collider3D>()) collider.Enabled = false;
        figure = placed.Get<SkeletonFigure>();
        Show(grey);
    }

    void PlacePicture(Picture? picture)
    {
        if (!this || !TextureUtils.IsShowable(picture)) return;
        still = TaskUtils.CreateSpriteQuad(loaded = picture, new(side, side), new("Picture", Object));
        Show(grey);
    }

    void Show(float value)
    {
        grey = value;
        if (figure is not null) figure.Grey = value;
        if (still is not null) still.Grey = value;
    }

    protected override void OnDestroy()
    {
        if (loaded is Texture) loaded.Free();
    }
}
