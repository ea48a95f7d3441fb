namespace Quendrix.Engine;

/// <summary>
/// A text in a container. It is measured in the call that asks, and laid out again only after something changed
/// that moves letters. Boxes and bounds are in the object's own space.
/// </summary>
public sealed class Label : Visual, IShowsText
{
    const float DefaultOutline = 0.06f;
    static readonly Vec2 defaultShadow = new(0.03f, -0.06f);

    string text = "";
    TextFormat format = TextFormat.Default;
    Vec2 container, pivot = new(0.5f, 0.5f);
    float largest, smallest; // 0 while the size is fixed
    TextLook look = new(Color.White) { ShadowOffset = defaultShadow, OutlineWidth = DefaultOutline };
    [NotCloned] TextLayout? layout;

    public string Text { get => text; set => SetLayout(ref text, value ?? ""); }

    public string ShownText
    {
        get
        {
            var markup = Tags ? TextMarkup.Read(text, format.Style) : null;
            return markup is null ? text : string.Concat(text.Where((_, i) => !markup.IsTag(i)));
        }
    }

    /// <summary>Width and height that the text is laid out in; a side of 0 is no limit.</summary>
    public Vec2 Container { get => container; set => SetLayout(ref container, value); }

    /// <summary>The point of the container that stands on the object: (0, 0) lower left, (1, 1) upper right.</summary>
    public Vec2 Pivot { get => pivot; set => Set(ref pivot, value); }

    /// <summary>The size in use, chosen already when it is fitted. Setting it ends the fitting.</summary>
    public float FontSize
    {
        get => IsFitted ? Layout.Format.Size : format.Size;
        set
        {
            SetLayout(ref largest, 0);
            if (value != format.Size) Format = format with { Size = value };
        }
    }

    /// <summary>From now on the largest size between the two at which the text fits: whole ones, or tenths up to 5.</summary>
    public void FitBetween(float largest, float smallest)
    {
        SetLayout(ref this.largest, largest);
        SetLayout(ref this.smallest, smallest);
    }

    public bool IsFitted => largest > 0;

    public Font Font { get => format.Font; set { if (value != format.Font) Format = format with { Font = value }; } }
    public FontStyle Style { get => format.Style; set { if (value != format.Style) Format = format with { Style = value }; } }
    public TextAlignment Alignment { get => format.Alignment; set { if (value != format.Alignment) Format = format with { Alignment = value }; } }
    public bool AlignByInk { get => format.AlignByInk; set { if (value != format.AlignByInk) Format = format with { AlignByInk = value }; } }
    public bool Wrap { get => format.Wrap; set { if (value != format.Wrap) Format = format with { Wrap = value }; } }
    public bool Truncate { get => format.Truncate; set { if (value != format.Truncate) Format = format with { Truncate = value }; } }
    public float LineSpacing { get => format.LineSpacing; set { if (value != format.LineSpacing) Format = format with { LineSpacing = value }; } }
    public float LetterSpacing
    {
        get => format.LetterSpacing;
        set { if (value != format.LetterSpacing) Format = format with { LetterSpacing = value }; }
    }

    /// <summary>Whether tags are read. Off for what people typed.</summary>
    public bool Tags { get => format.Tags; set { if (value != format.Tags) Format = format with { Tags = value }; } }

    /// <summary>All of the above at once, with the size in use. Other texts can be measured with it.</summary>
    public TextFormat Format
    {
        get => IsFitted ? Layout.Format : format;
        set => SetLayout(ref format, value);
    }

    public Color? Shadow { get => look.Shadow; set => Set(ref look, look with { Shadow = value }); }

    /// <summary>As a part of the font size, like the outline's width.</summary>
    public Vec2 ShadowOffset { get => look.ShadowOffset; set => Set(ref look, look with { ShadowOffset = value }); }
    public Color? Outline { get => look.Outline; set => Set(ref look, look with { Outline = value }); }
    public float OutlineWidth { get => look.OutlineWidth; set => Set(ref look, look with { OutlineWidth = value }); }

    /// <summary>Of the whole text without wrapping.</summary>
    public float PreferredWidth => TextMeasure.PreferredWidth(text, Format);

    /// <summary>Wrapped to the container.</summary>
    public float PreferredHeight => Layout.Height;

    /// <summary>Of the lines as they stand.</summary>
    public float RenderedWidth => Layout.Width;
    public float RenderedHeight => Layout.Height;

    public int LineCount => Layout.LineCount;
    public int LineStart(int line) => Layout.LineStart(line);
    public int LineOf(int character) => Layout.LineOf(character);

    /// <summary>The box of a character of the text, tags counted; the one behind the last is the text's end.</summary>
    public Rect CharacterBox(int character) => FromCorner(Layout.CharacterBox(character));

    /// <summary>What the letters from first to last really cover.</summary>
    public Rect InkBox(int first, int last) => FromCorner(Layout.InkBox(first, last));

    public override Rect LocalBounds => FromCorner(Layout.Bounds);

    /// <summary>For shadows, outlines, larger letters and the marks of other scripts.</summary>
    internal override float Overhang => Layout.Format.Size;

    protected internal override void Draw(DrawContext to)
    {
        if (text.Length == 0) return;
        to.Canvas.Save();
        to.Canvas.Translate(Corner.X, Corner.Y);
        Layout.Draw(to.Canvas, look with { Color = Color });
        to.Canvas.Restore();
    }

    protected internal override void OnDestroy() => layout?.Dispose();

    TextLayout Layout => layout ??= new TextLayout(text, IsFitted ? format with { Size = FittedSize } : format, container);

    float FittedSize => TextMeasure.LargestSize(text, format, container, largest, smallest, largest > 5 ? 1 : 0.1f);

    /// <summary>The upper left corner of the container.</summary>
    Vec2 Corner => new(-pivot.X * container.X, (1 - pivot.Y) * container.Y);

    Rect FromCorner(Rect r) => r with { X = r.X + Corner.X, Y = r.Y + Corner.Y };

    /// <summary>Sets what the places of the letters depend on.</summary>
    void SetLayout<T>(ref T field, T value)
    {
        if (!Set(ref field, value)) return;
        layout?.Dispose();
        layout = null;
    }
}
