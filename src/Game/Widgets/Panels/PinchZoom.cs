using static Quendrix.QuendrixController;

namespace Quendrix;

/// <summary>
/// Enlarges a picture up to three times, between two fingers or with the wheel, and moves it with both fingers or the
/// right mouse button. What lies under the fingers stays there. A single finger is free for painting. The picture has a
/// collider, and the mouse looks for "goPic_" in its name.
/// </summary>
public class PinchZoom : Behaviour
{
    const float Highest = 3, WheelStep = 2, HomeSeconds = 0.35f;

    /// <summary>Two fingers zoom after SmallWay. A first finger that moved PaintingWay alone, or for PaintingSeconds, is painting.</summary>
    const float SmallWay = 10, PaintingWay = 20, PaintingSeconds = 0.75f;

    /// <summary>
    /// While one of them rests, the other may lift, come back so soon and zoom on. Later the first gives way: it may be a hand that only lies there.
    /// </summary>
    const double StepSeconds = 0.4;

    /// <summary>Above the lower border: a row of tools.</summary>
    const float ToolsHeight = 90;

    float zoom = 1, scaleDef = 1, borderBottom = -ScreenHeight / 2;
    Vec3 locPosDef;
    bool isHomeKnown, isPainting, isMoved;
    Vec2 mouseAt;

    // Of the first finger, before the second came; and how far apart they were then.
    float aloneWay, aloneSeconds, firstDistance;

    /// <summary>From 1, the whole picture, to 3.</summary>
    public float Factor => zoom;

    protected override void OnFirstFrame() => FindHome();

    /// <summary>Called in the first frame, when the picture has its place.</summary>
    void FindHome()
    {
        if (isHomeKnown) return;
        isHomeKnown = true;
        scaleDef = Object.LocalScale.Y;
        locPosDef = Object.LocalPosition;
    }

    /// <summary>Resets the zoom to show the whole picture.</summary>
    /// <param name="borderBottom">The lower edge of the free space, in the world.</param>
    public void Init(float borderBottom)
    {
        FindHome();
        this.borderBottom = borderBottom;
        zoom = 1;
        Object.LocalScale = new(scaleDef, scaleDef, 1);
        Object.MoveLocallyTo(locPosDef, 0.5f);
    }

    public void ZoomIn(float duration) => Object.ScaleTo(scaleDef * Highest, duration).Then(() =>
    {
        zoom = Highest;
        SetPosition();
    });

    public void ZoomOut(float duration)
    {
        zoom = 1;
        Object.MoveLocallyTo(locPosDef, duration);
        Object.ScaleTo(scaleDef, duration);
    }

    protected override void OnFrame()
    {
        switch (DeviceInput.Touches)
        {
            case []:
                aloneWay = aloneSeconds = firstDistance = 0;
                UseMouse();
                break;
            case [var only]:
                if (only.Phase == TouchPhase.Began) aloneWay = aloneSeconds = 0;
                aloneWay += only.Movement.Length;
                aloneSeconds += Clock.Delta;
                firstDistance = 0;
                break;
            case [var first, var second]:
                Pinch(first, second);
                break;
        }
    }

    void Pinch(Touch first, Touch second)
    {
        Vec2 from = first.Position - first.Movement, to = second.Position - second.Movement;
        float distance = Vec2.Distance(first.Position, second.Position), before = Vec2.Distance(from, to);
        if (firstDistance == 0)
        {
            firstDistance = before;
            isPainting = aloneWay >= PaintingWay || aloneSeconds >= PaintingSeconds;
        }
        Vec2 middle = Camera.Main.ToWorld((first.Position + second.Position) / 2), middleBefore = Camera.Main.ToWorld((from + to) / 2);
        Move(middle - middleBefore);
        if (isPainting || before <= 0 || Math.Abs(distance - firstDistance) <= SmallWay) return;
        // From now on every movement counts.
        firstDistance = -1;
        aloneWay = aloneSeconds = 0;
        DeviceInput.KeepTouch(first.Finger, StepSeconds);
        DeviceInput.KeepTouch(second.Finger, StepSeconds);
        Zoom(zoom * distance / before, middle);
    }

    void UseMouse()
    {
        bool isOver = InputS.ObjectUnderPointer?.Name.Contains("goPic_", StringComparison.Ordinal) ?? false;
        Vec2 at = Camera.Main.ToWorld(InputS.mousePosition);
        if (isOver && DeviceInput.WheelTurn != 0) Zoom(zoom + DeviceInput.WheelTurn * WheelStep, at);
        if (DeviceInput.WentDown(1)) isMoved = isOver;
        else if (!DeviceInput.IsHeld(1)) isMoved = false;
        else if (isMoved) Move(at - mouseAt);
        mouseAt = at;
    }

    void Move(Vec2 way)
    {
        if (zoom == 1 || way == Vec2.Zero) return;
        Object.Move(way);
        SetPosition();
    }

    /// <summary>Around a point of the world, which stays where it is as far as the margins let it.</summary>
    void Zoom(float wanted, Vec2 around)
    {
        wanted = Math.Clamp(wanted, 1, Highest);
        if (wanted == zoom) return;
        Object.KillTweens();
        var place = around + ((Vec2)Object.Position - around) * (wanted / zoom);
        zoom = wanted;
        Object.LocalScale = new(scaleDef * zoom, scaleDef * zoom, 1);
        Object.Position = new(place.X, place.Y, Object.Position.Z);
        if (zoom == 1) Object.MoveLocallyTo(locPosDef, HomeSeconds);
        else SetPosition();
    }

    /// <summary>Clamps the position: a large picture covers the space between the margins, a small one stays inside it.</summary>
    public void SetPosition()
    {
        if (Object.Get<Collider3D>() is not { } shape) return;
        var bounds = shape.Bounds;
        float side = ScreenWidth / 2 - padding;
        Object.Move(new(
            Correction(bounds.Min.X, bounds.Max.X, -side, side),
            Correction(bounds.Min.Y, bounds.Max.Y, borderBottom + ToolsHeight + padding, ScreenHeight / 2 - padding)));
    }

    static float Correction(float from, float to, float low, float high)
    {
        float atLow = low - from, atHigh = high - to;
        return Math.Clamp(0, Math.Min(atLow, atHigh), Math.Max(atLow, atHigh));
    }
}
