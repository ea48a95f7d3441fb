using System.Runtime.CompilerServices;

namespace Quendrix;

/// <summary>A sprite of each collection, as "Templates/Collections/NAME".</summary>
static class CollectionTemplates
{
    // The collections, each with the sprite that its template shows at first.
    static readonly Dictionary<string, string> collections = new()
    {
        ["Icon1Collection"] = "128xPanel",
        ["ButtonIconCollection"] = "square16x16",
        ["FrameCollection"] = "texture_stroke",
        ["ChatEmojiCollection"] = "1F603",
    };

    [ModuleInitializer]
    internal static void Register()
    {
        foreach (var (name, shown) in collections)
            Templates.Register("Templates/Collections/" + name, () =>
            {
                var sprite = Sprite.Create(name, null, TaskUtils.FindCollection(name)!, shown);
                sprite.Borders = Borders.All(0.5f);
                return sprite.Object;
            });
    }
}
