namespace Quendrix;

/// <summary>The thumbnails around a tilted wheel, with a gap between the last and the first.</summary>
public sealed class ThumbnailsWheelWidget : ThumbnailsWidgetBase
{
    const float HeightP = 24, WidthP = 16.8f, Tilt = -14;
    const int Placeholders = 6;

    WheelAiming thumbnailsWheel = null!;
    int selectedItemLast = -1;

    public static ThumbnailsWidgetBase CreateInstance(SceneObject parentTrf, int taskIdx, bool isAnswerItem)
    {
        var widget = new SceneObject("ThumbnailsWheelWidget", parentTrf) { LocalPosition = new(0, 0, -1) }.Add<ThumbnailsWheelWidget>();
        widget.isThumbEffect = true;
        widget.CreateItems(HeightP, WidthP, 0, 0, isAnswerItem);
        widget.CreateWheel();
        widget.SetToTaskIdx(taskIdx);
        widget.IsEnabledInput = false;
        return widget;
    }

    void CreateWheel()
    {
        float diameter = 0.8f * Math.Min(ScreenWidth, 0.6f * ScreenHeight);
        // Flattened in depth, so that the whole wheel fits between the panel and the bar.
        var holder = new SceneObject("flattened", Object) { LocalPosition = new(0, 0, -18), LocalScale = new(1, 1, 0.06f) };
        thumbnailsWheel = WheelAiming.CreateNewInstance("ThumbnailsWheel", holder, new(diameter, ThumbnailHeight / 2, diameter));
        QenItemBase[] items = [.. thumbItems, .. Enumerable.Range(ThumbnailsCount, Placeholders).Select(Empty)];
        thumbnailsWheel.CreatePointsObjW(ThumbnailsCount < 4 ? 6 : 8, items, flatMode: true, isFadeEffect: true);
        thumbnailsWheel.Object.LocalEulerAngles = new(Tilt, 0, 0);
        thumbnailsWheel.SubscribeOnSelectItem(SetSelectionEffect);
    }

    QenItemBase Empty(int place)
    {
        var item = new SceneObject("emptyItem_" + place, Object).Add<QenItemBase>();
        (item.itemId, item.tag1) = (place, "dummy");
        return item;
    }

    public override bool IsEnabledInput
    {
        get => base.IsEnabledInput;
        set => base.IsEnabledInput = thumbnailsWheel.isEnabledInput = value;
    }

    protected override bool IsScrolling => thumbnailsWheel.IsWheelDrag;

    protected override void MoveTo(int itemIdx, bool isAnimated)
    {
        if (isAnimated) thumbnailsWheel.AnimToItemIdx(itemIdx);
        else thumbnailsWheel.SetToItemIdx(itemIdx);
    }

    void SetSelectionEffect(int inxTumb)
    {
        if (inxTumb == selectedItemLast || inxTumb < 0 || inxTumb >= ThumbnailsCount) return;
        selectedItemLast = inxTumb;
        Select(inxTumb);
    }
}
