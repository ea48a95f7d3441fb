using Quendrix.Models.Tasks;
using static Quendrix.TaskScripts.ChatQuestions;

namespace Quendrix.TaskScripts;

/// <summary>Answers that are traced in a grid of letters, in the order of their questions.</summary>
public sealed partial class TaskChatScript
{
    /// <summary>Before the masks of the chat's window.</summary>
    const float GridDepth = -60;

    const float HintSeconds = 5, HintFadeSeconds = 1;

    FindWordsLetterGrid? findWordsLetterGrid;
    Color gridFontColor, gridFontHintColor;
    Sequence? showWordsSequence;

    /// <summary>Puts the grid into the lower half of an area, or the right half of a wide one, and returns the other half.</summary>
    Rect CreateGrid(Rect area)
    {
        var search = (TaskFindWords)task;
        var look = task.areas.LastOrDefault() ?? new();
        bool isWide = area.Width > area.Height;
        var half = isWide ? area.Size.WithX(area.Width / 2) : area.Size.WithY(area.Height / 2);
        (gridFontColor, gridFontHintColor) = (look.fontColor.Or(Handlers.ChatLook.Ink), look.itemsFontEffectColor.Or(Color.Parse("F15A24")));
        LetterZoom.CreateGObj(Object);
        findWordsLetterGrid = FindWordsLetterGrid.CreateGrid(Object, half, (search.fieldColNum, search.fieldRowNum), search.letters,
            SelectionMode.Angled, gridFontColor, look.itemsBgColor.Or(Color.White), look.selectedItemsBgColor.Or(Handlers.ChatLook.Outgoing),
            look.selectedItemsFontColor);
        findWordsLetterGrid.Object.LocalPosition = new(area.Right - half.X / 2, area.Bottom + half.Y / 2, GridDepth);
        findWordsLetterGrid.SubscribeOnEndSelection(OnWordSelected);
        return new(area.Left, area.Top - half.Y, half.X, half.Y);
    }

    /// <summary>Marks the words that the child has sent before, and returns their number.</summary>
    int MarkFoundWords(bool wasDone)
    {
        string[] sent = [.. from message in Talk where message.@from != TaskChatResult.Wizard select message.text.Replace("'", "")];
        // Words are found in order, so the last one that was sent vouches for those whose messages were deleted.
        int found = 0;
        foreach (string word in sent)
            if (questions.FindIndex(found, question => IsAnswer(question, word)) is >= 0 and var index) found = index + 1;
        if (wasDone) found = questions.Count;
        foreach (var question in questions.Take(found))
            if (findWordsLetterGrid!.SelectWord(Letters(question))) findWordsLetterGrid.StoreLastSelectionAsWord();
        return found;
    }

    void OnWordSelected(string letters)
    {
        if (answered == questions.Count || HandHelper.isAnimation && HandHelper.IsTaskHelper && !isAutoTestingByHelper) return;
        bool isRight = IsAnswer(questions[answered], letters);
        PlayVerdict(isRight);
        if (!isRight) return;
        findWordsLetterGrid!.StoreLastSelectionAsWord();
        Post(questions[answered++].answerWord, chat.ownId);
        AskOpenQuestion();
        Report(isSolved: answered == questions.Count);
    }

    int[] CellsOf(AQuestion question) => findWordsLetterGrid!.Exist(Letters(question), out int[] cells) ? cells : [];

    void ShowOpenWord() => HandHelper.Instance.AnimHelperPath(
        [.. CellsOf(questions[answered]).Select(cell => findWordsLetterGrid!.lettersGrid[cell].Position)], moveDuration: 0.1f);

    protected override void OnInterruptHelper() => findWordsLetterGrid?.ClearLastSelection(findWordsLetterGrid.SelectedWordsNum);

    public override void StartTaskHintsEffect(float time)
    {
        showWordsSequence?.Stop();
        if (findWordsLetterGrid) showWordsSequence = StartSequence(ShowWordsFirstLetters(findWordsLetterGrid));
    }

    IEnumerator<Wait> ShowWordsFirstLetters(FindWordsLetterGrid grid)
    {
        yield return Wait.Seconds(0.1);
        foreach (var question in questions.Skip(answered)) grid.TextOf(CellsOf(question)[0]).DoColor(gridFontHintColor, HintFadeSeconds);
        yield return Wait.Seconds(HintSeconds);
        foreach (var question in questions) grid.TextOf(CellsOf(question)[0]).DoColor(gridFontColor, HintFadeSeconds);
    }
}
