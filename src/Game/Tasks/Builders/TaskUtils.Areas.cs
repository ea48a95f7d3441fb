using Quendrix.Models.Tasks;
using static Quendrix.QuendrixController;

namespace Quendrix;

/// <summary>The parts of a task's screen: areas with a size, that can slide in, and their cells.</summary>
public static partial class TaskUtils
{
    const float CellDepth = -0.2f, LowestPanel = 72;

    /// <param name="keepAspect">The width in parts of the height, too.</param>
    public static Vec2 PercentOfScreen(float width, float height, bool keepAspect = false) =>
        new Vec2((keepAspect ? ScreenHeight : ScreenWidth) * width, ScreenHeight * height) / 100;

    /// <summary>Creates a coloured area, one unit left of the centre; callers rely on that offset.</summary>
    /// <param name="instantArea">What it is a copy of.</param>
    /// <param name="AreaPosY_Top">Its upper edge, unless it has a start position.</param>
    public static SceneObject CreateArea(SceneObject instantArea, string nameArea, SceneObject? parentObj,
        float AreaPosY_Top, Vec2 areaSize, Color colorArea, Vec3 animStartPos = default, Vec3 animTargetPos = default)
    {
        var area = instantArea.Clone(parentObj, nameArea == "" ? null : nameArea);
        if (area.Get<PictureVisual>() is { } picture)
        {
            picture.Color = colorArea;
            SetPictureSize(picture, areaSize);
        }
        if (area.Get<BoxCollider>() is { } collider) collider.Size = areaSize;
        var place = animStartPos != Vec3.Zero ? animStartPos : new(0, AreaPosY_Top - areaSize.Y / 2, -2);
        area.LocalPosition = place - new Vec3(1, 0);
        SetWay(area, animTargetPos);
        return area;
    }

    /// <summary>Creates an invisible area.</summary>
    /// <param name="animStartPos">The middle of its upper edge, or its own middle with <paramref name="bCentre"/>.</param>
    public static SceneObject CreateAreaUI(string nameArea, SceneObject? parentObj, Vec2 size, Vec3 animStartPos,
        Vec3 animTargetPos = default, bool bCentre = false)
    {
        var toCenter = new Vec3(0, bCentre ? 0 : -size.Y / 2);
        var area = new SceneObject(nameArea, parentObj) { LocalPosition = animStartPos + toCenter };
        area.Add<BoxCollider>().Size = size;
        SetWay(area, animTargetPos + toCenter);
        return area;
    }

    /// <summary>Creates an area with a sliced picture (borders of 16 units) or a plain colour; invisible without either.</summary>
    /// <param name="anchor">Which of its edges lies at the position.</param>
    public static SceneObject CreateAreaUI(string nameArea, SceneObject? parentObj, Vec2 size, Vec3 localposition,
        Anchor anchor, Picture? texture, Color color = default)
    {
        const float edge = 16;
        var toCenter = new Vec3(0, ((Engine.Anchor)anchor).Place(size).Center.Y);
        var area = new SceneObject(nameArea, parentObj) { LocalPosition = localposition + toCenter };
        if (texture)
        {
            var picture = area.Add<Sprite>();
            picture.Picture = texture;
            picture.Borders = new(edge / texture.Size.X, edge / texture.Size.Y, edge / texture.Size.X, edge / texture.Size.Y);
            picture.Size = size;
            if (color != colorZero) picture.Color = color;
        }
        else if (color != colorZero)
        {
            CreateSpriteQuad(null, size, area).Color = color;
        }
        area.Add<BoxCollider>().Size = new(size.X, size.Y, 1);
        SetWay(area, Vec3.Zero);
        return area;
    }

    /// <summary>Creates a draggable strip that carries a row of items and snaps from one to the next.</summary>
    /// <param name="exWidth">The strip is wider than the row of items, by the width of so many of them.</param>
    public static SceneObject CreateDragArea(SceneObject instantArea, string nameArea, float gapWidth,
        Color colorArea, SceneObject[] childObjs, int exWidth = 0)
    {
        var first = childObjs[0];
        var size = GetAreaSize(first);
        float step = size.X + gapWidth, row = step * childObjs.Length - gapWidth;
        var middle = first.LocalPosition + (first.Get<BoxCollider>()?.Center ?? Vec3.Zero);
        size = new(row + step * exWidth, size.Y);

        var strip = instantArea.Clone(first.Parent, nameArea);
        strip.LocalPosition = middle + new Vec3(step * (childObjs.Length - 1) / 2, 0, 2);
        if (strip.Get<PictureVisual>() is { } picture)
        {
            picture.Color = colorArea;
            SetPictureSize(picture, size);
        }
        if (strip.Get<BoxCollider2D>() is { } collider) collider.Size = size;
        strip.GetOrAdd<ItemAnim>().itemsDragPos =
            [.. childObjs.Select(child => new Vec2(strip.LocalPosition.X - child.LocalPosition.X, strip.LocalPosition.Y))];
        foreach (var child in childObjs) child.SetParent(strip);
        return strip;
    }

