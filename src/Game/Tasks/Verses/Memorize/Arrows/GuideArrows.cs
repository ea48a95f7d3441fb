namespace Quendrix.TaskScripts;

/// <summary>Draws the way through a snake grid behind its cells: a line for each column, bends between them, and a head at the end.</summary>
static class GuideArrows
{
    // Sizes in the pictures, in which neighbouring columns are ColumnStep apart.
    const float ColumnStep = 150, LineWidth = 35, DepthBehindCells = 2;
    static readonly Vec2 bendSize = new(185, 103), headSize = new(100, 72), smallHeadSize = new(70, 45);

    /// <summary>The room that the arrows need above and below the middles of the cells, as a share of the columns' distance.</summary>
    public const float Overhang = 0.9f;

    /// <param name="pitch">From the middle of a cell to the next.</param>
    public static SceneObject Draw(SnakeGrid grid, SceneObject[] cells, Vec2 pitch, Color color)
    {
        var parent = new SceneObject("Arrows", cells[0].Parent) { LocalPosition = new(0, 0, cells[0].LocalPosition.Z + DepthBehindCells) };
        float scale = pitch.X / ColumnStep, beyond = 0.2f * pitch.X;
        float top = cells[0].LocalPosition.Y + beyond, bottom = cells[^1].LocalPosition.Y - beyond;
        for (int column = 0; column < grid.Columns; column++)
        {
            bool isDown = column % 2 == 0, isLast = column == grid.Columns - 1;
            float x = cells[column].LocalPosition.X, way = isDown ? -1 : 1;
            float from = column == 0 ? top + 2 * beyond : isDown ? top : bottom;
            float to = isLast ? cells[grid.Paths[^1][^1]].LocalPosition.Y + 2.2f * way * beyond : isDown ? bottom : top;
            Add("Arrow_line", new(x, (from + to) / 2), new(LineWidth, Math.Abs(to - from) / scale + 2), isDown);
            if (isLast) Add("Arrow_pike", new(x, to + way * scale * (headSize.Y / 2 - 4)), headSize, isDown);
            else
            {
                Add("Arrow_bend", new(x + pitch.X / 2, to + way * scale * bendSize.Y / 2), bendSize, isDown);
                var vertex = new Vec2(x + pitch.X / 2, to + way * scale * (bendSize.Y - LineWidth / 2));
                Add("Arrow_pike", vertex, smallHeadSize, true).LocalEulerAngles = new(0, 0, 90);
            }
        }
        return parent;

        SceneObject Add(string name, Vec2 place, Vec2 size, bool isDown)
        {
            var sprite = TaskUtils.CreateSpriteFromCollection(name, parent, size * scale, "TraceCollection", name);
            (sprite.Color, sprite.FlipY, sprite.Object.LocalPosition) = (color, !isDown, place);
            return sprite.Object;
        }
    }
}
