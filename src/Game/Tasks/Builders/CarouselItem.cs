namespace Quendrix;

/// <summary>
/// A place on a carousel. It travels around the ring with the item that it carries; what is done to the place is done to
/// the item.
/// </summary>
public class CarouselItem : QenItemBase
{
    CarouselRing ring = new(Vec2.Zero, Vec2.Zero, 0, 0, 0, 0);
    Vec2 offset;
    Vec3 destination;
    int target;
    float frontZ, walked;

    public QenItemBase? qenItem { get; private set; }

    /// <summary>Its angle on the ring, 0 to 359.</summary>
    public int Angle { get; private set; }

    /// <summary>The direction of rotation: 1 or -1.</summary>
    public int angleSign { get; set; } = 1;

    /// <summary>True while the item moves. Setting it starts the move to <see cref="TargetLocalPosition"/>.</summary>
    public bool animToCircle
    {
        get;
        set
        {
            field = value;
            if (value) destination = TargetLocalPosition;
        }
    }

    public Vec3 TargetLocalPosition { get; set; }

    public override bool IsSelected
    {
        get => qenItem is { IsSelected: true };
        set
        {
            if (qenItem) qenItem.IsSelected = value;
        }
    }

    public override string Text
    {
        get => qenItem ? qenItem.Text : "";
        set
        {
            if (qenItem) qenItem.Text = value;
        }
    }

    public override void SetColorEffect(Color color)
    {
        if (qenItem) qenItem.SetColorEffect(color);
    }

    public override void EffectOnSelect(bool isSelect)
    {
        if (qenItem) qenItem.EffectOnSelect(isSelect);
    }

    public void ItemInit(QenItemBase item) => qenItem = item;

    /// <summary>Places the item on a ring at the angle.</summary>
    public void setCircleMotion(int angle, CarouselRing ring)
    {
        this.ring = ring;
        frontZ = Object.LocalPosition.Z;
        offset = ring.PlaceOf(angle);
        Object.LocalPosition = ring.Center + offset;
        PlaceAt(angle);
        TargetLocalPosition = Object.LocalPosition;
    }

    /// <summary>Goes round to an angle, in the direction of <see cref="angleSign"/>.</summary>
    public void RunAnimToAngle(int dstAngle)
    {
        target = CarouselRing.ClampAngle(dstAngle);
        var step = ring.PlaceOf(target) - offset;
        TargetLocalPosition = (Object.LocalPosition + (Vec3)step).WithZ(frontZ + CarouselRing.DepthAt(target));
        animToCircle = true;
    }

    /// <summary>Moves the item along the ring during a drag.</summary>
    /// <returns>How far it moved.</returns>
    public Vec2 DragAnimToAngle(int angleA, int iSign)
    {
        angleSign = iSign;
        return SetByAngle(angleA >= 360 ? 0 : angleA);
    }

    public Vec2 SetByAngle(int angle) => CarouselRing.ClampAngle(angle) == Angle ? Vec2.Zero : PlaceAt(CarouselRing.ClampAngle(angle));

    protected override void OnLateFrame()
    {
        if (!animToCircle) return;
        walked += ring.Speed * Clock.Delta;
        int step = (int)walked;
        walked -= step;
        int left = CarouselRing.ClampAngle((target - Angle) * angleSign);
        PlaceAt(step >= left ? target : CarouselRing.ClampAngle(Angle + step * angleSign));
        if (Angle == target) Arrive();
    }

    void Arrive()
    {
        Object.LocalPosition = destination;
        animToCircle = false;
        walked = 0;
        if (target != 0 || !ring.IsSingleChoice) return;
        IsSelected = true;
        if (ring.IsColorEffect || ring.IsFadeEffect) SetColorEffect(Color.White);
    }

    // Moves by the difference to the last place, so that movements from elsewhere are kept.
    Vec2 PlaceAt(int angle)
    {
        var step = ring.PlaceOf(angle) - offset;
        offset += step;
        Angle = angle;
        Object.LocalPosition = (Object.LocalPosition + (Vec3)step).WithZ(frontZ + CarouselRing.DepthAt(angle));
        float scale = ring.ScaleAt(angle);
        Object.LocalScale = new(scale, scale, 1);
        if (ring.IsColorEffect || ring.IsFadeEffect) SetColorEffect(ring.ColorAt(angle));
        return step;
    }
}
