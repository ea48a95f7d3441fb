namespace Quendrix;

/// <summary>Equal things in rows around the middle of a room, as large as they fit. A last row that isn't full is centred.</summary>
public sealed record EvenGrid(Vec2 ItemSize, Vec2[] Places)
{
    /// <summary>Like <see cref="Fit"/>, but each side of a thing takes all the room that it has, up to its largest length.</summary>
    public static EvenGrid Fill(Vec2 room, Vec2 largest, int count, float gap, int columns = 0)
    {
        if (columns < 1) columns = Fit(room, largest, count, gap).Places.CountBy(place => place.Y).First().Value;
        int rows = Math.Max(1, (count + columns - 1) / columns);
        var size = new Vec2(Math.Clamp((room.X + gap) / columns - gap, 1, largest.X), Math.Clamp((room.Y + gap) / rows - gap, 1, largest.Y));
        return Fit(room, size, count, gap, columns);
    }

    /// <param name="largest">The shape of a thing, in the largest size that it may get.</param>
    /// <param name="columns">0 takes the number at which the things are largest.</param>
    public static EvenGrid Fit(Vec2 room, Vec2 largest, int count, float gap, int columns = 0)
    {
        count = Math.Max(1, count);
        if (columns < 1) columns = Enumerable.Range(1, count).Reverse().MaxBy(ScaleWith);
        int rows = RowsWith(columns);
        Vec2 size = largest * ScaleWith(columns), step = size + new Vec2(gap, gap);
        return new(size, [.. Enumerable.Range(0, count).Select(Place)]);

        int RowsWith(int across) => (count + across - 1) / across;

        float ScaleWith(int across) => Math.Clamp(
            Math.Min(((room.X + gap) / across - gap) / largest.X, ((room.Y + gap) / RowsWith(across) - gap) / largest.Y), 0.05f, 1);

        Vec2 Place(int i)
        {
            int row = i / columns, inRow = Math.Min(columns, count - row * columns);
            return step * new Vec2(i % columns - (inRow - 1) / 2f, (rows - 1) / 2f - row);
        }
    }
}
