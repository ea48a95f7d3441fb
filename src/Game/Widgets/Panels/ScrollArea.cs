namespace Quendrix;

/// <summary>
/// A window over the whole screen with a title, a list that scrolls, and buttons at its lower edge. Screens derive from it: they
/// call <see cref="CreateBaseObj"/>, put their list between the title and the lower area, and give it to <see cref="AddScroller"/>.
/// </summary>
public partial class ScrollArea : QuendrixController
{
    /// <param name="titleHeight">0: as usual.</param>
    /// <param name="titleExtAreaHeight">Free space below the title.</param>
    /// <param name="color">Clear: the usual one of texts.</param>
    /// <param name="alignment">Titles stand in the middle all the same.</param>
    public record struct TitleProp(float titleHeight = 0, float titleExtAreaHeight = 0, Color color = default,
        TextAlignment alignment = TextAlignment.MiddleCenter);

    const float LargestFont = 46, SmallestFont = 15;

    protected SceneObject _trf = null!;

    // Where a list fits: the middle and the size of the view, and the edges of the areas above and below it.
    protected Vec2 scrollViewSize;
    protected float scrollViewYpos, titleBottomYPos, bottomAreaTopYPos, sliderOffset, shiftTitlePosY;

    protected IQenText? title;
    protected float titleRenderedHeight, viewHeight;
    TitleProp _titleProp;
    bool _topLine, _bottomLine;
    string titleStr = "";

    protected ScrollingHelper? scrollingHelper;
    protected ScrollingHandler? scroller;

    /// <summary>True when the list moved in this frame.</summary>
    protected bool scrolling;

    public static float defaultTitleHeight => padding * 8;

    public Vec2 Size { get; private set; }
    public float BottomHeight { get; private set; }
    public float BottomUpperBorder => BottomHeight - Size.Y / 2;

    /// <summary>Called each frame, after the list has moved.</summary>
    protected virtual void OnUpdate() { }

    public void CreateBaseObj(string scrollName, SceneObject? parentTrf, Vec3 posA, Vec2 sizeA, string sTitle, bool isBackButton = false,
        bool isHomeButton = false, bool topLine = false, bool bottomLine = false, TitleProp titleProp = default)
    {
        _trf = Object;
        _trf.Name = scrollName;
        _trf.SetParent(parentTrf);
        _trf.LocalPosition = posA;
        (Size, titleStr, _topLine, _bottomLine, _titleProp) = (sizeA, sTitle, topLine, bottomLine, titleProp);
        BottomHeight = isBackButton || isHomeButton || bottomLine ? buttonSize.Y + 3 * padding : padding;
        bottomAreaTopYPos = BottomUpperBorder;

        float above = 1.5f * padding, free = 0.3f * padding;
        if (sTitle != "")
        {
            CreateTitle();
            above = padding + title!.TextContainerSize.Y + titleProp.titleExtAreaHeight;
            free = 0;
        }
        scrollViewSize = new(0.9f * Size.X, Size.Y - above - free - BottomHeight);
        titleBottomYPos = Size.Y / 2 - above - shiftTitlePosY;
        scrollViewYpos = titleBottomYPos - scrollViewSize.Y / 2;
        sliderOffset = 0.095f * Size.X / 2;
        btnWithLabelSize = btnWithLabelSize.WithX(Math.Min(btnWithLabelSize.X, 0.8f * Size.X));

        PlaceButtons();
        if (isBackButton) AddBackButton();
        if (isHomeButton) AddHomeButton();
    }

    void CreateTitle()
    {
        title = UTextCreate.CreateUiTextGO(_trf, "titleText");
        title.TextContainerSize = new(0.9f * Size.X, defaultTitleHeight);
        title.FontSize(LargestFont, SmallestFont);
        title.color = _titleProp.color == default ? ColorUtils.quendrixColors[QuendrixColors.TextDefault] : _titleProp.color;
        title.alignment = TextAlignment.MiddleCenter;
        TitleStr = titleStr;
        SetTitleHeight(_titleProp.titleHeight);
    }

    public string TitleStr
    {
        get => titleStr;
        set
        {
            titleStr = value;
            if (title is null) return;
            title.text = value;
            titleRenderedHeight = title.renderedHeight;
        }
    }

    /// <summary>Sets the title; an empty text is ignored.</summary>
    public void SetTitleText(string text)
    {
        if (text != "") TitleStr = text;
    }

    /// <summary>Sets the title's height and moves the list below it.</summary>
    /// <param name="height">0: as usual.</param>
    public void SetTitleHeight(float height)
    {
        if (height == 0) height = defaultTitleHeight;
        float more = height - _titleProp.titleHeight;
        _titleProp.titleHeight = height;
        if (title is null) return;
        title.TextContainerSize = new(title.TextContainerSize.X, height);
        shiftTitlePosY = AppConfig.EnableHomeSceneBorder ? 2 * padding : 0;
        title.gameObj.LocalPosition = new(0, (Size.Y - padding - height) / 2 - shiftTitlePosY, -1);
        titleRenderedHeight = title.renderedHeight;
        if (!scrollingHelper) return;
        viewHeight -= more;
        var view = scrollingHelper.Object;
        view.LocalPosition = view.LocalPosition.WithY(view.LocalPosition.Y - more);
        scrollingHelper.ResizeView(new(scrollingHelper.ViewSize.X, viewHeight));
    }

    /// <summary>Makes the object's children a scrolling list whose top is at the object.</summary>
    /// <param name="contentExt">Free space behind the last item.</param>
    public void AddScroller(SceneObject scrollObj, Vec2 viewSize, bool isBotProtect = false, bool isTopProtect = false, float contentExt = 0)
    {
        if (scrollingHelper && scrollObj.Get<ScrollingHelper>() is { } existing)
        {
            scrollingHelper = existing;
        }
        else
        {
            scrollingHelper = scrollObj.Add<ScrollingHelper>();
            scrollingHelper.SetScrollController(DirectionMode.Vertical, viewSize, isSetMasks: true, contentAreaExtension: contentExt,
                parentBaseTrf: scrollObj.Parent?.Parent, isBotProtect: isBotProtect, isTopProtect: isTopProtect);
        }
        scroller = scrollingHelper.Handler;
        scrollingHelper.ShowLines(_topLine, _bottomLine, ColorUtils.quendrixColors[QuendrixColors.BrownTransp]);
        viewHeight = viewSize.Y;
    }

    /// <summary>Removes the scrolling list and its content, so that the object can be filled again.</summary>
    public void RemoveScroller()
    {
        if (!scrollingHelper) return;
        foreach (var child in scrollingHelper.Object.Children.ToArray()) child.Destroy();
        scrollingHelper.Destroy();
        scrollingHelper = null;
        scroller = null;
    }

    /// <summary>Scrolls a position of the list as near to the middle of the view as possible.</summary>
    /// <param name="posY">In the list: 0 at its beginning, and less below it.</param>
    public void ScroolToPos(float posY)
    {
        if (posY > 0 || !scroller) return;
        float last = Math.Max(0, scrollingHelper!.ContentSize.Y - viewHeight);
        scroller.Position = new(0, Math.Clamp(-viewHeight / 2 - posY, 0, last));
    }

    /// <summary>Adds colliders that keep touches from what lies behind the window.</summary>
    public void SetBoxColliders(Vec2 size)
    {
        Object.GetOrAdd<BoxCollider>().Size = size;
        ClickProtection2d.Set2DProtection(Object, size);
    }

    protected override void OnFrame()
    {
        if (scrollingHelper) scrolling = scrollingHelper.UpdateScrolling();
        OnUpdate();
    }
}
