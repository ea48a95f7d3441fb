namespace Quendrix;

/// <summary>A row of a list: a name, and if wanted a picture or the first letters of the name.</summary>
public class ListItem
{
    public const float itemHeight = 90, itemFontSize = 28;
    public static readonly Vec2 iconSize = new(73.8f, 73.8f);

    static readonly Color highlighted = ColorUtils.quendrixColors[QuendrixController.QuendrixColors.Yellow];

    readonly Sprite row;
    readonly IQenText caption;

    public ListItem(string id, string name, float width, ListS_UI.Flag config, Picture? iconTexture = null, DateTime lastUpdate = default,
        Action<string>? onClick = null, Action<string>? onDoubleClick = null)
    {
        Flags = config;
        LastUpdate = lastUpdate;
        row = UiSprites.CreateRounded(id, QuendrixController.objectsTrf, "circleR40", new(width, itemHeight), Color.White, corner: 20);
        Obj.Add<BoxCollider>().Size = new(width, itemHeight, 0.1f);

        var button = Obj.Add<ButtonS>();
        button.SetNotScaleOnClick = true;
        button.SubscribeOnButtonClick((string _) => (button.IsDoubleClick ? onDoubleClick : onClick)?.Invoke(id));

        var padding = QuendrixController.padding;
        var hasIcon = config.HasFlag(ListS_UI.Flag.ShowIcons);
        var iconWidth = hasIcon ? iconSize.X : 0;
        caption = UTextCreate.CreateUiTextGO(Obj, "Text");
        caption.gameObj.LocalPosition = new(hasIcon ? (iconWidth + padding) / 2 : 0, 0, -0.5f);
        // Names come from other people, and are shown as they were typed.
        (caption.richText, caption.ForceNotCreateTextLink) = (false, true);
        caption.Init(new(width - (hasIcon ? 3 : 2) * padding - iconWidth, 0.85f * itemHeight), 12, itemFontSize,
            ColorUtils.quendrixColors[QuendrixController.QuendrixColors.TextDefault], name,
            config.HasFlag(ListS_UI.Flag.TextCenterAlign) ? TextAlignment.MiddleCenter : TextAlignment.MiddleLeft, new(0.5f, 0.5f));
        if (hasIcon) Icon = CreateIcon(name, iconTexture, padding + (iconWidth - width) / 2);
    }

    public ListS_UI.Flag Flags { get; set; }
    public DateTime LastUpdate { get; set; }
    public SceneObject Obj => row.Object;
    public Vec2 Size => row.ShownSize;
    public string Caption => caption.text;
    public QenSprite? Icon { get; }

    public bool Highlight
    {
        get => row.Color == highlighted;
        set
        {
            row.Color = value ? highlighted : Color.White;
            caption.color = value ? ColorUtils.Ink : ColorUtils.quendrixColors[QuendrixController.QuendrixColors.TextDefault];
        }
    }

    QenSprite CreateIcon(string name, Picture? picture, float x)
    {
        var icon = QenSprite.CreateSpriteFromTexture("Icon", Obj, iconSize, picture, roundEdges: 1);
        icon.Object.LocalPosition = new(x, 0, -1);
        if (picture is not null) return icon;

        icon.Color = Color.Parse("DFA053");
        var initials = UTextCreate.CreateUiTextGO(icon.Object, "Text");
        initials.richText = false;
        initials.Init(iconSize, 25, Color.White, InitialsOf(name), TextAlignment.MiddleCenter, new(0.5f, 0.5f));
        return icon;
    }

    /// <summary>Of the first two words, or the beginning of the only one.</summary>
    static string InitialsOf(string name)
    {
        var words = name.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(TextUtils.SplitLetters).ToArray();
        return (words is [var first, var second, ..] ? first[0] + second[0] : string.Concat(words.SelectMany(w => w).Take(2))).ToUpperS();
    }
}
