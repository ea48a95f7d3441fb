using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>The word search: words that the child finds in a grid of letters are typed into the blanks of a text.</summary>
public sealed partial class TaskFindWordsScript : TaskScript
{
    const float TextAreaDepth = -1, ShadowDepth = -100, ShadowStrength = 0.3f;
    const float UsualTextPadding = 8, LargestTextPadding = 20, LargestTextZoom = 1.4f;

    static readonly Color markDefColor = Color.FromBytes(0, 148, 191), doubleMarkDefColor = Color.FromBytes(10, 171, 192);
    static readonly Color hintDefColor = Color.Parse("F15A24");

    TaskFindWords task = null!;
    WordSearch search = null!;
    FindWordsLetterGrid findWordsLetterGrid = null!;
    TextWithMissingWords? textWithMissingWords;
    Color letterFontColor, letterFontHintColor;

    /// <summary>How many words are being typed into the text.</summary>
    int typedWords;

    SelectionMode Mode => task.view == TaskFindWords.View.FindWordsAngled ? SelectionMode.Angled : SelectionMode.Straight;
    LetterField Field => findWordsLetterGrid.Field;

    protected override void OnFirstFrame()
    {
        if (InitCurrentTask() is not TaskFindWords model) return;
        task = model;
        if (task.wordsDescription == "") Quit("No wordsDescription text!");
        else if (task.fieldRowNum < 1 || task.letters.Length < (long)task.fieldRowNum * task.fieldColNum)
            Quit("There are empty rows or columns, or an empty cell in the table!");
        else LoadTaskAreas(SetAreas);
    }

    void SetAreas(Task.Area[] areasData)
    {
        if (Array.Find(areasData, area => area.name == "work") is not { } board
            || Array.Find(areasData, area => area.name == "work2") is not { } text)
        {
            Quit("A word search needs two work areas.");
            return;
        }
        LetterZoom.CreateGObj(Object);
        CreateGrid(board);
        textWithMissingWords = CreateText(text);
        InitTask(textWithMissingWords.words);
    }

    void CreateGrid(Task.Area area)
    {
        letterFontColor = area.fontColor.Or(ColorUtils.quendrixColors[QuendrixColors.Black]);
        letterFontHintColor = area.itemsFontEffectColor.Or(hintDefColor);
        findWordsLetterGrid = FindWordsLetterGrid.CreateGrid(area.oArea!, area.rect.Size, (task.fieldColNum, task.fieldRowNum),
            task.letters, Mode, letterFontColor, area.itemsBgColor.Or(ColorUtils.quendrixColors[QuendrixColors.White]),
            area.selectedItemsBgColor.Or(markDefColor), area.selectedItemsFontColor.Or(doubleMarkDefColor));
        findWordsLetterGrid.SubscribeOnEndSelection(OnLetterGridSelection);
    }

    TextWithMissingWords CreateText(Task.Area area)
    {
        area.oArea!.LocalPosition = area.oArea.LocalPosition.WithZ(TextAreaDepth);
        string linkColor = area.itemsFontEffectColor == Color.Clear ? "" : "#" + area.itemsFontEffectColor.ToHex();
        float sides = area.itemsPadding.X == 0 ? UsualTextPadding : Math.Clamp(area.itemsPadding.X, 0, LargestTextPadding);
        var text = TextWithMissingWords.CreateInstance(area.oArea, task.wordsDescription, isScrollable: true, sides, area.itemsAlignment,
            linkColor, area.fontColor, task.showFirstLetter, task.showWords, LargestTextZoom);
        text.SubscribOnEndTypeEffect(OnWordTyped);
        return text;
    }

    void InitTask(string[] words)
    {
        GridWord[] gridWords = [.. words.Select((word, i) => new GridWord(FindInGrid(word, i) ?? [], word))];
        if (gridWords is [] || gridWords.Any(hidden => hidden.cells is []))
        {
            Quit("The text has no hidden words, or one of them is not in the letters.");
            return;
        }
        search = new(gridWords);
        if (Mode == SelectionMode.Angled) task.AnswerStarsCount = words.Length;
        AddShadowOfBar();
        LoadResult();
        SetTask();
    }

