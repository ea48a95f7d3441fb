namespace Quendrix;

public partial class WheelAiming
{
    /// <summary>How much further the rim turns than the finger goes, so that what it holds stays near it all the way to the side.</summary>
    const float Lead = 1.3f;

    /// <summary>The wheel doesn't follow a finger that only trembles.</summary>
    const float Tremor = 5;

    /// <summary>A flick turns the wheel on by one, if it is so fast, in entries a second.</summary>
    const float FlickSpeed = 2.5f;

    bool isHeld, isHeldByHand;

    /// <summary>The hand only shows how to turn it, and chooses nothing.</summary>
    bool isDemonstration;

    float frontWhenGrabbed, speed;
    Vec3 pressedAt;

    /// <summary>From where on it follows the finger.</summary>
    float? grabbedAt;
    SceneObject? touched;

    /// <summary>A tap has turned other entries under the finger. Outside the games a second one chooses none of them.</summary>
    Arrival? arrival;
    bool isSecondTap;

    /// <summary>Whether the wheel can be dragged.</summary>
    public bool isEnabledInput
    {
        get;
        set
        {
            field = value;
            if (!value) LetGo();
        }
    } = true;

    /// <summary>True during a drag, including the frame of the release, so that it doesn't count as a tap.</summary>
    public bool IsWheelDrag { get; private set; }

    /// <summary>Somebody has touched it, and not only the hand that shows how.</summary>
    public bool IsTurnedByUser { get; private set; }

    /// <summary>The hand holds it and shows how to turn it: what stands in front isn't chosen.</summary>
    public bool IsHeldByHand => isHeld && isHeldByHand;

    /// <summary>A sequence in which the hand turns the wheel a little and back; the caller starts it.</summary>
    public IEnumerator<Wait> ShowHandHelper()
    {
        yield return Wait.Seconds(2);
        if (isHeld) yield break;
        Vec2 way =
            (isTilted ? new Vec2(0, FrameSize.Y) : new Vec2(FrameSize.X, 0)) / 2 - (isTilted ? new Vec2(0, 2 * padding) : new Vec2(2 * padding, 0));
        Vec2 middle = Object.Position;
        isDemonstration = true;
        HandHelper.Instance.Show(new(middle.X, middle.Y - FrameSize.Y, handPosZ), Rotation.None);
        HandHelper.Instance.AnimHelper(middle - way, middle + way, middle - way, "move1(1.0);down(0.5);move2(1.0);move3(1.0);up(0.5)");
    }

    protected override void OnFrame()
    {
        if (!isHeld) IsWheelDrag = false;
        if (!isEnabledInput || Count == 0) return;
        if (isDemonstration && HandHelper.isAnimation && IsMouseWheelTurned)
        {
            HandHelper.AnimHelperStop();
            LetGo();
        }
        if (InputS.GetMouseButtonDown(0)) Grab();
        else if (!isHeld) TurnByMouseWheel();
        else if (InputS.GetMouseButton(0)) Drag();
        else LetGo();
    }

    bool IsPull => IsMoved && Vec2.Distance(Pointer, pressedAt) >= TapFilter.TapWay;

    bool IsMoved => Math.Abs(PointerAt - PlaceAlong(pressedAt)) >= Tremor;

    /// <summary>The neighbour stays in front when the finger has pulled it there, however quickly.</summary>
    bool IsFlick => Math.Abs(speed) > FlickSpeed && MathF.Round(front) - MathF.Round(frontWhenGrabbed) != Math.Sign(speed);

    static Vec3 Pointer => Camera.Main.ToWorld(InputS.mousePosition);

    float PointerAt => PlaceAlong(Pointer);

    /// <summary>How far up, or to the right, a point is from the middle.</summary>
    float PlaceAlong(Vec3 point) => isTilted ? point.Y - Object.Position.Y : point.X - Object.Position.X;

