namespace Quendrix;

/// <summary>Where the stickers lie on the album's page. They stay on it, and don't cover each other.</summary>
/// <param name="tray">Where they lie at first.</param>
/// <param name="sizes">The size of each sticker.</param>
/// <param name="isShown">A sticker that isn't shown keeps its place, and others may lie there.</param>
public sealed class AlbumPage(AlbumTray tray, Vec2[] sizes, bool[] isShown)
{
    /// <summary>Stickers may touch at their rims: only these shares of the moved one and of the others count.</summary>
    const float MovedShare = 0.8f, LyingShare = 0.6f;

    /// <summary>What was read on a page of another shape, and where the stickers lay on this one then.</summary>
    (string Text, Vec2[] Places)? reshaped;

    public Vec2[] Places { get; } = [.. sizes.Select((_, i) => tray.SlotOf(i))];

    public Vec2 Inside(Vec2 place) => tray.Inside(place);

    public Rect BoxOf(int sticker) => Rect.FromCenter(Places[sticker], sizes[sticker]);

    /// <summary>False when it would cover another sticker there: it then keeps its last place.</summary>
    public bool TryMove(int sticker, Vec2 to)
    {
        var box = Rect.FromCenter(to, MovedShare * sizes[sticker]);
        if (Places.Index().Any(other => other.Index != sticker && isShown[other.Index]
            && box.Overlaps(Rect.FromCenter(other.Item, LyingShare * sizes[other.Index])))) return false;
        Places[sticker] = to;
        return true;
    }

    /// <summary>Who only looks at a page of another shape, and taps its stickers, finds them on the first one as they were.</summary>
    public string Write() => reshaped is { } read && Places.Zip(read.Places, Vec2.Distance).All(way => way < TapFilter.TapWay)
        ? read.Text : new StoredAlbum(Places, tray.Page).Write();

    /// <summary>When the page has another shape now, stickers from the tray lie in their slots, and the others beside the tray.</summary>
    /// <param name="usual">The size of the page in results that don't tell it.</param>
    public void Read(string? stored, Vec2 usual)
    {
        Vec2?[] entries = [.. StoredNumbers.Entries(stored).Select(entry =>
            entry.Second == "" ? (Vec2?)null : new Vec2(StoredNumbers.Read(entry.First), StoredNumbers.Read(entry.Second)))];
        var before = tray.On(entries.ElementAtOrDefault(Places.Length) ?? usual);
        bool isReshaped = (before.Page - tray.Page).Length > 1;
        foreach (var (i, entry) in entries.Take(Places.Length).Index())
        {
            if (entry is not { } place || isReshaped && before.Box.Contains(place)) continue;
            Places[i] = isReshaped ? tray.InPicture(place, sizes[i].Y) : tray.Inside(place);
        }
        if (isReshaped && stored is { Length: > 0 }) reshaped = (stored, [.. Places]);
    }
}
