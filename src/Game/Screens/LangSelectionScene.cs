/*
 * Builds a scrolling column of one button per available language, with the current one in green.
 * Choosing switches the language and destroys the home screen, so that it is not shown again in
 * the old language; then it leaves by the same way as the back button.
 */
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
        HomeScene.AddLandscape(Object);
        CreateBaseObj("LangScene", objectsTrf, Vec3.Zero, PlainScreen.Inside, sTitle: "", isBackButton: true);
        SetBoxColliders(PlainScreen.Inside);
        var list = new SceneObject("Languages", Object) { LocalPosition = new(0, titleBottomYPos, -2) };
        // Half of the spare height goes above the list: in a view of 600 with a step of 100, four
        // buttons leave 200, so the first centre is at -100 - 50 = -150. Eight leave nothing, and
        // the first is at -50.
        float step = btnWithLabelSize.Y + padding;
        // A few stand in the middle.
        float y = -Math.Max(0, scrollViewSize.Y - step * Localization.GetAvailableLangShortCodes().Length) / 2 - step / 2;
        // Codes and names are paired by position, so both lists must keep the same order.
        foreach (var (code, name) in Localization.GetAvailableLangShortCodes().Zip(Localization.GetAvailableTranslatedLangNames()))
        {
            var color = code == Settings.Language ? ButtonColors.Green : ButtonColors.Blue;
            var button = ButtonS_UI.CreateButtonS(list, new(0, y, 0), ButtonTypes.NoIcon, btnWithLabelSize, color, name);
            button.Object.Name = code;
            button.SubscribeOnButtonClick((int _) => Choose(code));
            y -= step;
        }
        AddScroller(list, scrollViewSize);
    }

    static void Choose(string language)
    {
        Settings.switchToLanguage(language, isInitScores: true);
        HomeScene.DestroyInstance();
        Leave();
    }

    protected override void OnBackBtnClick(int id) => Leave();

    /// <summary>At the first start more questions follow.</summary>
    static void Leave()
    {
        if (mainScript.isShowingWizard) AvatarsScene.InitScene();
        else LoadHome(forceNotLoadSysScene: true);
    }
}
