using static Quendrix.ColorUtils;
using static Quendrix.QuendrixController;

namespace Quendrix.Painting;

/// <summary>
/// Hands the finger or the mouse on a picture to the painter, and shows and sounds what it paints. Two fingers zoom, and
/// never paint.
/// </summary>
/// <param name="onChanged">Called after each fill, stroke and undo.</param>
public sealed class PaintInput(mobilePainter painter, Action onChanged)
{
    /// <summary>The pen falls silent when it has rested this long.</summary>
    const double RestSeconds = 0.15;

    /// <summary>A hand may come down more than once beside a finger that pauses. So long after the first time it paints nothing.</summary>
    const double HandSeconds = 2;

    CanvasView view = null!;
    bool canDraw = true, isScratching, hasChanged;
    double beganAt, movedAt, interruptedAt = double.NegativeInfinity;
    Vec2 lastPosition;

    public void Bind(CanvasView shown, PaintPicture picture)
    {
        EndStroke();
        view = shown;
        painter.InitializePixels(picture);
    }

    /// <summary>Reads the pointer; call it once a frame.</summary>
    public void Update()
    {
        var touches = InputS.Touches;
        if (touches.Count == 0)
        {
            canDraw = true;
            EndStroke();
            if (DeviceInput.KeyWentDown("U")) Undo();
        }
        else if (touches.Count > 1) GiveWayToPinch();
        else if (canDraw |= touches[0].Phase == TouchPhase.Began) Follow(touches[0]);
        if (painter.IsStroking || Clock.Time < interruptedAt + HandSeconds) InputS.HoldPointer();
    }

    public void Undo()
    {
        painter.DoUndo();
        Show();
        EndStroke();
    }

    public void StopSound() => SetScratching(false);

    /// <summary>Ends the stroke under way, wherever the finger is by now.</summary>
    public void EndStroke()
    {
        SetScratching(false);
        if (painter.IsDrawing) painter.DrawEnd();
        if (!hasChanged) return;
        hasChanged = false;
        onChanged();
    }

    void Follow(Touch touch)
    {
        if (touch.Phase == TouchPhase.Began) Begin(touch, view.CoordinateAt(touch.Position));
        else if (painter.IsDrawing && touch.Movement != Vec2.Zero && touch.Phase != TouchPhase.Cancelled)
        {
            if (IsCalcBrushSize) painter.CalcBrushSize(touch.Movement.Length, touch.Seconds);
            PaintWhereSeen(lastPosition, touch.Position);
        }
        lastPosition = touch.Position;
        SetScratching(painter.IsStroking && Clock.Time - movedAt < RestSeconds);
        if (touch.IsOver) EndStroke();
    }

    void Begin(Touch touch, Vec2 point)
    {
        if (InputS.ObjectAt(touch.Position) != view.Object || !painter.DrawBegan(point)) return;
        beganAt = Clock.Time;
        bool pours = painter.drawMode is DrawMode.Wizard or DrawMode.Fill;
        if (pours) soundControl?.PlayNote();
        painter.DrawContinue(point);
        Show(pours ? painter.GetPixelUV(point) : null);
    }

    /// <summary>Paints a piece of the stroke, but nothing that lies under another object, such as the panel before an enlarged picture.</summary>
    void PaintWhereSeen(Vec2 from, Vec2 to)
    {
        bool wasCovered = IsCovered(from), isCovered = IsCovered(to);
        if (wasCovered && isCovered) return;
        if (wasCovered) painter.JumpTo(view.CoordinateAt(LastSeen(to, from)));
        painter.DrawSmoothlyTo(view.CoordinateAt(isCovered ? LastSeen(from, to) : to));
        movedAt = Clock.Time;
        Show();
    }

    bool IsCovered(Vec2 position) =>
        InputS.ObjectAt(position) is { } front && front != view.Object && front.Position.Z < view.Object.Position.Z;

    /// <summary>The point on the way from a seen to a covered one at which the picture disappears.</summary>
    Vec2 LastSeen(Vec2 seen, Vec2 covered)
    {
        while (Vec2.Distance(seen, covered) > 1)
        {
            var middle = (seen + covered) / 2;
            if (IsCovered(middle)) covered = middle;
            else seen = middle;
        }
        return seen;
    }

    /// <summary>The first finger of a pinch comes a moment before the second: what it painted is taken back.</summary>
    void GiveWayToPinch()
    {
        if (painter.IsDrawing && (Clock.Time - beganAt) * 1000 < Features.GetInt("undoZoomDelay_ms", 300)) painter.CancelStroke();
        if (painter.IsStroking) interruptedAt = Clock.Time;
        Show();
        EndStroke();
        canDraw = false;
    }

    void Show(Vec2? spreadFrom = null)
    {
        var changed = painter.TakeChanged();
        hasChanged |= !changed.IsEmpty;
        view.Refresh(changed, spreadFrom);
    }

    void SetScratching(bool value)
    {
        if (isScratching == value) return;
        isScratching = value;
        if (value) soundControl?.PlayAudio(soundControl.penScratch, loop: true, AudioControlBase.AudioKind.Sound);
        else soundControl?.StopAudio();
    }
}
