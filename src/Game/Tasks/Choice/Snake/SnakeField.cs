/*
 * Draws a board and holds no rules of its own: ShowStones and ShowWord read the board's present
 * state and bring the picture into line with it. Create comes first, since it sets the board and
 * the cell size on which all placing rests. Nothing here runs by itself in each frame, so the two
 * must be called again after the board has changed. PlaceOf turns cells into local positions for
 * the stones and for the snake's figure, so both share one grid.
 */
using static Quendrix.QuendrixController;

namespace Quendrix.TaskScripts.SnakeGame;

/// <summary>Shows a <see cref="SnakeBoard"/>: the framed ground, the word above it, the letter stones and the bomb.</summary>
public sealed class SnakeField : Behaviour
{
    public const string Art = "SnakeCollection";

    /// <summary>The frame is higher at the top, where it carries the word.</summary>
    const float Header = 52, WordHeight = 64, NarrowestWord = 150, PopSeconds = 0.3f;
    const float GroundDepth = -0.2f, StoneDepth = -1, WordDepth = -8;
    const string CollectedColor = "#E22100";

    /// <summary>
    /// Each stone keeps the letter it was made for, so that ShowStones can tell a changed cell from
    /// an unchanged one.
    /// </summary>
    readonly Dictionary<(int X, int Y), (SceneObject Stone, char Letter)> stones = [];
    SnakeBoard board = null!;
    Sprite wordBorder = null!;
    IQenText wordForCollect = null!;
    SceneObject? bomb;

    public float CellSize { get; private set; }

    public static SnakeField Create(SceneObject area, SnakeBoard board)
    {
        var field = new SceneObject("snakeGameGrid", area) { LocalPosition = new(0, 0, -1) }.Add<SnakeField>();
        // The cell is the largest square that fits both ways: room of 800 by 500 for 10 columns
        // and 5 rows gives min(80, 100) = 80.
        var room = TaskUtils.GetAreaSize(area) - new Vec2(4 * padding, 2 * padding);
        (field.board, field.CellSize) = (board, Math.Min(room.X / board.Columns, room.Y / board.Rows));
        field.CreateGround(new Vec2(board.Columns, board.Rows) * field.CellSize);
        return field;
    }

    /// <summary>
    /// The grid is centred on the field, and rows count downwards while y grows upwards. With 6
    /// columns and 4 rows, cell (0, 0) lies at (-2.5, 1.5) cells and cell (5, 3) at (2.5, -1.5).
    /// </summary>
    public Vec2 PlaceOf((int X, int Y) cell) => new Vec2(cell.X - (board.Columns - 1) / 2f, (board.Rows - 1) / 2f - cell.Y) * CellSize;

    void CreateGround(Vec2 size)
    {
        // The shift of 52 / 2 - 2 = 24 puts nearly all of Header above the grid: padding + 50
        // remains at the top, padding + 2 at the bottom.
        var frame = size + new Vec2(2 * padding, 2 * padding + Header);
        ItemCard.CreateEmpty("border", Object, frame, Color.Parse("8F5C2C"), new(0, Header / 2 - 2));
        Tile("stones", size, 2 * CellSize, new(0, 0, GroundDepth));
        Tile("grass", new(size.X, 40), 40, new(0, size.Y / 2 + 22, GroundDepth));

        wordBorder = ItemCard.CreateEmpty("wordBorder", Object, new(200, WordHeight), ColorUtils.CreamLight, new(0, size.Y / 2 + 40, WordDepth));
        wordForCollect = UTextCreate.CreateFitted(wordBorder.Object, "Word", "", new(0.75f * size.X, WordHeight - 4), new(0, 2, -0.5f), 50,
            ItemCard.Ink, FontStyle.Bold, minSize: 20);
    }

    void Tile(string name, Vec2 size, float tileHeight, Vec3 place)
    {
        var sprite = Sprite.Create(name, Object, TaskUtils.FindCollection(Art)!, name);
        sprite.Scale = Vec2.One * (tileHeight / sprite.Size.Y);
        sprite.Stretch(size);
        sprite.Tiled = true;
        sprite.Object.LocalPosition = place;
    }

    /// <summary>The collected part of the word is red. After the last word the frame goes.</summary>
    public void ShowWord()
    {
        string word = board.Word;
        wordForCollect.text =
            $"{UTextCreate.ColorOpenTag}{CollectedColor}>{word[..board.Collected]}{UTextCreate.ColorCloseTag}{word[board.Collected..]}";
        // The text is set first, because the width is measured from it. The upper bound is raised
        // to NarrowestWord, since Math.Clamp throws when the minimum exceeds the maximum.
        float width = Math.Clamp(wordForCollect.preferredWidth, NarrowestWord, Math.Max(NarrowestWord, wordForCollect.TextContainerSize.X));
        wordBorder.Stretch(new(width + WordHeight, WordHeight));
        if (word == "") wordBorder.Object.ScaleTo(nearZeroVector, PopSeconds);
    }

    /// <summary>Removes what was eaten and lets what is new pop in.</summary>
    public void ShowStones()
    {
        // A cell without a letter yields the zero char, so eaten and replaced letters are found by
        // the same test. The array is a copy, as the loop removes from stones.
        foreach (var (cell, shown) in stones.Where(pair => board.Letters.GetValueOrDefault(pair.Key) != pair.Value.Letter).ToArray())
        {
            shown.Stone.Destroy();
            stones.Remove(cell);
        }
        var added = board.Letters.Where(pair => !stones.ContainsKey(pair.Key)).ToArray();
        foreach (var (cell, letter) in added) stones[cell] = (CreateStone(cell, letter), letter);
        if (added is not []) soundControl?.PlayNewAudioOnce(soundControl.bubbleApear);

        // One bomb object is kept while the board has a bomb. A step that clears the bomb sets no
        // new one, so a call after each step sees the gap between two bombs.
        if (board.Bomb is { } place) bomb ??= PopIn("Bomb", "bomb", place);
        else
        {
            bomb?.Destroy();
            bomb = null;
        }
    }

    SceneObject CreateStone((int X, int Y) cell, char letter)
    {
        // Below(5) - 2 runs from -2 to 2, and the floor of 0 gives letterStone0 three of the five
        // values.
        var stone = PopIn($"item{cell.Y * board.Columns + cell.X}", $"letterStone{Math.Max(0, Chance.Below(5) - 2)}", cell);
        AddLetter(stone, $"{letter}", ItemCard.Ink);
        return stone;
    }

    public IQenText AddLetter(SceneObject carrier, string letter, Color color) =>
        UTextCreate.CreateFitted(carrier, "letter", letter, Vec2.One * (0.74f * CellSize), new(0, 0.03f * CellSize, -0.3f), 50, color,
            FontStyle.Bold);

    SceneObject PopIn(string name, string sprite, (int X, int Y) cell)
    {
        var thing = TaskUtils.CreateSpriteFromCollection(name, Object, Vec2.One * CellSize, Art, sprite).Object;
        (thing.LocalPosition, thing.LocalScale) = (((Vec3)PlaceOf(cell)).WithZ(StoneDepth), nearZeroVector);
        thing.ScaleTo(1, PopSeconds).Ease(Ease.OutBounce);
        return thing;
    }
}
