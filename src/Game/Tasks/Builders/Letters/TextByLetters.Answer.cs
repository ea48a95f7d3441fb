namespace Quendrix;

public partial class TextByLetters
{
    /// <summary>Stands in a stored answer for a letter that the child has not filled in.</summary>
    const char NoLetter = '_';

    /// <summary>A stored answer: a character for each tile that shows.</summary>
    public char[] resultChars = [];

    /// <summary>How many tiles the child has to fill; known after <see cref="PreProcessingLetterObjects"/>.</summary>
    public int AskedCount { get; private set; }

    /// <summary>The letters that a keyboard needs for this verse, each once.</summary>
    public string GetAskedLetters()
    {
        var isGiven = FindGivenLetters(VerseFormattedStr);
        var asked = VerseFormattedStr.Where(c => !TaskUtils.IsBracket(c)).Where((c, i) => !isGiven[i] && IsAsked(i, c));
        return TextUtils.GetNotDuplicateLetters(string.Concat(asked));
    }

    /// <summary>Hides what is asked, shows what was answered, and chooses the first open letter.</summary>
    /// <param name="missLetters">This and the following two replace the widget's own lists, unless they are empty.</param>
    public void PreProcessingLetterObjects(string missLetters = "", string remainLetters = "", List<MissingWord>? missWords = null)
    {
        if (missLetters != "") missingLetters = missLetters;
        if (remainLetters != "") remainingLetters = remainLetters;
        if (missWords is not null) missingWords = missWords;
        (currentLetterIndex, AskedCount) = (-1, 0);
        var isGiven = FindGivenLetters(VerseFormattedStr);
        // An answer of another length was stored for an older form of the verse. Only what stood before it has changed.
        int answered = resultChars.Length - verseLettersObjs.Count(IsReal);
        for (int i = 0; i < verseLettersObjs.Length; i++)
        {
            var tile = verseLettersObjs[i];
            if (!IsReal(tile)) continue;
            bool isOpen = !isGiven[i] && IsAsked(i, ItemOf(tile).text[0]);
            // A damaged answer must not open a letter that no key can fill.
            char answer = isOpen && answered >= 0 ? resultChars[answered] : NoLetter;
            if (isOpen) AskedCount++;
            answered++;
            if (isViewDefault) PrepareTile(tile, isChosen: answer != NoLetter);
            TextOf(tile).color = verseTextColor;
            if (answer != NoLetter) isOpen = !Restore(tile, answer);
            else if (isOpen) Ask(tile);
            else Give(tile);
            if (isOpen && currentLetterIndex < 0) currentLetterIndex = i;
        }
        OnCurrLetterIdx?.Invoke(currentLetterIndex, id);
        if (isViewDefault) CheckAllCorrect(isLoad: true);
    }

    void PrepareTile(SceneObject tile, bool isChosen)
    {
        SetSprColor(tile, verseBlankColor);
        tile.GetOrAdd<MKVLetterScript>().chosen = isChosen;
    }

    /// <returns>Whether it was the right letter.</returns>
    bool Restore(SceneObject tile, char answer)
    {
        var item = ItemOf(tile);
        bool isRight = IsSame(answer, item.text[0]);
        if (isRight)
            MarkLetterAsCorrect(tile, verseColor.Or(ItemAnim.GetColorPalette8(Math.Max(0, item.idMark) % 7, ItemAnim.ScoreObjType.Bubble)), false);
        else SetCharacterVisible(tile, true, $"{answer}", verseTextColor);
        return isRight;
    }

    bool IsAsked(int i, char c)
    {
        // No keyboard has keys for punctuation.
        if (isViewDefault && TextUtils.IsPunctuationMark(c)) return false;
        if (remainingLetters != "" && !remainingLetters.Contains(c)) return true;
        if (missingWords.Count > 0)
            return !TextUtils.IsApostropheMark(c) && !TextUtils.IsPunctuationMark(c)
                && missingWords.Exists(word => i >= word.beginIdx && i <= word.endIdx);
        return missingLetters.Contains(c) || missingLetters == "" && remainingLetters == "";
    }

    void Ask(SceneObject tile)
    {
        var item = ItemOf(tile);
        item.isSelected = false;
        // Only what can be seen flies to its key.
        bool flies = isLettersAnimated && -tile.LocalPosition.Y - TileSize.Y * tile.LocalScale.Y / 2 <= areaSize.Y;
        item.tag2 = flies ? "1" : "";
        if (!flies) SetCharacterVisible(tile, false);
    }

    void Give(SceneObject tile)
    {
        ItemOf(tile).isSelected = true;
        MarkLetterAsCorrect(tile, verseColor.Or(correctLetterColor), false);
    }

    /// <summary>The answer so far, as the text that is stored in the result.</summary>
    public string CreateResultStr() => string.Concat(verseLettersObjs.Where(IsReal)
        .Select(tile => tile.Get<MKVLetterScript>() is { chosen: true } && TextOf(tile).text is [var c, ..] ? c : NoLetter));

    /// <summary>Whether all letters were right when the last one was typed or the stored answer was read.</summary>
    public bool isAllCorrectDef { get; private set; }

    void CheckAllCorrect(bool isLoad)
    {
        isAllCorrectDef = GetNextLetterIdx(0, 1) < 0;
        OnCheckAllCorrect?.Invoke(isAllCorrectDef, isLoad, verseLettersObjs.Count(tile => IsReal(tile) && !ItemOf(tile).isMarked));
    }

    /// <summary>All dashes count as the same, since the keys show only one kind.</summary>
    public static bool IsSame(char a, char b) => a == b || TextUtils.IsDashMark(a) && TextUtils.IsDashMark(b);
}
