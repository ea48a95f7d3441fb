using Quendrix.Models.Tasks;
using static Quendrix.QuendrixController;

namespace Quendrix.TaskScripts;

/// <summary>The answers that a code lock has given up, as a text that scrolls when it is longer than its room.</summary>
sealed class AnswerList
{
    const float UsualFontSize = 30;
    const string OpenColor = "#5A342255";

    readonly IQenText label;
    readonly ScrollingHelper scroller;
    readonly Vec2 view;

    /// <param name="isSingle">The only answer stands in the middle of the height.</param>
    public AnswerList(SceneObject parent, Vec2 view, float middleY, Task.Area area, bool isSingle)
    {
        this.view = view;
        var holder = new SceneObject("AnswerTexts", parent) { LocalPosition = new(0, middleY + view.Y / 2, -1) };
        var content = new SceneObject("content", holder);
        var color = area.fontColor.Or(ColorUtils.quendrixColors[QuendrixColors.TextDefault]);
        label = UTextCreate.CreateUiTextGO(content, "AnswersTextContainer", isCanvas: false);
        label.fontStyle = FontStyle.Bold;
        label.Init(view, area.itemsFontSize > 0 ? area.itemsFontSize : UsualFontSize, color, "",
            (TextAlignment)((int)area.itemsAlignment % 3 + (isSingle ? 3 : 0)), new(0.5f, 1));
        label.verticalOverflow = VerticalWrapMode.Overflow;
        scroller = holder.Add<ScrollingHelper>();
        scroller.SetScrollController(content, view, DirectionMode.Vertical, view, isSetMasks: true);
    }

    /// <param name="toEnd">Scrolls down to the last answer.</param>
    public void Show(string text, bool toEnd)
    {
        label.text = string.Join('\n',
            text.Split('\n').Reverse().SkipWhile(line => line.EndsWith(LockPuzzle.OpenLine, StringComparison.Ordinal)).Reverse());
        float answersHeight = label.preferredHeight;
        label.text = text.Replace(LockPuzzle.OpenLine, $"{UTextCreate.ColorOpenTag}{OpenColor}>{LockPuzzle.OpenLine}{UTextCreate.ColorCloseTag}");
        scroller.UpdateContentSize(view.WithY(label.preferredHeight));
        if (toEnd) scroller.Position = new(0, Math.Max(answersHeight - view.Y, 0));
    }

    public void Update()
    {
        if (label.preferredHeight > view.Y) scroller.UpdateScrolling();
    }
}
