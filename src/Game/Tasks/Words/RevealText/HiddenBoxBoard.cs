using static Quendrix.QuendrixController;

namespace Quendrix.TaskScripts;

/// <summary>The boxes of a hidden text, centred on their own object, which scrolls behind a view along one axis.</summary>
public sealed class HiddenBoxBoard
{
    public const float CellSide = GridLetterTemplate.Side + 5;

    const float Depth = -20, Rim = 10, Corner = 32, FinishSeconds = 1;

    readonly HiddenText text;
    readonly Rect view;
    readonly float scale;

    /// <param name="view">The part of the area in which the board is seen.</param>
    public HiddenBoxBoard(SceneObject area, Rect view, bool isVertical, HiddenText text, BoxColors colors,
        HiddenBoxController.AnimationType pattern)
    {
        (this.view, this.text, IsVertical) = (view, text, isVertical);
        Size = CellSide * new Vec2(text.Columns, text.Rows);
        scale = Math.Min(1, isVertical ? view.Width / (Size.X + CellSide / 2) : view.Height / (Size.Y + CellSide / 2));
        Object = new SceneObject("Grid", area) { LocalScale = new(scale, scale, 1) };
        Object.LocalPosition = ((Vec3)PlaceToShow(new(-Size.X, Size.Y))).WithZ(Depth);
        Object.Add<BoxCollider>().Size = Size;
        UiSprites.CreateRounded("Backing", Object, "circleR40", Size + 2 * Rim * Vec2.One, colors.Backing, Corner)
            .Object.LocalPosition = new(0, 0, 1);
        Boxes = [.. text.Boxes.Select(box =>
        {
            int column = box % text.Columns, row = box / text.Columns;
            var created = HiddenBoxController.Create($"gridLetter_{column}:{row}", Object, PlaceOf(box), colors);
            if (text.IsLetter(box)) created.AddDot(pattern, column, row);
            return created;
        })];
    }

    public SceneObject Object { get; }
    public HiddenBoxController[] Boxes { get; }
    public bool IsVertical { get; }

    /// <summary>In the board's own units.</summary>
    public Vec2 Size { get; }

    /// <summary>What the view shows now, in the board's own units.</summary>
    public Rect Visible => VisibleFrom(Object.LocalPosition);

    public Vec2 PlaceOf(int box) => CellSide * new Vec2(box % text.Columns + 0.5f, box / text.Columns + 0.5f) - Size / 2;

    /// <summary>The box at a point of the world; -1 beside the board, and where four corners meet, so that a diagonal stroke is clean.</summary>
    public int BoxAt(Vec3 world)
    {
        var place = ((Vec2)Object.ToLocal(world) + Size / 2) / CellSide;
        int column = (int)MathF.Floor(place.X), row = (int)MathF.Floor(place.Y);
        return Vec2.Distance(place, new(column + 0.5f, row + 0.5f)) > 0.6f ? -1 : text.BoxAt(column, row);
    }

    /// <summary>Where the board lies with a point of it in the middle of the view, or as near as its ends allow.</summary>
    public Vec2 PlaceToShow(Vec2 point)
    {
        var spare = (scale * (Size + CellSide * Vec2.One) - view.Size) / 2;
        return view.Center - (IsVertical ? new Vec2(0, Within(point.Y, spare.Y)) : new Vec2(Within(point.X, spare.X), 0));

        float Within(float wanted, float most) => most <= 0 ? 0 : Math.Clamp(scale * wanted, -most, most);
    }

    /// <summary>Where the board lies with a box a quarter of the view before the middle, so that what follows it is seen too.</summary>
    public Vec2 PlaceToBeginAt(int box) => PlaceToShow(PlaceOf(box) + view.Size / (4 * scale));

    public Rect VisibleFrom(Vec2 boardPlace) => Rect.FromCenter((view.Center - boardPlace) / scale, view.Size / scale);

    /// <summary>Where a box is in the world once the board lies at this place.</summary>
    public Vec3 WorldPlaceOf(int box, Vec2 boardPlace) => Object.Parent!.ToWorld(((Vec3)(boardPlace + scale * PlaceOf(box))).WithZ(Depth));

    public void ScrollTo(Vec2 boardPlace, float seconds) => Object.MoveLocallyTo(boardPlace, seconds);

    /// <summary>Fades what is no letter, and shrinks the board until the whole text is seen.</summary>
    /// <param name="room">In the area.</param>
    public void ShowFinished(Rect room)
    {
        foreach (var (i, box) in Boxes.Index()) box.ShowFinished(text.IsLetter(i));
        float fit = Math.Min(scale, Math.Min((room.Width - 2 * padding) / (Size.X + 2 * Rim), (room.Height - 2 * padding) / (Size.Y + 2 * Rim)));
        Object.ScaleTo(new Vec2(fit, fit), FinishSeconds);
        Object.MoveLocallyTo(room.Center, FinishSeconds);
    }
}
