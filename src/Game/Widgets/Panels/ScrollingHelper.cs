namespace Quendrix;

/// <summary>
/// Makes a scrolling view of an object: its children, or a content of their own, move behind an opening with hard or soft edges.
/// The object is the middle of the view's upper edge, or the middle of the view. Its owner calls <see cref="UpdateScrolling"/> once
/// a frame.
/// </summary>
public partial class ScrollingHelper : QuendrixController
{
    const float LinePosZ = -10, SoftWay = 40;

    Vec2 viewSize;
    bool upperAnchor = true;
    (Mask Top, Mask Bottom)? masks;
    SceneObject? topLine, bottomLine;
    BoxCollider? backCollider;

    public Vec2 ViewSize => viewSize;
    public ScrollingHandler? scroller { get; private set; }
    public ScrollingHandler? Handler => scroller;
    public BoxCollider2D? ScrollerCollider { get; private set; }
    public Mask? TopMask => masks?.Top;
    public Mask? BottomMask => masks?.Bottom;

    /// <summary>The children of the object become the content.</summary>
    /// <param name="isParentUpperAnchor">The view hangs down from the object; otherwise the object is its middle.</param>
    /// <param name="contentAreaExtension">Free space behind the last item.</param>
    /// <param name="stepItemsOffset">From item to item, for a list that comes to rest at items only.</param>
    /// <param name="parentBaseTrf">Where the screen's middle will be, when the view is built elsewhere.</param>
    /// <param name="isBotProtect">What is hidden below can't be touched.</param>
    /// <param name="fadeColor">Of soft edges, best that of the ground. Clear: none.</param>
    public ScrollingHandler SetScrollController(DirectionMode scrollable, Vec2 viewSize, bool isSetMasks = false, bool isParentUpperAnchor = true,
        float contentAreaExtension = 0, float stepItemsOffset = 0, SceneObject? parentBaseTrf = null,
        bool isBotProtect = false, bool isTopProtect = false, Color fadeColor = default) =>
        SetScrollController(null, Vec2.Zero, scrollable, viewSize, isSetMasks, isParentUpperAnchor, contentAreaExtension, stepItemsOffset,
            parentBaseTrf, isBotProtect, isTopProtect, fadeColor);

    public ScrollingHandler SetScrollController(SceneObject? contentObj, Vec2 contSize, DirectionMode scrollable,
        Vec2 viewSize, bool isSetMasks = false, bool isParentUpperAnchor = true, float contentAreaExtension = 0,
        float stepItemsOffset = 0, SceneObject? parentBaseTrf = null, bool isBotProtect = false, bool isTopProtect = false, Color fadeColor = default)
    {
        this.viewSize = viewSize;
        upperAnchor = isParentUpperAnchor;
        isHor = scrollable == DirectionMode.Horizontal;
        var moved = contentObj ? TakeContent(contentObj) : GatherChildren(stepItemsOffset > 0);
        var size = contentObj ? contSize : MeasureContent();
        size = isHor ? new(size.X + contentAreaExtension, viewSize.Y) : new(viewSize.X, size.Y + contentAreaExtension);

        scroller = moved.Add<ScrollingHandler>();
        scroller.View = Object;
        scroller.InitScroll(isHor);
        AddColliders();
        UpdateContentSize(size, false, stepItemsOffset > 0 ? moved.LocalPosition.X : 0, stepItemsOffset);
        if (isSetMasks && !isHor)
            masks = TaskUtils.AddVerticalMaskForView(Object, viewSize, padding * 0.5f, upperAnchor, parentBaseTrf,
                isBotProtect, isTopProtect, fadeColor);

        UpdateSliderTexture(Assets.Picture("Textures/scrollBtn"));
        SliderConstraints = new(View.Bottom, View.Top);
        ShowSlider = true;
        SoftenEdges();
        return scroller;
    }

    protected override void OnFrame()
    {
        SoftenEdges();
        UpdateSlider();
    }

    /// <summary>The opening, in the object's own space.</summary>
    Rect View => new(-viewSize.X / 2, upperAnchor ? -viewSize.Y : -viewSize.Y / 2, viewSize.X, viewSize.Y);

    /// <summary>
    /// A flat one, which hears of fingers on buttons, too, and a solid one that keeps taps from what lies behind.
    /// </summary>
    void AddColliders()
    {
        ScrollerCollider = Object.GetOrAdd<BoxCollider2D>();
        if (!Object.Get<BoxCollider>())
            backCollider = new SceneObject(Object.Name + "Prot3d", Object) { LocalPosition = new(0, 0, 0.5f) }.Add<BoxCollider>();
        SizeColliders();
    }

