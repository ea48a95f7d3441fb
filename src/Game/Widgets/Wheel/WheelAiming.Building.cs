namespace Quendrix;

public partial class WheelAiming
{
    /// <summary>How much darker the drum is at its sides.</summary>
    const float Roundness = 0.55f;

    /// <summary>A little before the drum.</summary>
    const float Rim = 0.5f;

    static readonly Vec2 usualArrow = new(30, 25);

    // The drum stands still and takes the touches; the ring in it turns and carries the points.
    SceneObject drum = null!, ring = null!;
    WheelPoint[] points = [];
    string[] labels = [];
    Picture?[] pictures = [];
    QenItemBase[] items = [];

    float radius, length, step = 360, zoom;
    Color textColor;
    bool isTilted, isFlat;

    /// <summary>1, or -1 on a wheel that was tilted to the other side: what comes next is above or to the right in any case.</summary>
    int side = 1;

    int lastBeforeGap = -1;

    int Count => Math.Max(labels.Length, items.Length);

    /// <summary>The frame around the visible part of the wheel.</summary>
    public Sprite WheelFrame { get; private set; } = null!;

    /// <summary>Two arrows at the frame, which point at what is chosen. Hidden unless they were asked for.</summary>
    public Sprite[] Aims { get; private set; } = [];

    /// <summary>The objects at the positions around the wheel.</summary>
    public SceneObject[] Points => [.. points.Select(p => p.Object)];

    /// <summary>The points' buttons, if they have any. Only the front one reacts.</summary>
    public PointButton[] PointButtons => [.. points.Select(p => p.Button).OfType<PointButton>()];

    /// <summary>The texts to choose from. After a change call <see cref="RefreshItems"/>.</summary>
    public string[] Labels => labels;

    /// <summary>The visible size of the drum.</summary>
    public Vec2 FrameSize => isTilted ? new(length, 2 * radius) : new(2 * radius, length);

    /// <param name="colliderName">Of what is touched to turn it.</param>
    /// <param name="wheelSize">The diameter, and half of how long the drum is.</param>
    /// <param name="rotateEulerAngles">With 90 or -90 about z it is turned up and down.</param>
    /// <param name="wheelMat">What the drum is covered with, once for each point. Without it neither drum nor frame is seen.</param>
    /// <param name="isMeshCollider">An unseen drum can be touched as well, not only what stands on it.</param>
    public static WheelAiming CreateNewInstance(string colliderName, SceneObject? parentTrf, Vec3 wheelSize, Vec3 rotateEulerAngles = default,
        bool isArrows = false, Picture? wheelMat = null, bool isMeshCollider = false)
    {
        var wheel = new SceneObject("wheelAiming", parentTrf).Add<WheelAiming>();
        wheel.Build(colliderName, wheelSize, rotateEulerAngles, wheelMat, isMeshCollider);
        wheel.AddFrame(isShown: wheelMat is not null, isArrows);
        return wheel;
    }

    /// <summary>Puts texts around the wheel, as many at a time as it has points.</summary>
    /// <param name="imagesNames">A language for each, whose flag stands above the text.</param>
    /// <param name="pointZoomFactor">How much larger the chosen one is, up to 1.5.</param>
    /// <param name="isClickablePoint">The chosen one is a button; see <see cref="PointButtons"/>.</param>
    public SceneObject[] CreatePointsW(int pointCount, string[] pointsString, Color lettersColor, float fontSize, bool inlStyleTextMesh = false,
        string[]? imagesNames = null, float pointZoomFactor = 1, bool isClickablePoint = false)
    {
        labels = pointsString;
        textColor = lettersColor;
        zoom = Math.Clamp(pointZoomFactor, 1, 1.5f) - 1;
        if (imagesNames?.Length == labels.Length) pictures = [.. imagesNames.Select(TaskUtils.GetLangFlagTexture)];
        AddPoints(pointCount, 0);
        float room = 0.95f * Math.Min(2 * radius, 2 * radius * MathF.Sin(float.DegreesToRadians(Math.Min(step, 180) / 2)));
        float breadth = length - padding - (Aims[0].Enabled ? 2 * (usualArrow.X - padding) : 0);
        foreach (var point in points)
            point.AddText(isTilted ? new(breadth, room) : new(room, breadth), isTilted ? -90 * side : 0, fontSize,
                inlStyleTextMesh, pictures.Length > 0, isClickablePoint);
        RefreshItems();
        return Points;
    }

