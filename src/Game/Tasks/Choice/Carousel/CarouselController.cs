namespace Quendrix.TaskScripts;

/// <summary>
/// A ring of items that follows the finger and comes to rest with one of them in front. In single choice that one is
/// selected; in multiple choice a tap selects an item, and in perspective it also turns it to the front.
/// </summary>
public sealed class CarouselController : QuendrixController
{
    const int AngleShift = 90;
    const byte FaintestAlpha = 25;
    const float FlatScaleLoss = 0.4f, PerspectiveScaleLoss = 0.6f, PerspectiveColorLoss = 0.45f;

    /// <summary>The sides of the squares around a tap in which something is looked for, one after the other.</summary>
    static readonly float[] reaches = [1, 20, 40, 60];

    static readonly Color pressedTint = new(0.9f, 0.9f, 0.9f);

    CarouselItem[] points = [];
    Vec2 dragCentre, pressPlace;
    bool choiceSingle, isCarousel3D;
    int? held;
    int angleShiftClick, direction = 1;

    /// <summary>Called with the slot at a press, and at the release.</summary>
    public Action<int>? OnCloudDown, OnCloudUp;

    public CarouselSlots Slots { get; private set; } = new(1);

    /// <summary>The slot that is in front, or on its way there.</summary>
    public int Front { get; private set; }

    /// <summary>The slot that is nearest to the front now.</summary>
    public int Foremost => points.MinBy(point => Math.Abs(CarouselSlots.Turn(point.Angle, 0)))!.itemId;

    public bool IsDragging { get; private set; }
    public bool IsTurning => points.Any(point => point.animToCircle);

    public static CarouselController CreateNewObj(SceneObject parentTrf) =>
        new SceneObject("CarouselCircle", parentTrf) { LocalPosition = new(0, 0, -1) }.Add<CarouselController>();

    /// <param name="dragCentre">The point of the world around which the finger turns the ring.</param>
    /// <param name="anim_speed">Degrees a second.</param>
    /// <param name="isCarousel3D">The whole parent is the handle, and items darken towards the back.</param>
    public void SetRadiusAndPositions(IReadOnlyList<QenItemBase> items, Vec2 dragCentre, Vec2 radius, bool choiceSingle, float anim_speed,
        bool isCarousel3D)
    {
        (this.dragCentre, this.choiceSingle, this.isCarousel3D, Slots) = (dragCentre, choiceSingle, isCarousel3D, new(items.Count));
        var ring = new CarouselRing(Vec2.Zero, radius, AngleShift, Slots.Step, anim_speed, isCarousel3D ? PerspectiveScaleLoss : FlatScaleLoss,
            PerspectiveColorLoss, IsColorEffect: isCarousel3D, IsSingleChoice: choiceSingle);
        points = [.. items.Select((item, i) =>
        {
            var point = new SceneObject($"point_{i}", Object) { LocalPosition = new(0, 0, 1) }.Add<CarouselItem>();
            point.itemId = i;
            item.Object.SetParent(point.Object, keepWorld: false);
            item.Object.LocalPosition = Vec3.Zero;
            point.ItemInit(item);
            point.setCircleMotion(Slots.AngleOf(i, 0), ring);
            return point;
        })];
    }

    /// <summary>Handles the pointer once a frame.</summary>
    /// <returns>True while nothing is held.</returns>
    public bool UpdateCarousel(Vec3 posMouse, Vec3 posDrag)
    {
        if (held is null && InputS.GetMouseButtonDown(0) && SlotAt(posMouse) is { } pressed) Press(pressed, posDrag);
        if (held is not { } slot) return true;
        Drag(slot, posDrag);
        if (InputS.GetMouseButtonUp(0) || InputS.IsFingerLifted) Release(slot, posDrag);
        return held is null;
    }

    /// <summary>Lets go without an answer: the ring turns back.</summary>
    /// <returns>False when nothing was held.</returns>
    public bool Cancel()
    {
        if (held is not { } slot) return false;
        LetGo(slot);
        TurnTo(Front);
        return true;
    }

    /// <summary>Puts the item in front at once.</summary>
    public void SetCarouselByItemIdx(int itemIdx)
    {
        Front = itemIdx;
        foreach (var point in points)
        {
            point.animToCircle = false;
            point.SetByAngle(Slots.AngleOf(point.itemId, Front));
            point.IsSelected = point.itemId == Front;
        }
    }

