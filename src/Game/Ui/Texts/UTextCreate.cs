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
}
