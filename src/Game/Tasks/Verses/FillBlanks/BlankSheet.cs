using System.Text;
using Quendrix.Models.Tasks;
using static Quendrix.QuendrixController;

namespace Quendrix.TaskScripts;

/// <summary>Shows a text with its blanks, and lays it out anew when one of them changes.</summary>
sealed class BlankSheet
{
    const float LargestFont = 40, SmallestUsualFont = 30, SmallestFont = 15, LineSpacing = 1.3f, TextDepth = -2;

    readonly BlankRules rules;
    readonly IQenText taskTextMesh;
    readonly Color blankTextColor;
    readonly Vec2 room;

    /// <param name="alignment">To the left, in the middle or to the right; the text is always in the middle of the height.</param>
    public BlankSheet(SceneObject screen, Task.Area area, TaskUtils.Anchor alignment, BlankRules rules)
    {
        this.rules = rules;
        Sheet = new(screen, area);
        room = Sheet.Room.Size - new Vec2(4 * padding, 2 * padding);
        var black = ColorUtils.quendrixColors[QuendrixColors.Black];
        blankTextColor = area.itemsFontColor.Or((black * 3).WithAlpha(1));
        var boxColor = area.itemsBgColor.Or(ColorUtils.quendrixColors[QuendrixColors.White]);
        Boxes = [.. rules.Blanks.Select(blank => HideTextScript.Create(Sheet.Content, blank, boxColor))];

        taskTextMesh = UTextCreate.CreateUiTextGO(Sheet.Content, "textWithBlanks");
        taskTextMesh.gameObj.LocalPosition = new(0, -padding, TextDepth);
        taskTextMesh.lineSpacing = LineSpacing * defaultFontLineSpacing;
        taskTextMesh.NotBoxColliderForAllTextOnTextLink = true;
        if (area.itemsFontEffectColor != Color.Clear) taskTextMesh.TextLinkColor = ColorUtils.ColorToHex(area.itemsFontEffectColor);
        taskTextMesh.Init(room, SmallestUsualFont, LargestFont, area.fontColor.Or(black), Compose(),
            TaskUtils.AnchorToTextAlignment(alignment), pivot: new(0.5f, 1));
        ChooseFontSize(area.isScrollable);
        UpdateText();
        if (rules.Mode == BlankRules.TaskMode.OnlyRightAnswers) AddDots();
    }

    public TextSheet Sheet { get; }
    public HideTextScript[] Boxes { get; }

    /// <summary>A text that is a little too long gets smaller; a longer one scrolls. The size then stays, whatever is put in.</summary>
    void ChooseFontSize(bool isScrollable)
    {
        float excess = taskTextMesh.preferredHeight - room.Y;
        if (excess > 0 && excess <= 6 * padding && !isScrollable) taskTextMesh.FontSize(LargestFont, SmallestFont);
        taskTextMesh.FontSize(taskTextMesh.fontSize);
    }

    public void UpdateText()
    {
        taskTextMesh.text = Compose();
        float height = Math.Max(room.Y, taskTextMesh.preferredHeight);
        taskTextMesh.TextContainerSize = room.WithY(height);
        Sheet.SetContentHeight(height + 2 * padding);
        foreach (var (box, span) in Boxes.Zip(TextSpans.Find(taskTextMesh)))
            if (TextSpans.Lines(taskTextMesh, span) is [var line, ..]) box.Place(line);
    }

    string Compose() =>
        string.Concat(rules.Blanks.Select(blank => blank.textFromLeft + TextSpans.Enclose(blank.currentText ?? Placeholder(blank))))
        + rules.Tail;

    /// <summary>The right text in transparent letters, so that the gap has its width; only the hints can be seen.</summary>
    string Placeholder(Blank blank)
    {
        var text = new StringBuilder();
        foreach (var (i, letter) in blank.correctText.Index())
        {
            if (i == 0 || blank.IsHint[i] != blank.IsHint[i - 1])
                text.Append(i == 0 ? "" : UTextCreate.ColorCloseTag).Append(UTextCreate.ColorOpenTag)
                    .Append(ColorUtils.ColorToHex(blank.IsHint[i] ? blankTextColor : Color.Clear)).Append('>');
            text.Append(letter);
        }
        return text + UTextCreate.ColorCloseTag;
    }

    /// <summary>One for each hidden letter, evenly spread over each run of them.</summary>
    void AddDots()
    {
        foreach (var (box, span) in Boxes.Zip(TextSpans.Find(taskTextMesh)).Where(pair => !pair.First.blank.isDone))
            foreach (int[] run in HiddenRuns(span, box.blank.IsHint))
            {
                var bounds = taskTextMesh.GetPhraseBounds(run[0], run[^1]).Rect;
                float width = bounds.Width / run.Length;
                foreach (var (i, _) in run.Index().Where(letter => !TextUtils.IsSpaceMark(taskTextMesh.text[letter.Item])))
                    box.AddDot(bounds with { X = bounds.X + i * width, Width = width }, blankTextColor);
            }
    }

    /// <summary>The letters of one run have the same number of hints before them.</summary>
    static IEnumerable<int[]> HiddenRuns(List<int> span, bool[] isHint) =>
        from letter in span.Take(isHint.Length).Index()
        where !isHint[letter.Index]
        group letter.Item by isHint.Take(letter.Index).Count(hint => hint) into run
        select run.ToArray();

    /// <summary>The nearest open blank that a held answer touches.</summary>
    public HideTextScript? Under(Rect answer) => Boxes
        .Where(box => !box.blank.isDone && Sheet.Shows(box.Object.Position) && box.Bounds.Overlaps(answer))
        .MinBy(box => Vec2.Distance(box.Object.Position, answer.Center));
}