    /// <summary>A point at which the finger counts as being at this angle.</summary>
    public Vec2 HandleAt(int angle, float distance) => dragCentre + TaskUtils.RotateVector(new(distance, 0), angle - AngleShift);

    int? SlotAt(Vec3 posMouse)
    {
        var hit = InputS.ObjectAt(posMouse);
        if (isCarousel3D) return hit == Object.Parent ? Front : null;
        return hit?.Parent?.Get<CarouselItem>()?.itemId;
    }

    /// <summary>The item that a tap in perspective means: the front-most one that shows something there, or else the closest.</summary>
    int? ItemAt(Vec2 pointer) => reaches.Select(reach => FrontmostAt(pointer, reach)).FirstOrDefault(item => item is not null);

    int? FrontmostAt(Vec2 pointer, float within) => points.OrderBy(point => point.Object.Position.Z)
        .FirstOrDefault(point => point.qenItem!.Object.Find("image")?.Get<Sprite>() is { } image && Shows(image, pointer, within))?.itemId;

    /// <param name="within">The side of the square around the pointer in which something has to be seen.</param>
    static bool Shows(Sprite image, Vec2 pointer, float within)
    {
        var (picture, area) = (image.Picture!, image.LocalBounds);
        var place = (Vec2)image.Object.ToLocal(pointer) - new Vec2(area.Left, area.Bottom);
        float scale = picture.Size.Y / area.Height;
        var part = Texture.Of(picture, Rect.FromCenter(scale * place, scale * within * Vec2.One), keepPixels: true);
        bool isSeen = false;
        for (int alpha = 0; alpha < part.Argb.Length; alpha += 4) isSeen |= part.Argb[alpha] > FaintestAlpha;
        part.Free();
        return isSeen;
    }

    /// <summary>In perspective only the near half of the ring is turned, wherever the finger is.</summary>
    int AngleAt(Vec2 pointer)
    {
        var way = pointer - dragCentre;
        return (int)float.RadiansToDegrees(MathF.Atan2(isCarousel3D ? -Math.Abs(way.Y) : way.Y, way.X)) + AngleShift;
    }

    void Press(int slot, Vec2 pointer)
    {
        foreach (var point in points) point.animToCircle = false;
        (held, pressPlace, angleShiftClick) = (slot, pointer, points[slot].Angle - AngleAt(pointer));
        if (!isCarousel3D) points[slot].SetColorEffect(pressedTint);
        OnCloudDown?.Invoke(slot);
    }

    void Drag(int slot, Vec2 pointer)
    {
        int angle = CarouselRing.ClampAngle(AngleAt(pointer) + angleShiftClick), turn = CarouselSlots.Turn(points[slot].Angle, angle);
        if (turn == 0) return;
        (IsDragging, direction) = (true, Math.Sign(turn));
        foreach (var point in points) point.SetByAngle(angle + Slots.AngleOf(point.itemId, slot));
        UnselectInSingleChoice();
    }

    void Release(int slot, Vec2 pointer)
    {
        bool isSwipe = IsDragging && Vec2.Distance(pointer, pressPlace) >= 2 * padding;
        LetGo(slot);
        if (!isSwipe && isCarousel3D) slot = ItemAt(pointer) ?? slot;
        if (!isSwipe && !choiceSingle) points[slot].IsSelected = !points[slot].IsSelected;
        TurnTo(isSwipe ? Slots.FrontAfterSwipe(slot, points[slot].Angle, direction) : choiceSingle || isCarousel3D ? slot : Front);
        OnCloudUp?.Invoke(slot);
    }

    void LetGo(int slot)
    {
        (held, IsDragging) = (null, false);
        if (!isCarousel3D) points[slot].SetColorEffect(Color.White);
    }

    void TurnTo(int front)
    {
        Front = front;
        UnselectInSingleChoice();
        int sign = CarouselSlots.Turn(points[front].Angle, 0) < 0 ? -1 : 1;
        foreach (var point in points)
        {
            int angle = Slots.AngleOf(point.itemId, front), turn = CarouselSlots.Turn(point.Angle, angle);
            // Rounding can leave a slot a degree beyond its place; it must not go all the way round for that.
            point.angleSign = Math.Abs(turn) < 90 && turn != 0 ? Math.Sign(turn) : sign;
            point.RunAnimToAngle(angle);
        }
    }

    void UnselectInSingleChoice()
    {
        if (!choiceSingle) return;
        foreach (var point in points) point.EffectOnSelect(false);
    }
}
