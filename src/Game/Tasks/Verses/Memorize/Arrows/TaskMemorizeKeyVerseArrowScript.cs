/*
 * Winds a verse along arrows over a snake-shaped grid and judges the path that the child traces.
 * CreateGrid makes the counter and the lens, then CreatePage builds the page that holds the word
 * numbered words.Found; OnWordsWritten turns to the next page when that word lies beyond the
 * present one. During a trace, ShowTraced colours cells and fills in letters, and OnTraceChanged
 * moves the lens and counts. CheckWord then refuses the word, or pays and accepts it. Page,
 * colours and score all depend on words.Found, so anything about the traced word must happen
 * before it moves on.
 */
namespace Quendrix.TaskScripts;

/// <summary>
/// The verse winds through a grid along arrows. The child finds where each word ends, and gets a diamond for each letter.
/// A long verse takes several grids, one after another.
/// </summary>
public sealed class TaskMemorizeKeyVerseArrowScript : TaskMemorizeTraceScript
{
    const float LetterSeconds = 0.1f, FlightSeconds = 1, Magnified = 1.3f, MagnifierDepth = -1.5f, WidestGrid = 1100;
    /// <summary>In units on the screen: more letters than fit at this size go to the next grid.</summary>
    const float SmallestCell = 44, PopSeconds = 0.3f;
    /// <summary>
    /// Wins over SmallestCell: in a small room the cells get smaller rather than the page shorter.
    /// </summary>
    const int FewestOnGrid = 20;

    static readonly Vec2 cellGap = new(18, 4);

    SnakeGrid grid = null!;
    SceneObject arrows = null!;
    BestResult counter = null!;
    Sprite magnifier = null!;
    /// <summary>
    /// The letter that is enlarged now, kept so that its scale can be undone; null while the lens
    /// is hidden.
    /// </summary>
    SceneObject? magnifiedText;

    /// <summary>
    /// Empty when the next word is on another page, which OnWordsWritten takes as the sign to turn
    /// it.
    /// </summary>
    protected override IReadOnlyList<int> NextPath => grid.PathOf(words.Found);

    protected override SceneObject[] CreateGrid(SceneObject area, out int columns)
    {
        counter = BestResult.Init("0", "", BestResult.Flag.CounterDefault);
        LetterZoom.AttachCounter(counter.Object);
        magnifier = TaskUtils.CreateSpriteFromCollection("magnifier", Object, new(150, 150), "TraceCollection", "magnifier");
        magnifier.Enabled = false;
        var cells = CreatePage(area);
        columns = grid.Columns;
        return cells;
    }

    /// <summary>Builds the grid that holds the next word.</summary>
    SceneObject[] CreatePage(SceneObject area)
    {
        var room = TaskUtils.GetAreaSize(area) * new Vec2(0.95f, 1);
        room = room.WithX(Math.Min(room.X, WidestGrid));
        var pitch = TaskUtils.GetAreaSize(Templates.Load(CellTemplate)!) + cellGap;
        // The overhang counts in column pitches, so it is turned into row pitches, for both ends.
        // With an overhang of 1 and a square pitch this gives 1 extra row.
        float extraRows = 2 * GuideArrows.Overhang * pitch.X / pitch.Y - 1;
        var inCells = new Vec2(room.X / pitch.X, room.Y / pitch.Y);
        // The places there would be if cells shrank to SmallestCell: a room of 5 by 4 cells that
        // are 88 wide has 10 by 8 places.
        var places = inCells * ((pitch.X - cellGap.X) / SmallestCell);
        // Only whole columns and rows count. PageOf takes the last word when words.Found is past
        // the end, so a solved verse shows its last page.
        var (first, count) = SnakeGrid.PageOf(words.Found, words.Words, Math.Max(FewestOnGrid, (int)places.X * (int)(places.Y - extraRows)));
        VerseWords.Word[] page = [.. words.Words.Skip(first).Take(count)];
        grid = new(page, SnakeGrid.BestRows(page.Sum(word => word.Letters.Count), inCells, extraRows), first);
        // The cells get only their share of the height, and the arrows the rest: with 4 rows and 1
        // extra row, four fifths.
        var cells = CreateCells(area, room.WithY(room.Y * grid.Rows / (grid.Rows + extraRows)), grid.Letters, grid.Columns, cellGap);
        // Words already found are lit from the start. Empty cells count as not open too, but
        // SetCellColor keeps them blank.
        foreach (var (i, cell) in cells.Index()) SetCellColor(cell, grid.WordOf(i), isLit: !IsOpen(i));
        arrows = GuideArrows.Draw(grid, cells, pitch * scaleColoredButton, playAreaElementColor.Or(Color.White));
        return cells;
    }

