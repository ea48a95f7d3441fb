namespace Quendrix;

public partial class TextByLetters
{
    SceneObject? touched;

    /// <summary>The last open letter was typed, and the cursor went on at the verse's beginning.</summary>
    bool hasComeRound;

    /// <summary>The child has spelled the verse up to this letter; -1 when the cursor was moved, and its word may be spelled anew.</summary>
    int spelled = -1;

    void TakeTouches(bool isScrolling)
    {
        if (InputS.GetMouseButtonDown(0))
        {
            touched = IsInView(InputS.mousePosition) ? InputS.ObjectUnderPointer : null;
            if (!scrolling) OnHitLetterCollider(touched);
        }
        // A finger that scrolls chooses nothing.
        if (!scrolling || !touched || !InputS.GetMouseButtonUp(0) && !isScrolling) return;
        if (!isScrolling) OnHitLetterCollider(touched);
        touched = null;
    }

    /// <summary>Letters that are scrolled out of sight still have their colliders, and must not be hit.</summary>
    bool IsInView(Vec2 pointer)
    {
        float down = Object.Position.Y - Camera.Main.ToWorld(pointer).Y;
        return down >= 0 && down <= areaSize.Y;
    }

    /// <summary>Makes a touched open letter the next one to type.</summary>
    public void OnHitLetterCollider(SceneObject? hitObj)
    {
        if (!hitObj || !hitObj.Name.Contains("letterObj") || isAutoMarkWordInProgress || hitObj.Get<ItemAnim>() is not { } item
            || item.tag1 != $"{id}") return;
        if (!item.isMarked)
        {
            ChooseLetter(item.itemId);
            OnCurrLetterIdx?.Invoke(currentLetterIndex, id);
        }
        else if (!selLtrObj) EnableCursor(true);
    }

    /// <summary>Shows or hides the cursor; of several verses only one shows it.</summary>
    public void EnableCursor(bool value)
    {
        if (currentLetterIndex < 0) return;
        selLtrObj = verseLettersObjs[currentLetterIndex];
        MarkLetterAsIncorrect(selLtrObj);
        if (value) SetLetterBgColor(selLtrObj);
    }

    // The keyboard's three events.

    public void OnMouseDownBtn() => StopCompletion();

    public void OnMouseUpButton(string btnText, int btnIdx)
    {
        StopCompletion();
        if (selLtrObj && btnText != "" && !GoOver(btnText[0]) && setLetter(btnText)) CompleteWord();
    }

    public void OnMouseUpBackSpBtn() => remLetter();

    /// <summary>Who spells whole words also types the letters that stand there already. They must not fill the boxes of others.</summary>
    bool GoOver(char typed)
    {
        if (IsSame(typed, ItemOf(selLtrObj!).text[0]) || FindPassed(typed) is not (>= 0 and var passed)) return false;
        spelled = passed + 1;
        soundControl?.PlayNote();
        Hop(verseLettersObjs[passed]);
        return true;
    }

    /// <summary>The first letter that the cursor has passed since the last one was typed; -1 when another letter stands there.</summary>
    int FindPassed(char typed)
    {
        int i = spelled >= 0 ? spelled : FindWordStart();
        while (i < currentLetterIndex && !(IsReal(verseLettersObjs[i]) && char.IsLetterOrDigit(ItemOf(verseLettersObjs[i]).text[0]))) i++;
        return i < currentLetterIndex && IsSame(typed, ItemOf(verseLettersObjs[i]).text[0]) ? i : -1;
    }

    /// <summary>The first of the right letters that lead up to the cursor in its word.</summary>
    int FindWordStart()
    {
        int first = currentLetterIndex, word = ItemOf(verseLettersObjs[first]).idMark;
        while (first > 0 && ItemOf(verseLettersObjs[first - 1]) is { isMarked: true } before && before.idMark == word) first--;
        return first;
    }

    /// <returns>The letter was right and begins something new, which can complete itself.</returns>
    bool setLetter(string inputLetter)
    {
        var tile = selLtrObj!;
        var item = ItemOf(tile);
        bool isRight = IsSame(inputLetter[0], item.text[0]);
        OnSetLetterSuccess?.Invoke(isRight);
        if (isRight)
        {
            soundControl?.PlayNote();
            MarkLetterAsCorrect(tile, Color.Clear, true);
            Hop(tile);
        }
        else
        {
            soundControl?.PlayNewAudioOnce(soundControl.failureClip);
            MarkLetterAsIncorrect(tile);
            Shake(tile);
        }
        // A right letter brings its accents and vowel signs.
        SetCharacterVisible(tile, true, isRight ? item.text : inputLetter, verseTextColor);
        if (tile.Get<MKVLetterScript>() is { } answer) answer.chosen = true;

        // The letter may also be meant for the one that was passed; then this one is still to come.
        spelled = (isRight && FindPassed(inputLetter[0]) is >= 0 and var passed ? passed : currentLetterIndex) + 1;
        bool isAfterPunctuation = currentLetterIndex > 0 && ItemOf(verseLettersObjs[currentLetterIndex - 1]).isPunctuation;
        var next = SelectNextLetter(currentLetterIndex);
        if (!next)
        {
            currentLetterIndex = -1;
            selLtrObj = null;
            if (verseLettersObjs.Length > 0) ScrollToLetterVerse(verseLettersObjs[^1]);
        }
        CheckAllCorrect(isLoad: false);
        return next && isRight && isAfterPunctuation && !next.isPunctuation;
    }

    /// <summary>Empties the open letter before. The first one stays, unless the cursor has just come round to it from the end.</summary>
    void remLetter()
    {
        StopCompletion();
        int before = currentLetterIndex < 0 ? -1 : GetNextLetterIdx(currentLetterIndex, -1);
        if (before < 0) return;
        if (before > currentLetterIndex && !hasComeRound) before = currentLetterIndex;
        var tile = verseLettersObjs[before];
        SetCharacterVisible(tile, false);
        if (tile.Get<MKVLetterScript>() is { } answer) answer.chosen = false;
        ChooseLetter(before);
        ScrollToLetterVerse(tile);
    }

    /// <returns>Null when all letters are right, and then nothing changes.</returns>
    public ItemAnim? SelectNextLetter(int currLetIndex)
    {
        int next = GetNextLetterIdx(currLetIndex, 1);
        if (next < 0) return null;
        hasComeRound = next <= currLetIndex;
        if (hasComeRound) spelled = -1;
        currentLetterIndex = next;
        selLtrObj = verseLettersObjs[next];
        SetLetterBgColor(selLtrObj);
        ScrollToLetterVerse(selLtrObj);
        return ItemOf(selLtrObj);
    }

    void ChooseLetter(int index)
    {
        if (currentLetterIndex >= 0) MarkLetterAsIncorrect(verseLettersObjs[currentLetterIndex]);
        currentLetterIndex = index;
        (hasComeRound, spelled) = (false, -1);
        selLtrObj = verseLettersObjs[index];
        SetLetterBgColor(selLtrObj);
    }

    /// <summary>The index of the nearest open letter in the given direction, wrapping around at the ends of the verse.</summary>
    /// <param name="searchedStep">1 or -1.</param>
    public int GetNextLetterIdx(int currentIdx, int searchedStep)
    {
        int count = verseLettersObjs.Length;
        if (searchedStep is not (1 or -1)) return -1;
        for (int i = 1; i <= count; i++)
        {
            int index = ((currentIdx + searchedStep * i) % count + count) % count;
            if (ItemOf(verseLettersObjs[index]) is { idMark: not -1, isMarked: false }) return index;
        }
        return -1;
    }
}
