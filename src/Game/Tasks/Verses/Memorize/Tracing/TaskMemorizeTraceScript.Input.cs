namespace Quendrix.TaskScripts;

// The cells of the grid, and the finger on them.
public abstract partial class TaskMemorizeTraceScript
{
    protected const string CellTemplate = "Templates/Tasks/Common/prefLetter3";

    const string CellName = "coloredLetters";
    const float HeldScale = 1.35f, GrowSeconds = 0.06f, CellDepth = -10;

    static readonly Vec3 lensPlace = new(0, 100, -60);

    /// <summary>The scale of a cell at rest.</summary>
    protected float scaleColoredButton = 1;

    protected LetterTrace trace = null!;
    SceneObject? heldCell;

    protected virtual bool IsOpen(int cell) => true;

    /// <summary>A cell has joined the trace, or left it.</summary>
    protected abstract void ShowTraced(int cell, bool isTraced);

    /// <summary>The trace has grown or shrunk; it is empty when it has ended.</summary>
    protected virtual void OnTraceChanged(IReadOnlyList<int> cells) { }

    /// <summary>Judges a finished trace, and calls <see cref="AcceptWord"/> or <see cref="RefuseWord"/>.</summary>
    protected abstract void CheckWord(int[] cells);

    /// <summary>Lays cells out in the area. Their colliders touch, so that a moving finger doesn't fall between them.</summary>
    /// <param name="letters">Row by row; a space leaves its place empty.</param>
    /// <param name="gap">Between cells, in units at the cells' full size.</param>
    protected SceneObject[] CreateCells(SceneObject area, Vec2 room, string[] letters, int columns, Vec2 gap)
    {
        var template = Templates.Load(CellTemplate)!;
        string initials = string.Concat(letters.Select(letter => letter[0]));
        var cells = TaskUtils.CreateLettersToArea(template, CellName, area, room, initials, columns, Vec2.Zero);
        int rows = letters.Length / columns;
        var pitch = TaskUtils.GetAreaSize(template) + gap;
        scaleColoredButton = Math.Min(1, Math.Min(room.X / (columns * pitch.X), room.Y / (rows * pitch.Y)));
        foreach (var (i, cell) in cells.Index())
        {
            var place = new Vec2(i % columns - (columns - 1) / 2f, (rows - 1) / 2f - i / columns) * pitch * scaleColoredButton;
            cell.LocalPosition = new(place.X, place.Y, CellDepth);
            cell.LocalScale = scaleColoredButton * Vec3.One;
            cell.Get<BoxCollider>()!.Size = new(pitch.X, pitch.Y, 1);
            SetCellLetter(cell, letters[i]);
        }
        return cells;
    }

    protected static void SetCellLetter(SceneObject cell, string letter) => cell.GetBelow<IQenText>()!.text = ItemOf(cell).text = letter;

    protected override void UpdateThis()
    {
        if (InputS.GetMouseButtonDown(0)) EndTrace();
        if ((heldCell || InputS.GetMouseButtonDown(0)) && CellUnderPointer() is { } cell) Reach(cell);
        if (heldCell && InputS.GetMouseButtonUp(0))
        {
            int[] cells = [.. trace.Cells];
            EndTrace();
            // The hand only shows the way, except in the automatic test.
            if (!InputS.WasCancelled && (!InputS.IsSimulationMode || HandHelper.isInAutoTest)) CheckWord(cells);
        }
        if (heldCell) InputS.HoldPointer();
        isCanAnimHelper = !heldCell && !IsWriting;
    }

    protected override void OnInterruptHelper() => EndTrace();

    SceneObject? CellUnderPointer() =>
        Touched is { } hit && hit.Name.StartsWith(CellName, StringComparison.Ordinal) ? hit : null;

    void Reach(SceneObject cell)
    {
        int[] before = [.. trace.Cells];
        if (!trace.MoveTo(ItemOf(cell).itemId)) return;
        foreach (int left in before.Except(trace.Cells)) ShowTraced(left, false);
        foreach (int joined in trace.Cells.Except(before)) ShowTraced(joined, true);
        OnTraceChanged(trace.Cells);
        ButtonSounds.PlayPress();
        Hold(cell);
        ShowLens(cell);
    }

    void EndTrace()
    {
        if (!heldCell) return;
        Hold(null);
        LetterZoom.Deactivate();
        foreach (int cell in trace.Cells) ShowTraced(cell, false);
        trace.Clear();
        OnTraceChanged(trace.Cells);
    }

    void Hold(SceneObject? cell)
    {
        if (heldCell) heldCell.ScaleTo(scaleColoredButton, GrowSeconds);
        heldCell = cell;
        cell?.ScaleTo(HeldScale * scaleColoredButton, GrowSeconds);
    }

    static void ShowLens(SceneObject cell)
    {
        float side = (ScreenWidth - LetterZoom.size.X) / 2 - padding;
        LetterZoom.text = ItemOf(cell).text;
        LetterZoom.Position = (cell.Position + lensPlace).WithX(Math.Clamp(cell.Position.X, -side, side));
        LetterZoom.Activate();
    }
}
