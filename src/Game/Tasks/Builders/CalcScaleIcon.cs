using Anchor = Quendrix.TaskUtils.Anchor;

namespace Quendrix;

/// <summary>
/// One scale for a group of items at which all of them fit into an area, and the places of their centres from its centre:
/// as a grid, as a flow of items in rows, or as words in lines. What fits nowhere is laid out very small.
/// </summary>
public static class CalcScaleIcon
{
    const float SmallestScale = 0.02f, GridStep = 0.98f, FlowStep = 0.96f;

    /// <summary>The scale at which items of one size fit in columns and rows; rows are added when there are more items.</summary>
    /// <param name="startScale">The largest scale that is tried. Padding and spacing shrink with the items.</param>
    /// <param name="anchor">Left ones begin at the left edge, <see cref="Anchor.UpperCenter"/> at the top; else the grid is in the middle.</param>
    /// <param name="isParentAlignUP">The places are counted from the middle of the area's upper edge.</param>
    public static float GetObjsScaleToFitArea(Vec2 objSize, int objsCount, int countColumn, int rowCount, Vec2 objsPadding, Vec2 objsSpacing,
        Vec2 areaSize, out Vec2[] objsPosition, float startScale = 1, Anchor anchor = Anchor.MiddleCenter,
        bool isParentAlignUP = false, bool isCenteringLastRow = false)
    {
        int columns = Math.Max(countColumn, 1);
        int count = Math.Max(objsCount, columns * rowCount);
        int rows = Math.Max(rowCount, (count + columns - 1) / columns);
        float scale = GridScale(objSize * startScale, columns, rows, objsPadding, objsSpacing, areaSize);
        Vec2 size = objSize * startScale * scale, padding = objsPadding * scale, step = size + objsSpacing * scale;
        var total = 2 * padding + step * new Vec2(columns, rows) - objsSpacing * scale;
        bool isLeft = isCenteringLastRow || (int)anchor % 3 == 0;
        float left = isLeft ? -areaSize.X / 2 : -total.X / 2;
        float top = (isParentAlignUP ? 0 : areaSize.Y / 2) - (anchor == Anchor.UpperCenter && !isCenteringLastRow ? 0 : (areaSize.Y - total.Y) / 2);
        var first = new Vec2(left, top) + new Vec2(padding.X + size.X / 2, -padding.Y - size.Y / 2);

        objsPosition = new Vec2[count];
        for (int i = 0; i < count; i++) objsPosition[i] = first + new Vec2(i % columns * step.X, -(i / columns) * step.Y);
        if (isCenteringLastRow) CenterRows(objsPosition, _ => size.X, objsCount > 0 ? objsCount : count);
        return scale * startScale;
    }

    /// <summary>Returns only the scale. The padding is multiplied by the start scale and also lies between the items.</summary>
    public static float GetObjsScaleToFitArea(Vec2 objSize, int countColumn, int rowCount, Vec2 objsPadding, Vec2 areaSize, float startScale = 1) =>
        startScale * GridScale(objSize * startScale, countColumn, rowCount, objsPadding * startScale, objsPadding * startScale, areaSize);

    public static float GetOneObjScaleToFitArea(Vec2 objSize, Vec2 objsPadding, Vec2 parentAreaSize, float startScale = 1) =>
        startScale * GridScale(objSize * startScale, 1, 1, objsPadding, objsPadding, parentAreaSize);

    /// <summary>The scale at which items of any size fit in rows from left to right. Padding and spacing are not scaled.</summary>
    /// <param name="startScale">The largest scale that is tried. A single item never grows.</param>
    /// <param name="newLines">A row ends after these items and nowhere else: one that is too long makes all smaller.</param>
    /// <param name="isParentAlignUP">The places are counted from the middle of the area's upper edge.</param>
    public static float GetObjsScaleToFitArea(Vec2[] objsSizes, Vec2 objSpacing, Vec2 objsPadding, Vec2 areaSize, out Vec2[] objPosition,
        float startScale = 1, Anchor anchor = Anchor.MiddleCenter, bool[]? newLines = null, bool bNotScale = false, bool isParentAlignUP = false)
    {
        objPosition = new Vec2[objsSizes.Length];
        if (objsSizes.Length == 0 || startScale <= 0)
        {
            Dbg.LogWarning("Not set all argument!");
            return 1;
        }
        if (objsSizes.Length == 1)
            return GetObjsScaleToFitArea(objsSizes[0], 1, 1, 1, objsPadding, objsPadding, areaSize, out objPosition, anchor: anchor);

        float scale = startScale, tallest = objsSizes.Max(s => s.Y), widest = objsSizes.Max(s => s.X);
        int rows;
        while (!Flow(objPosition, out rows) && !bNotScale && scale > SmallestScale * startScale) scale *= FlowStep;

        float height = tallest * scale * rows + objSpacing.Y * (rows - 1);
        float down = (areaSize.Y - 2 * objsPadding.Y - height) / 2 + (isParentAlignUP ? areaSize.Y / 2 : 0);
        for (int i = 0; i < objPosition.Length; i++) objPosition[i] -= new Vec2(0, down);
        if (IsCentered(anchor)) CenterRows(objPosition, i => objsSizes[i].X * scale, objPosition.Length);
        return scale;

        bool Flow(Vec2[] places, out int rows)
        {
            float x = objsPadding.X, y = objsPadding.Y, rowHeight = tallest * scale;
            bool fits = widest * scale < areaSize.X;
            rows = 1;
            for (int i = 0; i < places.Length; i++)
            {
                float width = objsSizes[i].X * scale;
                if (i > 0)
                {
                    bool isTooLong = objsPadding.X + x + width > areaSize.X;
                    if (isTooLong && newLines is not null) fits = false;
                    if (newLines is null ? isTooLong : newLines[i - 1])
                    {
                        x = objsPadding.X;
                        y += objSpacing.Y + rowHeight;
                        rows++;
                    }
                }
                places[i] = new(x + width / 2 - areaSize.X / 2, areaSize.Y / 2 - rowHeight / 2 - y);
                x += objSpacing.X + width;
            }
            return fits && y + rowHeight + objsPadding.Y <= areaSize.Y;
        }
    }

