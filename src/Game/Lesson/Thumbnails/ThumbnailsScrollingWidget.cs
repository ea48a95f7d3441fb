namespace Quendrix;

/// <summary>The thumbnails in a row that scrolls and rests with one of them in the middle.</summary>
public sealed class ThumbnailsScrollingWidget : ThumbnailsWidgetBase
{
    const float WidthOfHeight = 0.6875f, SlideSeconds = 0.28f, ZoomInMiddle = 0.1f;

    SceneObject bgDragArea = null!;
    ScrollingHandler tn_scroller = null!;

    /// <summary>Where the strip stands when each thumbnail is in the middle.</summary>
    Vec2[] slots = [];
    Tween? slide;
    bool _isEffectByPosition;

    static float Gap => 4 * padding;

    /// <param name="heightTumbNailP">In percent of the screen's height.</param>
    /// <param name="isEffectByPosition">Thumbnails grow near the middle.</param>
    public static ThumbnailsWidgetBase CreateInstance(SceneObject parentTrf, int taskIdx, bool isAnswerItem, float heightTumbNailP,
        bool isEffectByPosition, string dragAreaName)
    {
        var row = new SceneObject("ThumbnailsScrollingWidget", parentTrf) { LocalPosition = new(0, 0, -1) }.Add<ThumbnailsScrollingWidget>();
        row._isEffectByPosition = isEffectByPosition;
        row.CreateItems(heightTumbNailP, WidthOfHeight * heightTumbNailP, ScreenHeight * heightTumbNailP / 200, Gap, isAnswerItem);
        row.CreateStrip(dragAreaName == "" ? "dragArea" : dragAreaName);
        row.SetToTaskIdx(taskIdx);
        row.IsEnabledInput = true;
        return row;
    }

    void CreateStrip(string name)
    {
        // Wide enough to be dragged by the empty room beside the first and the last thumbnail.
        int extra = (int)MathF.Ceiling(ScreenWidth / (thumbItems[0].Size.X + Gap));
        bgDragArea = TaskUtils.CreateDragArea(Templates.Load("Prefabs/Tasks/Common/BlankBackground")!, name, Gap, Color.Clear,
            [.. thumbItems.Select(item => item.Object)], extra);
        slots = bgDragArea.Get<ItemAnim>()!.itemsDragPos!;
        var size = bgDragArea.Get<BoxCollider2D>()!.Size;
        tn_scroller = bgDragArea.Add<ScrollingHandler>();
        tn_scroller.InitScroll(isHorizontal: true);
        tn_scroller.UpdateScroll(0, size.X, size.Y / 2, size.Y, ScreenWidth / 2, ScreenWidth, slots[0].X, slots[0].X - slots[1].X);
    }

    protected override bool IsScrolling => tn_scroller.didScrolling;

    protected override void MoveTo(int itemIdx, bool isAnimated) =>
        slide = bgDragArea.MoveLocallyTo(Axis.X, slots[itemIdx].X, isAnimated ? SlideSeconds : 0);

    public override void CompleteAnimToTask() => slide?.Complete();

    protected override void OnFrame()
    {
        if (IsEnabledInput && slide is not { IsRunning: true })
        {
            tn_scroller.ScrollController();
            int nearest = Enumerable.Range(0, slots.Length).MinBy(AwayFromMiddle);
            if (nearest != selectedIdx) Select(nearest);
        }
        base.OnFrame();
        if (!_isEffectByPosition) return;
        for (int i = 0; i < thumbItems.Length; i++) thumbItems[i].EffectOnPosition(ZoomInMiddle * Math.Max(0, 1 - AwayFromMiddle(i) / (2 * Gap)));
    }

    float AwayFromMiddle(int itemIdx) => Math.Abs(bgDragArea.LocalPosition.X - slots[itemIdx].X);
}
