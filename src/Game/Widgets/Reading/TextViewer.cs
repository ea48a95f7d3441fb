namespace Quendrix;

/// <summary>
/// A long text to read, like a chapter of the Bible: headings, pictures and figures between the lines, and words and verses that
/// can be marked. Its owner calls <see cref="UpdateTextViewer"/> once a frame. A long text is laid out over several frames; who
/// asks for all of it gets all of it.
/// </summary>
public partial class TextViewer : QuendrixController
{
    [Flags]
    public enum Flag
    {
        None = 0,

        /// <summary>A mark reaches over the space behind its last word.</summary>
        WithSpaces = 1,

        /// <summary>Digits in plain text are those of verses.</summary>
        ConvertToSuperscript = 2,

        /// <summary>Two quick taps mark a verse. Otherwise the second one begins to mark words.</summary>
        SelectVerses = 4,

        DefaultBible = WithSpaces | ConvertToSuperscript | SelectVerses,
        DisableSelection = 8,
        HideSlider = 16,

        /// <summary>New marks leave those that were there.</summary>
        MultiSearch = 32,
    }

    const float GroundPosZ = -51, ScrollSeconds = 0.2f;

    /// <summary>The left and right margin together, so wide that the slider covers no letters.</summary>
    const float SideMargins = 8;

    static readonly Color paper = Color.Parse("FCF9F2");

    Sprite sprite = null!;
    SceneObject content = null!;
    ScrollingHelper scrollingHelper = null!;
    Flag _flags;
    Vec2 _viewSize, _contentExtends;

    /// <param name="text">One line is one paragraph.</param>
    /// <param name="contentWidth">0: the view without its margins.</param>
    /// <param name="items">Pictures and figures that the text names. They move into it.</param>
    /// <param name="contenExtends">Free space above and below the text.</param>
    /// <param name="createColliders">Without them nothing can be marked by hand.</param>
    /// <param name="additionalData">
    /// "skel", and a line for each figure: its name, how it waits and what it does when it is tapped, parted by ";".
    /// </param>
    public static TextViewer Create(SceneObject? pTrfm, Vec3 lPos, Vec2 viewSize, string text, float contentWidth = 0, SceneObject[]? items = null,
        Vec2 contenExtends = default, Flag flags = Flag.DefaultBible, float fontSizeMultiplyer = 1,
        Color bgColor = default, Color fontColor = default, bool createColliders = true, string additionalData = "")
    {
        var viewer = new SceneObject("TextViewer", pTrfm) { LocalPosition = lPos }.Add<TextViewer>();
        viewer._flags = createColliders ? flags : flags | Flag.DisableSelection;
        viewer._viewSize = viewSize;
        viewer._contentExtends = contenExtends;
        viewer.scale = Math.Clamp(fontSizeMultiplyer, 0.5f, 2);
        viewer.itemWidth = Math.Max(contentWidth > 0 ? contentWidth : viewSize.X - SideMargins * padding, padding);
        viewer.items = items;
        viewer.fontColor = fontColor;
        viewer.hasColliders = createColliders;
        viewer.ReadFigures(additionalData ?? "");
        viewer.Build(bgColor.Or(paper));
        viewer.Begin(text ?? "");
        return viewer;
    }

    void Build(Color ground)
    {
        sprite = TaskUtils.CreatePanel(Object, new(0, _viewSize.Y / 2, GroundPosZ), _viewSize, 0.1f);
        sprite.Object.Name = "tr_background";
        sprite.Anchor = Engine.Anchor.UpperCenter;
        sprite.Color = ground;
        sprite.OwnCanvas = true;
        content = new("content", sprite.Object);
        scrollingHelper = sprite.Object.Add<ScrollingHelper>();
        scrollingHelper.SetScrollController(content, Vec2.Zero, DirectionMode.Vertical, _viewSize, isSetMasks: true,
            fadeColor: ground.A >= 1 ? ground : default);
        Flags = _flags;
        FitGround();
    }

    void FitGround()
    {
        var solid = sprite.Object.Get<BoxCollider>()!;
        solid.Size = _viewSize;
        solid.Center = new(0, -_viewSize.Y / 2, 0);
    }

    public void Resize(Vec2 size)
    {
        _viewSize = size;
        sprite.Size = size / sprite.Scale.X;
        FitGround();
        scrollingHelper.ResizeView(size);
    }

    public Flag Flags
    {
        get => _flags;
        set
        {
            _flags = value;
            if (value.HasFlag(Flag.DisableSelection)) doMarking = tapOnParagraph = false;
            scrollingHelper.ShowSlider = !value.HasFlag(Flag.HideSlider);
        }
    }

    public Vec2 ViewSize => _viewSize;

    public Vec2 ContenSize
    {
        get
        {
            LayOutAll();
            return new(_viewSize.X, TextHeight - 2 * padding);
        }
    }

    /// <summary>The paragraphs, without the headings.</summary>
    public List<Paragraph> ParagraphsList
    {
        get
        {
            LayOutAll();
            return paragraphsList;
        }
    }

    public List<IQenText> HeadersList
    {
        get
        {
            LayOutAll();
            return headersList;
        }
    }

    public Vec2 SliderConstraints { set => scrollingHelper.SliderConstraints = value; }

    /// <summary>How far the text is scrolled up. Setting it scrolls there.</summary>
    public float ScrollPosition
    {
        get => scrollingHelper.Position.Y;
        set => scrollingHelper.AnimToPos(new(0, Within(value)), ScrollSeconds);
    }

    /// <summary>Jumps to a scroll position without an animation.</summary>
    public float SetScrollPos { set => scrollingHelper.Position = new(0, Within(value)); }

    /// <summary>Never beyond the ends: it would only spring back.</summary>
    float Within(float position)
    {
        LayOutAll();
        return Math.Clamp(position, 0, Overflow);
    }

    float Overflow => Math.Max(0, TextHeight - _viewSize.Y);

    public void SubscribeOnBottomReached(Action? callback) => scrollingHelper.scroller!.SubscribeOnScrollToBottom(callback);
}
