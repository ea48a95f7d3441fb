namespace Quendrix;

/// <summary>
/// A text on the screen, made by <see cref="UTextCreate"/>. It gets a container in its parent's units, and either one size
/// or two between which it finds the largest that fits. 60 is the normal size. Words in braces become links.
/// </summary>
public interface IQenText
{
    TextAlignment alignment { get; set; }

    /// <summary>By what is seen instead of the lines' height: a single letter stands in the very middle of its tile.</summary>
    bool alignByGeometry { get; set; }

    float fontSize { get; }
    HorizontalWrapMode horizontalOverflow { get; set; }
    VerticalWrapMode verticalOverflow { get; set; }
    FontStyle fontStyle { get; set; }

    /// <summary>Of the whole text in one line.</summary>
    float preferredWidth { get; }

    /// <summary>Of the text as it is wrapped.</summary>
    float preferredHeight { get; }

    float lineSpacing { get; set; }

    /// <summary>Whether tags are read. Off for what people typed.</summary>
    bool richText { get; set; }

    /// <summary>Reads back as it is shown, with line breaks and tags that were put in.</summary>
    string text { get; set; }

    /// <summary>Drawn over others at equal depth.</summary>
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

    /// <summary>Added after every letter, in units of the normal size.</summary>
    float characterSpacing { get; set; }

    TextInfoS TextInfo { get; }
    void ForceMeshUpdate();
    float fontSizeUsedForBestFit { get; }
    bool Visible { get; set; }
    void SetOutline(Color color);

    /// <summary>An offset of zero keeps the one it had.</summary>
    void SetShadow(Color color, Vec2 offset = default);

    void DoColor(Color hideColor, float duration, Action? callback = null);

    /// <summary>Stops where it is.</summary>
    void DoColorKill();

    bool canvasOverrideSorting { get; set; }

    /// <summary>Like all places and boxes here in the space of the object's parent.</summary>
    Vec3 GetCharPosition(int charIndex);

    /// <summary>Without tags.</summary>
    string GetParsedText();

    /// <summary>With a line break wherever a line ends. The text itself stays as it is.</summary>
    string SetHyphenedText();

    string GetHyphenedText();

    /// <summary>Around the characters from first to last, as far as they stand on the first one's line.</summary>
    Box GetPhraseBounds(int firstCharacterIndex, int lastCharacterIndex);

    /// <summary>What the letters really cover, in the text's own space.</summary>
    Box GetPhraseBoundsFromVertex(int firstCharacterIndex, int lastCharacterIndex);

    Box GetWordBounds(int wordIdx);

    /// <summary>How large another text would be here.</summary>
    Vec2 GetPreferredValues(string textStr);

    void SetCharsInfo();
    void SetFont(string name);

    /// <summary>From now on the largest size between the two at which the text fits.</summary>
    void FontSize(float fontSizeMax, float fontSizeMin);

    void FontSize(float size);

    void Init(Vec2 TextContainerSize, float FontSize, Color color, string text,
        TextAlignment alignment = TextAlignment.MiddleCenter, Vec2 pivot = default);

    void Init(Vec2 TextContainerSize, float FontSizeMin, float FontSizeMax, Color color, string text,
        TextAlignment alignment = TextAlignment.MiddleCenter, Vec2 pivot = default);

    /// <summary>"#RRGGBBAA". Empty texts are ignored.</summary>
    string TextLinkColor { get; set; }

    /// <summary>Braces stay braces.</summary>
    bool ForceNotCreateTextLink { get; set; }

    /// <summary>A single link is touched on its own words only, not on the whole text.</summary>
    bool NotBoxColliderForAllTextOnTextLink { get; set; }

    BoxCollider AddBoxCollider();
    QenTextBase.TextFitMode FitMode { get; set; }
    TextLinkObjsController? LinkCtrl { get; }
}
