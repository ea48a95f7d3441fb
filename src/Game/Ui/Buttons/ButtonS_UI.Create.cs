using System.Runtime.CompilerServices;

namespace Quendrix;

public partial class ButtonS_UI
{
    const string TemplatePath = "Templates/Common/Button", UsualShape = "button2";

    /// <summary>The side of the template's shape and of its icon.</summary>
    const float DrawnSize = 80;

    /// <summary>Beside a caption the icon is smaller and further in, or it would touch the button's edge.</summary>
    const float WideIconScale = 0.84f, WideIconInset = 0.08f;

    /// <summary>Icons stand in the middle of the shape's face, which ends above its lower edge.</summary>
    const float Raised = 0.04f;

    [ModuleInitializer]
    internal static void RegisterTemplate() => Templates.Register(TemplatePath, () =>
    {
        var root = new SceneObject("Button");
        var background = root.Add<Sprite>();
        background.Collection = UiSprites.Icons;
        background.SpriteName = UsualShape;
        background.Borders = Borders.All(0.5f);
        background.Size = new(DrawnSize, DrawnSize);
        root.Add<ButtonS_UI>();
        foreach (var name in (string[])["icon", "offLine"])
        {
            var sprite = Sprite.Create(name, root, UiSprites.Icons, name == "icon" ? "customIcon" : name);
            sprite.Size = background.Size;
            sprite.Object.LocalPosition = new(0, 0, name == "icon" ? -1 : -1.5f);
        }
        root.Find("offLine")!.Active = false;
        return root;
    });

    /// <summary>Creates a button; without a size it gets the default size of its type.</summary>
    public static ButtonS_UI CreateButtonS(SceneObject? parent, Vec3 lPos, ButtonTypes type = ButtonTypes.NoIcon, Vec2 btnSize = default,
        ButtonColors btnColor = ButtonColors.Blue, string btnCaption = "", float borderWidth = 0, int fontMaxSize = 45, string spiteName = UsualShape)
    {
        var o = Templates.Instantiate(TemplatePath, parent)!;
        o.LocalPosition = lPos;
        var button = o.Get<ButtonS_UI>()!;
        button.Build(type, btnSize == Vec2.Zero ? buttonTypes[type].btnSize : btnSize, btnColor, spiteName);
        button._fontMaxSize = fontMaxSize;
        if (borderWidth > 0) button.AddBorder(borderWidth);
        if (btnCaption.Length > 0) button.CreateCaptionText(button.Size, btnCaption);
        return button;
    }

    public static ButtonS_UI CreateButtonS(SceneObject? parent, Vec3 lPos, ButtonTypes type, ButtonColors btnColor,
        string btnCaption = "", float borderWidth = 0) =>
        CreateButtonS(parent, lPos, type, default, btnColor, btnCaption, borderWidth);

    /// <summary>Creates a button with a picture as its icon, in the picture's own size or as large as the button.</summary>
    public static ButtonS_UI CreateButtonS(SceneObject? parent, Vec3 lPos, Picture? customIconTexture,
        bool fitCustomIconSize = false, Vec2 btnSize = default, Color customBtnColor = default, string btnCaption = "", float borderWidth = 0)
    {
        var button = CreateButtonS(parent, lPos, ButtonTypes.CustomIcon, btnSize, ButtonColors.Blue, btnCaption, borderWidth);
        if (customIconTexture is null) return button;
        button.ButtonSprite.Color = customBtnColor;
        button.AddCustomIcon(customIconTexture, fitCustomIconSize, customBtnColor);
        return button;
    }

    void Build(ButtonTypes type, Vec2 size, ButtonColors color, string spriteName)
    {
        _currentType = type;
        buttonColor = color;
        ButtonSprite.SpriteName = spriteName;
        var scale = size.Y / DrawnSize;
        ButtonSprite.Scale = new(scale, scale);
        ButtonSprite.Size = size / scale;
        ButtonSprite.Color = ColorUtils.buttonColors[color];
        Object.Add<BoxCollider>().Size = new(size.X, size.Y, 0.1f);
        OfflineTrfm!.Get<Sprite>()!.Scale = ButtonSprite.Scale;
        SoftenPress();

        if (type is ButtonTypes.NoIcon or ButtonTypes.CustomIcon)
        {
            IconSprite!.Object.Destroy();
            IconSprite = null;
            return;
        }
        var row = buttonTypes[type];
        Object.Name = "Button_" + row.iconName;
        ApplyButtonType(IconSprite!, type);
        IconSprite!.Color = InkOn(color);
        _trIcon = IconSprite!.Object;
        _trIcon.LocalPosition = IconPlace(size);
        _trIcon.LocalEulerAngles = new(0, 0, row.rotate * 90);
        ScaleDef = 1;
    }

    /// <summary>A wide button grows by as much as a round one, not by as large a part: else it would cover its neighbours.</summary>
    void SoftenPress() => OnClickScaleValue = 1 + 0.2f * Math.Min(1, Size.Y / Size.X);

    static bool IsWide(Vec2 size) => size.X > 2 * size.Y;

    /// <summary>The icon of a wide button lies in its round left end.</summary>
    static Vec3 IconPlace(Vec2 size) => new((size.Y - size.X) / 2 + (IsWide(size) ? WideIconInset * size.Y : 0), Raised * size.Y, -1);

    void AddCustomIcon(Picture picture, bool fit, Color background)
    {
        var size = Size;
        var hasBackground = background != default;
        // No larger than the button, and in its own proportions.
        var shrink = Math.Min(1, Math.Min(size.Y / picture.Size.Y, size.Y / picture.Size.X));
        var icon = Sprite.Create("CustomIcon", Object, picture);
        icon.Size = fit ? size : picture.Size * (shrink * (hasBackground ? 0.72f : 1));
        icon.Object.LocalPosition = new(_captionText is null ? 0 : (size.Y - size.X) / 2, hasBackground ? padding / 4 : 0, -1);
        _trIcon = icon.Object;
        customIcon = icon;
    }

    void AddBorder(float width)
    {
        border = Line.Create("border", Object, [], width, ColorUtils.quendrixColors[QuendrixColors.White]);
        border.RoundCaps = true;
        border.Object.LocalPosition = new(0, 0, 0.2f);
        PlaceBorder();
    }

    void PlaceBorder()
    {
        if (!border) return;
        const int steps = 24;
        var radius = Size.Y / 2;
        var side = Size.X / 2 - radius;
        var points = new List<Vec2>();
        foreach (var (start, middle) in ((float, float)[])[(0, side), (MathF.PI, -side)])
            for (var i = 0; i <= steps; i++)
            {
                var (sin, cos) = MathF.SinCos(start + i * MathF.PI / steps);
                points.Add(new(middle + radius * sin, radius * cos));
            }
        // On a round button both half circles end in the same points, and a line can't turn between those.
        points = [.. points.Where((point, i) => (point - points[(i + 1) % points.Count]).Length > 0.1f)];
        points.Add(points[0]);
        border.Points = points;
    }
}
