namespace Quendrix;

public static class SpriteCollectionUtils
{
    /// <summary>
    /// A sprite that can show any of these pictures by its name, and shows the first. Copy it once for each picture.
    /// Null and a warning when a picture is missing.
    /// </summary>
    public static Sprite? CreateCollection(IReadOnlyList<Picture?> textures, IReadOnlyList<string> names)
    {
        if (textures.Count == 0 || textures.Any(texture => !texture))
        {
            Dbg.LogWarning("There is no collection without all of its pictures: " + string.Join(", ", names));
            return null;
        }
        var collection = new SpriteCollection("lesson");
        for (int i = 0; i < textures.Count; i++) collection.Add(names[i], textures[i]!);
        return Sprite.Create("sprite", null, collection, names[0]);
    }
}
