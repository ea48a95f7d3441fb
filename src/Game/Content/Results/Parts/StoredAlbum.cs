namespace Quendrix;

/// <summary>An album in a result: the place of each sticker, and the size of the page.</summary>
sealed record StoredAlbum(Vec2[] Places, Vec2 Page)
{
    readonly AlbumTray tray = new(Places.Length, Page);

    /// <summary>Null for an older text, which doesn't tell the page's size.</summary>
    public static StoredAlbum? Read(string text)
    {
        Vec2[] pairs = [.. StoredNumbers.Entries(text).Select(pair => new Vec2(StoredNumbers.Read(pair.First), StoredNumbers.Read(pair.Second)))];
        // No sticker lies so far from the middle as the page is high.
        return pairs is [.. var places, var page] && page.Y > QuendrixController.ScreenHeight / 2 ? new(places, page) : null;
    }

    public string Write() => string.Concat(Places.Append(Page).Select(pair => $"{StoredNumbers.Write(pair.X)}:{StoredNumbers.Write(pair.Y)};"));

    /// <summary>Takes the stickers from the other album's picture that are still in the tray here.</summary>
    public StoredAlbum With(StoredAlbum other)
    {
        // Another version of the album has other stickers.
        if (other.Places.Length != Places.Length) return this;
        bool isReshaped = (other.Page - Page).Length > 1;
        return this with
        {
            Places = [.. Places.Zip(other.Places, (here, there) => !tray.Box.Contains(here) || other.tray.Box.Contains(there) ? here
                : isReshaped ? tray.InPicture(there, tray.Side) : there)],
        };
    }
}
