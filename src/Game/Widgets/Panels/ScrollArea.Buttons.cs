namespace Quendrix;

public partial class ScrollArea
{
    const int CaptionFont = 45;

    /// <summary>Before what keeps touches from the hidden ends of the list.</summary>
    static float NaviBtnPosZ => -4 * padding;

    protected Vec2 buttonSize = new(padding * 4.9f * 1.1f, padding * 4.9f * 1.1f);

    // The buttons of the list stand below each other in one object, with a gap between them.
    protected Vec2 btnWithLabelSize = new(ScreenWidth / 1.4f, padding * 6.5f);
    protected SceneObject? scrollAreaTrf;
    protected float buttonShiftYpos;
    protected readonly List<IQenText> buttonTexts = [];

    /// <summary>The smallest font size among the buttons' captions, so that all can be set to it.</summary>
    protected int minFontSize = 100;

    protected float naviBtnPosY, naviBtnPosX;

    protected virtual void OnBackBtnClick(int id) { }
    protected virtual void OnClickHomeBtn(int id) { }

    void PlaceButtons()
    {
        if (naviBtnPosY == 0) naviBtnPosY = (buttonSize.Y - Size.Y) / 2 + padding;
        naviBtnPosY += padding / 6;
        if (AppConfig.EnableHomeSceneBorder) naviBtnPosY -= 2 * padding;
        // Never over the edge of the screen, nor under the frame.
        float frame = AppConfig.EnableHomeSceneBorder ? padding : 0;
        naviBtnPosY = Math.Max(naviBtnPosY, (buttonSize.Y + padding - ScreenHeight) / 2 + frame - _trf.LocalPosition.Y);
        naviBtnPosX = (Size.X - buttonSize.X) / 2 - padding;
    }

    public ButtonS_UI AddBackButton()
    {
        var button = ButtonS_UI.CreateButtonS(_trf, new(padding / 12 - naviBtnPosX, naviBtnPosY, NaviBtnPosZ),
            ButtonTypes.Backward, buttonSize, ButtonColors.Red);
        button.SubscribeOnButtonClick(OnBackBtnClick);
        return button;
    }

    public ButtonS_UI AddHomeButton()
    {
        var button = ButtonS_UI.CreateButtonS(_trf, new(0, naviBtnPosY, NaviBtnPosZ), ButtonTypes.Home, buttonSize, ButtonColors.Red);
        button.Object.Name = "Home";
        button.SubscribeOnButtonClick(OnClickHomeBtn);
        return button;
    }

    public ButtonS_UI AddAboutButton() => ButtonS_UI.CreateButtonS(_trf, new(Size.X / 2 - 13 * padding, 4.5f * padding - Size.Y / 2, -5),
        ButtonTypes.NoIcon, new(22 * padding, 5 * padding), ButtonColors.Blue, Localization.Translate("AboutLessonsButton"));

    /// <summary>Appends a button to the list.</summary>
    /// <param name="lpos">The place of the one before; moves on to this one.</param>
    public ButtonS_UI CreateButtonWithLabel(ButtonTypes btnType, string keyForLocalization, ref Vec3 lpos, Action<string>? OnClick,
        ButtonColors btnColor = ButtonColors.Blue)
    {
        lpos = lpos.WithY(lpos.Y - buttonShiftYpos - btnWithLabelSize.Y);
        var button = ButtonS_UI.CreateButtonS(scrollAreaTrf, lpos, btnType, btnWithLabelSize, btnColor, Localization.Translate(keyForLocalization),
            fontMaxSize: CaptionFont);
        button.Object.Name = btnType.ToString();
        button.SubscribeOnButtonClick(OnClick);
        if (button.ButtonTextObj is { } caption)
        {
            buttonTexts.Add(caption);
            minFontSize = Math.Min(minFontSize, (int)caption.fontSize);
        }
        return button;
    }
}
