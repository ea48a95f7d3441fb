namespace Quendrix;

public partial class TextViewer
{
    const float NormalFontSize = 26, BodyLineSpacing = 1.5f;

    /// <summary>Some sixty letters: the eye finds the next line easily.</summary>
    const float LongestLine = 30 * NormalFontSize;

    /// <summary>Characters that are set in one frame.</summary>
    const int Portion = 3000;

    readonly List<Paragraph> paragraphsList = [];
    readonly List<IQenText> headersList = [];
    readonly Queue<string> linesToCome = new();
    float scale, itemWidth;
    Color fontColor;
    bool hasColliders;

    /// <summary>Where the next line goes.</summary>
    float y;

    float TextWidth => Math.Min(itemWidth, LongestLine * scale);

    /// <summary>As far as it is set, with the space above and below.</summary>
    float TextHeight => _contentExtends.Y - y;

    void Begin(string text)
    {
        foreach (var line in text.Replace("\r", "").Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            linesToCome.Enqueue(line);
            if (ItemNamedBy(line) is { } item) Park(item);
        }
        y = -3 * padding - _contentExtends.X;
    }

    void LayOutAll() => LayOut(int.MaxValue);

    void LayOut(int characters)
    {
        if (linesToCome.Count == 0) return;
        while (characters > 0 && linesToCome.TryDequeue(out var line))
        {
            characters -= line.Length;
            LayOut(line);
        }
        scrollingHelper.UpdateContentSize(new(_viewSize.X, TextHeight));
    }

    void LayOut(string line)
    {
        if (ItemNamedBy(line) is { } item)
        {
            PlaceItem(item);
            return;
        }
        if (items is not null) line = line.Replace("[", "").Replace("]", "");
        y -= 1.8f * padding * scale;
        if (line == "") y -= 1.2f * padding * scale;
        else PlaceText(Markup.Read(line));
    }

    void PlaceText(Markup line)
    {
        var label = UTextCreate.CreateUiTextGO(content, "Text", isCanvas: false);
        label.NotBoxColliderForAllTextOnTextLink = true;
        label.Pivot = new(0.5f, 1);
        label.alignment = line.Alignment;
        label.color = line.Color.Or(fontColor).Or(ColorUtils.quendrixColors[QuendrixColors.TextDefault]);
        if (line.IsHeading) label.fontStyle = FontStyle.Bold;
        label.lineSpacing = line.IsHeading ? customFontLineSpacing : BodyLineSpacing;
        label.TextContainerSize = new(TextWidth, 60);
        label.FontSize(line.FontSize * scale);
        label.text = line.IsHeading ? line.Text : RaiseNumbers(TypographTextProc(line.Text));
        if (line.IsHeading && label.preferredWidth >= 0.95f * TextWidth) label.alignment = TextAlignment.UpperLeft;
        float height = label.preferredHeight;
        label.TextContainerSize = new(TextWidth, height);
        label.gameObj.LocalPosition = new(0, y, -0.5f);

        if (line.IsHeading)
        {
            label.gameObj.Name = $"header{line.Level}_{paragraphsList.Count}";
            headersList.Add(label);
        }
        else
        {
            if (hasColliders) AddCollider(label.gameObj, new(TextWidth, height));
            AddParagraph(ParagraphType.Text, label.gameObj);
            y -= 2 * padding * scale;
        }
        y -= height;
    }

    static void AddCollider(SceneObject text, Vec2 size)
    {
        var collider = text.Add<BoxCollider2D>();
        collider.Size = size / text.LocalScale.Y;
        collider.Offset = new(0, -collider.Size.Y / 2);
    }

    Paragraph AddParagraph(ParagraphType type, SceneObject o)
    {
        var paragraph = new Paragraph(paragraphsList.Count, type, o, _flags.HasFlag(Flag.ConvertToSuperscript));
        o.Name = $"contentItem{paragraph.id}_{type}";
        paragraphsList.Add(paragraph);
        return paragraph;
    }
}
