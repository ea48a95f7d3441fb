namespace Quendrix.TaskScripts;

/// <summary>What a letter or a backspace does, and the diamonds for right letters and solved words.</summary>
public sealed partial class TaskCrosswordScript
{
    const char Backspace = '\b';
    const int LetterReward = 1, WordReward = 5;
    const float StarsDepth = -150, StarsSeconds = 0.35f, WaveSeconds = 0.05f;

    static readonly Color diamondColor = new(0, 1, 1);

    /// <summary>A cell pays for its right letter once in a visit, however often it is typed.</summary>
    readonly HashSet<int> paidCells = [];

    /// <summary>A bought letter was the last that was entered, or the hand has just shown the word.</summary>
    bool isLetterBought;

    /// <param name="isDemonstration">The hand types: the letter is shown, and neither kept nor paid.</param>
    void Enter(char typed, bool isDemonstration = false)
    {
        if (isIgnoringInput || isCorrectAllAnswers) return;
        if (inxWordSel < 0 && !isDemonstration && char.IsLetterOrDigit(typed)) SelectFirstOpenWord();
        if (inxWordSel < 0) return;
        if (!InputS.IsSimulationMode) StopHintHelper();
        if (crossword.IsSolved(inxWordSel))
        {
            if (!isDemonstration) LeaveSolvedWord();
            return;
        }
        if (typed != Backspace) cursor = crossword.CellToWrite(inxWordSel, cursor, typed, isLetterBought);
        isLetterBought = false;
        int cell = cursor;
        if (typed == Backspace) EraseBeforeCursor();
        else if (crossword.IsLocked(cell)) cursor = crossword.CellAfter(inxWordSel, cell);
        else if (char.IsWhiteSpace(typed) || char.IsControl(typed)) return;
        else Write(typed, isDemonstration);

        if (isDemonstration) ShowSelection();
        else CheckWords(cell, isRewarded: true);
    }

    void Write(char typed, bool isDemonstration)
    {
        char letter = crossword.Fold(cursor, typed);
        if (!isDemonstration) crossword.Enter(cursor, letter);
        board[cursor].Show(letter, isLocked: false);
        board[cursor].Jump();
        if (letter != crossword.CorrectLetter(cursor)) soundControl?.PlayNewAudioOnce(soundControl.failureClip);
        else
        {
            soundControl?.PlayNote();
            bool isLast = cursor == crossword.Words[inxWordSel].Cells[^1];
            if (!isLast && !HandHelper.isAnimation && paidCells.Add(cursor)) DoDiamondScoreFlyEffect(LetterReward, Above(cursor));
        }
        cursor = crossword.CellAfter(inxWordSel, cursor);
    }

    void EraseBeforeCursor()
    {
        if (crossword.EditableCellBefore(inxWordSel, cursor) is not (>= 0 and var cell)) return;
        cursor = cell;
        crossword.Erase(cell);
        board[cell].Show(' ', isLocked: false);
        soundControl?.PlaySwipe();
    }

    /// <summary>Locks the words that a change has solved, and moves on when the selected one is among them.</summary>
    /// <param name="cell">The cell that was changed.</param>
    void CheckWords(int cell, bool isRewarded)
    {
        bool wasOpen = inxWordSel >= 0 && !crossword.Words[inxWordSel].Cells.All(crossword.IsLocked);
        var completed = crossword.CompleteSolvedWords();
        if (completed.Count > 0) ShowCompleted(completed);
        ShowSelection();
        bool isSelectedSolved = inxWordSel >= 0 && crossword.IsSolved(inxWordSel);
        if (isSelectedSolved && wasOpen && isRewarded)
        {
            ShowStars(board[cell].Object.Position.WithZ(StarsDepth), StarsSeconds);
            DoDiamondScoreFlyEffect(WordReward, Above(cell));
        }
        if (isSelectedSolved) LeaveSolvedWord();
        CheckAllCorrect(isLoad: false);
        if (completed.Count > 0) SaveProgress();
    }

    void ShowCompleted(List<int> words)
    {
        board.ShowLetters();
        foreach (var (i, cell) in words.SelectMany(word => crossword.Words[word].Cells.Index())) board[cell].Jump(delay: i * WaveSeconds);
        SetCorrectnessTimer();
        StopHintHelper();
    }

    void LeaveSolvedWord()
    {
        if (HandHelper.isAnimation) wordsScaleReset();
        else if (!isIgnoringInput) autoSelection = StartSequence(AnimateAutoSelection(inxWordSel));
    }

    /// <summary>Where a number can rise without covering the cell's letter.</summary>
    Vec3 Above(int cell) => board.Object.ToWorld(board.LocalPlaceOf(cell) + new Vec3(0, 0.7f * board.CellSide));

    void DoDiamondScoreFlyEffect(int score, Vec3 firePos)
    {
        ScoreFly.Show(Object.Parent, score > 0 ? $"+{score}" : $"{score}", firePos, color: diamondColor);
        DiamondScorePanel.Instance.AddAdditionalScore(score);
        AddTaskAdditionalScore(score);
    }
}
