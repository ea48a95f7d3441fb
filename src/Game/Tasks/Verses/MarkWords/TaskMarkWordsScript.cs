using Quendrix.Models.Tasks;
using Quendrix.TaskScripts.Common;

namespace Quendrix.TaskScripts;

/// <summary>The child highlights or strikes out passages of a verse, by a tap or a stroke, and may have to count them on a wheel.</summary>
public sealed partial class TaskMarkWordsScript : MarkedVerseScript
{
    /// <summary>With <see cref="auto"/> the answer stars do the counting.</summary>
    public enum CountMode { no, auto, ask }

    const float LineSpacing = 1.35f, PaintAlpha = 0.6f;

    static readonly Color whiteHint = Color.White.WithAlpha(0.75f);

    MarkRules rules = null!;
    WordMark[] marks = [];
    CountingWheel? wheel;
    Color hilightedVerseTextColor;

    /// <summary>The passage that the hand has marked for a moment; null for none.</summary>
    int? shown;

    /// <summary>For each passage, the paint with which it was marked.</summary>
    Color[] paints = [];

    public static CountMode CountModeOf(TaskMarkWords task) =>
        task.mode switch { "no_count" or "" => CountMode.no, "auto_count" => CountMode.auto, _ => CountMode.ask };

    protected override DrawPanel.PanelMode? PanelMode =>
        !task.isDrawMenu ? null : task.strikeOut ? DrawPanel.PanelMode.markWordsStrikeOut : DrawPanel.PanelMode.markWords;

    Color Paint => sctDrawMenu is { isMagicColor: false } ? sctDrawMenu.selectedColor.WithAlpha(PaintAlpha) : hilightedVerseTextColor;

    protected override void Build(Task.Area work, Task.Area? work2)
    {
        rules = new(parts);
        task.AnswerStarsCount = rules.AnswerCount;
        hilightedVerseTextColor = work.selectedItemsBgColor.Or(ColorUtils.quendrixColors[QuendrixColors.Yellow]);
        paints = [.. Enumerable.Range(0, rules.Count).Select(i => StoredColor(i) ?? hilightedVerseTextColor)];
        if (CountModeOf(task) == CountMode.ask)
        {
            if (work2 is null)
            {
                Quit("The Task is impassable!!! Add a second workspace for the counter!");
                return;
            }
            bool isCounted = Stored is { } stored && (stored.status == TaskResult.Status.Done || stored.selCount == rules.AnswerCount);
            wheel = new(Object, (work2.rect.Y + Floor) / 2, rules.AnswerCount, isCounted);
        }
        CreateVerseTextMeshAndMark(work);
        CreateTrail();
        LoadResult();
        ShowMarks();
        SetTask();
    }

    void CreateVerseTextMeshAndMark(Task.Area area)
    {
        var verse = AddText("Verse", Margin);
        verse.lineSpacing = LineSpacing * defaultFontLineSpacing;
        SetVerse(verse, string.Concat(parts.Select(part => part.IsPassage ? TextSpans.Enclose(part.Text) : part.Text)), area);
        marks = [.. TextSpans.Find(verse).SelectMany((span, passage) =>
            TextSpans.Lines(verse, span).Select(line => WordMark.Create(sheet.Content, passage, line)))];
        FinishSheet(Margin + verse.preferredHeight);
    }

    void ShowMarks()
    {
        var unmarked = task.highlightColorPresent || Features.HasFlag("markWordsDisableWhite") ? Color.Clear : whiteHint;
        foreach (var mark in marks)
        {
            bool isOwn = rules.IsMarked(mark.passage) || mark.passage == shown, isAutomatic = rules.IsAutoMarked(mark.passage);
            bool isStrikeOut = task.strikeOut ? isOwn : isAutomatic;
            mark.Show(isStrikeOut ? verseTextColor : isOwn || isAutomatic ? paints[mark.passage] : unmarked, isStrikeOut);
        }
    }

    void SetMarkWords(int passage)
    {
        if (HandHelper.IsShowingTask)
        {
            ShowMark(passage == shown ? null : passage);
            return;
        }
        rules.Toggle(passage);
        for (int i = 0; i < rules.Count; i++)
            if (i == passage || !rules.IsMarked(i)) paints[i] = Paint;
        ShowMarks();
        if (rules.IsMarked(passage) && rules.IsAnswer(passage)) StopHintHelper();
        CheckAllCorrect(isLoadTask: false);
        SaveProgress();
    }

    void ShowMark(int? passage)
    {
        shown = passage;
        ShowMarks();
    }

    void CheckAllCorrect(bool isLoadTask)
    {
        SelectedAnswCount = rules.MarkedCount;
        NotifyOnNewAnswerGiven(rules.IsSolved && wheel is not { IsRight: false }, isLoadTask);
    }

    void LoadResult()
    {
        if (Stored is not { } stored || stored.selects.Count != rules.Count) return;
        for (int i = 0; i < rules.Count; i++)
            if (stored.selects[i]) rules.Toggle(i);
        CheckAllCorrect(isLoadTask: true);
    }

    public override void SaveResult()
    {
        if (!IsLoaded) return;
        SaveCurrentResult(new TaskMarkWordsResult(task.taskId)
        {
            selects = [.. Enumerable.Range(0, rules.Count).Select(rules.IsMarked)],
            selectsColors = [.. paints.Select(paint => paint.ToHex())],
            selCount = wheel is { IsRight: true } ? rules.AnswerCount : 0,
        });
    }
}
