namespace Quendrix.Brivo2d;

/// <summary>The start and pause menu of a mini-world that runs by itself; a lesson never shows it.</summary>
public partial class MainMenu : MCtrl
{
    public enum ScreenType { Main, About, Loading }

    const float MenuZ = -50, TextZ = -5, ParkedZ = 100;

    public AudioClip? music_Menu;

    (BtnHelper Button, string Text)[] menuButtons = [];
    Sprite bgrdSpr = null!, quendrixSpr = null!;
    BoxCollider bc = null!;
    IQenText menuTitleTextM = null!;
    MenuDemo demo = null!;
    Vec2 backgroundSize;
    bool isContinueMode;

    public bool IsShown { get; private set; }
    public ScreenType screenType { get; private set; }

    public void Init()
    {
        mainMenu = this;
        Object.LocalPosition = new(0, 0, MenuZ);
        bgrdSpr = Object.Find("mBgd")!.Get<Sprite>()!;
        backgroundSize = bgrdSpr.Size;
        bc = Object.Add<BoxCollider>();
        (bc.Size, bc.Center) = (backgroundSize, new(0, 0, 11));
        demo = Object.Find("Demo")!.Add<MenuDemo>();
        quendrixSpr = Object.Find("QuenDrixLogo")!.Get<Sprite>()!;
        quendrixSpr.Object.Add<QuendrixLogo>();
        ShowLogo(false, 0);

        // The texts come with the level, which isn't loaded yet.
        menuTitleTextM = CreateText(Object, "Title", new(16, 5), 1.5f, 5, new(0, 1, 0), "");
        menuTitleTextM.SetOutline(blueColor);
        menuButtons =
        [
            (AddButton("BtnStart", 1.88f, Start), "Старт"),
            (AddButton("BtnAbout", -2.31f, ShowAbout), "Об игре"),
            (AddButton("BtnExit", -6.61f, QuitFromApp), "Выход"),
        ];
    }

    BtnHelper AddButton(string name, float y, Action click)
    {
        var button = BtnHelper.CreateBtn(Object, name, new(0, y, TextZ), false);
        button.SubscriberOnMouse(ResetOverBtn, click);
        return button;
    }

    public void Show(bool isContinue)
    {
        Object.Active = IsShown = IsGamePause = true;
        if (f_camera) f_camera.Enabled = false;
        isContinueMode = isContinue;
        ShowMenuScreen();
        audCrl?.PlayMenuMusic();
        if (ScreenHeight > 0) ResizeScene(false, false);
    }

    public void Hide()
    {
        Object.Active = IsShown = IsGamePause = false;
        audCrl?.PlayDefMusic();
        if (f_camera) f_camera.Enabled = true;
        demo.End();
    }

    public static void QuitFromApp() => GameLoop.Quit();

    void ShowMenuScreen()
    {
        screenType = ScreenType.Main;
        ShapeTitle(new(16, 5), 1.5f, 5, pivotY: 0.5f);
        menuTitleTextM.text = LocalizationM.Translate("Мини-игра");
        foreach (var (button, text) in menuButtons) button.Text = LocalizationM.Translate(text == "Старт" && isContinueMode ? "Продолжить" : text);
        PlaceMenuScreen(TextZ);
    }

    void PlaceMenuScreen(float z)
    {
        menuTitleTextM.gameObj.LocalPosition = new(0, 8, z);
        foreach (var (button, _) in menuButtons) button.Object.LocalPosition = button.Object.LocalPosition.WithZ(z);
    }

    void ShapeTitle(Vec2 box, float smallest, float largest, float pivotY)
    {
        (menuTitleTextM.TextContainerSize, menuTitleTextM.Pivot) = (box, new(0.5f, pivotY));
        menuTitleTextM.FontSize(largest, smallest);
    }

    void Start()
    {
        if (!isContinueMode)
        {
            ShowIntro();
            return;
        }
        Hide();
        // Past the goal, which would open the menu again.
        if (Scene.Find(LevelNames.ContinueAfterEnd) is { } beyond && playerChSet?.Object is { } player
            && beyond.Position.X > player.Position.X && Math.Abs(beyond.Position.Y - player.Position.Y) <= 10 * padding)
            player.LocalPosition = beyond.LocalPosition;
        mobileJoystick?.DemoAnim();
    }

    public void ReinitCamOnOrient(bool isPortrait)
    {
        MainController.GetOrfoSize(Screen.Aspect, isPortrait, out float size, out _, out _);
        mm_camera!.HalfHeight = size;
    }

    public void ResizeScene(bool isPortrait, bool isReinitCam)
    {
        if (isReinitCam) ReinitCamOnOrient(isPortrait);
        bc.Size = bgrdSpr.Size = backgroundSize * Math.Max(ScreenHeight / backgroundSize.Y, ScreenWidth / backgroundSize.X);
        if (!IsShown) return;
        if (screenType == ScreenType.Main) demo.Begin();
        else if (screenType == ScreenType.About) ShowAbout();
        else ShowIntro();
    }

    /// <summary>All buttons but the one of this name get their usual colour.</summary>
    void ResetOverBtn(string name)
    {
        foreach (var (button, _) in menuButtons)
            if (button.Object.Name != name) button.ResetColor();
    }

    protected override void OnPointerOver() => ResetOverBtn("");
}
