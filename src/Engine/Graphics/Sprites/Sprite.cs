namespace Quendrix.Engine;

/// <summary>
/// A picture, mostly one of a collection, shown around its anchor. It has its natural size until <see cref="Size"/> is set;
/// then it is stretched, or with <see cref="Borders"/> only its middle, or <see cref="Tiled"/>. All of it may change at any time.
/// </summary>
public sealed partial class Sprite : PictureVisual
{
    SpriteCollection? collection;
    string spriteName = "";
    Anchor anchor = Anchor.MiddleCenter;
    Vec2? size;
    Vec2 scale = Vec2.One;
    Borders borders;
    Rect clip = Whole;
    bool tiled, flipX, flipY;

    static readonly Rect Whole = new(0, 0, 1, 1);

    public SpriteCollection? Collection
    {
        get => collection;
        set
        {
            if (collection == value) return;
            collection = value;
            if (spriteName.Length > 0) FindPicture();
        }
    }

    /// <summary>Which one of the collection. An unknown name shows nothing and gives one log line.</summary>
    public string SpriteName
    {
        get => spriteName;
        set
        {
            if (spriteName == value) return;
            spriteName = value;
            if (collection is not null) FindPicture();
        }
    }

    public Anchor Anchor { get => anchor; set => Set(ref anchor, value); }

    /// <summary>In own units, before <see cref="Scale"/>.</summary>
    public Vec2 Size { get => size ?? Picture?.Size ?? Vec2.Zero; set => Set(ref size, value); }

    /// <summary>The sprite's own scale, besides the object's; borders grow with it.</summary>
    public Vec2 Scale { get => scale; set => Set(ref scale, value); }

    public Vec2 ShownSize => Size * scale;

    public Borders Borders { get => borders; set => Set(ref borders, value); }

    /// <summary>Repeats the picture from the upper left corner in place of stretching it.</summary>
    public bool Tiled { get => tiled; set => Set(ref tiled, value); }

    public bool FlipX { get => flipX; set => Set(ref flipX, value); }
    public bool FlipY { get => flipY; set => Set(ref flipY, value); }

    /// <summary>The part that shows, at its place, as fractions of the whole.</summary>
    public Rect Clip { get => clip; set => Set(ref clip, value); }

    public override Rect LocalBounds => anchor.Place(ShownSize);

    public bool Has(string name) => collection?.Has(name) ?? false;

    /// <summary>Shows another sprite only if the collection has it.</summary>
    public bool TryShow(string name)
    {
        if (!Has(name)) return false;
        SpriteName = name;
        return true;
    }

    public void UseNaturalSize() => Set(ref size, null);

    /// <summary>A new object with a sprite on it.</summary>
    public static Sprite Create(string name, SceneObject? parent, Picture? picture)
    {
        var sprite = new SceneObject(name, parent).Add<Sprite>();
        sprite.Picture = picture;
        return sprite;
    }

    public static Sprite Create(string name, SceneObject? parent, SpriteCollection collection, string spriteName)
    {
        var sprite = new SceneObject(name, parent).Add<Sprite>();
        sprite.collection = collection;
        sprite.SpriteName = spriteName;
        return sprite;
    }

    void FindPicture()
    {
        var found = collection?.Find(spriteName);
        if (found is null && collection is not null) Log.Warning($"The collection \"{collection.Name}\" has no sprite \"{spriteName}\"");
        Picture = found;
    }
}