    /// <summary>Cells of one size, row by row from the top.</summary>
    /// <param name="isFitEvenly">What is left over becomes space between the cells and around them.</param>
    /// <param name="cellTemplate">The usual area when null.</param>
    /// <param name="isExtendForText">Square cells may be a quarter higher than wide.</param>
    public static SceneObject[] CreateAreasGrid(int rowCount, int colCount, SceneObject areaParent, Vec2 padding, Vec2 spacing, bool isFitEvenly,
        TaskChooseAnswers.ItemType itemType, Color cellColor, SceneObject? cellTemplate = null, bool isExtendForText = false)
    {
        cellTemplate ??= Templates.Load("Templates/Tasks/Common/prefArea1")!;
        var area = GetAreaSize(areaParent);
        var holder = CreateArea(cellTemplate, "GridArea", areaParent, area.Y / 2, area, Color.White.WithAlpha(0));
        var count = new Vec2(colCount, rowCount);
        var share = new Vec2(area.X / colCount, area.Y / rowCount);
        (padding, spacing) = (NoWider(padding), NoWider(spacing));

        var cell = (area - spacing * (count - Vec2.One) - 2 * padding) * new Vec2(1f / colCount, 1f / rowCount);
        if (itemType == TaskChooseAnswers.ItemType.Square) cell = Square(cell, isExtendForText);
        // No room for the spaces that were asked for.
        if (cell.X < 0) (cell, spacing, padding) = (cell.WithX(Math.Max(share.X - Gap, 1)), spacing.WithX(Gap), padding.WithX(Gap));
        if (cell.Y < 0) (cell, spacing, padding) = (cell.WithY(Math.Max(share.Y - Gap, 1)), spacing.WithY(Gap), padding.WithY(Gap));
        if (isFitEvenly)
        {
            var free = area - cell * count;
            var even = new Vec2(free.X / (colCount + 1), free.Y / (rowCount + 1));
            if (even.X > -Gap) (spacing, padding) = (spacing.WithX(even.X), padding.WithX(even.X));
            if (even.Y > -Gap) (spacing, padding) = (spacing.WithY(even.Y), padding.WithY(even.Y));
        }

        var cells = new SceneObject[rowCount * colCount];
        for (int i = 0; i < cells.Length; i++)
        {
            var corner = padding + (cell + spacing) * new Vec2(i % colCount, i / colCount);
            cells[i] = CreateArea(cellTemplate, $"CellArea_{i}", holder, 0, cell, cellColor);
            cells[i].LocalPosition = new(corner.X + (cell.X - area.X) / 2, (area.Y - cell.Y) / 2 - corner.Y, CellDepth);
            cells[i].GetBelow<AreaHelper>()?.SetSize(cell + new Vec2(Gap, Gap));
        }
        return cells;

        Vec2 NoWider(Vec2 space) => new(space.X > 0.9f * share.X ? Gap : space.X, space.Y > 0.9f * share.Y ? Gap : space.Y);
    }

    /// <summary>The unit of spacing.</summary>
    static float Gap => QuendrixController.padding;

    static Vec2 Square(Vec2 cell, bool mayBeHigher)
    {
        const float highest = 1.25f;
        float side = Math.Min(cell.X, cell.Y);
        return new(side, mayBeHigher && cell.Y > highest * cell.X ? highest * side : side);
    }

    /// <summary>Creates invisible square cells for letters, row by row, centred at the top of the area.</summary>
    /// <param name="areaPadding">The part of the area that is used.</param>
    public static SceneObject[] CreateObjsGrid(int rowCount, int colCount, SceneObject areaParent, Vec2 padding, float areaPadding = 1)
    {
        var area = GetAreaSize(areaParent) * areaPadding;
        var holder = new SceneObject("GridArea", areaParent);
        holder.Add<BoxCollider>().Size = area;
        float side = Math.Max(0, Math.Min((area.X - padding.X * (colCount + 1)) / colCount, (area.Y - padding.Y * (rowCount + 1)) / rowCount));
        var step = padding + new Vec2(side, side);
        var first = new Vec2(-step.X * (colCount - 1) / 2, area.Y / 2 - padding.Y - side / 2);

        var cells = new SceneObject[rowCount * colCount];
        for (int i = 0; i < cells.Length; i++)
        {
            cells[i] = new SceneObject($"CellObj_{i}", holder)
            {
                LocalPosition = new(first.X + step.X * (i % colCount), first.Y - step.Y * (i / colCount), CellDepth),
            };
            var collider = cells[i].Add<BoxCollider>();
            collider.Size = new(side, side);
            collider.Enabled = false;
        }
        return cells;
    }

