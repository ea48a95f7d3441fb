using Quendrix.Models.Tasks;
using Quendrix.TaskScripts.Common;

namespace Quendrix.TaskScripts;

/// <summary>The passages of a verse stand in large outlined letters, which the child paints one by one.</summary>
public sealed class TaskMarkWordsColorizeScript : MarkedVerseScript
{
    const float LargestPlainFont = 40, LargestLetter = 120, SmallestLetter = 30, LetterDepth = -2, HueStep = 0.01f;
    /// <summary>A stroke looks for letters this often along its way, so that a quick one skips none.</summary>
    const float StrokeStep = 12;

    readonly List<(IQenText Label, int Passage)> letters = [];

    /// <summary>The colour of a letter that is not painted.</summary>
    Color blankColor;

    /// <summary>The paint that was used last; the magic paint goes on from its hue.</summary>
    Color startFromColor;
    bool hasPainted;
    Vec2 lastPointer;

    protected override DrawPanel.PanelMode? PanelMode => DrawPanel.PanelMode.markWordsColorize;

    bool IsColored((IQenText Label, int Passage) letter) => letter.Label.color != blankColor;

    protected override void Build(Task.Area work, Task.Area? work2)
    {
        blankColor = work.bgColor.Or(Color.White);
        task.AnswerStarsCount = parts.Count(part => part.IsPassage);
        task.isAnswersItemAlwaysCorrect = true;
        var measure = AddText("Verse", 0);
        SetVerse(measure, string.Concat(parts.Select(part => part.Text)), work, LargestPlainFont);
        measure.gameObj.Destroy();

        float y = Margin;
        foreach (var (i, part) in parts.Index().Where(part => !string.IsNullOrWhiteSpace(part.Item.Text)))
            y += AddPart(part, i, y, measure.fontSize);
        FinishSheet(y);
        LoadResult();
        SetTask();
    }

    /// <summary>Returns its height.</summary>
    float AddPart(VersePart part, int index, float top, float fontSize)
    {
        var label = AddText($"VersePart#{index}", top);
        label.TextContainerSize = new(TextWidth, sheet.Room.Height);
        label.FontSize(fontSize);
        label.text = part.IsPassage ? TextUtils.RemoveTags(part.Text).Trim() : part.Text.Trim();
        if (!part.IsPassage) return label.preferredHeight;

        label.fontStyle = FontStyle.Bold;
        label.characterSpacing = 5;
        label.TextContainerSize = new(TextWidth, 3 * label.preferredHeight);
        label.FontSize(LargestLetter, SmallestLetter);
        foreach (var symbol in TextUtils.SplitWordByLangSymbols(label.text))
            if (!TextUtils.IsSpaceMark(symbol.value[0]) && symbol.value[0] != TextUtils.hyphenSoft)
                letters.Add((AddLetter(symbol.value, label.GetPhraseBounds(symbol.firstIdx, symbol.lastIdx).Rect, label.fontSize), index));
        label.gameObj.Destroy();
        return label.preferredHeight;
    }

    IQenText AddLetter(string symbol, Rect box, float fontSize)
    {
        var holder = new SceneObject($"ink_Letter{symbol}", sheet.Content) { LocalPosition = ((Vec3)box.Center).WithZ(LetterDepth) };
        holder.Add<BoxCollider>().Size = box.Size;
        var letter = UTextCreate.CreateUiTextGO(holder, "Letter");
        letter.fontStyle = FontStyle.Bold;
        letter.Init(2 * box.Size, fontSize, blankColor, symbol, pivot: new(0.5f, 0.5f));
        letter.SetOutline(verseTextColor);
        return letter;
    }

    protected override void Play(bool isScrolling)
    {
        bool isPressed = InputS.GetMouseButtonDown(0);
        if ((isPressed || InputS.GetMouseButton(0) || InputS.GetMouseButtonUp(0)) && !isScrolling)
            foreach (var letter in LettersOnWay(isPressed ? posMouse : lastPointer, posMouse))
            {
                isDrawing |= isPressed;
                ColorizeLetter(letter);
            }
        lastPointer = posMouse;
        if (!hasPainted || InputS.GetMouseButton(0) || isPressed) return;
        hasPainted = false;
        CheckAllCorrect(isLoadTask: false);
        SaveProgress();
    }

    IEnumerable<IQenText> LettersOnWay(Vec2 from, Vec2 to)
    {
        int steps = 1 + (int)(Vec2.Distance(from, to) / StrokeStep);
        return Enumerable.Range(1, steps).Select(step => sheet.Touched(from + (to - from) * step / steps)).Distinct()
            .Select(touched => letters.Find(letter => letter.Label.gameObj.Parent == touched).Label).OfType<IQenText>();
    }

    void ColorizeLetter(IQenText letter)
    {
        if (startFromColor == Color.Clear) startFromColor = ColorUtils.RandomColor(new(0, 1));
        startFromColor = sctDrawMenu!.isMagicColor ? ColorUtils.RainbowColor(startFromColor, HueStep) : sctDrawMenu.selectedColor;
        letter.color = startFromColor;
        hasPainted = true;
        Scratch();
    }

    void CheckAllCorrect(bool isLoadTask)
    {
        SelectedAnswCount = letters.GroupBy(letter => letter.Passage).Count(passage => passage.All(IsColored));
        NotifyOnNewAnswerGiven(letters.All(IsColored), isLoadTask);
    }

    protected override bool KeepsHandSteps => true;

    public override bool AnimHelper()
    {
        if (!base.AnimHelper() || letters.Find(letter => !IsColored(letter)).Label?.gameObj.Parent is not { } next) return false;
        ShowStroke(next, TaskUtils.GetAreaSize(next).X);
        return true;
    }

    void LoadResult()
    {
        if (Stored is not { selects: [_, ..] selects }) return;
        for (int i = 0; i < Math.Min(letters.Count, selects.Count); i++)
            if (selects[i] && StoredColor(i) is { } paint) letters[i].Label.color = paint;
        CheckAllCorrect(isLoadTask: true);
    }

    public override void SaveResult()
    {
        if (!IsLoaded) return;
        SaveCurrentResult(new TaskMarkWordsResult(task.taskId)
        {
            selects = [.. letters.Select(IsColored)],
            selectsColors = [.. letters.Select(letter => letter.Label.color.ToHex())],
        });
    }
}