    int[]? FindInGrid(string word, int index) => Mode == SelectionMode.Angled
        ? Field.FindAngled(word)
        : Field.FindStraight(word, task.words.ElementAtOrDefault(index) is { } given ? Field.CellAt(given.posCol - 1, given.posRow - 1) : -1);

    /// <summary>A long text seems to scroll under the navigation bar.</summary>
    void AddShadowOfBar()
    {
        var shadow = Line.Create("BarShadow", Object, [new(0, NaviBarTopYPos), new(0, NaviBarTopYPos + 4 * padding)], ScreenWidth, Color.White);
        shadow.Object.LocalPosition = new(0, 0, ShadowDepth);
        shadow.RoundCaps = false;
        shadow.SetColors(new[] { QuendrixColors.PanelGradientEnd, QuendrixColors.PanelGradientStart }
            .Select(name => ColorUtils.quendrixColors[name] * new Color(1, 1, 1, ShadowStrength)));
    }

    protected override void OnFrame()
    {
        if (textWithMissingWords) textWithMissingWords.UpdateScroll();
        if (InitBaseTaskUpdate()) findWordsLetterGrid.UpdateThis(posMouse, posDrag);
    }

    void OnLetterGridSelection(string selection)
    {
        bool isDemonstration = HandHelper.isAnimation && HandHelper.IsTaskHelper && !isAutoTestingByHelper;
        if (isDemonstration || !Accept(selection, isLoad: false)) return;
        soundControl?.PlayNewAudioOnce(soundControl.successClip);
        SetCorrectnessTimer();
        isAnswerAnimationPlaying = true;
        CheckAllCorrect(isLoad: false);
        SaveProgress();
    }

    /// <summary>Keeps the grid's selection if it is a word that is still wanted, and writes the word into the text.</summary>
    bool Accept(string selection, bool isLoad)
    {
        int[] blanks = search.Offer(selection);
        if (blanks is []) return false;
        findWordsLetterGrid.StoreLastSelectionAsWord();
        if (!isLoad) typedWords += blanks.Length;
        foreach (int blank in blanks) textWithMissingWords!.SetWordDescriptions(blank, isLoad);
        return true;
    }

    void OnWordTyped()
    {
        if (--typedWords > 0) return;
        if (!isCorrectAllAnswers) textWithMissingWords!.SetWordDescrPositionInVisibleArea();
        StopHintHelper();
        isAnswerAnimationPlaying = false;
    }

    void CheckAllCorrect(bool isLoad)
    {
        SelectedAnswCount = search.FoundCount;
        NotifyOnNewAnswerGiven(search.IsSolved, isLoad);
    }

    protected override void OnClickCheckMarkBtn() => SetDiamondsForSolving(diamondsRewardForFindWords);

    public override void SaveResult()
    {
        if (!IsLoaded) return;
        var entries = findWordsLetterGrid.SelectedWords.Select(found => LetterStrokes.Write(Field, Mode, found.cellIdxs));
        SaveCurrentResult(new TaskFindWordsResult(task.taskId) { selections = string.Join(';', entries) });
    }

    void LoadResult()
    {
        if (result is not TaskFindWordsResult { selections: { Length: > 0 } selections }) return;
        foreach (string entry in selections.Split(';'))
        {
            findWordsLetterGrid.SetSelection(LetterStrokes.Read(Field, Mode, entry) ?? []);
            if (!Accept(findWordsLetterGrid.LastSelection, isLoad: true)) findWordsLetterGrid.SetSelection([]);
        }
        CheckAllCorrect(isLoad: true);
        textWithMissingWords!.SetWordDescrPositionInVisibleArea();
    }
}
