namespace Quendrix;

/// <summary>The shapes and icons that all controls are built of.</summary>
static class UiSprites
{
    public static SpriteCollection Icons => SpriteCollection.Load("Collections/ButtonIconCollection") ?? new();

    /// <summary>
    /// A shape whose ends stay round at any width. Its picture is scaled to the height, so that its edges are as thick as drawn.
    /// </summary>
    public static Sprite CreateRounded(string name, SceneObject? parent, string spriteName, Vec2 size, Color color)
    {
        var sprite = Sprite.Create(name, parent, Icons, spriteName);
        sprite.Borders = Borders.All(0.5f);
        sprite.Color = color;
        SetRoundedSize(sprite, size);
        return sprite;
    }

    public static void SetRoundedSize(Sprite sprite, Vec2 size)
    {
        var scale = sprite.Picture is { Size.Y: > 0 } picture ? size.Y / picture.Size.Y : 1;
        sprite.Scale = new(scale, scale);
        sprite.Size = size / scale;
    }
}
