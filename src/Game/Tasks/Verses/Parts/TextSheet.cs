using Quendrix.Models.Tasks;
using static Quendrix.DraggingHandler;
using static Quendrix.QuendrixController;

namespace Quendrix.TaskScripts;

/// <summary>A rounded card in place of a work area. Its content hangs down from the card's upper edge, and scrolls when it is too long.</summary>
sealed class TextSheet
{
    /// <summary>The sheet lies behind the work areas, so that the masks of its scrolling hide nothing of theirs.</summary>
    const float CardDepth = -1.5f, ViewDepth = -2;
    const float WidestCard = 1000, ScrollSeconds = 0.2f;

    readonly SceneObject view;
    readonly Sprite card;
    ScrollingHelper? scrolling;
    Rect shown;

    /// <param name="bottom">The lower edge of the room, where it isn't that of the area.</param>
    public TextSheet(SceneObject screen, Task.Area area, float? bottom = null)
    {
        area.oArea!.Get<Sprite>()?.Enabled = false;
        area.oArea.Get<BoxCollider>()!.Enabled = false;
        float half = Math.Min(Math.Min(area.rect.Width, 0.95f * ScreenWidth), WidestCard) / 2;
        Room = shown = Rect.FromEdges(-half, (bottom ?? area.rect.Y - area.rect.Height) + padding, half, area.rect.Y - padding);
        card = TaskUtils.CreatePanel(screen, ((Vec3)Room.Center).WithZ(CardDepth), Room.Size);
        card.Color = area.bgColor;
        view = new("scrollObj", screen) { LocalPosition = new(0, Room.Top, ViewDepth) };
        Content = new("content", view) { LocalPosition = new(0, 0, -1) };
    }

    /// <summary>What the card can cover at most.</summary>
    public Rect Room { get; }

    public SceneObject Content { get; }

    /// <summary>Makes the card as high as its content, in the middle of the room.</summary>
    public void ShrinkTo(float height)
    {
        shown = Rect.FromCenter(Room.Center, new(Room.Width, Math.Min(height, Room.Height)));
        card.Stretch(shown.Size);
        card.Object.Get<BoxCollider>()!.Size = shown.Size;
        view.LocalPosition = view.LocalPosition.WithY(shown.Top);
        SetContentHeight(height);
    }

    public void SetContentHeight(float height)
    {
        var size = new Vec2(shown.Width, height);
        if (scrolling) scrolling.UpdateContentSize(size);
        else if (height > shown.Height + 1)
        {
            scrolling = view.Add<ScrollingHelper>();
            scrolling.SetScrollController(Content, size, DirectionMode.Vertical, shown.Size, isSetMasks: true);
        }
    }

    /// <summary>Call it once a frame while the finger is free to scroll. True while the content moves.</summary>
    public bool UpdateScrolling() => scrolling && (scrolling.UpdateScrolling() || scrolling.scroller!.isAnimating);

    public void DemonstrateScrolling() => scrolling?.DemonstrateScrolling();

    /// <summary>False for a point of the world that is scrolled out of sight, or beside the card.</summary>
    public bool Shows(Vec2 point) => shown.Contains(point);

    /// <summary>What of the sheet is under the pointer; null where something else lies in front.</summary>
    public SceneObject? Touched(Vec2 pointer) =>
        Shows(mainCamera.ToWorld(pointer)) && InputS.ObjectAt(pointer) is { } hit
            && (hit == card.Object || view.SelfAndBelow().Contains(hit)) ? hit : null;

    /// <summary>Scrolls something near or beyond an edge to the middle of the card.</summary>
    public void ScrollTo(SceneObject thing, Action? then = null)
    {
        float offset = thing.Position.Y - shown.Center.Y;
        if (!scrolling || Math.Abs(offset) < shown.Height / 2 - 3 * padding) then?.Invoke();
        else
        {
            float place = Math.Clamp(scrolling.Position.Y - offset, 0, scrolling.ContentSize.Y - shown.Height);
            scrolling.AnimToPos(new(0, place), ScrollSeconds, isScrollPrevent: true, then);
        }
    }
}
