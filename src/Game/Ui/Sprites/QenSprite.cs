namespace Quendrix;

/// <summary>
/// A picture on an object of its own, with colliders if wanted: one of a collection, whose borders keep their size when it
/// is stretched, or any other on a quad. What only one of the two kinds can do, the other ignores.
/// </summary>
public class QenSprite : QenItemBase
{
    const float Thickness = 0.1f;

    PictureVisual? picture;
    Tween? fadeTw;

    public BoxCollider? Collider3d { get; private set; }

    /// <summary>The 2D collider. It sits on a child when there is also a 3D one, so that a tap is reported only once.</summary>
    public BoxCollider2D? Collider2d { get; private set; }

    /// <summary>The visual that draws the sprite.</summary>
    public PictureVisual SprRenderer => picture ??= Object.Get<PictureVisual>()!;

    /// <summary>The sliced sprite; null when the sprite is a plain quad.</summary>
    public Sprite? slicedSprite => SprRenderer as Sprite;

    MeshVisual? Quad => SprRenderer as MeshVisual;

    public override Vec2 Size
    {
        get => _size != Vec2.Zero ? _size : SprRenderer.LocalBounds.Size;
        set
        {
            _size = value;
            if (slicedSprite is { } sprite) sprite.Stretch(value);
            else if (Quad is { } quad) quad.Mesh = Mesh.Quad(value, corner);
            FitColliders();
        }
    }

    float corner;

    public Color Color { get => SprRenderer.Color; set => SprRenderer.Color = value; }

    public bool FlipX
    {
        set
        {
            if (slicedSprite is { } sprite) sprite.FlipX = value;
        }
    }

    public bool FlipY
    {
        set
        {
            if (slicedSprite is { } sprite) sprite.FlipY = value;
        }
    }

    /// <param name="collectionName">"Icon1Collection" when empty.</param>
    /// <param name="border">How much of each side of the picture keeps its size, as a fraction.</param>
    /// <param name="sprScale">How large the picture, and so its borders, are drawn.</param>
    /// <param name="originalProportion">Takes the width, and the height that belongs to it.</param>
    public static QenSprite CreateSpriteFromCollection(string name, SceneObject? parentTrf, Vec2 size, string collectionName, string textureName,
        bool isCollider3d = false, bool isCollider2d = false, float border = 0, float sprScale = 1,
        TaskUtils.Anchor anchor = TaskUtils.Anchor.MiddleCenter, bool originalProportion = false)
    {
        var visual = TaskUtils.CreateSpriteFromCollection(name, parentTrf, size, collectionName, textureName,
            border, anchor, originalProportion, sprScale: sprScale);
        return Wrap<QenSprite>(visual, originalProportion ? visual.ShownSize : size, isCollider3d, isCollider2d);
    }

    /// <summary>A side of 0 follows from the picture's proportions. Without a picture it is white, to be coloured.</summary>
    /// <param name="roundEdges">1 is as round as the shorter side allows.</param>
    public static QenSprite CreateSpriteFromTexture(string name, SceneObject? parentTrf, Vec2 size, Picture? texture,
        bool isCollider3d = false, bool isCollider2d = false, float roundEdges = 0) =>
        OnQuad<QenSprite>(name, parentTrf, size, texture, isCollider3d, isCollider2d, roundEdges);

    public static QenSprite CreateSpriteFromTexture(string name, SceneObject? parentTrf, Vec2 size, string textureResurcePath,
        bool isCollider3d = false, bool isCollider2d = false, float roundEdges = 0) =>
        OnQuad<QenSprite>(name, parentTrf, size, Load(textureResurcePath), isCollider3d, isCollider2d, roundEdges);

    /// <summary>Shows another sprite of the same collection.</summary>
    public void SetSprite(string name)
    {
        if (slicedSprite is { } sprite) sprite.SpriteName = name;
    }

    public void SetSprite(int idx)
    {
        if (slicedSprite?.Collection is { } collection && idx >= 0 && idx < collection.Names.Count) SetSprite(collection.Names[idx]);
    }

    public void SetTexture(string textureResurcePath) => SetTexture(Assets.Picture(textureResurcePath));

    public void SetTexture(Picture? texture)
    {
        if (texture && Quad is { } quad) quad.Picture = texture;
    }

    /// <summary>Tiles a square picture the given number of times across.</summary>
    public void SetTilingTexture(Picture tex, float scale)
    {
        if (Quad is not { } quad) return;
        quad.Picture = tex;
        quad.Repeats = true;
        quad.PictureScale = new(scale, Size.X > 0 ? Size.Y / Size.X * scale : scale);
    }

    public override void SetColorEffect(Color color) => Color = color;

    /// <summary>Fades to an alpha from 0 to 1. A running fade is completed first, with its callback.</summary>
    /// <returns>Null when it took no time.</returns>
    public Tween? DoFade(float value, float duration = 0.2f, Action? callback = null)
    {
        fadeTw?.Complete();
        return fadeTw = TaskUtils.DoFade(SprRenderer, Math.Clamp(value, 0, 1), duration, callback);
    }

    protected static T OnQuad<T>(string name, SceneObject? parent, Vec2 size, Picture? texture, bool isCollider3d, bool isCollider2d, float corner)
        where T : QenSprite, new()
    {
        if (texture) size = WithBothSides(size, texture.Size.X / texture.Size.Y);
        var quad = MeshVisual.Create(name == "" ? "QenSpriteObj" : name, parent, Mesh.Quad(size, corner), texture);
        var sprite = Wrap<T>(quad, size, isCollider3d, isCollider2d);
        sprite.corner = corner;
        return sprite;
    }

    protected static Picture? Load(string path) => path == "" ? null : Assets.Picture(path);

    static Vec2 WithBothSides(Vec2 size, float aspect) =>
        size.Y == 0 ? size.WithY(size.X / aspect) : size.X == 0 ? size.WithX(size.Y * aspect) : size;

    static T Wrap<T>(PictureVisual visual, Vec2 size, bool isCollider3d, bool isCollider2d) where T : QenSprite, new()
    {
        var o = visual.Object;
        var sprite = o.Add<T>();
        sprite._size = size;
        if (isCollider3d) sprite.Collider3d = o.Add<BoxCollider>();
        if (isCollider2d) sprite.Collider2d = (isCollider3d ? new SceneObject(o.Name + "Prot2d", o) : o).Add<BoxCollider2D>();
        sprite.FitColliders();
        return sprite;
    }

    void FitColliders()
    {
        var area = SprRenderer.LocalBounds;
        if (Collider3d) (Collider3d.Size, Collider3d.Center) = (new(area.Width, area.Height, Thickness), area.Center);
        if (!Collider2d) return;
        Collider2d.Size = area.Size;
        if (Collider2d.Object != Object) Collider2d.Object.LocalPosition = area.Center;
    }
}
