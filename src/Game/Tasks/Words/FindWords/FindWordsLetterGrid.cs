namespace Quendrix;

/// <summary>
/// A board of letters that the child drags over. Its owner calls <see cref="UpdateThis"/> once a frame, gets each finished stroke
/// in <see cref="onEndSelection"/>, and answers with <see cref="StoreLastSelectionAsWord"/> or <see cref="ClearLastSelection"/>.
/// </summary>
public sealed partial class FindWordsLetterGrid : QuendrixController
{
    const float CellDepth = -5, TrayDepth = -2, TrayRim = 9, TrayCorner = 26, MultiHighlightShade = 0.7f, LargestCell = 130;

    static readonly Color trayColor = Color.Parse("26807E");

    readonly List<fwWord> selectedWords = [];
    readonly List<int> lastSelCellIdxs = [];
    SelectionMode selectionMode;
    float cellWidth;

    /// <summary>The cells, row by row from the top.</summary>
    public SceneObject[] lettersGrid { get; private set; } = [];

    public LetterField Field { get; private set; } = null!;

    /// <summary>Gets the letters of a stroke, without apostrophes, when the finger is lifted.</summary>
    public Action<string>? onEndSelection;

    public fwWord[] SelectedWords => [.. selectedWords];

    /// <summary>How many selections are stored, which is also the mark of the next one.</summary>
    public int SelectedWordsNum => selectedWords.Count;

    /// <summary>The letters of the selection in progress.</summary>
    public string LastSelection => Field.Read(lastSelCellIdxs);

    /// <param name="geometry">Columns and rows. The columns are worked out anew from the number of letters.</param>
    /// <param name="cellMultiHighlightColor">Of a cell in two words; a darker highlight when clear.</param>
    public static FindWordsLetterGrid CreateGrid(SceneObject pTrfm, Vec2 areaSize, (int x, int y) geometry, string letters, SelectionMode mode,
        Color textColor, Color cellColor, Color cellHighlightColor, Color cellMultiHighlightColor = default)
    {
        var grid = new SceneObject("FindWordsLetterGrid", pTrfm).Add<FindWordsLetterGrid>();
        (grid.selectionMode, grid.Field) = (mode, new(letters, geometry.y));
        if (cellMultiHighlightColor == Color.Clear)
            cellMultiHighlightColor = (cellHighlightColor * MultiHighlightShade).WithAlpha(cellHighlightColor.A);
        grid.CreateCells(areaSize, geometry.y, textColor);
        foreach (var cell in grid.lettersGrid)
        {
            cell.Get<Sprite>()!.Color = cellColor;
            var mark = cell.Add<LetterMark>();
            (mark.defColor, mark.selectedColor, mark.doubleSelectedColor) = (cellColor, cellHighlightColor, cellMultiHighlightColor);
        }
        return grid;
    }

    void CreateCells(Vec2 areaSize, int rows, Color textColor)
    {
        var margin = new Vec2(ScreenWidth / 100 + TrayRim, ScreenHeight / 50);
        var largest = LargestCell * new Vec2(Field.Columns, rows) + 2 * margin;
        Object.Add<BoxCollider>().Size = new(Math.Min(areaSize.X, largest.X), Math.Min(areaSize.Y, largest.Y));
        lettersGrid = TaskUtils.CreateSimpleLettersGrid(Templates.Load(GridLetterTemplate.Path)!, GridLetterTemplate.Name, Object, Field.Cells,
            Field.Columns, new Vec2(padding, padding) / 4, margin, CellDepth, fontColor: textColor);
        if (lettersGrid is []) return;

        cellWidth = GridLetterTemplate.Side * lettersGrid[0].LocalScale.X;
        Vec2 first = lettersGrid[0].LocalPosition, last = lettersGrid[^1].LocalPosition;
        var size = new Vec2(last.X - first.X, first.Y - last.Y) + (cellWidth + 2 * TrayRim) * Vec2.One;
        UiSprites.CreateRounded("Tray", Object, "circleR40", size, trayColor, TrayCorner).Object.LocalPosition =
            ((Vec3)((first + last) / 2)).WithZ(TrayDepth);
        foreach (var (i, cell) in lettersGrid.Index())
        {
            TextOf(i).fontStyle = FontStyle.Bold;
            TextOf(i).gameObj.LocalPosition += new Vec3(0, 2);
            cell.Active = Field.Has(i) && Field.Cells[i] != LetterField.Hole;
        }
    }

    public IQenText TextOf(int cell) => lettersGrid[cell].GetBelow<IQenText>(inactiveToo: true)!;

    public void SubscribeOnEndSelection(Action<string>? callback) => onEndSelection = callback;

    /// <summary>Looks for a word along rows and columns, around any corners.</summary>
    /// <param name="wordIdxs">Its cells from the first letter on; empty when it isn't there.</param>
    public bool Exist(string word, out int[] wordIdxs)
    {
        wordIdxs = Field.FindAngled(word) ?? [];
        return wordIdxs is not [];
    }

    /// <summary>Makes a word that <see cref="Exist"/> finds the selection in progress.</summary>
    public bool SelectWord(string word)
    {
        if (!Exist(word, out int[] cells)) return false;
        SetSelection(cells);
        return true;
    }

    /// <summary>Makes these cells the selection in progress, without telling the owner.</summary>
    public void SetSelection(int[] cellIdxs)
    {
        foreach (int cell in lastSelCellIdxs.Except(cellIdxs)) MarkOf(cell).Remove(SelectedWordsNum);
        lastSelCellIdxs.Clear();
        lastSelCellIdxs.AddRange(cellIdxs.Where(Field.Has).Distinct());
        foreach (int cell in lastSelCellIdxs) MarkOf(cell).Add(SelectedWordsNum);
    }

    /// <summary>Keeps the selection in progress as a found word; its cells stay marked.</summary>
    public void StoreLastSelectionAsWord()
    {
        selectedWords.Add(new(LastSelection, [.. lastSelCellIdxs]));
        lastSelCellIdxs.Clear();
    }

    /// <summary>Throws the selection in progress away, and ends a stroke that is being drawn.</summary>
    /// <param name="idMark">Its mark: <see cref="SelectedWordsNum"/>.</param>
    public void ClearLastSelection(int idMark)
    {
        foreach (int cell in lastSelCellIdxs) MarkOf(cell).Remove(idMark);
        lastSelCellIdxs.Clear();
        EndDrag();
    }

    LetterMark MarkOf(int cell) => lettersGrid[cell].Get<LetterMark>()!;
}
