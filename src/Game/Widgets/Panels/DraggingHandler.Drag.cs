namespace Quendrix;

public partial class DraggingHandler
{
    const float BackSeconds = 0.3f;

    protected float dragThreshold = padding * 0.5f, dragSensetivity;
    protected string _dragTransfName = "";

    /// <summary>Switching it off ends a running drag and prevents new ones.</summary>
    public bool enableDragController { get; set; } = true;

    DirectionMode _dirMode, _curDir;
    Vec2 pressedAt, placeAtPress;

    // A finger holds it; the finger's movement is no tap; which it stays until the frame after its release.
    bool dragBegan, isDragging, hasMoved;

    /// <summary>The offset from the pointer to the place where it was pressed.</summary>
    public Vec2 MouseDragShift { get; private set; }

    /// <summary>Sets the names of the 2D colliders by which the panel can be dragged, one or several in one text.</summary>
    public void SetDragTransfNames(string value) => _dragTransfName = value;

    /// <summary>Handles the drag; call it once a frame. True while the panel's content should ignore taps.</summary>
    /// <param name="posDrag">The pointer in the world.</param>
    /// <param name="trfName">Names of objects to drag by, in place of those that were set.</param>
    /// <param name="trfName2">Further names.</param>
    public bool DragController(Vec3 posDrag, string trfName = "", string trfName2 = "")
    {
        if (enableDragController && InputS.GetMouseButtonDown(0)) Press(posDrag, trfName == "" ? _dragTransfName : trfName, trfName2);
        else if (!enableDragController || !IsPressed) return Release();
        if (dragBegan) Follow(posDrag);
        return isDragging;
    }

    static bool IsPressed => !InputS.GetMouseButtonUp(0) && (InputS.GetMouseButton(0) || InputS.IsSimulationMode);

    void Press(Vec2 at, string names, string moreNames)
    {
        isDragging = hasMoved = false;
        if (Rays.Nearest2D(at)?.Object.Name is not { Length: > 0 } name) return;
        if (!names.Contains(name, StringComparison.Ordinal) && !moreNames.Contains(name, StringComparison.Ordinal)) return;
        pressedAt = at;
        placeAtPress = _tr!.LocalPosition;
        dragBegan = true;
        OnDragBegan?.Invoke();
    }

    bool Release()
    {
        if (dragBegan) GoBack();
        bool wasDrag = isDragging && hasMoved && enableDragController;
        dragBegan = isDragging = false;
        MouseDragShift = Vec2.Zero;
        _curDir = DirectionMode.None;
        return wasDrag;
    }

    /// <summary>Moves the panel to the place of its state, without an event.</summary>
    void GoBack()
    {
        if (State is StateOfShow.Showing or StateOfShow.Hiding) return;
        _tr!.MoveLocallyTo(State == StateOfShow.Shown ? shownPanelPos : hiddenPanelPos, BackSeconds).Ease(_easeType);
    }

    void Follow(Vec2 at)
    {
        var way = at - pressedAt;
        MouseDragShift = -way;
        float x = Math.Abs(way.X), y = Math.Abs(way.Y);
        if (x > dragSensetivity && y < dragSensetivity) _curDir |= DirectionMode.Horizontal;
        if (y > dragSensetivity && x < dragSensetivity) _curDir |= DirectionMode.Vertical;
        if (_dirMode == DirectionMode.None) return;
        isDragging = true;
        // A finger that clearly goes the other way wants something else.
        if (_dirMode != DirectionMode.Both && _curDir != DirectionMode.None && (_curDir & _dirMode) == 0) return;

        bool isSideways = (_dirMode & DirectionMode.Horizontal) != 0, isUpright = (_dirMode & DirectionMode.Vertical) != 0;
        hasMoved |= isSideways && x > dragSensetivity || isUpright && y > dragSensetivity;
        bool isFar = isSideways && (way.X < -constraints.left || way.X > constraints.right) ||
            isUpright && (way.Y < -constraints.bottom || way.Y > constraints.top);
        if (isFar) Decide(isSideways && IsTowardsShown(way.X, shownPanelPos.X - hiddenPanelPos.X) ||
            isUpright && IsTowardsShown(way.Y, shownPanelPos.Y - hiddenPanelPos.Y));
        else if (State is not (StateOfShow.Showing or StateOfShow.Hiding))
            _tr!.LocalPosition = new(placeAtPress.X + (isSideways ? Beyond(way.X) : 0),
                placeAtPress.Y + (isUpright ? Beyond(way.Y) : 0), _tr.LocalPosition.Z);
    }

    static bool IsTowardsShown(float way, float towardsShown) => way > 0 == towardsShown > 0;

    /// <summary>Without a jump when the finger leaves the dead zone.</summary>
    float Beyond(float way) => Math.Sign(way) * Math.Max(0, Math.Abs(way) - dragSensetivity);

    void Decide(bool show)
    {
        dragBegan = false;
        hasMoved = true;
        if (State == (show ? StateOfShow.Shown : StateOfShow.Hidden)) GoBack();
        else if (show) AnimToShowPanel(_animDuration);
        else AnimToHidePanel(_animDuration);
    }
}