    /// <summary>
    /// Positions of the letters of a text, wrapped at spaces and not scaled; a word longer than a line is broken. Positions count
    /// from the middle of the upper edge. Null when there is nothing to lay out.
    /// </summary>
    /// <param name="newLines">Letters after which a line ends in any case.</param>
    public static Vec2[]? GetObjsPosToFitWidth(Vec2[] objsSizes, bool[] isSpaceChar, bool[] newLines, Vec2 viewSize,
        Vec2 objSpacing, Vec2 objsPadding, Anchor objsAlign = Anchor.MiddleCenter, bool isCenteringY = false)
    {
        if (objsSizes.Length == 0 || viewSize.X <= 0)
        {
            Dbg.LogWarning("GetObjsPosToFitWidth: Not set all argument!");
            return null;
        }
        var places = WrapWords(objsSizes, isSpaceChar, newLines, viewSize.X, objSpacing, objsPadding);
        if (IsCentered(objsAlign)) CenterRows(places, i => objsSizes[i].X, places.Length, isSpaceChar);
        float free = viewSize.Y - (2 * objsPadding.Y + places[0].Y - places[^1].Y + objsSizes[0].Y);
        if (isCenteringY && free > 0)
            for (int i = 0; i < places.Length; i++) places[i] -= new Vec2(0, free / 2);
        return places;
    }

    static Vec2[] WrapWords(Vec2[] sizes, bool[] isSpace, bool[] newLines, float width, Vec2 spacing, Vec2 padding)
    {
        var places = new Vec2[sizes.Length];
        float tallest = sizes.Max(s => s.Y), x = padding.X, y = padding.Y;
        int lineStart = 0, lastBreak = -1;
        bool isBroken = false;
        for (int i = 0; i < sizes.Length; i++)
        {
            bool mayEnd = isSpace[i] || newLines[i];
            bool isTooLong = padding.X + x + sizes[i].X > width;
            if (isTooLong && !mayEnd && i > lineStart)
            {
                isBroken |= lastBreak < lineStart;
                i = lastBreak < lineStart ? i : lastBreak + 1;
                NewLine(i);
            }
            places[i] = new(x - width / 2 + sizes[i].X / 2, -y - tallest / 2);
            x += spacing.X + sizes[i].X;
            if (mayEnd) lastBreak = i;
            if (newLines[i] || isTooLong && isSpace[i]) NewLine(i + 1);
        }
        if (isBroken) Dbg.LogWarning("Word too long !!!");
        return places;

        void NewLine(int first)
        {
            lineStart = first;
            x = padding.X;
            y += spacing.Y + tallest;
        }
    }

    static float GridScale(Vec2 size, int columns, int rows, Vec2 padding, Vec2 spacing, Vec2 area)
    {
        var total = 2 * padding + (size + spacing) * new Vec2(columns, rows) - spacing;
        float scale = 1;
        while ((total.X * scale > area.X || total.Y * scale > area.Y) && scale > SmallestScale) scale *= GridStep;
        return scale;
    }

    static bool IsCentered(Anchor anchor) => (int)anchor % 3 == 1;

    /// <summary>Each row as a whole; spaces at its ends do not count.</summary>
    static void CenterRows(Vec2[] places, Func<int, float> widthOf, int count, bool[]? isSpace = null)
    {
        for (int start = 0, end; start < count; start = end)
        {
            for (end = start + 1; end < count && places[end].Y == places[start].Y;) end++;
            int first = start, last = end - 1;
            while (first < last && isSpace?[first] == true) first++;
            while (last > first && isSpace?[last] == true) last--;
            float middle = (places[first].X - widthOf(first) / 2 + places[last].X + widthOf(last) / 2) / 2;
            // A row that is too long keeps its beginning in sight.
            if (middle >= 0) continue;
            for (int i = start; i < end; i++) places[i] -= new Vec2(middle, 0);
        }
    }
}