    protected override void OnWordsWritten()
    {
        // Once the last word is found there is no next path either, so without the first test the
        // finished page would be built again.
        if (words.IsSolved || NextPath is not []) return;
        // Must come before CreatePage, which puts the new arrows into the same field.
        foreach (var old in coloredLettersObjs.Append(arrows)) old.Destroy();
        coloredLettersObjs = CreatePage(oWorkArea2!);
        // Pages can differ in their columns, so a trace made for the old grid would not fit.
        trace = new(grid.Columns, IsOpen);
        foreach (var cell in coloredLettersObjs)
        {
            cell.LocalScale /= 2;
            cell.ScaleTo(scaleColoredButton, PopSeconds).Ease(Ease.OutBack);
        }
    }

    /// <summary>
    /// Later words are open as well, so a trace can run past the end of its word. Empty cells have
    /// word -1 and stay closed.
    /// </summary>
    protected override bool IsOpen(int cell) => grid.WordOf(cell) >= words.Found;

    /// <summary>
    /// Colours repeat after WordColors words; the index WordColors itself is the blank look.
    /// </summary>
    static void SetCellColor(SceneObject cell, int word, bool isLit) =>
        ItemOf(cell).SetColorScore_8(isLit && word >= 0 ? word % WordColors : WordColors, ItemAnim.ScoreObjType.Bubble);

    protected override void ShowTraced(int cell, bool isTraced)
    {
        SetCellColor(coloredLettersObjs[cell], grid.WordOf(cell), isTraced);
        if (grid.WordOf(cell) == words.Found) ShowLetter(grid.TileOf(cell), isTraced);
    }

    protected override void OnTraceChanged(IReadOnlyList<int> cells)
    {
        // The lens hides when the trace is empty or its last cell belongs to another word. The
        // counter keeps its last number on an empty trace.
        SetCharacterMagnifier(cells is [.., var last] && grid.WordOf(last) == words.Found ? verseLettersObjs[grid.TileOf(last)] : null);
        if (cells is []) return;
        counter.CounterText = $"{grid.Score(cells, words.Found)}";
        LetterZoom.setBgdColor(BlankColor(grid.WordOf(cells[^1])) * 0.5f);
    }

    /// <summary>The glass lies on the verse's tile that is being spelled, and scrolls with it.</summary>
    void SetCharacterMagnifier(SceneObject? tile)
    {
        // Undone before the field changes, or each letter passed would stay 1.3 times too large.
        if (magnifiedText) magnifiedText.LocalScale /= Magnified;
        magnifiedText = tile?.GetBelow<IQenText>(inactiveToo: true)!.gameObj;
        magnifier.Enabled = tile is not null;
        if (tile is null) return;
        magnifiedText!.LocalScale *= Magnified;
        magnifier.Object.SetParent(tile, keepWorld: false);
        magnifier.Object.LocalPosition = new(0, 0, MagnifierDepth);
    }

    protected override void CheckWord(int[] cells)
    {
        // Taken before AcceptWord, so that both belong to the word that was traced.
        int word = words.Found, wordScore = grid.Score(cells, word);
        // Running too far still spells the word but costs points: four letters and two cells more
        // give 4 - 2 = 2.
        if (!grid.Spells(cells, word))
        {
            RefuseWord();
            return;
        }
        // Comes before AcceptWord, because ShowTraced writes letters only for the word
        // words.Found.
        foreach (int cell in grid.PathOf(word)) ShowTraced(cell, true);
        if (wordScore > 0) Award(wordScore);
        AcceptWord(grid.PathOf(word));
    }

    /// <summary>A copy of the lens's counter flies to the diamonds in the top bar.</summary>
    void Award(int wordScore)
    {
        // The points are added at once; the flight below is only for show.
        TextByLetters.AddScore(wordScore, isFlyShow: false, Vec3.Zero);
        var badge = BestResult.Init($"{wordScore}", "", BestResult.Flag.CounterDefault);
        badge.BackColor = Color.White;
        var flying = badge.Object;
        flying.SetParent(Object);
        flying.Get<BoxCollider>()!.Enabled = false;
        flying.Position = counter.Object.Position.WithZ(scoreFlyPosZ);
        flying.ScaleTo(0.3f, FlightSeconds);
        // Ends near the top right corner, where the badge destroys itself.
        flying.MoveTo(new Vec2(ScreenWidth / 2 - 4 * padding, ScreenHeight / 2 - 2 * padding), FlightSeconds)
            .Ease(Ease.OutCubic).Then(flying.Destroy);
    }

    protected override IEnumerator<Wait> WriteWord(int word, int[] cells)
    {
        // Goes by the verse's tiles, one each tenth of a second: five tiles take half a second.
        foreach (int tile in words.Words[word].Tiles)
        {
            WriteLetter(tile);
            soundControl?.PlayNote();
            yield return Wait.Seconds(LetterSeconds);
        }
    }
}
