namespace Quendrix.TaskScripts;

/// <summary>Lays tiles out in lines, as the words of a text.</summary>
static class TileFlow
{
    /// <summary>Returns the largest scale at which the tiles fit into the room; their places count from its middle.</summary>
    public static float Fit(Vec2[] sizes, Vec2 spacing, Vec2 room, float largest, bool isCentered, out Vec2[] places)
    {
        // A little less than the room, so that rounding doesn't make the widest tile too wide.
        float scale = Math.Min(largest, Math.Min((room.X - 1) / sizes.Max(size => size.X), room.Y / sizes.Max(size => size.Y)));
        if (sizes is not [var only])
            return CalcScaleIcon.GetObjsScaleToFitArea(sizes, spacing, Vec2.Zero, room, out places, scale,
                isCentered ? TaskUtils.Anchor.MiddleCenter : TaskUtils.Anchor.MiddleLeft);
        places = [new(isCentered ? 0 : (only.X * scale - room.X) / 2, 0)];
        return scale;
    }
}