    /// <summary>Puts one letter on each point.</summary>
    public SceneObject[] CreatePointsW(int pointCount, string letters, Color lettersColor, float fontSize, bool inlStyleTextMesh = false) =>
        CreatePointsW(pointCount, [.. letters.Select(c => c.ToString())], lettersColor, fontSize, inlStyleTextMesh);

    /// <summary>
    /// Puts items around the wheel; those beyond its points are hidden until needed. Trailing items whose
    /// <see cref="QenItemBase.tag1"/> is "dummy" make a gap between the list's end and its beginning.
    /// </summary>
    /// <param name="flatMode">The items always face the child, and are smaller further back.</param>
    public SceneObject[] CreatePointsObjW(int pointCount, QenItemBase[] itemsObjs, bool flatMode = false, bool isFadeEffect = false)
    {
        if (itemsObjs.Length == 0) return [];
        items = itemsObjs;
        isFlat = flatMode;
        this.isFadeEffect = isFadeEffect;
        lastBeforeGap = Array.FindIndex(items, 1, item => item.tag1 == "dummy") is > 0 and var gap ? gap - 1 : -1;
        AddPoints(pointCount, items[0].Size.Y / 2);
        foreach (var item in items) Put(item.Object, Object, parked);
        RefreshItems();
        // Listeners subscribe after this call, and learn the first entry then.
        After(0.1, RefreshItems);
        return Points;
    }

    protected override void OnDestroy()
    {
        foreach (var flag in pictures) flag?.Free();
    }

    void Build(string colliderName, Vec3 size, Vec3 angles, Picture? cover, bool canBeTouched)
    {
        (radius, length) = (size.X / 2, 2 * size.Y);
        isTilted = MathF.Round(angles.Z) != 0;
        if (angles.Z is < 0 or > 180) side = -1;
        var carrier = new SceneObject("WheelAdj", Object) { LocalEulerAngles = angles };
        drum = new SceneObject(colliderName, carrier);
        ring = new SceneObject("ring", drum);
        if (cover is not null || canBeTouched) drum.Add<BoxCollider>().Size = new(2 * radius, length, 2 * radius);
        if (cover is null) return;
        var visual = ring.Add<MeshVisual>();
        visual.Mesh = Mesh.Cylinder(radius, length);
        visual.Picture = cover;
        visual.Repeats = true;
        visual.Light = Roundness;
    }

    void AddFrame(bool isShown, bool hasArrows)
    {
        var collection = TaskUtils.FindCollection("FrameCollection")!;
        WheelFrame = Sprite.Create("wheelFrame", Object, collection, "wheel_frame");
        WheelFrame.Borders = Borders.All(0.25f);
        WheelFrame.Size = FrameSize + new Vec2(1.3f * padding, 1.3f * padding);
        WheelFrame.Object.LocalPosition = new(0, 0, -radius - padding);
        WheelFrame.Enabled = isShown;
        Aims = [.. ((string[])["aim", "aim1"]).Select((name, i) =>
        {
            var arrow = Sprite.Create(name, WheelFrame.Object, collection, "frame_arrow");
            arrow.Enabled = isShown && hasArrows;
            arrow.Object.LocalEulerAngles = new(0, 0, (isTilted ? 0 : -90) + 180 * i);
            return arrow;
        })];
        AimSize = usualArrow;
    }

    /// <summary>The size of each of the two arrows that point at the chosen entry.</summary>
    public Vec2 AimSize
    {
        get => Aims[0].Size;
        set
        {
            float away = length / 2 - value.X / 2 + padding;
            for (int i = 0; i < Aims.Length; i++)
            {
                Aims[i].Size = value;
                float at = i == 0 ? away : -away;
                Aims[i].Object.LocalPosition = isTilted ? new(-at, 0, -1) : new(0, at, -1);
            }
        }
    }

    void AddPoints(int count, float height)
    {
        step = 360f / count;
        points = new WheelPoint[count];
        for (int i = 0; i < count; i++)
        {
            float angle = i * step * side;
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angle));
            points[i] = new(new("point_" + i, ring) { LocalPosition = new((radius + Rim) * sin, height, -(radius + Rim) * cos),
                LocalEulerAngles = new(0, -angle, 0) });
        }
        if (ring.Get<MeshVisual>() is not { } cover) return;
        cover.PictureScale = new(count, 1);
        cover.PictureOffset = new(0.5f, 0);
    }
}