    /// <summary>A column of answers, each as high as its text.</summary>
    /// <param name="fontSizeFromHeight">In parts of a hundred of the screen's height.</param>
    public static SceneObject[] CreateTextPanels(SceneObject cellTemplate, SceneObject parentTrf, Vec2 parentSize,
        Vec2 areaPadding, string[] answerTxts, Color areasColor, Anchor fontAlignment = Anchor.MiddleCenter, int fontSizeFromHeight = 3)
    {
        float width = parentSize.X - 2 * areaPadding.X, fontSize = (int)(ScreenHeight / 100 * fontSizeFromHeight);
        var texts = answerTxts.Select(answer =>
        {
            var text = UTextCreate.CreateUiTextGO(null, "oTextUI");
            text.SetShadow(Color.White);
            text.horizontalOverflow = HorizontalWrapMode.Wrap;
            text.Init(new(width - 2 * Gap, 0), fontSize, ColorUtils.quendrixColors[QuendrixColors.TextDefault], answer,
                AnchorToTextAlignment(fontAlignment), new(0.5f, 0.5f));
            return text;
        }).ToArray();
        var cells = CreateColumn("AreaForTextPanels", cellTemplate, parentTrf, parentSize, areasColor,
            [.. texts.Select(text => new Vec2(width, Math.Max(text.preferredHeight + 2 * Gap, LowestPanel)))], areaPadding.Y, areaPadding.Y);
        for (int i = 0; i < cells.Length; i++)
        {
            texts[i].TextContainerSize = GetAreaSize(cells[i]) - new Vec2(2 * Gap, 2 * Gap);
            texts[i].gameObj.SetParent(cells[i], keepWorld: false);
            texts[i].gameObj.LocalPosition = new(0, 0, -1);
        }
        return cells;
    }

    /// <summary>Creates a column of equal placeholders.</summary>
    /// <param name="itemsSize">A side of 0 follows from the parent's width and from the kind.</param>
    public static SceneObject[] CreateSquarePlaceholders(SceneObject itemsTemplate, int itemsCount, Vec2 itemsSize,
        SceneObject parentTrf, Vec2 parentSize, Vec2 itemsPadding, Vec2 itemsSpacing, Color areasColor, TaskChooseAnswers.ItemType itemType)
    {
        float room = parentSize.X - 2 * itemsPadding.X;
        float width = itemsSize.X == 0 ? room : Math.Min(itemsSize.X, room);
        float height = itemsSize.Y != 0 ? itemsSize.Y : itemType == TaskChooseAnswers.ItemType.Rect ? width / 2 : width;
        var cells = CreateColumn("AreaForPlaceholders", itemsTemplate, parentTrf, parentSize, areasColor,
            [.. Enumerable.Repeat(new Vec2(width, height), itemsCount)], itemsPadding.Y, itemsSpacing.Y);
        foreach (var cell in cells) cell.GetBelow<AreaHelper>()?.SetSize(new Vec2(width, height) * 1.05f);
        return cells;
    }

    static SceneObject[] CreateColumn(string name, SceneObject template, SceneObject parent, Vec2 parentSize,
        Color color, Vec2[] sizes, float padding, float spacing)
    {
        var holder = new SceneObject(name, parent) { LocalPosition = new(0, parentSize.Y / 2, -1) };
        holder.SetAsFirstSibling();
        float y = spacing - padding;
        return [.. sizes.Select((size, i) =>
        {
            var cell = CreateArea(template, $"CellArea_{i}", holder, 0, size, color);
            cell.LocalPosition = new(0, y - spacing - size.Y / 2, -1);
            y -= spacing + size.Y;
            return cell;
        })];
    }

    static void SetWay(SceneObject area, Vec3 target)
    {
        var item = area.GetOrAdd<ItemAnim>();
        item.startPosition = area.LocalPosition;
        item.targetPosition = target;
    }
}
