/*
 * Joins the text interface of the game to a Label, which does the drawing. Most properties pass
 * straight through to the label; lengths given in font units are divided by its fixed size of 60.
 * The Init methods set up a text in one go: container and size first, then looks, and the words
 * last. Layout, measuring and links build on the same label.
 */
namespace Quendrix;

/// <summary>The text on a label. The whole object is scaled by its font size, and the label's own size stays at 60.</summary>
public sealed partial class UiText : QenTextBase, IQenText
{
    const float NormalSize = TextFormat.NormalSize;

    /// <summary>Lines stand a little closer than the font has them.</summary>
    const float LineSpacing = 0.85f;

    Label label = null!;
    /// <summary>
    /// The latest colour change, kept so that DoColorKill can stop it.
    /// </summary>
    Tween? colorTween;

    protected override void OnCreate()
    {
        if (label) return; // a copy
        label = Object.GetOrAdd<Label>();
        label.LineSpacing = LineSpacing * QuendrixController.defaultFontLineSpacing;
    }

    public SceneObject rectTransform => Object;
    public SceneObject gameObj => Object;
    public SceneObject transf => Object;

    public TextAlignment alignment { get => label.Alignment; set => label.Alignment = value; }
    public bool alignByGeometry { get => label.AlignByInk; set => label.AlignByInk = value; }
    public FontStyle fontStyle { get => label.Style; set => label.Style = value; }
    public float lineSpacing { get => label.LineSpacing; set => label.LineSpacing = value; }
    public bool richText { get => label.Tags; set => label.Tags = value; }
    public Vec2 Pivot { get => label.Pivot; set => label.Pivot = value; }
    public bool Visible { get => label.Enabled; set => label.Enabled = value; }
    public Color color { get => label.Color; set => label.Color = value; }
    public bool EnableCanvas { get => label.OwnCanvas; set => label.OwnCanvas = value; }
    public bool canvasOverrideSorting { get => label.OwnCanvas; set => label.OwnCanvas = value; }

    public HorizontalWrapMode horizontalOverflow
    {
        get => label.Wrap ? HorizontalWrapMode.Wrap : HorizontalWrapMode.Overflow;
        set => label.Wrap = value == HorizontalWrapMode.Wrap;
    }

    public VerticalWrapMode verticalOverflow
    {
        get => label.Truncate ? VerticalWrapMode.Truncate : VerticalWrapMode.Overflow;
        set => label.Truncate = value == VerticalWrapMode.Truncate;
    }

    /// <summary>
    /// The label keeps the spacing as a share of the letter size: 6 is stored as 0.1.
    /// </summary>
    public float characterSpacing
    {
        get => label.LetterSpacing * NormalSize;
        set => label.LetterSpacing = value / NormalSize;
    }

    /// <summary>
    /// Accepts a path as well as a bare name, as folder and extension are cut off. An unknown font
    /// gives the default one.
    /// </summary>
    public void SetFont(string name) => label.Font = Font.Find(Path.GetFileNameWithoutExtension(name)) ?? Font.Default;

    public void SetOutline(Color color) => label.Outline = color;

    public void SetShadow(Color color, Vec2 offset = default)
    {
        label.Shadow = color;
        // A zero offset means "not given" and leaves the label's present offset.
        if (offset != Vec2.Zero) label.ShadowOffset = offset / NormalSize;
    }

    public void DoColor(Color hideColor, float duration, Action? callback = null)
    {
        colorTween = label.ColorTo(hideColor, duration);
        if (callback is not null) colorTween.Then(callback);
    }

    public void DoColorKill() => colorTween?.Kill();

    public void Init(Vec2 TextContainerSize, float FontSize, Color color, string text, TextAlignment alignment, Vec2 pivot)
    {
        this.TextContainerSize = TextContainerSize;
        this.FontSize(FontSize);
        Init(color, text, alignment, pivot);
    }

    /// <summary>
    /// Takes the smallest size first, while FontSize takes the largest first, hence the swap below.
    /// </summary>
    public void Init(Vec2 TextContainerSize, float FontSizeMin, float FontSizeMax, Color color, string text, TextAlignment alignment, Vec2 pivot)
    {
        this.TextContainerSize = TextContainerSize;
        FontSize(FontSizeMax, FontSizeMin);
        Init(color, text, alignment, pivot);
    }

    /// <summary>
    /// The text has to come last: setting it lays it out and makes its links, whose colour depends
    /// on the text's colour and whose touch area may depend on the pivot. Container and size are
    /// already known by then, so the words are laid out with their final values.
    /// </summary>
    void Init(Color color, string text, TextAlignment alignment, Vec2 pivot)
    {
        this.color = color;
        this.alignment = alignment;
        Pivot = pivot;
        this.text = text;
    }
}
