using System.Text.RegularExpressions;
using static Quendrix.QuendrixController;

namespace Quendrix;

/// <summary>The plain buttons, texts and lists that the developer tools are built from.</summary>
static partial class DevUi
{
    /// <summary>In front of everything that the game shows.</summary>
    public const float LogBoxPosZ = -935, LogWindowPosZ = -945;

    public static ButtonS_UI Button(SceneObject parent, string name, string caption, Vec3 place, Vec2 size, Action click,
        ButtonColors color = ButtonColors.Blue)
    {
        var button = ButtonS_UI.CreateButtonS(parent, place, ButtonTypes.NoIcon, size, color, caption, fontMaxSize: (int)(0.55f * size.Y));
        button.Object.Name = name;
        button.SubscribeOnButtonClick((string _) => click());
        return button;
    }

    /// <summary>A text that hangs down from the middle of its upper edge and is shown as it is written.</summary>
    public static IQenText Text(SceneObject parent, string name, string text, float width, float fontSize, Color color, float top = 0)
    {
        var label = UTextCreate.CreateUiTextGO(parent, name);
        label.richText = false;
        label.ForceNotCreateTextLink = true;
        label.verticalOverflow = VerticalWrapMode.Overflow;
        label.Init(new(width, fontSize), fontSize, color, text, TextAlignment.UpperLeft, new(0.5f, 1));
        label.gameObj.LocalPosition = new(0, top, -1);
        return label;
    }

    /// <summary>Lets content that hangs down from its object scroll in a view whose upper edge is at <paramref name="top"/>.</summary>
    public static ScrollingHelper Scroll(SceneObject parent, SceneObject content, float contentHeight, Vec3 top, Vec2 viewSize)
    {
        var view = new SceneObject(content.Name + "View", parent) { LocalPosition = top };
        content.SetParent(view, keepWorld: false);
        var list = view.Add<ScrollingHelper>();
        list.SetScrollController(content, new(viewSize.X, Math.Max(contentHeight, viewSize.Y + 1)), DirectionMode.Vertical, viewSize,
            isSetMasks: true);
        list.DoCheckIsScrollArea = true;
        return list;
    }

    /// <summary>A log line without its colour tags, cut to what a screen can show.</summary>
    public static string Plain(string message) => TextUtils.Truncate4Log(ColorTag().Replace(message, ""), 300);

    [GeneratedRegex("</?color[^>]*>")]
    private static partial Regex ColorTag();
}
