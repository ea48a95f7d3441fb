namespace Quendrix.Brivo2d;

public partial class MainMenu
{
    const float IntroSeconds = 20;

    /// <summary>The root of the about screen or of the intro.</summary>
    SceneObject? page;

    void OpenPage(ScreenType type, string name, float z)
    {
        PlaceMenuScreen(ParkedZ);
        screenType = type;
        page?.Destroy();
        page = new SceneObject(name, Object) { LocalPosition = new(0, 0, z) };
    }

    void ShowAbout()
    {
        OpenPage(ScreenType.About, "aboutScrObj", -11 * padding);
        var box = new Vec2(0.8f * ScreenWidth, 0.4f * ScreenHeight);
        IQenText about = AddText("AboutTitle", box, 1.2f, "Текст об игре"), caption = AddText("QuendrixText", box, 1.2f, "Quendrix");
        float aboutY = 0.2f * ScreenHeight, captionY = aboutY - (about.preferredHeight + caption.preferredHeight) / 2 - 2 * padding;
        about.gameObj.LocalPosition = new(0, aboutY);
        caption.gameObj.LocalPosition = new(0, captionY);
        quendrixSpr.Object.LocalPosition = new(0, captionY - (caption.preferredHeight + quendrixSpr.ShownSize.Y) / 2 - 2 * padding, -11 * padding);
        ShowLogo(true, 0.7f);
        AddPageButton("BtnBack", new(0, 5 * padding - ScreenHeight / 2 + 1.6f), "Назад", BackToMenu);
    }

    void BackToMenu()
    {
        ShowMenuScreen();
        page?.Destroy();
        ShowLogo(false, 0.1f);
    }

    protected override void OnFrame()
    {
        if (screenType == ScreenType.About && DeviceInput.KeyIsHeld("Escape")) BackToMenu();
    }

    void ShowLogo(bool isShown, float seconds)
    {
        quendrixSpr.FadeTo(isShown ? 1 : 0, seconds);
        quendrixSpr.Object.Get<Collider2D>()!.Enabled = isShown;
    }

    /// <summary>A text scrolls up through a window; the game begins when it is through.</summary>
    void ShowIntro()
    {
        OpenPage(ScreenType.Loading, "loadingScrObj", 0);
        demo.End();
        float height = ScreenHeight, titleHeight = 0.15f * height;
        ShapeTitle(new(0.95f * ScreenWidth, titleHeight), 0.1f * titleHeight, 0.39f * titleHeight, pivotY: 1);
        menuTitleTextM.gameObj.LocalPosition = new(0, height / 2, 2);

        var intro = AddText("LoadingText", new(0.8f * ScreenWidth, height / 2), 1.5f, "Текст при загрузке");
        (intro.Pivot, intro.alignment) = (new(0.5f, 1), TextAlignment.UpperCenter);
        intro.gameObj.LocalPosition = new(0, 4 * padding - 0.35f * height, -3 * padding);
        intro.gameObj.MoveLocallyTo(Axis.Y, intro.preferredHeight + 0.35f * height + 2 * padding, IntroSeconds).Ease(Ease.Linear).Then(Go);
        AddPageButton("BtnGo", new(0, 10 * padding - height / 2, -11 * padding), "Вперед", Go);
        TaskUtils.AddVerticalMaskForView(page!, new(ScreenWidth, 0.7f * height), 10 * padding, parentBaseTrf: Object);
    }

    void Go()
    {
        isGameStart = true;
        Hide();
        mobileJoystick?.DemoAnim();
        page?.Destroy();
    }

    IQenText AddText(string name, Vec2 box, float largest, string key)
    {
        var text = CreateText(page!, name, box, 1, largest, blueColor, LocalizationM.Translate(key));
        text.SetShadow(selColor);
        return text;
    }

    void AddPageButton(string name, Vec3 place, string key, Action click)
    {
        var button = BtnHelper.CreateBtn(page!, name, place, false);
        button.Text = LocalizationM.Translate(key);
        button.SubscriberOnMouse(null, click);
    }
}
