using View = Quendrix.Models.Tasks.TaskChooseAnswers.View;

namespace Quendrix.TaskScripts;

/// <summary>Lays out one cell for each answer, as a grid or as a list that scrolls. The view fills the cells.</summary>
public abstract partial class TaskChooseAnswersScript
{
    protected const string ItemTag = "item";

    /// <summary>Content that is a little too high is made smaller, down to this scale; beyond it, it scrolls.</summary>
    const float SmallestContentScale = 0.9f;
    const float ParkedDepth = 50;

    /// <summary>One item for each answer. Its <see cref="ItemAnim"/> has the answer's place as itemId and its id as idMark.</summary>
    protected SceneObject[] answerObjects = [];

    /// <summary>The colours that each answer names: at rest, picked, and of its cell. Empty when it names none.</summary>
    protected Color[][] itemsColors = [];

    protected int columnCount = 1, rowCount = 1;

    /// <summary>The sizes of the work area and of the item template.</summary>
    protected Vec2 parentSize, prefSize;

    /// <summary>How much a picked item grows.</summary>
    protected float scaleDef = 1;
    protected ScrollingHandler? scroller;

    protected ItemAnim Item(int idx) => answerObjects[idx].GetBelow<ItemAnim>(inactiveToo: true)!;
    protected IEnumerable<ItemAnim> Items => Enumerable.Range(0, answerObjects.Length).Select(Item);

    /// <summary>An item, or <see cref="ItemSize"/>: the grid is planned for its shape. Null for a view that places its items itself.</summary>
    protected virtual SceneObject? GetAreaTemplates() => null;

    /// <summary>A template that is only a shape.</summary>
    protected SceneObject ItemSize(Vec2 size) => TaskUtils.CreateAreaUI("ItemSize", Object, size, new Vec3(0, 0, ParkedDepth));

    protected virtual void SetAreasGridProperty(out Vec2 areaPadding, out Vec2 areaSpacing, out Color areasColor) =>
        (areaPadding, areaSpacing, areasColor) = (Vec2.Zero, Vec2.Zero, Color.Clear);

    /// <summary>Fills <see cref="answerObjects"/>.</summary>
    /// <returns>The height of them all; below 0 they are neither scaled nor scrolled.</returns>
    protected virtual float SetItemsToAreas(SceneObject? prefObj, Picture?[] textures, Color[] areasColors, string[] texts, bool isBgTextures) => 0;

    void PlanGrid(SceneObject template, int count)
    {
        parentSize = TaskUtils.GetAreaSize(oWorkArea!);
        prefSize = template.Get<BoxCollider>()?.Size ?? template.Get<IQenText>()?.TextContainerSize ?? new Vec2(padding, padding);
        (columnCount, rowCount) = TaskUtils.GetOptimalColRowCount(parentSize, prefSize, count, forLastColumnFill: false, forceMinRemainder: true);
    }

    /// <summary>Shrinks the work area so that no cell of the planned grid is larger than this. A list keeps its height.</summary>
    protected void LimitWorkArea(Vec2 largestCell)
    {
        bool isList = isItemsScrollable || task.view == View.Toggle;
        var largest = isList ? parentSize.WithX(largestCell.X) : largestCell * new Vec2(columnCount, rowCount);
        parentSize = new(Math.Min(parentSize.X - padding, largest.X), Math.Min(parentSize.Y, largest.Y));
        oWorkArea!.Get<BoxCollider>()!.Size = parentSize;
    }

    /// <summary>Plans the grid in which square or round items get largest. A grid with a gap counts as smaller than it is.</summary>
    protected void PlanSquareGrid(float largestSide)
    {
        columnCount = Enumerable.Range(1, answers.Count).MaxBy(columns => SideIn(columns) * (answers.Count % columns == 0 ? 1 : 0.85f));
        rowCount = RowsFor(columnCount);
        LimitWorkArea(Vec2.One * Math.Min(largestSide, SideIn(columnCount)));

        int RowsFor(int columns) => (answers.Count + columns - 1) / columns;
        float SideIn(int columns) => Math.Min(parentSize.X / columns, parentSize.Y / RowsFor(columns));
    }

    /// <param name="textures">Null where an answer has no picture.</param>
    /// <param name="bgTextures">Null when no answer has a background.</param>
    protected virtual void CreateAnswersButtons(SceneObject? prefObj, SceneObject parentArea, Picture?[] textures, Picture?[]? bgTextures)
    {
        prefObj?.LocalPosition = new(0, 0, ParkedDepth);
        SetAreasGridProperty(out var areaPadding, out var areaSpacing, out var areasColor);
        itemsColors = [.. answers.Select(answer =>
            answer.itemBgColor.Split(';', StringSplitOptions.RemoveEmptyEntries).Select(color => ColorUtils.GetColorFromRGBAstr(color)).ToArray())];
        Color[] cellColors = [.. itemsColors.Select(CellColor)];

        var cell = CreateCellTemplate(bgTextures);
        answerObjects = CreateCells(cell, parentArea, areaPadding, areaSpacing, areasColor.Or(cellColors[0]));
        cell.Destroy();
        foreach (var (i, item) in Items.Index())
        {
            (item.itemId, item.idMark, item.text, item.startPosition) = (i, answers[i].id, answerTxts[i], item.Object.LocalPosition);
            item.Object.Tag = ItemTag;
        }

        scaleDef = Math.Min(1 + 1.3f * areaPadding.X / TaskUtils.GetAreaSize(answerObjects[0]).X, 1.2f);
        FitContent(SetItemsToAreas(prefObj, textures, cellColors, answerTxts, bgTextures is not null), parentArea, areaPadding.Y);
        prefObj?.Destroy();
    }

