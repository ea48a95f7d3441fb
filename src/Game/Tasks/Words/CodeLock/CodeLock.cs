namespace Quendrix.TaskScripts;

/// <summary>A combination lock: wheels of symbols in one frame. The symbols that face the child are its <see cref="Selection"/>.</summary>
public sealed class CodeLock : QuendrixController
{
    public const int FewestWheels = 2, MostWheels = 6;

    /// <summary>The places around a drum. A shorter list of symbols repeats, so that the next ones are always in sight.</summary>
    const int PointsAround = 9;
    const float LargestFont = 60, FrameWidth = 16, MaskWidth = 36;

    static readonly Vec2 arrowSize = new(26, 30);

    /// <param name="id">What the caller knows the symbol by.</param>
    public readonly record struct ItemPoint(string text, int id);

    public string selectionConnector = "";

    ItemPoint[][] symbols = [];
    WheelAiming[] wheels = [];
    bool isStacked;

    public Vec2 Size { get; private set; }
    public string Selection => string.Join(selectionConnector, wheels.Select(wheel => wheel.strSelected)).Replace("\n", "");

    /// <summary>A wheel is being dragged or is on its way to a symbol.</summary>
    public bool IsTurning => wheels.Any(wheel => wheel.IsWheelDrag || wheel.isAnimating);

    /// <param name="itemPoints">The symbols of each wheel; it begins with the first one.</param>
    /// <param name="textColor">The usual colour of texts when clear.</param>
    /// <param name="verticalMode">The wheels are stacked and turn sideways.</param>
    public static CodeLock Create(SceneObject parent, Vec3 place, ItemPoint[][] itemPoints, Vec2 size,
        Color textColor, Color frameColor, bool verticalMode)
    {
        var codeLock = new SceneObject("CodeLockObject", parent) { LocalPosition = place }.Add<CodeLock>();
        (codeLock.Size, codeLock.isStacked, codeLock.symbols) = (size, verticalMode, [.. itemPoints.Take(MostWheels)]);
        var ink = textColor.Or(ColorUtils.quendrixColors[QuendrixColors.TextDefault]);
        codeLock.wheels = [.. codeLock.symbols.Select((_, i) => codeLock.CreateWheel(i, ink))];
        codeLock.CreateMasks();
        codeLock.CreateFrame(frameColor.Or(Color.White));
        return codeLock;
    }

    public string? GetItemSelectedText(int itemNum) => wheels.ElementAtOrDefault(itemNum)?.strSelected;

    /// <summary>The middle of a wheel, in the world.</summary>
    public Vec3 WheelPosition(int itemNum) => wheels[itemNum].Object.Position;

    /// <summary>Turns a wheel to its first symbol with this text, if it has one.</summary>
    public void SelectItemPointByText(int itemNum, string pointText, bool isAnimated = false)
    {
        if (wheels.ElementAtOrDefault(itemNum) is not { } wheel) return;
        int symbol = Array.FindIndex(symbols[itemNum], point => point.text == pointText);
        if (isAnimated) wheel.AnimToItemIdx(symbol);
        else wheel.SetToItemIdx(symbol);
    }

    /// <summary>Sets the only listener, which gets the symbol's number whenever another one comes to the front of any wheel.</summary>
    public void SubscribeOnSelection(Action<int> callback)
    {
        foreach (var wheel in wheels) wheel.SubscribeOnSelectItem(callback);
    }

    public void EnableItem(int itemNum, bool enable) => wheels[itemNum].isEnabledInput = enable;

    /// <summary>Gives all labels the size at which the longest fits.</summary>
    public void EqualizeItemSizes()
    {
        float size = wheels.SelectMany(wheel => wheel.Labels.Select(text => FittedSize(Labels(wheel)[0], text))).Min();
        foreach (var wheel in wheels)
        {
            foreach (var label in Labels(wheel)) label.FontSize(size);
            wheel.RefreshItems();
        }

        static float FittedSize(IQenText label, string text)
        {
            label.text = text;
            return string.IsNullOrWhiteSpace(text) ? LargestFont : label.fontSizeUsedForBestFit;
        }
    }

    static List<IQenText> Labels(WheelAiming wheel) => wheel.Object.GetAllBelow<IQenText>();

    float Diameter => isStacked ? Size.X : Size.Y;

    WheelAiming CreateWheel(int number, Color ink)
    {
        float step = (isStacked ? Size.Y : Size.X) / symbols.Length, along = step * (number - (symbols.Length - 1) / 2f);
        var wheel = WheelAiming.CreateNewInstance($"CodeLockItem{number}", Object, new(Diameter, (step - padding / 3) / 2, Diameter),
            new(0, 0, isStacked ? 0 : 90), wheelMat: Assets.Picture("Materials/LineMeter3"));
        wheel.Object.LocalPosition = isStacked ? new(0, -along) : new(along, 0);
        wheel.WheelFrame.Enabled = false;
        string[] texts = [.. symbols[number].Select(point => point.text)];
        bool hasWords = texts.Any(text => text.Length > 1);
        // Words on a wheel that turns sideways need wider places.
        wheel.CreatePointsW(isStacked && hasWords ? 5 : PointsAround, texts, ink, LargestFont);
        wheel.IsFadeEffect = true;
        if (!isStacked && hasWords && (number == 0 || number == symbols.Length - 1))
            foreach (var label in Labels(wheel)) label.alignment = number == 0 ? TextAlignment.MiddleRight : TextAlignment.MiddleLeft;
        return wheel;
    }

    /// <summary>Labels are flat, and would stick out of the frame as they turn away.</summary>
    void CreateMasks()
    {
        foreach (int side in (int[])[-1, 1])
        {
            float away = side * (Diameter + MaskWidth) / 2;
            var mask = new SceneObject("mask", Object) { LocalPosition = isStacked ? new(away, 0) : new(0, away) }.Add<Mask>();
            (mask.Size, mask.Thickness) = (isStacked ? Size.WithX(MaskWidth) : Size.WithY(MaskWidth), Diameter / 2);
        }
    }

    /// <summary>The frame has two arrows, which point along the line that is read.</summary>
    void CreateFrame(Color color)
    {
        var back = MeshVisual.Create("Background", Object, Mesh.Quad(Size + new Vec2(2, 2)));
        (back.Color, back.Object.LocalPosition) = (color * new Color(0.5f, 0.5f, 0.5f), new(0, 0, 0.1f));

        var collection = TaskUtils.FindCollection("FrameCollection")!;
        var frame = Sprite.Create("codelockFrame", Object, collection, "codelockFrame");
        (frame.Color, frame.Borders, frame.Size) = (color, Borders.All(0.45f), Size + new Vec2(2 * FrameWidth, 2 * FrameWidth));
        frame.Object.LocalPosition = new(0, 0, -Diameter / 2 - padding);
        foreach (int side in (int[])[-1, 1])
        {
            var arrow = Sprite.Create("aim", frame.Object, collection, "frame_arrow");
            arrow.Size = arrowSize;
            arrow.Object.LocalPosition =
                isStacked ? new(0, side * (Size.Y + FrameWidth / 2) / 2, -1) : new(side * (Size.X + FrameWidth / 2) / 2, 0, -1);
            arrow.Object.LocalEulerAngles = new(0, 0, (isStacked ? 90 : 0) + (side > 0 ? 180 : 0));
        }
    }
}
