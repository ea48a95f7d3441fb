namespace Quendrix;

/// <summary>The shapes and icons that all controls are built of.</summary>
static class UiSprites
{
    public static SpriteCollection Icons => SpriteCollection.Load("Collections/ButtonIconCollection") ?? new();

    /// <summary>
    /// A shape whose ends are round at any width; with a corner only its corners are. The picture is scaled to them, so that
    /// its edges are as thick as they were drawn.
    /// </summary>
    public static Sprite CreateRounded(string name, SceneObject? parent, string spriteName, Vec2 size, Color color, float corner = float.MaxValue)
    {
        var sprite = Sprite.Create(name, parent, Icons, spriteName);
        sprite.Borders = Borders.All(0.5f);
        sprite.Color = color;
        var scale = sprite.Picture is { Size.Y: > 0 } picture ? Math.Min(size.Y, 2 * corner) / picture.Size.Y : 1;
        sprite.Scale = new(scale, scale);
        sprite.Size = size / scale;
        return sprite;
    }

    /// <summary>Shows the middle of the picture in its own proportions, as much of it as fills the mesh.</summary>
    public static void CropToFill(this MeshVisual quad)
    {
        if (!quad.Picture) return;
        Vec2 room = quad.LocalBounds.Size, picture = quad.Picture.Size;
        float scale = Math.Max(room.X / picture.X, room.Y / picture.Y);
        quad.PictureScale = new(room.X / (scale * picture.X), room.Y / (scale * picture.Y));
        quad.PictureOffset = (Vec2.One - quad.PictureScale) / 2;
    }

    /// <summary>Resizes the sprite; its corners keep their size.</summary>
    public static void Stretch(this Sprite sprite, Vec2 size) => sprite.Size = new(size.X / sprite.Scale.X, size.Y / sprite.Scale.Y);
}
