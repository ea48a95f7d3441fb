namespace Quendrix;

/// <summary>Where the stickers lie on the album's page. They stay on it, and don't cover each other.</summary>
/// <param name="page">What the middle of a sticker has to stay in.</param>
/// <param name="sizes">The size of each sticker.</param>
/// <param name="isShown">A sticker that isn't shown keeps its place, and others may lie there.</param>
public sealed class AlbumPage(Rect page, Vec2[] sizes, bool[] isShown)
{
    /// <summary>Stickers may touch at their rims: only these shares of the moved one and of the others count.</summary>
    const float MovedShare = 0.8f, LyingShare = 0.6f;

    public Vec2[] Places { get; } = new Vec2[sizes.Length];

    public Rect BoxOf(int sticker) => Rect.FromCenter(Places[sticker], sizes[sticker]);

    public Vec2 Inside(Vec2 place) => new(Math.Clamp(place.X, page.Left, page.Right), Math.Clamp(place.Y, page.Bottom, page.Top));

    /// <summary>False when it would cover another sticker there: it then keeps its last place.</summary>
    public bool TryMove(int sticker, Vec2 to)
    {
        var box = Rect.FromCenter(to, MovedShare * sizes[sticker]);
        if (Places.Index().Any(other => other.Index != sticker && isShown[other.Index]
            && box.Overlaps(Rect.FromCenter(other.Item, LyingShare * sizes[other.Index])))) return false;
        Places[sticker] = to;
        return true;
    }

    public string Write() => string.Concat(Places.Select(place => $"{StoredNumbers.Write(place.X)}:{StoredNumbers.Write(place.Y)};"));

    /// <summary>Places from a wider window are brought onto the page.</summary>
    public void Read(string? stored)
    {
        foreach (var (i, (x, y)) in StoredNumbers.Entries(stored).Take(Places.Length).Index())
            if (y != "") Places[i] = Inside(new(StoredNumbers.Read(x), StoredNumbers.Read(y)));
    }
}
