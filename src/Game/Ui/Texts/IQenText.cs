namespace Quendrix;

/// <summary>
/// A text on the screen, made by <see cref="UTextCreate"/>. It gets a container in its parent's units, and either one size
/// or two between which it finds the largest that fits. 60 is the normal size. Words in braces become links.
/// </summary>
public interface IQenText
{
    TextAlignment alignment { get; set; }

    /// <summary>Aligns by the visible glyphs instead of the line height, so that a single letter is centred on its tile.</summary>
    bool alignByGeometry { get; set; }

    float fontSize { get; }
    HorizontalWrapMode horizontalOverflow { get; set; }
    VerticalWrapMode verticalOverflow { get; set; }
    FontStyle fontStyle { get; set; }

    /// <summary>The width of the whole text in one line.</summary>
    float preferredWidth { get; }

    /// <summary>The height of the wrapped text.</summary>
    float preferredHeight { get; }

    float lineSpacing { get; set; }

    /// <summary>Whether tags are read. Off for what people typed.</summary>
    bool richText { get; set; }

    /// <summary>Reading gives the text as shown, including inserted line breaks and tags.</summary>
    string text { get; set; }

    /// <summary>When set, the text is drawn over other visuals at the same depth.</summary>
    bool EnableCanvas { get; set; }

    Vec2 TextContainerSize { get; set; }
    Color color { get; set; }
    SceneObject rectTransform { get; }

    /// <summary>The point of the container that stands on the object: (0, 0) lower left, (1, 1) upper right.</summary>
    Vec2 Pivot { get; set; }

    SceneObject gameObj { get; }
    SceneObject transf { get; }
    float renderedHeight { get; }
    float renderedWidth { get; }

    /// <summary>Space added after every letter, in units of the normal font size.</summary>
    float characterSpacing { get; set; }

    TextInfoS TextInfo { get; }
    void ForceMeshUpdate();
    float fontSizeUsedForBestFit { get; }
    bool Visible { get; set; }
    void SetOutline(Color color);

    /// <summary>Sets the shadow. A zero offset keeps the current offset.</summary>
    void SetShadow(Color color, Vec2 offset = default);

    void DoColor(Color hideColor, float duration, Action? callback = null);

    /// <summary>Stops the colour animation at its current colour.</summary>
    void DoColorKill();

    bool canvasOverrideSorting { get; set; }

    /// <summary>The position of a character in the space of the object's parent, like all positions and boxes here.</summary>
    Vec3 GetCharPosition(int charIndex);

    /// <summary>The text without tags.</summary>
    string GetParsedText();

    /// <summary>Returns the text with a line break at each line end, without changing the label.</summary>
    string SetHyphenedText();

    string GetHyphenedText();

    /// <summary>The box around the characters from first to last, limited to the first one's line.</summary>
    Box GetPhraseBounds(int firstCharacterIndex, int lastCharacterIndex);

    /// <summary>The box that the glyphs really cover, in the text's own space.</summary>
    Box GetPhraseBoundsFromVertex(int firstCharacterIndex, int lastCharacterIndex);

    Box GetWordBounds(int wordIdx);

    /// <summary>The size that another text would have in this label.</summary>
    Vec2 GetPreferredValues(string textStr);

    void SetCharsInfo();
    void SetFont(string name);

    /// <summary>Switches to the largest font size between the two at which the text fits.</summary>
    void FontSize(float fontSizeMax, float fontSizeMin);

    void FontSize(float size);

    /// <summary>Where one word of a centred text stands alone on the last line, makes the container narrower, as long as that takes no more lines.</summary>
    void BreakEvenly();

    void Init(Vec2 TextContainerSize, float FontSize, Color color, string text,
        TextAlignment alignment = TextAlignment.MiddleCenter, Vec2 pivot = default);

    void Init(Vec2 TextContainerSize, float FontSizeMin, float FontSizeMax, Color color, string text,
        TextAlignment alignment = TextAlignment.MiddleCenter, Vec2 pivot = default);

    /// <summary>The colour of links as "#RRGGBBAA". An empty value is ignored.</summary>
    string TextLinkColor { get; set; }

    /// <summary>When set, words in braces don't become links.</summary>
    bool ForceNotCreateTextLink { get; set; }

    /// <summary>When set, a single link reacts only on its own words, not on the whole text.</summary>
    bool NotBoxColliderForAllTextOnTextLink { get; set; }

    BoxCollider AddBoxCollider();
    QenTextBase.TextFitMode FitMode { get; set; }
    TextLinkObjsController? LinkCtrl { get; }
}
