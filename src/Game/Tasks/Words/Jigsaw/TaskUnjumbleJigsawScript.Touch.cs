namespace Quendrix.TaskScripts;

/// <summary>Dragging and turning pieces. A finger on a piece in the tray scrolls the tray when it goes sideways first.</summary>
public sealed partial class TaskUnjumbleJigsawScript
{
    const float TapSeconds = 0.3f;

    static float SnapDistance => 4 * padding;

    /// <summary>Also true in the frame in which the finger lifts: a quick one has moved on by then.</summary>
    static bool IsFingerThere => InputS.GetMouseButton(0) || InputS.GetMouseButtonUp(0);

    JigsawItem? dragged;

    /// <summary>The piece on which the finger began to scroll the tray.</summary>
    JigsawItem? scrolledBy;

    /// <summary>Where the finger came down, and the way from it to the piece.</summary>
    Vec2 dragStartPos, deltaPos;
    double dragStartTime;

    protected override void OnFrame()
    {
        isCanAnimHelper = dragged is null;
        if (!InitBaseTaskUpdate() || tray is null) return;
        // The hand moves its piece by itself, even one that lies under others.
        if (dragged is null && InputS.GetMouseButtonDown(0) && !InputS.IsSimulationMode) Pick(tray);
        if (scrolledBy is not null) TakeAlongToBoard(tray, scrolledBy);
        if (dragged is null) tray.Scroll();
        else if (tray.Holds(dragged)) PullFromTray(tray, dragged);
        else Drag(tray, dragged);
    }

    void Pick(JigsawTray tray)
    {
        if (Touched?.Get<JigsawItem>() is not { } item || snapToImage && !tray.Holds(item) && item.Piece.IsHome) return;
        (dragged, dragStartPos, dragStartTime) = (item, posDrag, Clock.Time);
        deltaPos = (tray.Holds(item) ? item.Object.Position : item.Piece.Position) - posDrag;
        Play(soundControl?.buttonClickUp);
        if (!tray.Holds(item)) Lift(item);
    }

    void PullFromTray(JigsawTray tray, JigsawItem item)
    {
        var way = (Vec2)posDrag - dragStartPos;
        if (way.Length < padding || !IsFingerThere)
        {
            if (InputS.GetMouseButton(0)) return;
            tray.Hop(item);
            dragged = null;
        }
        else if (tray.CanScroll && Math.Abs(way.X) > Math.Abs(way.Y) && posDrag.Y < tray.Top) (scrolledBy, dragged) = (item, null);
        else
        {
            Lift(item);
            Drag(tray, item);
        }
    }

    /// <summary>A slanting drag begins as a scroll. When the finger reaches the board, it brings its piece after all.</summary>
    void TakeAlongToBoard(JigsawTray tray, JigsawItem item)
    {
        if (IsFingerThere && !InputS.IsSimulationMode && posDrag.Y > tray.Top) (dragged, scrolledBy) = (item, null);
        else if (!InputS.GetMouseButton(0) || InputS.IsSimulationMode) scrolledBy = null;
    }

    /// <summary>Raises a piece with its group on the board, and takes it from the tray if it lies there.</summary>
    void Lift(JigsawItem item)
    {
        board.Raise(item.Piece);
        if (!tray!.Holds(item)) return;
        item.Piece.Position = item.Object.Position;
        tray.GetFromScroller(item, Object);
        soundControl?.PlaySwipe();
    }

    void Drag(JigsawTray tray, JigsawItem item)
    {
        InputS.HoldPointer();
        JigsawBoard.MoveTo(item.Piece, (Vec2)posDrag + deltaPos);
        foreach (var member in item.Piece.Group) jigsawItems[member.Id].Show(HeldDepth, seconds: 0);
        if (!InputS.GetMouseButton(0)) OnDropDragObj(tray, item);
    }

    void OnDropDragObj(JigsawTray tray, JigsawItem item)
    {
        dragged = null;
        var piece = item.Piece;
        if (piece.Position.Y <= tray.Top && piece.Group.Count == 1)
        {
            board.Remove(piece);
            tray.PutToScroller(item);
            Play(soundControl?.dragSound);
            return;
        }
        bool isTurn = enableRotation && Clock.Time - dragStartTime < TapSeconds && Vec2.Distance(posDrag, dragStartPos) < TapFilter.TapWay;
        if (isTurn) board.Turn(piece, 1);
        if (snapToImage && piece.IsNearHome(SnapDistance)) JigsawBoard.MoveTo(piece, piece.HomePos);
        Play(isTurn ? soundControl?.toggling : soundControl?.buttonClickDown);
        Settle(piece);
    }
}
