namespace Quendrix.Packing;

/// <summary>The wide drawing behind a story. It is packed as tiles, so that no picture is too large and only those in view are drawn.</summary>
sealed class StoryCanvas(LessonSource lesson, string file, VectorPicture drawing)
{
    /// <summary>Tiles overlap by a few pixels, so that no seam shows.</summary>
    const int TilePixels = 1024, Overlap = 4;

    public Vec2 Size => drawing.Size;

    public static StoryCanvas? Find(LessonSource lesson, Json story) =>
        lesson.DrawingOf(story, "canvas") is var (file, drawing) ? new(lesson, file, drawing) : null;

    public IEnumerable<Json> Tiles(string prefix, float pixelsPerUnit)
    {
        float side = TilePixels / pixelsPerUnit, step = (TilePixels - Overlap) / pixelsPerUnit;
        for (int row = 0; row == 0 || (row - 1) * step + side < Size.Y; row++)
        for (int column = 0; column == 0 || (column - 1) * step + side < Size.X; column++)
        {
            var box = new Rect(column * step, row * step, Math.Min(side, Size.X - column * step), Math.Min(side, Size.Y - row * step));
            string name = $"{prefix}-canvas-{row}-{column}";
            lesson.Media.Add(name + ".png", file, () => lesson.Media.Draw([file], () => drawing, pixelsPerUnit, box));
            var image = StorySource.Image(name, box, z: 0);
            image["image"] = new Json { ["raster"] = name + ".png" };
            yield return image;
        }
    }
}
