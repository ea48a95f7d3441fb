namespace Quendrix;

/// <summary>
/// A field to write in. A tap selects it and opens the keyboard, whose whole text it shows from then on. Its owner calls
/// <see cref="UpdateInputText"/> once a frame. Text in one line shrinks to stay in the field; several lines scroll. The field hangs
/// down from its object.
/// </summary>
public partial class QenInputText : QuendrixController
{
    [Flags]
    public enum Flag
    {
        None = 0,

        /// <summary>Keeps line breaks, and scrolls.</summary>
        Multiline = 1,

        /// <summary>The field doesn't scroll by itself.</summary>
        DisableScrolling = 2,

        /// <summary>A tap in the text moves the cursor there.</summary>
        Insert = 4,

        ChatDefault = Multiline | DisableScrolling | Insert,

        /// <summary>A tap on anything else closes the keyboard.</summary>
        OutsideTap = 8,

        /// <summary>Shows stars.</summary>
        Password = 16,
    }

    const float PlaceholderAlpha = 0.5f, SmallestFont = 8;

    /// <summary>Around the text and the cursor, and nothing else of a dialog.</summary>
    const float MaskPosZ = -0.4f, MaskThickness = 1.2f;

    IQenText allTextMesh = null!;
    Sprite box = null!;
    BoxCollider boxCollider = null!;
    ScrollingHelper? scrollingHelper;
    float fontSize, bottomYposDef;
    Vec2 _size, _defaultSize;
    string _dummyText = "";
    Color _textColor = ColorUtils.quendrixColors[QuendrixColors.TextDefault];
    Color _bgColor = ColorUtils.quendrixColors[QuendrixColors.InputTextDefaultBack];
    Color _bgSelectedColor = Color.Parse("D6D6D6");

    /// <summary>The one that was made last.</summary>
    static QenInputText? instance;
    public static bool IsInstance => instance;

    /// <summary>When set, the background changes colour while the field is selected.</summary>
    public bool selectEffect;

    public new int Id { get; set; }
    public Flag Flags { get; set; }
    public int CharCountMax { get; set; } = 5000;
    public bool IsSelected { get; private set; }

    /// <summary>While set, the field ignores typing and taps.</summary>
    public bool Pause { get; set; }

    /// <summary>Gets the id of a field that was selected.</summary>
    public Action<int>? OnSelect { get; set; }

    /// <summary>Called with the height that the text needs when typing has changed it.</summary>
    public Action<float>? OnTextHeightChange { get; set; }

    public void SubscribeOnSelect(Action<int>? callback) => OnSelect = callback;
    public void SubscribeOnTextHeight(Action<float>? callback) => OnTextHeightChange = callback;

    /// <param name="name">By which taps on it are known.</param>
    /// <param name="pos">The middle of its upper edge.</param>
    /// <param name="pen">A pencil writes in place of a cursor.</param>
    public static QenInputText CreateNewObj(string name, SceneObject? parentTrf, Vec2 size, Vec3 pos,
        TextAlignment textAlignment = TextAlignment.UpperLeft, bool pen = false, float fontSize = 30, Flag flags = Flag.None)
    {
        var area = Templates.Instantiate("Templates/Tasks/Common/prefArea1", parentTrf)!;
        area.Name = name == "" ? "scrollArea" : name;
        area.LocalPosition = pos;
        instance = area.Add<QenInputText>();
        // Taps move the cursor only after a later call has switched that on.
        instance.Flags = flags & ~Flag.Insert;
        instance.Build(size, textAlignment, pen, fontSize);
        return instance;
    }

