namespace Quendrix;

/// <summary>How to play, what the game is, and the ways to tell others of it.</summary>
public class InfoScene : MenuScreen
{
    public static InfoScene CreateSceneInstance(string title)
    {
        var screen = new SceneObject("InfoScene", objectsTrf).Add<InfoScene>();
        screen.Build(title, ButtonTypes.Backward);
        return screen;
    }

    public override void GoBack() => LoadHome(forceNotLoadSysScene: true);

    protected override bool FillsPage => true;

    protected override void Fill()
    {
        AddButton("HowToPlay", ButtonTypes.Question, LoadHowToPlay);
        AddButton("About", ButtonTypes.About, LoadAbout);
        if (AppConfig.EnableShareButtons && Lesson.IsSystemSceneExist(SystemLesson.ShareScene))
            AddButton("ShareGame", ButtonTypes.ShareiOS, LoadShareScene);
        if (AppConfig.EnableShareButtons && !Features.HasFlag("hideRateButton") && Lesson.IsSystemSceneExist(SystemLesson.RateScene))
            AddButton("RateGame", ButtonTypes.Rate, LoadRateScene);
        foreach (string name in Features.GetString("socialPagesList", "").Split([',', ';'],
            StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
            if (Installation.Settings["socialPages." + name].AsText() is var address && PlatformAPIs.IsWebAddress(address))
                AddButton(name, ButtonTypes.Globe, () => Captcha.AskBeforeLink(address), caption: name);
        NextRow(30);
        AddPicture("Textures/AppIcon_64", Grown(140));
        AddParagraph($"<b>{Localization.Translate("AppName")}</b>\n{Settings.APP_VERSION}", 26, TextAlignment.UpperCenter);
    }
}
