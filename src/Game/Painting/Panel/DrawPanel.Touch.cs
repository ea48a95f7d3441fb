using Quendrix.Painting;

namespace Quendrix.TaskScripts.Common;

public sealed partial class DrawPanel
{
    const float ClosingDrag = -70, SpringSeconds = 0.2f, DoubleTapSeconds = 0.5f, WheelWay = 800;

    /// <summary>Pure black is the colour of the lines, which can't be painted over.</summary>
    static readonly Color almostBlack = new(0.005f, 0.005f, 0.005f);

    enum Drag { None, Paints, Menu }

    Drag drag;
    bool isPulled;
    Vec2 firstPressPos, prevMousePos;
    float placeAtPress, paintsVelocity;
    double selectedAt;

    static RayHit? UnderFinger => Rays.Seen(Camera.Main, InputS.mousePosition, RayDistance);

    void FollowFinger()
    {
        if (drag != Drag.Paints)
        {
            strip.Glide(paintsVelocity);
            paintsVelocity = 0;
        }
        if (DeviceInput.WheelTurn != 0 && IsOfStrip(UnderFinger?.Object.Name ?? "")) strip.ScrollBy(DeviceInput.WheelTurn * WheelWay);
        if (InputS.GetMouseButtonDown(0) && UnderFinger is { } hit) Press(hit.Object.Name);
        if (InputS.GetMouseButton(0)) Hold(InputS.mousePosition);
        else if (InputS.GetMouseButtonUp(0)) Release();
    }

    static bool IsOfStrip(string name) => name == "Paints" || name.StartsWith("paint_", StringComparison.Ordinal);

    void Press(string name)
    {
        prevMousePos = firstPressPos = InputS.mousePosition;
        isPulled = false;
        if (IsOfStrip(name)) (drag, placeAtPress) = (Drag.Paints, strip.X);
        else if (name == "Menu" || name.StartsWith("tool_", StringComparison.Ordinal))
            (drag, placeAtPress) = (Drag.Menu, menu.Object.LocalPosition.Y);
        else if (name != "MenuButton" && MenuShown) ShowMenu = false;
    }

    /// <summary>Paints that were pulled away and back aren't tapped either.</summary>
    public bool IsPull(Vec2 way) => drag == Drag.Paints && (isPulled || Math.Abs(way.X) >= TapFilter.TapWay);

    void Hold(Vec2 finger)
    {
        var way = finger - firstPressPos;
        if (drag == Drag.Paints)
        {
            isPulled = IsPull(way);
            if (Clock.Delta > 0) paintsVelocity = (finger.X - prevMousePos.X) / Clock.Delta;
            prevMousePos = finger;
            strip.X = placeAtPress + way.X;
        }
        else if (drag == Drag.Menu && way.Y < 0 && MenuShown)
        {
            menu.Object.LocalPosition = menu.Object.LocalPosition.WithY(placeAtPress + way.Y);
            if (placeAtPress + way.Y < ClosingDrag) (drag, ShowMenu) = (Drag.None, false);
        }
        else if (isPicking && UnderFinger is { } hit && hit.Object.Get<CanvasView>() is { } picture)
        {
            var color = picture.Texture.Sample(hit.TextureCoordinate.X, hit.TextureCoordinate.Y).WithAlpha(1);
            SetPaintColor(color == Color.Black ? almostBlack : color);
        }
    }

    void Release()
    {
        if (drag == Drag.Menu && MenuShown && menu.Object.LocalPosition.Y is >= ClosingDrag and < 0)
            menu.Object.MoveLocallyTo(Axis.Y, 0, SpringSeconds);
        if (isPicking) EndPicking();
        // A tap that slips doesn't fling the paints.
        if (!IsPull((Vec2)InputS.mousePosition - firstPressPos)) paintsVelocity = 0;
        drag = Drag.None;
    }

    void TakePaintTaps()
    {
        if (strip.MagicButton.IsUpCheckOnce) SelectPaint(PaintStrip.Magic);
        for (int i = 0; i < strip.Paints.Count; i++)
        {
            var button = strip.Paints[i].Object.Get<ButtonS>()!;
            if (!button.IsUpCheckOnce) continue;
            // A double tap whose first half selected the paint does not open the chooser.
            bool asksForChooser = button.IsDoubleClick && Clock.Time - selectedAt > DoubleTapSeconds || button.isLongPress;
            if (i != strip.SelectedIndex)
            {
                selectedAt = Clock.Time;
                SelectPaint(i);
            }
            else if (asksForChooser) ShowColorChoose(strip.Paints[i]);
            return;
        }
    }
}
