namespace Quendrix.TaskScripts;

/// <summary>The tiles of a crossword on a dark backing, centred on their own object, with the selected word and the cursor.</summary>
public sealed class CrosswordBoard
{
    const float LargestCell = 120, TileDepth = -4, BackingDepth = -0.5f, CursorDepth = -1;

    /// <summary>Sizes as shares of a cell.</summary>
    const float BackingRim = 0.07f, Corner = 0.33f;

    static readonly Color backingColor = Color.Parse("26807E"), cursorColor = Color.Parse("FF8A4C");

    readonly Crossword crossword;
    readonly CrosswordColors colors;
    readonly Dictionary<int, CrosswordTile> tiles = [];
    readonly SceneObject cursorFrame;

    public CrosswordBoard(SceneObject parent, Vec2 room, Crossword crossword, CrosswordColors colors)
    {
        (this.crossword, this.colors) = (crossword, colors);
        Object = new SceneObject("GridArea", parent);
        var extent = crossword.Cells.Select(cell => Rect.FromCenter(PlaceOf(cell), Vec2.One)).Aggregate((all, one) => all.Union(one));
        CellSide = Math.Min(LargestCell, Math.Min(room.X / (extent.Width + 2 * BackingRim), room.Y / (extent.Height + 2 * BackingRim)));
        foreach (int cell in crossword.Cells) AddCell(cell, (PlaceOf(cell) - extent.Center) * CellSide);
        foreach (var starting in crossword.Words.GroupBy(word => word.Cells[0]))
            foreach (var (i, word) in starting.Index()) tiles[starting.Key].AddNumber(word.Number, isSecond: i > 0);
        cursorFrame = CreateFrame("Cursor", cursorColor, default);

        Vec2 PlaceOf(int cell) => new(crossword.PlaceOf(cell).Column, -crossword.PlaceOf(cell).Row);
    }

    public SceneObject Object { get; }
    public float CellSide { get; }

    public CrosswordTile this[int cell] => tiles[cell];
    public IEnumerable<CrosswordTile> Tiles => tiles.Values;

    void AddCell(int cell, Vec2 place)
    {
        CreateFrame("Backing", backingColor, new(place.X, place.Y, BackingDepth));
        // A turning tile is a cube, which has to stand clear of the backing.
        var holder = new SceneObject($"CellObj_{cell}", Object) { LocalPosition = new(place.X, place.Y, TileDepth) };
        tiles[cell] = CrosswordTile.Create(holder, cell, CellSide, colors);
        if (colors.IsTurning) tiles[cell].Object.LocalPosition = new(0, 0, -CellSide / 4);
    }

    SceneObject CreateFrame(string name, Color color, Vec3 place)
    {
        var size = (1 + 2 * BackingRim) * CellSide * Vec2.One;
        var frame = UiSprites.CreateRounded(name, Object, "circleR40", size, color, Corner * CellSide).Object;
        frame.LocalPosition = place;
        return frame;
    }

    /// <summary>The middle of a cell on the board.</summary>
    public Vec3 LocalPlaceOf(int cell) => tiles[cell].Object.Parent!.LocalPosition;

    /// <summary>What a word covers on the board.</summary>
    public Rect BoundsOf(int word) => crossword.Words[word].Cells
        .Select(cell => Rect.FromCenter(LocalPlaceOf(cell), CellSide * Vec2.One)).Aggregate((all, one) => all.Union(one));

    /// <summary>Shows the letters that the crossword holds, in place of any that were only demonstrated.</summary>
    public void ShowLetters()
    {
        foreach (var (cell, tile) in tiles) tile.Show(crossword.Entry(cell), crossword.IsLocked(cell));
    }

    /// <param name="word">-1 for none.</param>
    public void ShowSelection(int word, int cursor)
    {
        int[] selected = word < 0 ? [] : crossword.Words[word].Cells;
        foreach (var (cell, tile) in tiles)
            tile.Paint(crossword.IsLocked(cell) ? colors.Locked : selected.Contains(cell) ? colors.Selected : colors.Tile,
                isBlinking: word >= 0 && cell == cursor && !crossword.IsLocked(cell));
        cursorFrame.Active = word >= 0 && !crossword.IsSolved(word);
        if (cursorFrame.Active) cursorFrame.LocalPosition = LocalPlaceOf(cursor).WithZ(CursorDepth);
    }
}
