using static Quendrix.QuendrixController;

namespace Quendrix.TaskScripts;

/// <summary>The row of pieces that wait below the board. It scrolls sideways, and a marker on its upper edge shows how far.</summary>
sealed class JigsawTray
{
    /// <summary>Of the tray's height. Pieces grow from the one to the other while the row fits.</summary>
    const float ItemShare = 0.5f, LargestItemShare = 0.66f;

    const float StepShare = 1.4f, SlideSeconds = 0.15f, HopSeconds = 0.25f, ItemDepth = -2, MarkerWidth = 60;

    readonly List<JigsawItem> items = [];
    readonly ScrollingHandler scroller;
    readonly Sprite slider;
    readonly Vec2 view;
    readonly float itemScale, step, lineWidth;

    /// <param name="pieces">All of the puzzle: those that lie on the board may come back.</param>
    public JigsawTray(SceneObject area, Vec2 cell, int pieces, IEnumerable<JigsawItem> waiting)
    {
        view = TaskUtils.GetAreaSize(area);
        float fitting = ((view.X - 2 * padding) / pieces - padding) / StepShare;
        float side = Math.Clamp(fitting, ItemShare * view.Y, LargestItemShare * view.Y);
        side = Math.Min(side, Math.Max(cell.X, cell.Y) * 1.5f);
        (itemScale, step, lineWidth) = (side / Math.Max(cell.X, cell.Y), StepShare * side + padding, 0.9f * view.X);
        Top = area.Position.Y + view.Y / 2;

        scroller = new SceneObject("ScrollerObj", area) { LocalPosition = new(0, 0, -1) }.Add<ScrollingHandler>();
        scroller.InitScroll(isHorizontal: true);
        (scroller.View, scroller.doCheckIsScrollArea) = (area, false);
        // A piece passes the finger on only when it has moved by a padding.
        scroller.TapWay -= padding;

        var line = UiSprites.CreateRounded("line", area, "circleR40", new(lineWidth, 3), ColorUtils.quendrixColors[QuendrixColors.BrownTransp]);
        line.Object.LocalPosition = new(0, view.Y / 2 - padding / 2, -1);
        slider = UiSprites.CreateRounded("Slider", line.Object, "circleR40", new(MarkerWidth, 9),
            ColorUtils.quendrixColors[QuendrixColors.WarmBrown]);

        foreach (var item in waiting) Add(item, items.Count);
        Arrange(seconds: 0);
    }

    /// <summary>The edge between tray and board, in the world.</summary>
    public float Top { get; }

    public bool CanScroll => Overflow > 0;

    float Overflow => Math.Max(0, step * items.Count + 2 * padding - view.X);

    public bool Holds(JigsawItem item) => items.Contains(item);

    /// <summary>Call it in each frame in which no piece is held.</summary>
    public void Scroll()
    {
        scroller.ScrollController();
        ShowMarker();
    }

    /// <summary>Takes a piece out of the tray. It keeps its place on the screen and grows to its full size; the other pieces close the gap.</summary>
    public void GetFromScroller(JigsawItem item, SceneObject board)
    {
        items.Remove(item);
        item.Object.KillTweens();
        item.Object.SetParent(board);
        item.Object.ScaleTo(1, SlideSeconds);
        Arrange(SlideSeconds);
    }

    /// <summary>The piece goes between the two that it is dropped between.</summary>
    public void PutToScroller(JigsawItem item)
    {
        Add(item, items.Count(other => other.Object.Position.X < item.Object.Position.X));
        Arrange(SlideSeconds);
    }

    /// <summary>A piece that was only tapped hops, to show the way up.</summary>
    public void Hop(JigsawItem item)
    {
        item.Object.CompleteTweens();
        item.Object.LocalPosition = item.Object.LocalPosition.WithY(0);
        item.Object.MoveLocallyTo(Axis.Y, view.Y / 3, HopSeconds).Ease(Ease.InOutSine).Repeat(Loop.ThereAndBack, 6);
    }

    /// <summary>Scrolls until the piece is in sight, and returns where it is then.</summary>
    public Vec3 Reveal(JigsawItem item)
    {
        float x = SlotX(items.IndexOf(item)), reach = (view.X - step) / 2;
        float shift = Math.Clamp(Math.Clamp(scroller.Position.X, -reach - x, reach - x), -Overflow, 0);
        scroller.AnimToPos(shift, SlideSeconds);
        return scroller.View!.ToWorld(new(x + shift, 0));
    }

    void Add(JigsawItem item, int place)
    {
        items.Insert(place, item);
        item.Object.KillTweens();
        item.Object.SetParent(scroller.Object);
        item.Object.LocalPosition = item.Object.LocalPosition.WithZ(ItemDepth);
    }

    /// <summary>A row that fits stands in the middle; a longer one begins at the left edge.</summary>
    float SlotX(int place) => step * (place - (items.Count - 1) / 2f) + Overflow / 2;

    void Arrange(float seconds)
    {
        foreach (var (i, item) in items.Index())
        {
            item.Object.KillTweens();
            item.Object.MoveLocallyTo(new Vec2(SlotX(i), 0), seconds);
            item.Object.ScaleTo(itemScale, seconds);
            item.ShowTurns(seconds);
        }
        // The view is placed so that the content goes from 0 to the left.
        scroller.UpdateScroll(view + new Vec2(Overflow, 0), view, new(-Overflow / 2, 0));
        ShowMarker();
    }

    void ShowMarker()
    {
        slider.Enabled = CanScroll;
        float share = CanScroll ? Math.Clamp(-scroller.Position.X / Overflow, 0, 1) : 0;
        slider.Object.LocalPosition = new((share - 0.5f) * (lineWidth - MarkerWidth), 0, -0.1f);
    }
}
