namespace Quendrix.TaskScripts;

/// <summary>The pieces that a child drags in text tasks: pictures on white cards, and words or letters on wood.</summary>
static class Tiles
{
    /// <summary>The share of a card that its picture fills.</summary>
    const float PictureShare = 0.84f;
    const float ContentDepth = -0.1f, CardPixels = 110, WoodPixels = 128;

    public static readonly Color WoodInk = Color.Parse("AD3C1E");

    /// <summary>A square card with a box collider; its child "IconPicture" shows the picture.</summary>
    public static Sprite Card(string name, SceneObject parent, float side, Picture? picture)
    {
        var card = TaskUtils.CreateSpriteFromCollection(name, parent, new(side, side), "FrameCollection", "texture_stroke", border: 0.4f,
            isCollider3d: true, sprScale: side / CardPixels);
        if (!picture) return card;
        var icon = Sprite.Create("IconPicture", card.Object, picture);
        icon.Size = picture.Size * (PictureShare * side / Math.Max(picture.Size.X, picture.Size.Y));
        icon.Object.LocalPosition = new(0, 0.015f * side, ContentDepth);
        return card;
    }

    /// <summary>A wooden tile with a box collider; its child "letterT" shows the text, as large as it fits.</summary>
    public static Sprite Wood(string name, SceneObject parent, Vec2 size, string text, float fontSize)
    {
        var tile = TaskUtils.CreateSpriteFromCollection(name, parent, size, "FrameCollection", "WoodenCube128", border: 0.49f,
            isCollider3d: true, sprScale: size.Y / WoodPixels);
        var room = new Vec2(size.X - 0.2f * size.Y, size.Y);
        UTextCreate.CreateFitted(tile.Object, "letterT", text, room, new(0, 0.03f * size.Y, ContentDepth), fontSize, WoodInk, FontStyle.Bold);
        return tile;
    }

    /// <summary>Fades a piece with all that is on it.</summary>
    public static void Fade(SceneObject piece, float alpha, float seconds)
    {
        foreach (var visual in piece.GetAllBelow<Visual>(inactiveToo: true)) visual.FadeTo(alpha, seconds);
    }
}
