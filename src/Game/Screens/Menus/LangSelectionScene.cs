namespace Quendrix;

/// <summary>The languages that the game speaks, each with its flag and in its own words, and those that are still being made.</summary>
public class LangSelectionScene : MenuScreen
{
    public const string ConfirmedKey = "IsLanguageConfirmed";
    const string SceneName = "LangScene";
    const float CloseSeconds = 0.3f, FlagRow = 96, PictureHeight = 200;

    SceneObject? previous;
    bool isClosing;

    /// <summary>Called after a language was chosen.</summary>
    public Action? onSwitchLanguage;

    public static bool IsConfirmed => Installation.Preferences.GetInt(ConfirmedKey) > 0;

    static bool CanGoBack => IsConfirmed || !mainScript.isShowingWizard;

    /// <param name="previous">The screen that it returns to; the settings when null.</param>
    public static LangSelectionScene CreateSceneInstance(SceneObject? previous = null)
    {
        var screen = new SceneObject(SceneName, objectsTrf).Add<LangSelectionScene>();
        screen.previous = previous;
        screen.Build(Localization.Translate("Language"), CanGoBack ? ButtonTypes.Backward : ButtonTypes.NoIcon);
        if (Settings.isAutoTest) screen.After(1, screen.TapNextLanguage);
        else if (!CanGoBack) screen.After(5, () => screen.PointAt(Settings.Language));
        return screen;
    }

    /// <summary>Builds the list anew if the screen is open, so that new flags show.</summary>
    public static void TryRefreshScene()
    {
        if (objectsTrf && Top is LangSelectionScene screen) screen.Refill();
    }

    protected override void OnEnable() => Localization.FlagsCame += TryRefreshScene;

    protected override void OnDisable() => Localization.FlagsCame -= TryRefreshScene;

    public void SetNewLanguage(string code)
    {
        if (isClosing) return;
        bool isNew = code != Settings.Language;
        PlatformAPIs.ResetLangNotifIfNeed(code);
        Settings.switchToLanguage(code, isInitScores: true);
        onSwitchLanguage?.Invoke();
        Installation.Preferences.SetInt(ConfirmedKey, 1);
        if (isNew)
        {
            HomeScene.DestroyInstance();
            BackController.Clear();
            BackController.Push(previous ? SceneType.UserInfo : SceneType.Home);
        }
        Close();
    }

    public override void GoBack()
    {
        if (CanGoBack) Close();
    }

    protected override void Fill()
    {
        var (codes, coming) = (Localization.GetAvailableLangShortCodes(), Localization.Coming);
        if (scrollViewSize.Y - (codes.Length + coming.Length) * (FlagRow + RowGap) > 2 * PictureHeight)
        {
            NextRow(RowGap);
            AddPicture("Textures/rookie", PictureHeight);
            NextRow(RowGap);
        }
        foreach (string code in codes)
        {
            var row = AddRow(code, Localization.NameOf(code), code == Settings.Language ? ButtonColors.Green : ButtonColors.Blue,
                () => SetNewLanguage(code));
            if (code == Settings.Language) AddAtEnd(row, "checkMarkIcon");
        }
        foreach (var language in coming)
            AddRow(language.shortCode, $"{language.localizedName} · {soonStr}", ButtonColors.Gray, () => AskForWish(language));
    }

    SceneObject AddRow(string code, string name, ButtonColors color, Action press)
    {
        var row = ButtonS_UI.CreateButtonS(Rows, NextRow(FlagRow), ButtonTypes.NoIcon, new(RowWidth, FlagRow), color).Named(code, press)
            .Object;
        var flag = MeshVisual.Create("Flag", row, Mesh.Quad(new(84, 56), 0.3f), TaskUtils.GetLangFlagTexture(code));
        flag.Object.LocalPosition = new(74 - RowWidth / 2, 4, -1);
        UTextCreate.CreateFitted(row, "Name", name, new(RowWidth - 210, 64), new(24, 4, -1), 38, Color.White, FontStyle.Bold);
        return row;
    }

    void AddAtEnd(SceneObject row, string icon) =>
        Sprite.Create("Current", row, UiSprites.Icons, icon).Object.LocalPosition = new(RowWidth / 2 - 48, 4, -1);

    static void AskForWish(Language language)
    {
        PlatformAPIs.WishLanguage(language.shortCode, false);
        DialogM.AskYesOrNo(language.localizedName, Localization.Translate("WouldYouLikeLanguage"),
            () => PlatformAPIs.WishLanguage(language.shortCode, true));
    }

    void TapNextLanguage()
    {
        var codes = Localization.GetAvailableLangShortCodes();
        PointAt(codes[(Array.IndexOf(codes, Settings.Language) + (IsConfirmed ? 1 : 0)) % codes.Length]);
    }

    void PointAt(string code)
    {
        if (isClosing || Rows.Find(code) is not { } row) return;
        viewHeight = scrollViewSize.Y;
        ScroolToPos(row.LocalPosition.Y);
        HandHelper.PointAt(row);
    }

    void Close()
    {
        if (isClosing) return;
        isClosing = true;
        After(CloseSeconds, () =>
        {
            Object.Destroy();
            if (Main.lastActiveScene == SceneName) UnloadTopScene();
            if (BackController.scenesList is [{ type: SceneType.Language }, ..]) BackController.Pop();
            if (Settings.UserAge == 0 && AppConfig.isAvatarsScene && !AppConfig.EnableAgeSelector) LoadAvatars();
            else if (!previous) LoadSettings(false);
            else
            {
                previous.Active = true;
                previous.Get<UserInfoScript>()?.InitObjects();
            }
        });
    }
}
