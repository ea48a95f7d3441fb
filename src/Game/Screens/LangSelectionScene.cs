namespace Quendrix;

/// <summary>The languages that the game speaks, each in its own words.</summary>
public class LangSelectionScene : ScrollArea
{
    /// <param name="previous">The screen that it came from.</param>
    public static LangSelectionScene CreateSceneInstance(SceneObject? previous = null)
    {
        var screen = new SceneObject("LangScene").Add<LangSelectionScene>();
        screen.Build();
        return screen;
    }

    void Build()
    {
        var size = new Vec2(ScreenWidth, ScreenHeight);
        CreateBaseObj("LangScene", objectsTrf, Vec3.Zero, size, Localization.Translate("language_name"), isBackButton: true, titleProp: new(color: Color.White));
        SetBoxColliders(size);
        scrollAreaTrf = new SceneObject("Languages", Object) { LocalPosition = new(0, titleBottomYPos, -2) };
        buttonShiftYpos = padding;
        var place = new Vec3(0, btnWithLabelSize.Y / 2, 0);
        foreach (var (code, name) in Localization.GetAvailableLangShortCodes().Zip(Localization.GetAvailableTranslatedLangNames()))
        {
            var color = code == Settings.Language ? ButtonColors.Green : ButtonColors.Blue;
            CreateButtonWithLabel(ButtonTypes.NoIcon, name, ref place, _ => Choose(code), color).Object.Name = code;
        }
        AddScroller(scrollAreaTrf, scrollViewSize);
    }

    static void Choose(string language)
    {
        Settings.switchToLanguage(language, isInitScores: true);
        HomeScene.DestroyInstance();
        LoadHome(forceNotLoadSysScene: true);
    }

    protected override void OnBackBtnClick(int id) => LoadHome(forceNotLoadSysScene: true);
}
