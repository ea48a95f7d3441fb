namespace Quendrix;

// A finger that comes down on the list holds it until it is lifted, wherever it goes meanwhile.
public partial class ScrollingHandler
{
    /// <summary>A finger that rests may tremble this much.</summary>
    const float Tremor = 4;

    /// <summary>How much of a pull moves the list that is at its end already; less and less the further it goes.</summary>
    const float Elasticity = 0.55f;

    int? finger;
    bool isHeld;
    float fingerAt, pressedAt;

    // Frames in which it rested, and small steps since.
    int stillFrames, smallSteps;
    bool hasMoved;

    /// <summary>A tap may wander less than this.</summary>
    public float TapWay { get; set; } = TapFilter.TapWay;

    /// <summary>When set, a drag must start inside the view, not on content hidden above or below.</summary>
    public bool doCheckIsScrollArea { get; set; } = true;

    /// <summary>One notch of the wheel scrolls a tenth of this distance.</summary>
    public float wheelScrollSensitivity { get; set; } = 500;

    /// <summary>The visible area, in the parent of the content. Set only where it differs from the one given to UpdateScroll.</summary>
    internal Rect? ViewArea { get; set; }

    /// <summary>True when the pointer is over the list or its content and nothing covers it.</summary>
    public bool isEnable
    {
        get
        {
            var ground = InputS.Ground;
            if (ground is null) return false;
            for (var o = ground; o is not null; o = o.Parent)
            {
                if (o == _transform || o == Object || o == View && o == ground) return true;
                // A list within the list has its own fingers, if it runs the same way.
                if ((o.Get<ScrollingHelper>()?.Handler ?? o.Get<ScrollingHandler>()) is { } inner && inner.isHorizontal == isHorizontal) return false;
            }
            return false;
        }
    }

    /// <summary>A quick pull can end before <see cref="didScrolling"/> tells of it.</summary>
    public bool IsPull(Vec2 way) => finger is not null && isHeld && Math.Abs(Along(way)) >= TapWay;

    /// <summary>Null when no hand is on it.</summary>
    float? StepByHand()
    {
        if (InputS.Touches is not [var touch, ..])
        {
            finger = null;
            if (DeviceInput.WheelTurn != 0 && isEnable) TurnWheel(DeviceInput.WheelTurn);
            return null;
        }
        Vec2 point = Camera.Main.ToWorld(touch.Position);
        if (_transform!.Parent is { } parent) point = parent.ToLocal(point);
        float at = Along(point);
        if (touch.Finger != finger || touch.Phase == TouchPhase.Began)
        {
            finger = touch.Finger;
            isHeld = isEnable && (!doCheckIsScrollArea || IsInView(point));
            fingerAt = pressedAt = at;
            if (isHeld) BeginToFeel();
        }
        float way = at - fingerAt;
        fingerAt = at;
        if (!isHeld) return null;

        if (Math.Abs(at - pressedAt) >= TapWay)
        {
            didScrolling = true;
            StopOnItsWay();
        }
        float step = Stretch(way);
        Feel(touch, step);
        if (!touch.IsOver) return step;
        finger = null;
        // The list glides on without a halt in the frame in which the finger is lifted.
        return step == 0 ? Glide() : step;
    }

    bool IsInView(Vec2 point) => (ViewArea ?? new(viewRight - viewWidth, viewTop - viewHeight, viewWidth, viewHeight)).Contains(point);

    void BeginToFeel()
    {
        velocity = 0;
        aim = null;
        stillFrames = smallSteps = 0;
        hasMoved = false;
    }

    /// <summary>How fast the list is when the finger lets it go. One that taps, or rested before, doesn't throw it.</summary>
    void Feel(Touch touch, float step)
    {
        // A finger rolls a little while it lifts, so the last step counts only when the finger hasn't moved before.
        if (step != 0 && !(touch.IsOver && hasMoved))
        {
            hasMoved = true;
            if (Clock.SmoothDelta > 0) velocity = 0.75f * step / Clock.SmoothDelta + 0.25f * velocity;
            if (stillFrames >= 2 && Math.Abs(step) < Tremor) smallSteps++;
            else stillFrames = 0;
        }
        else if (!touch.IsOver && ++stillFrames >= 2)
        {
            velocity = smallSteps = 0;
        }
        if (touch.IsOver && (!didScrolling || stillFrames >= 2 && smallSteps <= 1)) velocity = 0;
    }

    /// <summary>What is pulled beyond its end gives way less and less.</summary>
    float Stretch(float way)
    {
        var (low, high) = Range;
        float ahead = Ahead, end = Math.Clamp(ahead, low, high), beyond = Math.Abs(ahead - end);
        // The place of the list without the resistance at its end.
        float pulled = ahead - end == 0 ? ahead : end + Math.Sign(ahead - end) * Loosened(beyond);
        pulled += way;
        end = Math.Clamp(pulled, low, high);
        return end + Math.Sign(pulled - end) * Tightened(Math.Abs(pulled - end)) - ahead;
    }

    float Tightened(float pull) => ViewLength * (1 - 1 / (pull * Elasticity / ViewLength + 1));
    float Loosened(float shown) => ViewLength / Elasticity * (1 / (1 - Math.Min(shown / ViewLength, 0.99f)) - 1);

    /// <summary>Down goes on, whichever way the list runs; a notch is at least an item that it can rest at.</summary>
    void TurnWheel(float turn)
    {
        float way = turn * Math.Max(wheelScrollSensitivity, stepOffset * 10);
        var (low, high) = Range;
        aim = Math.Clamp((aim ?? Ahead) + (isHorizontal ? way : -way), low, high);
        pull = WheelPull;
        didScrolling = true;
        StopOnItsWay();
    }
}
