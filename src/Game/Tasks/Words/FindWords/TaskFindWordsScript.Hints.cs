namespace Quendrix.TaskScripts;

/// <summary>The hints of the word search: the first letters of the missing words light up, or the hand draws the next word.</summary>
public sealed partial class TaskFindWordsScript
{
    const string StraightScript = "move1(1.0);down(0.8);move2(1.0);upreal(0.5);move1(1.0);upfake(0.5);move3(0.2)";
    const float HintSeconds = 5, HintFadeSeconds = 1, HintPunch = 0.2f, HandStepSeconds = 0.1f;

    Sequence? showWordsSequence;

    public override void StartTaskHintsEffect(float delay)
    {
        showWordsSequence?.Stop();
        showWordsSequence = StartSequence(ShowWordsFirstLetters());
    }

    IEnumerator<Wait> ShowWordsFirstLetters()
    {
        yield return Wait.Seconds(0.1);
        foreach (int first in search.Open.Select(hidden => hidden.cells[0]).Distinct())
        {
            findWordsLetterGrid.TextOf(first).DoColor(letterFontHintColor, HintFadeSeconds);
            var cell = findWordsLetterGrid.lettersGrid[first];
            cell.PunchScale(HintPunch * cell.LocalScale.WithZ(0), HintSeconds, swingsPerSecond: 3, elasticity: 0);
        }
        yield return Wait.Seconds(HintSeconds);
        var texts = Enumerable.Range(0, Field.Cells.Length).Select(findWordsLetterGrid.TextOf);
        foreach (var text in texts.Where(text => text.color != letterFontColor)) text.DoColor(letterFontColor, HintFadeSeconds);
    }

    public override bool AnimHelper()
    {
        if (!base.AnimHelper()) return false;
        Vec3[] places = [.. search.Open.First().cells.Select(cell => findWordsLetterGrid.lettersGrid[cell].Position)];
        if (Mode == SelectionMode.Angled) HandHelper.Instance.AnimHelperPath(places, moveDuration: HandStepSeconds);
        else HandHelper.Instance.AnimHelper(places[0], places[^1], places[0] - new Vec3(0, HandHelper.size.Y / 4), StraightScript);
        return true;
    }

    protected override void OnInterruptHelper() => findWordsLetterGrid.ClearLastSelection(findWordsLetterGrid.SelectedWordsNum);
}
