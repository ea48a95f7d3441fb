namespace Quendrix.TaskScripts;

/// <summary>The crossword's hints: the first letters of all words, one bought letter, and the hand that fills a word for a moment.</summary>
public sealed partial class TaskCrosswordScript
{
    const int KeyHintPrice = 3, StarHintPrice = 5;
    const float FirstLettersSeconds = 0.5f, StarFlightSeconds = 0.3f, HideLettersSeconds = 1;
    const string KeyScript = "move1(0.5);click(0.2);move2(0.2);call(stop);pause(0.2)";

    Sequence? showWordsSequence, letterHint, hideWordLetters;

    /// <summary>The word that the hand demonstrates.</summary>
    int wordIdxForAnimHelper = -1;

    /// <summary>The hand is on its way to the key of a bought letter, which is paid when it gets there.</summary>
    bool isKeyHintUnpaid;

    int LetterPrice => isCustomKeyboard ? KeyHintPrice : StarHintPrice;

    public override bool HasTaskHintsEffect => crossword.OpenWords.Any(word => !crossword.IsRight(crossword.Words[word].Cells[0]));

    public override void StartTaskHintsEffect(float delay)
    {
        showWordsSequence?.Stop();
        showWordsSequence = StartSequence(ShowWordsFirstLetters());
    }

    IEnumerator<Wait> ShowWordsFirstLetters()
    {
        yield return Wait.Seconds(FirstLettersSeconds);
        if (isCorrectAllAnswers) yield break;
        int[] firsts = [.. crossword.OpenWords.Select(word => crossword.Words[word].Cells[0]).Distinct()];
        foreach (int cell in firsts)
        {
            board[cell].Jump();
            if (crossword.IsLocked(cell)) continue;
            crossword.Reveal(cell);
            board[cell].Show(crossword.Entry(cell), isLocked: true);
            board[cell].FadeLetterIn(FirstLettersSeconds);
        }
        soundControl?.PlayNote();
        CheckWords(firsts[0], isRewarded: false);
    }

    /// <summary>The button beside the clue: moves the cursor to the next wrong cell and enters its letter.</summary>
    void OpenSelectedLetterInWord()
    {
        if (inxWordSel < 0 || crossword.IsSolved(inxWordSel) || letterHint is { IsRunning: true } || IsPaused) return;
        int price = LetterPrice;
        if (Scores.TotalAdditionalScores + TaskAdditionalScoreForGlobal < price)
        {
            if (MessageBox.isInstances() == 0)
                MessageBox.ShowAsPanel(Localization.Translate("NotEnoughPoints"),
                    new(0, -ScreenHeight / 2 - padding), new(0, NaviBarTopYPos + padding));
            return;
        }
        cursor = crossword.NextWrongCell(inxWordSel, cursor);
        ShowSelection();
        string letter = $"{crossword.CorrectLetter(cursor)}";
        var key = IsDisableHandHelper ? null : customKeyboard?.GetButtonsObjs().FirstOrDefault(one => one.Get<ItemAnim>()!.text == letter);
        letterHint = StartSequence(key ? AnimHelperLetter(key) : OpenSelectedLetterEffectIe(inxWordSel, cursor, price));
    }

    IEnumerator<Wait> AnimHelperLetter(SceneObject key)
    {
        int cell = cursor;
        yield return Wait.Seconds(0.1);
        if (cursor != cell || !base.AnimHelper()) yield break;
        HandHelper.Instance.Show((cluePanel.FindButton.Position + new Vec3(padding, -6 * padding)).WithZ(handPosZ), Rotation.None);
        HandHelper.IsTaskHelper = false;
        isHelperAnimated = isKeyHintUnpaid = true;
        HandHelper.Instance.AnimHelper(key.Position, key.Position, Vec3.Zero, KeyScript, returnToStartAndStop: false,
            _ => HandHelper.AnimHelperStop());
        yield return Wait.Until(() => !HandHelper.isAnimation, atMost: 5);
        isKeyHintUnpaid = false;
    }

    /// <summary>A key of the screen's own keyboard was tapped, by the child or by the hand.</summary>
    void OnKey(char letter)
    {
        bool isBought = isKeyHintUnpaid && InputS.IsSimulationMode;
        if (isBought) DoDiamondScoreFlyEffect(-KeyHintPrice, posDrag + new Vec3(0, 3 * padding));
        isKeyHintUnpaid = false;
        Enter(letter);
        isLetterBought = isBought;
    }

    /// <summary>Stars fly from the button to the cell. Nothing is entered or paid when the child has moved on meanwhile.</summary>
    IEnumerator<Wait> OpenSelectedLetterEffectIe(int word, int cell, int price)
    {
        var stars = CustomParticles.CreateInstance(Object);
        stars.PresetFlyStars();
        stars.Object.Position = cluePanel.FindButton.Position.WithZ(biblePanelPosZ);
        stars.Play();
        stars.Object.MoveTo((Vec2)board[cell].Object.Position, StarFlightSeconds);
        yield return Wait.Seconds(StarFlightSeconds);
        stars.Stop();
        if (inxWordSel != word || crossword.IsRight(cell)) yield break;
        cursor = cell;
        DoDiamondScoreFlyEffect(-price, cluePanel.FindButton.Position - new Vec3(2 * padding, 0));
        Enter(crossword.CorrectLetter(cell));
        isLetterBought = true;
        yield return Wait.Seconds(1 - StarFlightSeconds);
    }

    public override bool AnimHelper()
    {
        if (!base.AnimHelper()) return false;
        int word = wordIdxForAnimHelper = task.followNsequenceNumber ? crossword.OpenWordByNumber(inxWordSel)
            : inxWordSel >= 0 && !crossword.IsSolved(inxWordSel) ? inxWordSel
            : crossword.OpenWords.First();
        // In a zoomed board the word's first cell may be out of sight.
        autoSelection?.Stop();
        wordsScaleReset();
        // Signs would end the script's step; their cells are given, and take any key.
        string letters = string.Concat(crossword.Words[word].Letters.Select(letter => letter is ' ' or ';' or '(' or ')' ? '.' : letter));
        HandHelper.Instance.AnimHelper(layout.RestingPlaceOf(board, crossword.Words[word].Cells[0]), Vec3.Zero, Vec3.Zero,
            $"move1(1.0);click(1);string({letters});call(keyb);cafake(del);pause(0.5);", cb: OnHandCall);
        return true;
    }

    void OnHandCall(string call)
    {
        if (call == "del") hideWordLetters = StartSequence(HideWordLettersIe());
        else if (!isCustomKeyboard) wordsScaleReset();
    }

    IEnumerator<Wait> HideWordLettersIe()
    {
        yield return Wait.Seconds(0.2);
        foreach (var tile in board.Tiles.Where(tile => tile.Letter != crossword.Entry(tile.Cell))) tile.FadeLetterOut(HideLettersSeconds);
        yield return Wait.Seconds(HideLettersSeconds);
        board.ShowLetters();
    }

    protected override void OnInterruptHelper()
    {
        hideWordLetters?.Stop();
        pressedTile = null;
        board.ShowLetters();
        if (inxWordSel < 0 || inxWordSel != wordIdxForAnimHelper) return;
        // The child goes on where letters are missing, or begins at the beginning, as the hand did.
        cursor = crossword.NextWrongCell(inxWordSel, crossword.Words[inxWordSel].Cells[0]);
        (isLetterBought, wordIdxForAnimHelper) = (true, -1);
        ShowSelection();
    }
}