    void SizeColliders()
    {
        ScrollerCollider!.Size = viewSize;
        ScrollerCollider.Offset = View.Center;
        if (!backCollider) return;
        backCollider.Size = viewSize;
        backCollider.Center = View.Center;
    }

    /// <summary>Resizes a view that is centred in its parent; the object moves to the new upper edge.</summary>
    public void UpdateViewSize(Vec2 viewSize)
    {
        if (!scroller) return;
        Object.LocalPosition = Object.LocalPosition.WithY(viewSize.Y / 2);
        ResizeView(viewSize);
    }

    /// <summary>Resizes the view without moving it.</summary>
    public void ResizeView(Vec2 viewSize)
    {
        if (!scroller) return;
        this.viewSize = viewSize;
        SliderConstraints = new(View.Bottom, View.Top);
        SizeColliders();
        FitContent();
        UpdateMask(viewSize);
    }

    /// <summary>Moves the masks without changing the scroll range.</summary>
    public void UpdateMask(Vec2 viewSize)
    {
        if (masks is not { } m) return;
        float half = viewSize.Y / 2, bottom = upperAnchor ? viewSize.Y : half;
        m.Top.Object.LocalPosition = m.Top.Object.LocalPosition.WithY(upperAnchor ? 0 : half);
        m.Bottom.Object.LocalPosition = m.Bottom.Object.LocalPosition.WithY(-bottom);
        m.Bottom.Size = new(viewSize.X, Math.Max(0, ScreenHeightUnSafe / 2 + Object.Position.Y - bottom + ScreenHeight + 1));
    }

    /// <summary>Handles scrolling; call it once a frame. True while the list moves and its items should ignore taps.</summary>
    public bool UpdateScrolling()
    {
        if (!scroller) return false;
        scroller.ScrollController(isTouchable: !isSliding);
        return IsScrolling;
    }

    public bool IsScrolling => scroller && (scroller.didScrolling || isSliding);

    /// <summary>Setting it moves the content without an animation.</summary>
    public Vec2 Position
    {
        get => scroller ? scroller.Position : Vec2.Zero;
        set
        {
            if (scroller) scroller.Position = value;
        }
    }

    public void AnimToPos(Vec2 pos, float duration, bool isScrollPrevent = false, Action? callback = null)
    {
        if (scroller) scroller.AnimToPos(pos, duration, isScrollPrevent, Ease.Linear, callback);
    }

    public void DemonstrateScrolling()
    {
        if (scroller) scroller.DemonstrateScrolling();
    }

    public bool DoCheckIsScrollArea
    {
        set
        {
            if (scroller) scroller.doCheckIsScrollArea = value;
        }
    }

    public float GetBottomPosY() => -viewSize.Y;

    /// <summary>An edge is soft only where something is hidden behind it.</summary>
    void SoftenEdges()
    {
        if (masks is not { } m) return;
        Soften(m.Top, Position.Y);
        Soften(m.Bottom, ContentSize.Y - viewSize.Y - Position.Y);

        static void Soften(Mask mask, float hidden)
        {
            if (mask.Object.Find("fade")?.Get<Visual>() is { } fade) fade.Alpha = Math.Clamp(hidden / SoftWay, 0, 1);
        }
    }

    /// <summary>Shows thin lines at the upper and lower edges of the view.</summary>
    public void ShowLines(bool showTop, bool showBottom, Color color = default)
    {
        if (color == default) color = ColorUtils.quendrixColors[QuendrixColors.WhiteTransp];
        ShowLine(ref topLine, "TopLine", showTop, View.Top, color);
        ShowLine(ref bottomLine, "BottomLine", showBottom, View.Bottom, color);
    }

    void ShowLine(ref SceneObject? line, string name, bool isShown, float y, Color color)
    {
        if (!isShown)
        {
            line?.Destroy();
            line = null;
        }
        else if (!line)
        {
            var sprite = QenSprite.CreateSpriteFromCollection(name, Object, new(viewSize.X - 2 * padding, 2), "ButtonIconCollection", "square16x16");
            sprite.Color = color;
            line = sprite.Object;
            line.LocalPosition = new(0, y, LinePosZ);
        }
    }
}
