using Anchor = Quendrix.TaskUtils.Anchor;

namespace Quendrix;

/// <summary>
/// A text with blanks: each word in square brackets is a row of boxes, one for each letter, which fill when the word is found
/// (<see cref="SetWordDescriptions"/>). A text that is too long scrolls.
/// </summary>
public partial class TextWithMissingWords : QuendrixController
{
    const int FontSize = 27;
    const float ZoomStep = 0.1f;

    Vec2 areaSize;
    ScrollingHelper? scrolling;

    /// <summary>The words to be found, in capitals.</summary>
    public string[] words { get; private set; } = [];

    /// <summary>Null when the whole text is in sight.</summary>
    public ScrollingHandler? scroller => scrolling ? scrolling.scroller : null;

    /// <param name="parentTrf">Its collider is the area.</param>
    /// <param name="isScrollable">The text can be scrolled also when it fits.</param>
    /// <param name="paddingX">At the sides, in parts of a hundred of the screen.</param>
    /// <param name="textAlignment">Lines are centred or begin at the left; of a short text the middle ones stand in the middle of the height.</param>
    /// <param name="isShowFirstLetter">Each word begins with its first letter.</param>
    /// <param name="isShowWords">The words can be read from the start.</param>
    /// <param name="largestZoom">A short text grows up to this factor, as far as its area has room.</param>
    public static TextWithMissingWords CreateInstance(SceneObject parentTrf, string text, bool isScrollable = false, float paddingX = 0,
        Anchor textAlignment = Anchor.MiddleCenter, string bibleLinkColorStr = "#ffffffff", Color textColor = default,
        bool isShowFirstLetter = false, bool isShowWords = false, float largestZoom = 1)
    {
        var ground = Templates.Instantiate("Templates/Tasks/Common/BlankBackground", parentTrf)!;
        ground.Name = "TextWithMissingWords";
        var widget = ground.Add<TextWithMissingWords>();
        widget.SetArea(TaskUtils.GetAreaSize(parentTrf));

        float width = Math.Max(1, widget.areaSize.X - ScreenWidth * paddingX / 100);
        var label = UTextCreate.CreateUiTextGO(ground, "wordsMesh");
        label.gameObj.LocalPosition = new(0, -padding / 2, -1);
        label.lineSpacing = defaultFontLineSpacing * 1.4f;
        label.TextLinkColor = bibleLinkColorStr;
        label.NotBoxColliderForAllTextOnTextLink = true;
        bool isCentered = (int)textAlignment % 3 == 1;
        var color = textColor.Or(defaultBlackColor);
        label.Init(new(width, 0), FontSize, color, "", isCentered ? TextAlignment.UpperCenter : TextAlignment.UpperLeft, new(0.5f, 1));
        float view = widget.areaSize.Y - padding, side;
        for (float zoom = largestZoom; ; zoom = Math.Max(1, zoom - ZoomStep))
        {
            label.FontSize(zoom * FontSize);
            side = widget.FitBoxes(label, width, text, zoom);
            if (zoom <= 1 || label.preferredHeight + 2 * padding < view) break;
        }

        float height = label.preferredHeight;
        if (textAlignment is Anchor.MiddleLeft or Anchor.MiddleCenter or Anchor.MiddleRight && height + padding < view)
            label.gameObj.LocalPosition = new(0, (height - view) / 2, -1);
        widget.CreateBoxes(label, side, isShowFirstLetter, isShowWords);
        if (isScrollable || widget.areaSize.Y < height + padding) widget.AddScrolling(new(widget.areaSize.X, view), color);
        return widget;
    }

    /// <summary>The text's area hangs from the upper edge, and can neither be seen nor touched.</summary>
    void SetArea(Vec2 size)
    {
        areaSize = size;
        var ground = Object.Get<Sprite>()!;
        ground.Anchor = Engine.Anchor.UpperCenter;
        ground.Size = size;
        ground.Color = Color.Clear;
        Object.Get<BoxCollider2D>()?.Destroy();
        Object.LocalPosition = new(0, size.Y / 2, -1);
    }

    void AddScrolling(Vec2 view, Color lineColor)
    {
        scrolling = Object.Add<ScrollingHelper>();
        scrolling.SetScrollController(DirectionMode.Vertical, view, isSetMasks: true, contentAreaExtension: padding);
        scrolling.ShowLines(true, false, lineColor.WithAlpha(0.25f));
    }

    /// <summary>Handles scrolling; call it once a frame.</summary>
    public void UpdateScroll()
    {
        if (scrolling) scrolling.UpdateScrolling();
    }

    /// <summary>Scrolls to the first word that is still to be found, unless one can be seen.</summary>
    public void SetWordDescrPositionInVisibleArea()
    {
        var open = boxes.Where(word => !IsFound(word)).ToArray();
        if (open.Length > 0 && !Array.Exists(open, word => DistanceToView(word) == 0)) ScrollTo(open[0]);
    }

    void ScrollTo(SceneObject[] word)
    {
        if (scroller is not { } handler || DistanceToView(word) is not (not 0 and var distance)) return;
        float most = Math.Max(0, scrolling!.ContentSize.Y - scrolling.ViewSize.Y);
        handler.AnimToPos(Math.Clamp(handler.Position.Y + distance, 0, most), 0.4f, ease: Ease.OutQuad);
    }

    /// <summary>How far the text has to move up, or down when negative, until the word is in sight.</summary>
    float DistanceToView(SceneObject[] word)
    {
        if (!scrolling) return 0;
        float down = Object.Position.Y - word[0].Position.Y, room = 0.75f * word[0].Get<Sprite>()!.Size.Y;
        return down < room ? down - room : Math.Max(0, down + room - scrolling.ViewSize.Y);
    }
}
