/*
 * Offers a fixed set of sticker codes with the recent choices first. Those are kept in the
 * preferences as one text, a semicolon after each code, newest first.
 */
namespace Quendrix.Handlers;

/// <summary>The stickers of the chat, named by their Unicode code points, and those that were chosen last.</summary>
public static class Emojis
{
    const string FavouritesKey = "fav_emoji";
    const int MostFavourites = 6;

    public static readonly string[] Codes =
    [
        "1F603", "1F604", "1F601", "1F606", "1F605", "1F923", "1F602", "1F642", "1F643", "1F609", "1F610", "1F631", "1F621", "1F644",
        "1F60A", "1F607", "1F60D", "1F929", "263A", "1F62F", "1F618", "1F917", "1F971", "1F972", "1F973", "1F60B", "1F648", "1F649",
        "1F64A", "1F634", "1F61D", "1F62C", "1F62D", "1F60E", "1F9D0", "1F912", "1F915", "1F493", "1F494", "1F4AB", "1F4AF",
    ];

    /// <summary>
    /// The filter drops the empty piece behind the last semicolon, and stored codes that are no
    /// longer in the set.
    /// </summary>
    static IEnumerable<string> Favourites => Installation.Preferences.GetText(FavouritesKey).Split(';').Where(code => Codes.Contains(code));

    public static IEnumerable<string> InPanelOrder() => Favourites.Union(Codes);

    /// <summary>
    /// Prepending before Distinct moves a repeated code to the front: "263A;1F603;" becomes
    /// "1F603;263A;" when 1F603 is chosen. A seventh code falls off the end.
    /// </summary>
    public static void Remember(string code) =>
        Installation.Preferences.SetText(FavouritesKey,
            string.Concat(Favourites.Prepend(code).Distinct().Take(MostFavourites).Select(kept => kept + ";")));

    public static Sprite Create(string name, SceneObject parent, string code, float side)
    {
        var sprite = Sprite.Create(name, parent, SpriteCollection.Load("Collections/ChatEmojiCollection")!, code);
        sprite.Size = new(side, side);
        return sprite;
    }
}