    Color CellColor(Color[] colors) => task.isSkelMode ? Color.Clear : colors.ElementAtOrDefault(colors.Length > 2 ? 2 : 0).Or(Color.White);

    SceneObject CreateCellTemplate(Picture?[]? bgTextures)
    {
        if (bgTextures is null) return Templates.Instantiate("Templates/Tasks/Common/prefArea3", Object)!;
        var cell = SpriteCollectionUtils.CreateCollection([.. bgTextures.Select(picture => picture ?? new Texture(1, 1))],
            [.. bgTextures.Select((_, i) => $"bgimage_{i}")])!.Object;
        cell.SetParent(Object);
        cell.GetOrAdd<BoxCollider>();
        return cell;
    }

    SceneObject[] CreateCells(SceneObject cell, SceneObject parent, Vec2 areaPadding, Vec2 areaSpacing, Color color)
    {
        if (task.view == View.Toggle || isItemsScrollable && task.view is (View.Default or View.Bubble or View.Quiz))
            return TaskUtils.CreateTextPanels(cell, parent, parentSize, areaPadding, answerTxts, color, itemsAlignment);
        if (task.view == View.Shop || isItemsScrollable && task.view == View.Images)
            return CreateColumn(cell, parent, areaPadding, areaSpacing, color);

        var gap = new Vec2(padding, padding);
        var cells = TaskUtils.CreateAreasGrid(rowCount, columnCount, parent, gap, gap, isFitEvenly: true, task.itemType, color, cell,
            isExtendForText: answerTxts[0] != "");
        CenterLastRow(cells);
        TaskUtils.DestroyObjs(cells[answers.Count..]);
        return cells[..answers.Count];
    }

    void CenterLastRow(SceneObject[] cells)
    {
        int inLastRow = answers.Count % columnCount;
        if (inLastRow == 0) return;
        float shift = (cells[1].LocalPosition.X - cells[0].LocalPosition.X) * (columnCount - inLastRow) / 2;
        foreach (var cell in cells[(answers.Count - inLastRow)..answers.Count]) cell.LocalPosition += new Vec3(shift, 0);
    }

    SceneObject[] CreateColumn(SceneObject cell, SceneObject parent, Vec2 areaPadding, Vec2 areaSpacing, Color color)
    {
        int count = answers.Count;
        if (task.isSkelMode)
            itemsSize = new(parentSize.X - 2 * areaPadding.X, parentSize.Y / count - 2 * areaPadding.Y - areaSpacing.Y * (count - 1));
        var cells = TaskUtils.CreateSquarePlaceholders(cell, count, itemsSize, parent, parentSize, areaPadding, areaSpacing, color, task.itemType);
        float free = parentSize.Y + cells[^1].LocalPosition.Y - TaskUtils.GetAreaSize(cells[^1]).Y / 2 - areaPadding.Y;
        foreach (var item in cells) item.LocalPosition -= new Vec3(0, Math.Max(0, free / 2));
        return cells;
    }

    void FitContent(float height, SceneObject area, float spaceBelow)
    {
        if (height == 0) Dbg.LogShowOnScreen("SetItemsToAreas return contentHeight = 0, SCROLL will not work!", Color.Black);
        if (height <= 0) return;
        var content = answerObjects[0].Parent!;
        float room = TaskUtils.GetAreaSize(area).Y, scale = room / height;
        isItemsScrollable |= scale < SmallestContentScale;
        if (isItemsScrollable) InitScroll(content, room, spaceBelow);
        else if (scale < 1) content.LocalScale = new(scale, scale, 1);
    }

    /// <param name="contentTrfm">Its children hang down from it.</param>
    protected void InitScroll(SceneObject contentTrfm, float viewHeight, float contentExtend)
    {
        isSelectOnUpButton = false;
        if (scroller) return;
        scroller = contentTrfm.Add<ScrollingHelper>().SetScrollController(DirectionMode.Vertical, new(parentSize.X, viewHeight),
            isSetMasks: true, contentAreaExtension: contentExtend);
    }

    /// <summary>A list that is new to the child moves a little first, to show that it scrolls.</summary>
    protected void ShowScrollHint(Action then)
    {
        if (!scroller || currStatus != TaskResult.Status.Opened) then();
        else StartSequence(Steps(scroller, scroller.Position));

        IEnumerator<Wait> Steps(ScrollingHandler list, Vec2 start)
        {
            list.AnimToPos(start + new Vec2(0, ScreenHeight / 10), 0.2f);
            yield return Wait.Until(() => !list.isAnimating, atMost: 1);
            list.AnimToPos(start - new Vec2(0, padding), 0.2f, isScrollPrevent: true);
            yield return Wait.Until(() => !list.isAnimating, atMost: 1);
            then();
        }
    }

    /// <summary>Scrolls until something with a box collider lies wholly inside the work area.</summary>
    protected void ScrollIntoView(SceneObject thing, Action then)
    {
        float spare = Math.Max(0, (TaskUtils.GetAreaSize(oWorkArea!).Y - TaskUtils.GetAreaSize(thing).Y) / 2);
        float offset = thing.Position.Y - oWorkArea!.Position.Y, outside = offset - Math.Clamp(offset, -spare, spare);
        if (!scroller || outside == 0) then();
        else scroller.AnimToPos(scroller.Position - new Vec2(0, outside), 0.2f, isScrollPrevent: true, Ease.OutQuad, then);
    }
}
