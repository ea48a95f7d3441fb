namespace Quendrix;

/// <summary>The button of the whole game: a rounded shape with an icon, a caption, or both.</summary>
public partial class ButtonS_UI : ButtonS
{
    const float IconSeconds = 0.2f;

    int _fontMaxSize = 45;
    IQenText? _captionText;
    Line? border;
    Sprite? customIcon;
    Tween? iconChange;
    /// <summary>The type whose icon the last change was begun for.</summary>
    ButtonTypes comingType;

    public Sprite ButtonSprite { get; private set; } = null!;
    public Sprite? IconSprite { get; private set; }

    /// <summary>The line that crosses out the icon while the feature is off.</summary>
    public SceneObject? OfflineTrfm { get; set; }

    protected override void OnCreate()
    {
        ButtonSprite ??= Object.GetBelow<Sprite>(inactiveToo: true)!;
        IconSprite ??= Object.Find("icon")?.Get<Sprite>();
        OfflineTrfm ??= Object.Find("offLine");
    }

    /// <summary>Setting it changes the icon, with a short animation unless the button is pulsing.</summary>
    public ButtonTypes ButtonType
    {
        get => _currentType;
        set
        {
            if (!IconSprite || value is ButtonTypes.NoIcon or ButtonTypes.CustomIcon) return;
            var icon = IconSprite.Object;
            if (IsPulsing)
            {
                ApplyButtonType(IconSprite, value);
                return;
            }
            // Beginning the same change again and again would keep the icon from ever showing.
            if (iconChange is { IsRunning: true } && value == comingType && value != _currentType) return;
            comingType = value;
            // Only this: the icon may be turning, too.
            iconChange?.Kill();
            if (value == _currentType)
            {
                icon.ScaleTo(1, IconSeconds);
                return;
            }
            var row = buttonTypes[value];
            if (IconSprite.SpriteName == row.iconName && buttonTypes[_currentType].flip == row.flip) ApplyButtonType(IconSprite, value);
            else iconChange = icon.ScaleTo(nearZeroVector, IconSeconds).Then(() =>
            {
                ApplyButtonType(IconSprite, value);
                iconChange = icon.ScaleTo(1, IconSeconds);
            });
            if (OfflineTrfm) OfflineTrfm.Active = false;
        }
    }

    public void SetButtonTypeOnInit(ButtonTypes type) => _currentType = type;

    public void ApplyButtonType(Sprite sprite, ButtonTypes type)
    {
        var row = buttonTypes[type];
        sprite.SpriteName = row.iconName;
        sprite.Scale = ButtonSprite.Scale * (row.iconScale * (IsWide(Size) ? WideIconScale : 1));
        sprite.FlipX = row.flip;
        if (row.rotate != buttonTypes[_currentType].rotate) sprite.Object.LocalEulerAngles = new(0, 0, row.rotate * 90);
        _currentType = type;
    }

    public string SpriteName { get => ButtonSprite.SpriteName; set => ButtonSprite.SpriteName = value; }

    public Picture? SetCustomIcon
    {
        set
        {
            if (customIcon) customIcon.Picture = value;
        }
    }

    public Color BorderColor
    {
        set
        {
            if (border) border.Color = value;
        }
    }

    public IQenText? ButtonTextObj { get => _captionText; set => _captionText = value; }

    public string ButtonCaptionText
    {
        get => _captionText?.text ?? "";
        set
        {
            if (_captionText is not null) _captionText.text = value;
            else if (value.Length > 0) CreateCaptionText(Size, value);
            if (value.Length == 0 && IconSprite) IconSprite.Object.LocalPosition = IconPlace(Size);
        }
    }

    public QuendrixColors ButtonCaptionTextColor
    {
        set
        {
            if (_captionText is not null) _captionText.color = ColorUtils.quendrixColors[value];
        }
    }

    public IQenText CreateCaptionText(Vec2 btnSize, string caption = "")
    {
        _captionText = UTextCreate.CreateUiTextGO(Object, "caption");
        _captionText.FontSize(_fontMaxSize, 5);
        _captionText.color = InkOn(buttonColor);
        _captionText.fontStyle = FontStyle.Bold;
        _captionText.text = caption;
        PlaceCaption(btnSize);
        return _captionText;
    }

    /// <summary>Beside the icon, or in the middle; clear of the round ends.</summary>
    void PlaceCaption(Vec2 size)
    {
        if (_captionText is null) return;
        var hasIcon = _currentType != ButtonTypes.NoIcon;
        var width = hasIcon ? size.X - 1.5f * size.Y : SpriteName == UsualShape ? size.X - 0.9f * size.Y : 0.94f * size.X;
        _captionText.TextContainerSize = new(width, 0.9f * size.Y);
        _captionText.gameObj.LocalPosition = hasIcon
            ? new(0.375f * size.Y, Raised * size.Y, -1)
            : new(0, 0.03f * _captionText.fontSize, -1);
    }

    public Vec2 Size => ButtonSprite.ShownSize;

    /// <summary>Setting it also moves the icon and the caption.</summary>
    public float ButtonWidth
    {
        get => Size.X;
        set
        {
            // Frames around the button keep their distance from it.
            var more = value - Size.X;
            foreach (var sprite in Object.GetAllBelow<Sprite>(inactiveToo: true))
                if (sprite.Borders != Borders.None) sprite.Size = new(sprite.Size.X + more / sprite.Scale.X, sprite.Size.Y);
            if (Object.Get<BoxCollider>() is { } collider) collider.Size = new(value, collider.Size.Y, collider.Size.Z);
            PlaceBorder();
            PlaceCaption(Size);
            SoftenPress();
            if (_captionText is not null && _trIcon) _trIcon.LocalPosition = _trIcon.LocalPosition.WithX((Size.Y - value) / 2);
        }
    }
}
