using Quendrix.Models.Tasks;
using static Quendrix.QuendrixController;

namespace Quendrix.TaskScripts;

/// <summary>A group on the screen: its ground, its name, and the cards that were sorted into it, in a grid or in a list that scrolls.</summary>
public sealed class GroupCell : Behaviour
{
    const float NameHeight = 56, CardDepth = -1, ScrollSeconds = 0.3f;

    static readonly Vec2 largestTextCard = new(340, 96), largestPictureCard = new(200, 200);

    Vec2 size;
    Rect body;
    int capacity;
    EvenGrid slots = null!;
    SceneObject content = null!, emptySlot = null!;
    ScrollingHelper? scroller;
    bool isHorizontal;

    public List<SceneObject> Cards { get; } = [];
    public SceneObject? NamePlate { get; private set; }
    public Vec2 CardSize => slots.ItemSize;

    /// <summary>Where the next card will lie, in the world.</summary>
    public Vec3 NextPlace => scroller ? Object.ToWorld(body.Center) : emptySlot.Position;

    /// <param name="picture">Fills the cell when it may be cropped, and else stands whole in its middle.</param>
    public static GroupCell Create(SceneObject area, int index, Rect frame, Picture? picture, bool mayCrop)
    {
        var ground = ItemCard.CreatePlate($"{index}_placeholder", area, frame.Size, ItemCard.Tint(index), ((Vec3)frame.Center).WithZ(-1));
        var cell = ground.Object.Add<GroupCell>();
        (cell.size, cell.body) = (frame.Size, Rect.FromCenter(Vec2.Zero, frame.Size).Inflated(-1.5f * padding));
        if (!picture) return cell;

        var inner = Rect.FromCenter(Vec2.Zero, frame.Size).Inflated(-ItemCard.Rim);
        var quad = ItemCard.AddPicture(ground.Object, picture, inner);
        if (!mayCrop) return cell;
        quad.Mesh = Mesh.Quad(inner.Size, 26 / Math.Min(inner.Width, inner.Height));
        quad.CropToFill();
        return cell;
    }

    /// <summary>The name takes a strip at the upper or lower edge, so that no card covers it.</summary>
    public void CreateGroupName(string title, TaskClassify task)
    {
        int anchor = (int)task.groupNameAlignment, side = anchor / 3 - 1;
        if (side == 0 && task.groupNameOffset == 0) side = 1;
        float height = Math.Min(NameHeight, size.Y / 3), y = side * ((size.Y - height) / 2 - 1.3f * padding) + task.groupNameOffset * height / 100;
        var box = new Vec2(Math.Min(size.X - 3 * padding, 440), height);
        float x = (anchor % 3 - 1) * ((size.X - box.X) / 2 - padding);
        NamePlate = ItemCard.CreateEmpty("GroupName", Object, box, Color.White.WithAlpha(0.9f), new(x, y, -0.4f)).Object;
        UTextCreate.CreateFitted(NamePlate, "Text", title, box - new Vec2(padding, 6), new(0, 2, -0.1f), task.groupNameFontSize,
            task.groupNameFontColor, FontStyle.Bold, minSize: 12);
        if (side != 0) body = body with { Y = body.Y + (side < 0 ? height + padding / 2 : 0), Height = body.Height - height - padding / 2 };
    }

    public void UseGrid(int count, bool isPictures, Color slotColor)
    {
        capacity = count;
        slots = isPictures
            ? EvenGrid.Fit(body.Size, largestPictureCard, count, padding)
            : EvenGrid.Fill(body.Size, largestTextCard, count, padding / 2);
        content = new SceneObject("content", Object) { LocalPosition = body.Center };
        CreateEmptySlot(slotColor);
    }

    /// <param name="itemSize">The size of a card, where the cell has the room for it.</param>
    /// <param name="side">-1 puts a row at the cell's lower edge, 1 at its upper edge.</param>
    public void UseScroller(int count, bool horizontal, Vec2 itemSize, int side, float offset, Color slotColor)
    {
        (capacity, isHorizontal) = (count, horizontal);
        var card = EvenGrid.Fit(body.Size, itemSize, 1, 0).ItemSize;
        slots = new(card, [.. Enumerable.Range(0, Math.Max(1, count))
            .Select(i => horizontal ? new Vec2((card.X + padding) * i, 0) : new Vec2(0, -card.Y / 2 - (card.Y + padding) * i))]);
        float y = horizontal ? body.Center.Y + side * (body.Height - card.Y) / 2 : body.Top;
        scroller = new SceneObject("ScrollItems", Object) { LocalPosition = new(0, y + offset, CardDepth) }.Add<ScrollingHelper>();
        scroller.SetScrollController(horizontal ? DirectionMode.Horizontal : DirectionMode.Vertical,
            horizontal ? new(ScreenWidth, card.Y) : body.Size, isSetMasks: !horizontal, isParentUpperAnchor: !horizontal);
        content = scroller.ContentObject!;
        CreateEmptySlot(slotColor);
    }

    void CreateEmptySlot(Color color)
    {
        emptySlot = ItemCard.CreateEmpty("cardPlaceholder", content, CardSize, color, PlaceOf(0)).Object;
        emptySlot.Active = capacity > 0;
        var plus = Sprite.Create("icon", emptySlot, UiSprites.Icons, "plusIcon");
        (plus.Size, plus.Color) = (Vec2.One * (0.6f * Math.Min(CardSize.X, CardSize.Y)), ItemCard.Ink.WithAlpha(0.3f));
        plus.Object.LocalPosition = new(0, 0, -0.1f);
    }

    /// <param name="card">Has the <see cref="CardSize"/>.</param>
    public void Add(SceneObject card)
    {
        card.SetParent(content, keepWorld: false);
        card.LocalPosition = PlaceOf(Cards.Count);
        Cards.Add(card);
        emptySlot.Active = !scroller && Cards.Count < capacity;
        if (emptySlot.Active) emptySlot.LocalPosition = PlaceOf(Cards.Count);
        if (scroller) ScrollTo(scroller, card.LocalPosition);
    }

    public void UpdateScrolling() => scroller?.UpdateScrolling();

    void ScrollTo(ScrollingHelper list, Vec2 last)
    {
        float length = CardSize.Y / 2 - last.Y;
        list.UpdateContentSize(isHorizontal ? new(ScreenWidth + last.X, CardSize.Y) : new(body.Width, length));
        list.AnimToPos(isHorizontal ? new(-last.X, 0) : new(0, Math.Max(0, length - body.Height)), ScrollSeconds, isScrollPrevent: true);
    }

    Vec3 PlaceOf(int slot) => ((Vec3)slots.Places[slot]).WithZ(CardDepth);
}
