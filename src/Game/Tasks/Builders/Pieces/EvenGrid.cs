namespace Quendrix;

/// <summary>Equal things in rows around the middle of a room, as large as they fit. A last row that isn't full is centred.</summary>
public sealed record EvenGrid(Vec2 ItemSize, Vec2[] Places)
{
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
