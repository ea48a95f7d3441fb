namespace Quendrix;

// A strip of slides under the finger: it has one place for each slide, and moves from one to the next.
public partial class ItemAnim
{
    /// <summary>The strip's local position for each slide; null when the item is no strip.</summary>
    public Vec2[]? itemsDragPos;

    int LastSlide => (itemsDragPos?.Length ?? 0) - 1;

    /// <returns>The new slide, or -1 at the first one.</returns>
    public int animToPrevItemDrag() => selItem < 1 ? -1 : StepTo(selItem - 1);

    /// <returns>The new slide, or -1 at the last one.</returns>
    public int animToNextItemDrag() => selItem >= LastSlide ? -1 : StepTo(selItem + 1);

    /// <summary>Snaps to the nearest slide after a drag.</summary>
    /// <returns>-1 when there is nothing to choose from.</returns>
    public int animToNearestItemDrag()
    {
        if (LastSlide < 1) return -1;
        selItem = Enumerable.Range(0, itemsDragPos!.Length).MinBy(i => Math.Abs(itemsDragPos[i].X - Object.LocalPosition.X));
        return returnToCurrDragPos();
    }

    public int returnToCurrDragPos()
    {
        if (LastSlide >= 0) animLine = Head(PlaceOf(selItem), true);
        return selItem;
    }

    /// <summary>Finishes the running move at once.</summary>
    public void CompleteAnimItemDrag()
    {
        if (animLine) Object.LocalPosition = destination;
        animLine = false;
    }

    public void setToItemPos(int item)
    {
        if (LastSlide < 1 || item < 0 || item > LastSlide) return;
        selItem = item;
        Object.LocalPosition = PlaceOf(item);
    }

    int StepTo(int slide)
    {
        selItem = slide;
        animLine = Head(Object.LocalPosition.WithX(itemsDragPos![slide].X), true);
        return slide;
    }

    Vec3 PlaceOf(int slide) => new(itemsDragPos![slide].X, itemsDragPos[slide].Y, Object.LocalPosition.Z);

    void ScaleRow(float by)
    {
        for (int i = 0; i <= LastSlide; i++) itemsDragPos![i] = new(itemsDragPos[i].X * by, itemsDragPos[i].Y);
    }
}
