namespace Quendrix;

/// <summary>The stroke under the finger, and the lens above it.</summary>
public sealed partial class FindWordsLetterGrid
{
    const float LensDepth = -200, TouchPunch = 0.12f, TouchSeconds = 0.2f;

    /// <summary>The lens doubles it to a light teal, which stands out from the tiles.</summary>
    static readonly Color lensColor = Color.Parse("557572");

    bool dragBegan;

    /// <summary>The cell that the finger was last seen on.</summary>
    int lastCellIdx = -1;

    /// <param name="posMouse">The pointer on the screen.</param>
    /// <param name="posDrag">The pointer in the world; the cell under it is all that counts.</param>
    public void UpdateThis(Vec3 posMouse, Vec3 posDrag)
    {
        if (InputS.GetMouseButtonDown(0)) BeginStroke(CellAt(posMouse));
        if (!dragBegan) return;
        InputS.HoldPointer();
        // The finger was lifted while the owner took no input.
        bool isLost = InputS.IsFingerLifted && !InputS.GetMouseButtonUp(0);
        if (isLost || lastSelCellIdxs is [])
        {
            ClearLastSelection(SelectedWordsNum);
            return;
        }
        if (CellAt(posMouse) is >= 0 and var cell && cell != lastCellIdx) MakeSelection(cell);
        if (InputS.GetMouseButtonUp(0)) EndStroke();
    }

    int CellAt(Vec2 pointer) => Rays.Seen(mainCamera, pointer, RayDistance) is { } hit ? Array.IndexOf(lettersGrid, hit.Object) : -1;

    void BeginStroke(int cell)
    {
        ClearLastSelection(SelectedWordsNum);
        if (cell < 0) return;
        (dragBegan, lastCellIdx) = (true, cell);
        SetSelection([cell]);
        ShowEndOfStroke();
    }

    void MakeSelection(int target)
    {
        int end = lastSelCellIdxs[^1];
        lastCellIdx = target;
        SetSelection(LetterStrokes.Continue(Field, selectionMode, lastSelCellIdxs, target));
        if (lastSelCellIdxs[^1] != end) ShowEndOfStroke();
    }

    void ShowEndOfStroke()
    {
        var cell = lettersGrid[lastSelCellIdxs[^1]];
        if (!cell.Active) return;
        cell.PunchScale(TouchPunch * cell.LocalScale.WithZ(0), TouchSeconds, swingsPerSecond: 5, elasticity: 0);
        soundControl?.PlayNewAudioOnce(soundControl.buttonClickDown);
        LetterZoom.text = Field.Cells[lastSelCellIdxs[^1]];
        LetterZoom.Position = cell.Position + new Vec3(0, cellWidth / 3 + LetterZoom.size.Y / 2, LensDepth);
        LetterZoom.setBgdColor(lensColor);
        LetterZoom.Activate();
    }

    void EndStroke()
    {
        EndDrag();
        onEndSelection?.Invoke(LastSelection);
        ClearLastSelection(SelectedWordsNum);
    }

    void EndDrag()
    {
        if (dragBegan) LetterZoom.Deactivate();
        (dragBegan, lastCellIdx) = (false, -1);
    }
}
