using static Quendrix.QuendrixController;

namespace Quendrix;

/// <summary>A strip of colour swatches that can be pulled sideways beside the chosen one.</summary>
public class AreaDrag : Behaviour
{
    const string Swatch = "color_";

    float areaWidth, selectedWidth;
    bool isLeft;
    SceneObject? selected, dragArea;
    float pressedAt, shift;

    /// <summary>While set, the area can't be dragged.</summary>
    public bool freeze;

    /// <summary>True during a drag, when a release must not count as a tap on a swatch.</summary>
    public bool isDrag { get; private set; }

    protected override void OnCreate() => areaWidth = Object.Get<Sprite>()!.ShownSize.X;

    /// <param name="autoWidth">Fills the screen beside the chosen one, with the swatches spread evenly.</param>
    /// <param name="bLeftLayout">The strip lies to the left and covers the chosen one.</param>
    public void Init(SceneObject tSel, bool autoWidth, bool bLeftLayout)
    {
        selected = tSel;
        isLeft = bLeftLayout;
        selectedWidth = tSel.Get<Sprite>()!.ShownSize.X;
        if (autoWidth && areaWidth < ScreenWidth - selectedWidth) Widen(ScreenWidth - selectedWidth);
        dragArea = null;
        if (isLeft) selectedWidth = 0;
        PlaceAt(Object, Range.High);
    }

    void Widen(float width)
    {
        areaWidth = width;
        foreach (var o in (SceneObject?[])[Object, Object.Find("Backgrd")])
            if (o?.Get<Sprite>() is { } sprite) sprite.Size = sprite.Size.WithX(width / sprite.Scale.X);
        var swatches = Object.GetAllBelow<BoxCollider>().Skip(1).ToArray();
        if (swatches.Length == 0) return;
        float scale = swatches[0].Object.LocalScale.X;
        float gap = Math.Abs(width - swatches.Sum(s => s.Size.X * scale)) / (swatches.Length + 1), x = 0;
        foreach (var swatch in swatches)
        {
            float half = swatch.Size.X * scale / 2;
            x -= gap + half;
            swatch.Object.LocalPosition = swatch.Object.LocalPosition.WithX(x);
            x -= half;
        }
    }

    /// <summary>Where it may be without a gap at either end.</summary>
    (float Low, float High) Range
    {
        get
        {
            float x = selected!.Position.X, edge = areaWidth - ScreenWidth / 2;
            return isLeft ? (x - selectedWidth, edge) : (-edge, x + selectedWidth);
        }
    }

    protected override void OnLateFrame()
    {
        if (freeze || !selected) return;
        float x = Camera.Main.ToWorld(InputS.mousePosition).X;
        if (InputS.GetMouseButtonDown(0)) Press(x);
        else if (!InputS.GetMouseButton(0)) (dragArea, isDrag) = (null, false);
        if (!dragArea) return;
        if (Math.Abs(x - pressedAt) >= TapFilter.TapWay) isDrag = true;
        PlaceAt(dragArea, Math.Min(Math.Max(x - shift, Range.Low), Range.High));
    }

    void Press(float x)
    {
        isDrag = false;
        var hit = InputS.ObjectUnderPointer;
        bool isSwatch = hit is not null && hit.Name.Contains(Swatch, StringComparison.Ordinal);
        dragArea = isSwatch ? hit!.Parent : hit?.Name == Object.Name ? hit : null;
        if (!dragArea) return;
        pressedAt = x;
        shift = x - dragArea.Position.X;
    }

    static void PlaceAt(SceneObject o, float x) => o.Position = o.Position.WithX(x);
}
