namespace Quendrix;

public partial class ButtonS_UI
{
    static readonly Vec2 usualSize = new(64, 64), smallSize = new(45, 45);

    public static readonly Dictionary<ButtonTypes, Button_Type> buttonTypes = Enum.GetValues<ButtonTypes>().ToDictionary(t => t, IconOf);

    public static Button_Type SetButtonType(string iconName = "", string key = "", Vec2 btnSize = default,
        float iconScale = 1, bool flip = false, int rotate = 0) =>
        new(btnSize == Vec2.Zero ? usualSize : btnSize, iconName, flip, iconScale, key, rotate);

    /// <summary>Most icons are called like their type: "playIcon". All arrows point right.</summary>
    static Button_Type IconOf(ButtonTypes type) => type switch
    {
        ButtonTypes.NoIcon => SetButtonType(),
        ButtonTypes.CustomIcon => SetButtonType("customIcon"),
        ButtonTypes.Forward => SetButtonType("arrowIcon"),
        ButtonTypes.Backward => SetButtonType("arrowIcon", "Backward", flip: true),
        ButtonTypes.Download => SetButtonType("arrowIcon", flip: true, rotate: 1),
        ButtonTypes.ForwardBigBlu => SetButtonType("arrowIcon", "ForwardBigBlu"),
        ButtonTypes.Close => SetButtonType("closeIcon", "Close", smallSize, 1.2f),
        ButtonTypes.Google => SetButtonType("googleIcon", "SignIn", smallSize, 1.2f),
        ButtonTypes.Flag => SetButtonType("flagIcon", iconScale: 0.9f),
        ButtonTypes.FlagSolid => SetButtonType("flagSolidIcon", iconScale: 0.9f),
        ButtonTypes.GroupV => SetButtonType("groupIcon", rotate: 1),
        ButtonTypes.Lock2 => SetButtonType("lockIcon2"),
        ButtonTypes.Rewind => SetButtonType("rewindIcon", "Next", iconScale: 0.9f),
        ButtonTypes.RewindBack => SetButtonType("rewindIcon", "Prev", iconScale: 0.9f, flip: true),
        ButtonTypes.Next => SetButtonType("nextIcon", "Next", iconScale: 0.9f),
        ButtonTypes.Prev => SetButtonType("nextIcon", "Prev", iconScale: 0.9f, flip: true),
        ButtonTypes.Settings => SetButtonType("gearIcon"),
        ButtonTypes.StoryStore => SetButtonType("storiesStoreIcon"),
        ButtonTypes.Shop => SetButtonType("storeIcon"),
        ButtonTypes.FontSize => SetButtonType("fontSizeIcon", "FontSize", iconScale: 1.1f),
        ButtonTypes.Star => SetButtonType("starIcon", iconScale: 0.5f),
        ButtonTypes.Zoom => SetButtonType("zoomIcon", iconScale: 0.8f),
        _ => SetButtonType(NameOf(type)),
    };

    static string NameOf(ButtonTypes type)
    {
        var name = type.ToString();
        return char.ToLowerInvariant(name[0]) + name[1..] + "Icon";
    }
}