    /// <summary>What of the wheel is at a point of the screen, its items included. A collider with the wheel's name can turn it as well.</summary>
    SceneObject? FindTouched(Vec2 at)
    {
        var hit = InputS.ObjectAt(at);
        if (hit is null) return null;
        return (hit.GetAbove<WheelAiming>() is { } wheel ? wheel == this : hit.Name.Contains(drum.Name)) ? hit : null;
    }

    void Grab()
    {
        if (isHeld)
        {
            // The hand was showing how to turn it. On the wheel the touch is a tap like any other.
            LetGo();
            IsWheelDrag = false;
            foreach (var button in PointButtons) button.ResetDown();
        }
        touched = FindTouched(InputS.mousePosition);
        if (touched is null) return;
        (isHeld, isHeldByHand) = (true, InputS.IsSimulationMode);
        isSecondTap = !isHeldByHand && arrival is not null && TapFilter.Refuses(arrival);
        IsTurnedByUser |= !isHeldByHand;
        turning?.Kill();
        (pressedAt, grabbedAt, frontWhenGrabbed, speed) = (Pointer, null, front, 0);
    }

    void Drag()
    {
        IsWheelDrag |= IsPull;
        if (grabbedAt is not { } start)
        {
            if (IsMoved) grabbedAt = PointerAt;
            return;
        }
        float before = front, to = frontWhenGrabbed - float.RadiansToDegrees(Lead * (PointerAt - start) / radius) / step;
        if (to != front) ShowFront(to);
        if (Clock.Delta > 0) speed = float.Lerp(speed, (front - before) / Clock.Delta, 0.5f);
    }

    void LetGo()
    {
        if (!isHeld) return;
        isHeld = false;
        // A quick finger has gone on by the time it lifts.
        IsWheelDrag |= IsPull;
        // What the hand turned goes back when it only showed how, or when somebody has interrupted it.
        if (isHeldByHand && (isDemonstration || !InputS.IsSimulationMode)) TurnTo((int)MathF.Round(frontWhenGrabbed));
        else if (!IsWheelDrag) TakeTap();
        else if (IsFlick) TurnTo((int)(speed > 0 ? MathF.Ceiling(front) : MathF.Floor(front)));
        else TurnTo((int)MathF.Round(front, MidpointRounding.AwayFromZero));
    }

    void TakeTap()
    {
        if (!isSecondTap && !InputS.WasCancelled)
        {
            aim = (int)MathF.Round(front) + Tapped();
            arrival = new();
        }
        TurnTo(aim);
    }

    /// <summary>How many entries beside the front one it is that was tapped.</summary>
    int Tapped()
    {
        // Before the items at the back lie the unseen drum and the empty edges of nearer items.
        var tapped = items.Length == 0 ? touched : Rays.AllSeen(Camera.Main, InputS.mousePosition, RayDistance).Select(hit => hit.Object)
            .Where(hit => items.Any(item => item.Object == hit)).MinBy(hit => Math.Abs(PlaceAlong(hit.Position) - PointerAt));
        int point = Array.FindIndex(points, p => tapped && p.Object.SelfAndBelow().Contains(tapped));
        if (point >= 0) return NearestPlace(point) - (int)MathF.Round(front);
        float way = float.RadiansToDegrees(MathF.Asin(Math.Clamp(PointerAt / radius, -1, 1))) / step;
        return (int)MathF.Round(front + way) - (int)MathF.Round(front);
    }

    /// <summary>The hand may be pointing at something else.</summary>
    bool IsMouseWheelTurned => DeviceInput.WheelTurn != 0 && FindTouched(DeviceInput.Position) is not null;

    void TurnByMouseWheel()
    {
        // Down in the list is down on the screen.
        if (!IsMouseWheelTurned) return;
        IsTurnedByUser = true;
        // Quick notches come together in one frame. The small steps of a touch pad turn by one.
        int notches = Math.Max(1, (int)MathF.Round(Math.Abs(DeviceInput.WheelTurn) / DeviceInput.WheelNotch));
        TurnTo(aim + notches * Math.Sign(DeviceInput.WheelTurn) * (isTilted ? 1 : -1));
    }
}