    void Build(Vec2 size, TextAlignment alignment, bool pen, float fontSize)
    {
        this.fontSize = fontSize;
        bottomYposDef = Object.LocalPosition.Y - size.Y;
        box = Object.Get<Sprite>()!;
        box.SpriteName = "primitiv_9s_white";
        box.Borders = Borders.All(0.125f);
        box.Anchor = Anchor.UpperCenter;
        box.Color = _bgColor;
        boxCollider = Object.Get<BoxCollider>()!;

        allTextMesh = UTextCreate.CreateUiTextGO(Object, "prefTextMesh");
        allTextMesh.richText = false;
        allTextMesh.ForceNotCreateTextLink = true;
        allTextMesh.alignment = alignment;
        allTextMesh.Pivot = new(0.5f, 1);
        allTextMesh.gameObj.LocalPosition = new(0, -Inset, -1);
        if (Has(Flag.Multiline))
        {
            allTextMesh.FontSize(fontSize);
            scrollingHelper = Object.Add<ScrollingHelper>();
            scrollingHelper.SetScrollController(DirectionMode.Vertical, size, isSetMasks: true);
            foreach (var mask in (Mask[])[scrollingHelper.TopMask!, scrollingHelper.BottomMask!])
            {
                mask.Object.LocalPosition = mask.Object.LocalPosition.WithZ(MaskPosZ);
                mask.Thickness = MaskThickness;
            }
        }
        else
        {
            allTextMesh.FitMode = QenTextBase.TextFitMode.FitEachLine;
            allTextMesh.FontSize(fontSize, SmallestFont);
        }
        SetSize = size;
        if (!Has(Flag.Multiline)) CharCountMax = (int)(Room.X / allTextMesh.GetPreferredValues("j").X);
        CreateCursor(pen);
        DummyText = Localization.Translate("InputDummyText");
    }

    bool Has(Flag flag) => (Flags & flag) != 0;

    static float Inset => padding * 0.8f;

    /// <summary>The size that is left for the text inside the field.</summary>
    Vec2 Room => _size - 2 * new Vec2(Inset, Inset);

    public Vec2 Size
    {
        get => _size;
        set
        {
            _size = value;
            box.Size = value;
            boxCollider.Size = value;
            boxCollider.Center = new(0, -value.Y / 2);
            allTextMesh.TextContainerSize = Room;
            if (scrollingHelper)
            {
                scrollingHelper.ResizeView(value);
                SizeMasks();
            }
            // Listeners answer a new height by setting the size.
            Show(tellHeight: false);
        }
    }

    /// <summary>Sets the size, and also the default size of the empty field.</summary>
    public Vec2 SetSize
    {
        set
        {
            _defaultSize = value;
            Size = value;
        }
    }

    public string allText1 { get; private set; } = "";

    public string Text
    {
        get => allText1;
        set
        {
            allText1 = value ?? "";
            if (IsTyping) TouchScreenKeyb.setText(allText1);
            Show();
        }
    }

    /// <summary>The placeholder of the empty field.</summary>
    public string DummyText
    {
        set
        {
            _dummyText = value;
            Show();
        }
    }

    void Show(bool tellHeight = true)
    {
        bool isEmpty = allText1 == "";
        allTextMesh.text = isEmpty ? _dummyText : Has(Flag.Password) ? new('*', allText1.Length) : allText1;
        allTextMesh.color = _textColor.WithAlpha(isEmpty ? PlaceholderAlpha : _textColor.A);
        if (scrollingHelper) FitLines(isEmpty ? Room.Y : Math.Max(Room.Y, allTextMesh.preferredHeight), tellHeight);
        PlaceCursor();
    }

    void FitLines(float height, bool tellHeight)
    {
        if (Math.Abs(height - allTextMesh.TextContainerSize.Y) < 0.5f) return;
        allTextMesh.TextContainerSize = new(Room.X, height);
        scrollingHelper!.UpdateContentSize(new(_size.X, height + 2 * Inset));
        SizeMasks();
        if (tellHeight) OnTextHeightChange?.Invoke(Math.Max(_defaultSize.Y, height + 2 * Inset));
    }

    /// <summary>Sets the colours; a transparent background keeps the current one.</summary>
    public void SetColorScheme(Color text, Color bg = default, Color bgSelected = default)
    {
        _textColor = text;
        if (bg != default) _bgColor = bg;
        if (bgSelected != default) _bgSelectedColor = bgSelected;
        ShowSelection();
        Show();
    }

    void ShowSelection() => box.Color = IsSelected && selectEffect ? _bgSelectedColor : _bgColor;

    public void UpdateMask(Vec2 viewSize)
    {
        if (!scrollingHelper) return;
        scrollingHelper.UpdateMask(viewSize);
        SizeMasks();
    }

    /// <summary>No further than the text can be moved out of the field.</summary>
    void SizeMasks()
    {
        float height = scrollingHelper!.ContentSize.Y;
        foreach (var mask in (Mask[])[scrollingHelper.TopMask!, scrollingHelper.BottomMask!]) mask.Size = new(_size.X, height);
    }
}
