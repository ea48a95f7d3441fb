namespace Quendrix.TaskScripts;

/// <summary>Turns taps into the selected word, and selects the next word when one is solved.</summary>
public sealed partial class TaskCrosswordScript
{
    const float NextWordSeconds = 0.5f;

    /// <summary>The selected word, and its cell that takes the next letter. -1 while no word is selected.</summary>
    int inxWordSel = -1, cursor = -1;

    int lastTappedCell = -1, lastTappedWord = -1;
    CrosswordTile? pressedTile;
    Sequence? autoSelection;

    bool isIgnoringInput => autoSelection is { IsRunning: true };

    protected override void OnFrame()
    {
        if (!InitBaseTaskUpdate()) return;
        if (layout.IsRaised) customKeyboard?.UpdateThis(posMouse);
        if (!isCustomKeyboard && inxWordSel >= 0) ShowPlaceToSystem();
        if (isIgnoringInput) return;
        if (InputS.GetMouseButtonDown(0)) Press();
        if (InputS.GetMouseButtonUp(0)) Release();
        foreach (char typed in InputS.inputString) Enter(typed, isDemonstration: InputS.IsSimulationMode && !isAutoTestingByHelper);
    }

    void Press()
    {
        var hit = Touched;
        pressedTile = hit?.Get<CrosswordTile>();
        if (pressedTile) pressedTile.Jump();
        else if (hit == oWorkArea) wordsScaleReset();
        if (!InputS.IsSimulationMode) StopHintHelper();
    }

    void Release()
    {
        if (pressedTile is not { Cell: var cell }) return;
        pressedTile = null;
        if (InputS.WasCancelled) return;
        bool isHandsWord = HandHelper.isAnimation && wordIdxForAnimHelper >= 0 && crossword.Words[wordIdxForAnimHelper].Cells.Contains(cell);
        int word = isHandsWord ? wordIdxForAnimHelper : crossword.WordAt(cell, other: cell == lastTappedCell ? inxWordSel : -1);
        // The first tap on a word that was selected by itself means the word; a further one means the box.
        bool isFurtherTap = word == inxWordSel && word == lastTappedWord;
        SelectWord(word, isHandsWord || isFurtherTap ? cell : crossword.CellToType(word, cell));
        (lastTappedCell, lastTappedWord) = (cell, word);
        soundControl?.PlayNewAudioOnce(soundControl.buttonClickUp);
    }

    /// <summary>Selects a word for a child that types before it has tapped one.</summary>
    void SelectFirstOpenWord()
    {
        if (crossword.OpenWordByNumber(-1) is >= 0 and var word) SelectWord(word, FirstCellToType(word));
    }

    int FirstCellToType(int word) => crossword.CellToType(word, tapped: crossword.Words[word].Cells[0]);

    void SelectWord(int word, int cell)
    {
        (inxWordSel, cursor) = (word, cell);
        ShowSelection();
        ShowClue(crossword.Words[word].Clue);
        layout.Raise(board);
        if (isZoomMode) layout.ZoomTo(board, word);
        if (!isCustomKeyboard) TouchScreenKeyb.Open();
        if (BibleHintPanel.IsInstance && BibleHintPanel.Instance.IsPanelShown) BibleHintPanel.Instance.HidePanel(0.5f);
    }

    /// <summary>Without letter keys here, a touch screen needs those of the system.</summary>
    void ShowPlaceToSystem()
    {
        var cell = board[cursor].Object;
        float side = cell.WorldScale.X * board.CellSide;
        TouchScreenKeyb.ShowPlace(Rect.FromCenter(cell.Position, new(side, side)), side);
    }

    void ShowSelection() => board.ShowSelection(inxWordSel, cursor);

    /// <summary>The Bible panel turns to the place that the clue names, or else the title.</summary>
    void ShowClue(string clue)
    {
        if (!cluePanel.Show(clue) || !BibleHintPanel.IsInstance) return;
        string reference = BibleText.ReferenceIn(clue.Contains('{') ? clue : titleBubbleScript?.SubTitleText ?? "");
        if (reference != "") BibleHintPanel.Instance.SetBibleTexts(task.lesson.bibleTexts, "", reference);
    }

    /// <summary>Back to the layout at rest, with no word selected.</summary>
    void wordsScaleReset()
    {
        if (layout.IsRaised && !isCustomKeyboard) TouchScreenKeyb.Active = false;
        customKeyboard?.InterruptHelper();
        layout.Lower(board);
        (inxWordSel, cursor) = (-1, -1);
        ShowSelection();
    }

    IEnumerator<Wait> AnimateAutoSelection(int doneWord)
    {
        int next = task.followNsequenceNumber ? crossword.OpenWordByNumber(doneWord) : crossword.NearestOpenWord(doneWord);
        yield return Wait.Seconds(NextWordSeconds);
        if (isZoomMode)
        {
            wordsScaleReset();
            yield return Wait.Seconds(NextWordSeconds);
        }
        if (next >= 0 && !isCorrectAllAnswers) SelectWord(next, FirstCellToType(next));
    }
}
