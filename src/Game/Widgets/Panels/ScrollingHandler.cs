using static Quendrix.QuendrixController;

namespace Quendrix;

/// <summary>
/// Scrolls one object along one axis: it follows the finger and the wheel, glides on, bounces softly at its ends, and can come to
/// rest at items only. Its owner calls <see cref="ScrollController"/> once a frame, and takes no taps while
/// <see cref="didScrolling"/>. Places are those of the moved object in its parent: upright lists are moved by their upper edge and
/// go from the top of the view to the top and what doesn't fit; flat ones are moved by their middle.
/// </summary>
public partial class ScrollingHandler : Behaviour, IPulled
{
    SceneObject? _transform;
    bool isHorizontal;
    float top, viewTop, viewHeight, viewRight, viewWidth, _contentHeight, _contentWidth;
    float firstCenterOffset, stepOffset;

    /// <summary>The list's place after the last frame, to notice when other code moves it; and the steps that are not fully made yet.</summary>
    Vec3 scrollPosition;
    float lastStep, stepBefore;
    long lastFrame = -1;

    /// <summary>True while the list moves; a tap then stops it and is not meant for an item.</summary>
    public bool didScrolling { get; private set; }

    /// <summary>1 when the last movement went up or right, else -1.</summary>
    public int lastDirection { get; private set; }

    /// <summary>The object that carries the view, where that isn't the moved one.</summary>
    public SceneObject? View { get; set; }

    /// <param name="scrollTransform">What moves; this object when null.</param>
    public void InitScroll(bool isHorizontal, SceneObject? scrollTransform = null)
    {
        this.isHorizontal = isHorizontal;
        _transform = scrollTransform ?? Object;
        scrollPosition = _transform.LocalPosition;
    }

    /// <summary>Sets the sizes. A view size of 0 means the screen's, a content size of 0 the view's.</summary>
    /// <param name="FirstCenterOffset">The place at which the first item is in the middle; with the last one there it is the opposite.</param>
    /// <param name="StepOffset">From item to item, for a list that rests at items only. 0: it rests anywhere.</param>
    public void UpdateScroll(float ContentHeight, float ContentWidth, float ViewTopPosition, float ViewHeight,
        float ViewRightPosition, float ViewWidth, float FirstCenterOffset = 0, float StepOffset = 0)
    {
        (viewHeight, viewWidth, viewRight) = (ViewHeight, ViewWidth, ViewRightPosition);
        if (viewHeight == 0) viewHeight = ScreenHeight;
        if (viewWidth == 0) (viewWidth, viewRight) = (ScreenWidth, ScreenWidth / 2);
        _contentHeight = ContentHeight == 0 ? viewHeight : ContentHeight;
        _contentWidth = ContentWidth == 0 ? viewWidth : ContentWidth;
        top = viewTop = ViewTopPosition;
        (firstCenterOffset, stepOffset) = (FirstCenterOffset, StepOffset);
        aim = null;
        // A finger goes on dragging what grew under it.
        if (finger is null) didScrolling = false;
    }

    /// <param name="viewPos">The middle of the view.</param>
    public void UpdateScroll(Vec2 contentSize, Vec2 viewSize, Vec2 viewPos, float FirstCenterOffset = 0, float StepOffset = 0) =>
        UpdateScroll(contentSize.Y, contentSize.X, viewPos.Y + viewSize.Y / 2, viewSize.Y, viewPos.X + viewSize.X / 2,
            viewSize.X, FirstCenterOffset, StepOffset);

    public Vec2 ContentSize
    {
        get => new(_contentWidth, _contentHeight);
        set => UpdateScroll(value.Y, value.X, viewTop, viewHeight, viewRight, viewWidth, firstCenterOffset, stepOffset);
    }

    public float contentHeight { get => _contentHeight; set => _contentHeight = value; }
    public float contentWidth { get => _contentWidth; set => _contentWidth = value; }

    /// <summary>The y of the content's upper edge.</summary>
    public float contentAreaY_top { get => top; set => top = value; }

    /// <summary>Between these places it can rest.</summary>
    (float Low, float High) Range
    {
        get
        {
            if (stepOffset > 0) return (-Math.Abs(firstCenterOffset), Math.Abs(firstCenterOffset));
            if (!isHorizontal) return (top, top + Overflow);
            float left = viewRight - Math.Max(_contentWidth, viewWidth) / 2;
            return (left, left + Overflow);
        }
    }

    /// <summary>How much of the content doesn't fit.</summary>
    float Overflow => Math.Max(0, ContentLength - ViewLength);

    float ContentLength => isHorizontal ? _contentWidth : _contentHeight;
    float ViewLength => Math.Max(1, isHorizontal ? viewWidth : viewHeight);

    float Along(Vec2 v) => isHorizontal ? v.X : v.Y;

    float Place
    {
        get => Along(scrollPosition);
        set
        {
            scrollPosition = isHorizontal ? scrollPosition.WithX(value) : scrollPosition.WithY(value);
            _transform!.LocalPosition = scrollPosition;
        }
    }

    /// <summary>Handles scrolling; call it once a frame.</summary>
    public void ScrollController() => ScrollController(isTouchable: true);

    /// <param name="isTouchable">False while something else, like a slider, has the finger.</param>
    internal void ScrollController(bool isTouchable)
    {
        if (!_transform) return;
        float placeBefore = Place;
        // Other code has moved the list, or this was not called for some frames.
        if (_transform.LocalPosition != scrollPosition) Halt();
        scrollPosition = _transform.LocalPosition;
        if (Clock.Frame > lastFrame + 1) LetGo();
        lastFrame = Clock.Frame;

        bool listens = isTouchable && !(isPreventScrollWhileAnimating && IsOnItsWay);
        if (!listens) finger = null;
        Move((listens ? StepByHand() : null) ?? StepByItself());
        if (Place != placeBefore) lastDirection = Place > placeBefore ? 1 : -1;
        TellEdges();
        if (didScrolling != buttonSOnPause) SetButtonsPause(didScrolling);
    }

    /// <summary>A step is spread over three frames, which hides the jitter of fingers.</summary>
    void Move(float step)
    {
        if (step != 0 || lastStep != 0 || stepBefore != 0) Place += 0.45f * step + 0.33f * lastStep + 0.22f * stepBefore;
        (stepBefore, lastStep) = (lastStep, step);
    }

    /// <summary>The place of the list when all steps are made.</summary>
    float Ahead => Place + 0.55f * lastStep + 0.22f * stepBefore;

    void Halt()
    {
        velocity = lastStep = stepBefore = 0;
        aim = null;
    }

    void LetGo()
    {
        Halt();
        finger = null;
        didScrolling = false;
    }

    bool buttonSOnPause;

    /// <summary>Switches taps for the list's buttons off or on.</summary>
    public void SetButtonsPause(bool enable)
    {
        buttonSOnPause = enable;
        foreach (var button in Object.GetAllBelow<ButtonS>(inactiveToo: true)) button.IsPaused = enable;
    }

    protected override void OnDisable()
    {
        LetGo();
        if (buttonSOnPause) SetButtonsPause(false);
    }
}
