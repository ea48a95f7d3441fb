namespace Quendrix;

/// <summary>Makes all texts of the game.</summary>
public static class UTextCreate
{
    public const string ColorOpenTag = "<color=", ColorCloseTag = "</color>";

    static SceneObject? template;
    static string templateName = "";

    public static IQenText CreateUiTextGO(SceneObject? parent = null, string name = "IQenText", bool isCanvas = true)
    {
        if (templateName != QuendrixController.FontTemplateName)
        {
            templateName = QuendrixController.FontTemplateName;
            template = Templates.Load("Templates/Common/" + templateName);
        }
        var o = template!.Clone(name: name);
        if (parent) o.SetParent(parent);
        var text = o.Get<UiText>()!;
        text.EnableCanvas = isCanvas;
        o.LocalPosition = new(0, 0, -1);
        return text;
    }

    /// <summary>A text centred in a box whose middle is at <paramref name="place"/>, in the largest size that fits.</summary>
    /// <param name="color">The default colour of texts when null.</param>
    public static IQenText CreateFitted(SceneObject parent, string name, string text, Vec2 box, Vec3 place, float maxSize,
        Color? color = null, FontStyle style = FontStyle.Normal, float minSize = 10)
    {
        var label = CreateUiTextGO(parent, name);
        label.fontStyle = style;
        label.Init(box, minSize, maxSize, color ?? ColorUtils.quendrixColors[QuendrixController.QuendrixColors.TextDefault],
            text, pivot: new(0.5f, 0.5f));
        label.gameObj.LocalPosition = place;
        return label;
    }
}
