using static Quendrix.QuendrixController;

namespace Quendrix;

/// <summary>The tray at the foot of an album's page, with a slot for each sticker.</summary>
/// <param name="page">The size of the page.</param>
public sealed class AlbumTray(int count, Vec2 page)
{
    const float LargestSticker = 210;
    const int MostInOneRow = 6;

    readonly int rows = count > MostInOneRow ? 2 : 1;

    int Columns => (count + rows - 1) / rows;

    public Vec2 Page => page;

    /// <summary>The side of a slot.</summary>
    public float Side => Math.Min(LargestSticker, Math.Min((page.X - 6 * padding) / Columns, (rows > 1 ? 0.2f : 0.3f) * page.Y));

    public Rect Box => Rect.FromCenter(new(0, (Side * rows - page.Y) / 2 + padding), new(Side * Columns, Side * rows));

    /// <summary>The middle of a sticker has to stay in this.</summary>
    Rect Room => Rect.FromCenter(Vec2.Zero, page - Side * Vec2.One);

    public Vec2 Inside(Vec2 place) => new(Math.Clamp(place.X, Room.Left, Room.Right), Math.Clamp(place.Y, Room.Bottom, Room.Top));

    /// <summary>The place for a sticker that lay in the picture on a page of another shape.</summary>
    public Vec2 InPicture(Vec2 place, float height) =>
        Inside(place) is var inside && Box.Contains(inside) ? inside.WithY(Box.Top + height / 2) : inside;

    public Vec2 SlotOf(int sticker) => new(Box.Left + Side * (sticker % Columns + 0.5f), Box.Top - Side * (sticker / Columns + 0.5f));

    public AlbumTray On(Vec2 otherPage) => new(count, otherPage);
}
