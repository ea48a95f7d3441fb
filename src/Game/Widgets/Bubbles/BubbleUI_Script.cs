using System.Numerics;

namespace Quendrix;

/// <summary>
/// A speech bubble with a title, a smaller subtitle and an answer, as large as they fit. "Title [subtitle]" is one text: what
/// begins with a bracket is all title.
/// </summary>
public partial class BubbleUI_Script : QuendrixController
{
    const string TemplatePath = "Templates/Tasks/Common/BubbleUI";

    /// <summary>What is kept of a picture's edge when it is stretched, and how high a bubble without a text is.</summary>
    const float Edge = 16, BlankHeight = 115;

    static readonly Color usualInk = new(0.15f, 0.15f, 0.15f);

    Sprite body = null!;
    IQenText? title, subtitle, answer;
    BoxCollider? boxCollider;
    Vec2 _fitSize;
    Vector4 _padding;
    TextAlignment _textAlignment;

    // May be set between the making and the next filling.
    public QenTextBase.TextFitMode fitMode;
    public bool NotBoxColliderForAllTextOnTextLink;

    /// <summary>Colours in hexadecimal; empty means the title's colour.</summary>
    public string linkColorStr = "", subTitleColorStr = "";

    /// <summary>The size of these texts relative to the title.</summary>
    public float subFontScaleDef = 1.2f, answerFontScaleDef = 1.15f;

    public string GetTitleText { get; private set; } = "";
    public string SubTitleText { get; private set; } = "";
    public string GetAnswerText { get; private set; } = "";
    public IQenText? TitleTextMesh => title;
    public IQenText? SubTitleTextMesh => subtitle;

    public Color TextColor
    {
        get => title?.color ?? Color.Clear;
        set
        {
            if (title is not null) title.color = value;
        }
    }

    /// <summary>When set, the texts are drawn over other visuals at the same depth.</summary>
    public bool IsCanvas
    {
        get => body.OwnCanvas;
        set
        {
            foreach (var sprite in Shapes) sprite.OwnCanvas = value;
        }
    }

    /// <param name="fitSize">Of the bubble, without its tail.</param>
    /// <param name="posZ">Makes no difference: it lies where its parent does.</param>
    /// <param name="padding">Free space in it: left, top, right, bottom.</param>
    /// <param name="spriteResurcePath">The picture of its body; the usual one when empty.</param>
    /// <param name="subTitleColorStr">Of the links too, unless they have a colour of their own.</param>
    public static BubbleUI_Script Create(string sText, Vec2 fitSize, string nameBubble, SceneObject? parent,
        float posZ = 0, bool tileRightOrient = false, float tailYpos = 0, float tailXpos = 0, Vector4 padding = default,
        string spriteResurcePath = "", Color bgColor = default, Color textColor = default, Color textShadowColor = default,
        bool boxCollider = false, TaskUtils.Anchor textAlignment = TaskUtils.Anchor.MiddleCenter, string subTitleColorStr = "", string linkColorStr = "")
    {
        var bubble = Templates.Instantiate(TemplatePath)!.Get<BubbleUI_Script>()!;
        (bubble.subTitleColorStr, bubble.linkColorStr) = (subTitleColorStr, linkColorStr == "" ? subTitleColorStr : linkColorStr);
        bubble.BubbleInit(sText, fitSize, nameBubble, parent, posZ, tileRightOrient, tailYpos, tailXpos, padding,
            spriteResurcePath, bgColor, textColor, textShadowColor, boxCollider, textAlignment);
        return bubble;
    }

    /// <param name="fontHighLightColor">Of links in the title.</param>
    public SceneObject BubbleInit(string titleText, Vec2 fitSize, string name, SceneObject? parent, float posZ = 0, bool bRightOrient = false,
        float tailYpos = 0, float tailXpos = 0, Vector4 padding = default, string spriteResurcePath = "",
        Color bgColor = default, Color textColor = default, Color textShadowColor = default, bool boxCollider = false,
        TaskUtils.Anchor textAlignment = TaskUtils.Anchor.MiddleCenter, Color fontHighLightColor = default)
    {
        (_fitSize, _padding, _textAlignment) = (fitSize, padding, ((Anchor)textAlignment).ToTextAlignment());
        Object.Name = name;
        Object.SetParent(parent, keepWorld: false);
        Object.LocalPosition = Vec3.Zero;
        if (boxCollider) this.boxCollider = Object.Add<BoxCollider>();

        body = Object.Find("bubbleSprite")!.Get<Sprite>()!;
        if (spriteResurcePath != "" && Assets.Picture(spriteResurcePath) is { } picture) SetPicture(body, picture);
        body.Color = bgColor;
        IsCanvas = true;
        BodySize = titleText == "" ? fitSize.WithY(BlankHeight) : fitSize;
        SetTail(bRightOrient, tailYpos, tailXpos, bgColor);

        title = CreateText("titleText");
        title.FontSize(LargestFont, 15);
        title.color = textColor == default ? usualInk : textColor;
        title.TextLinkColor =
            ColorUtils.ColorToHex(fontHighLightColor == default ? ColorUtils.quendrixColors[QuendrixColors.Yellow] : fontHighLightColor);
        bool isBright = textColor is { R: > 0.5f, G: > 0.5f };
        title.SetShadow(textShadowColor != default ? textShadowColor : isBright ? defaultBlackColor : Color.White);
        if (titleText != "") BubbleAllUpdate(titleText);
        return Object;
    }

    static void SetPicture(Sprite sprite, Picture picture)
    {
        sprite.Picture = picture;
        sprite.Borders = new(Edge / picture.Size.X, Edge / picture.Size.Y, Edge / picture.Size.X, Edge / picture.Size.Y);
    }

    IQenText CreateText(string name)
    {
        var text = UTextCreate.CreateUiTextGO(body.Object, name, isCanvas: false);
        text.gameObj.LocalPosition = new(0, 0, -1);
        return text;
    }

    Vec2 BodySize
    {
        get => body.ShownSize;
        set
        {
            body.Size = value;
            if (boxCollider) boxCollider.Size = value;
            PlaceTail();
        }
    }

    public void SetTextAligement(TextAlignment textAlignment)
    {
        _textAlignment = textAlignment;
        if (title is not null) title.alignment = textAlignment;
    }

    public void SetTextToCenter()
    {
        if (title is not null) title.alignment = TextAlignment.MiddleCenter;
    }

    /// <summary>The callback comes when the texts have faded.</summary>
    public void DoFade(float endValue, float duration, Action? callback = null)
    {
        foreach (var sprite in Shapes) sprite.FadeTo(endValue, duration);
        var color = TextColor.WithAlpha(endValue);
        title?.DoColor(color, duration, callback);
        subtitle?.DoColor(color, duration);
        answer?.DoColor(color, duration);
    }

    public void StopFadeEffect()
    {
        foreach (var sprite in Shapes) sprite.KillTweens();
        title?.DoColorKill();
        subtitle?.DoColorKill();
        answer?.DoColorKill();
    }

    Sprite[] Shapes => [body, Tail("tailT"), Tail("tailB")];
}
