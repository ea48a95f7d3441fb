/*
 * Lays out one page of picture buttons, a decorative scene and the version. FindEntries decides
 * which buttons there are, and Fill divides the height between them and the scene. Each part takes
 * its place from NextRow, so the order of the calls in Fill is the order on the page.
 */
namespace Quendrix;

/// <summary>How to play, what the game is, and the ways to tell others of it.</summary>
public class InfoScene : MenuScreen
{
    const float HighestButton = 116, VersionHeight = 32, VersionFont = 24, SceneCorner = 28;

    /// <summary>Of its breadth: a lower scene would cut off the puppy's feet.</summary>
    const float LowestScene = 0.45f;

    const int LargestCaption = 38;

    public static InfoScene CreateSceneInstance(string title)
    {
        var screen = new SceneObject("InfoScene", objectsTrf).Add<InfoScene>();
        screen.Build(title, ButtonTypes.Backward);
        return screen;
    }

    public override void GoBack() => LoadHome(forceNotLoadSysScene: true);

    /// <summary>The buttons share the page with a scene, which takes the room that they leave.</summary>
    protected override void Fill()
    {
        var entries = FindEntries();
        float room = scrollViewSize.Y - VersionHeight - 3 * RowGap, lowest = LowestScene * RowWidth;
        // Each button gets an equal share of what the smallest scene leaves. With a room of 700, a
        // lowest scene of 250, four entries and a gap of 10, that is 450 / 4 - 10 = 102.5, if
        // RowHeight is no larger. RowHeight must not exceed HighestButton, or Clamp throws.
        float height = Math.Clamp((room - lowest) / entries.Count - RowGap, RowHeight, HighestButton);
        foreach (var entry in entries) AddPictureButton(entry.Key, entry.Picture, entry.Press, entry.Caption, height);
        // Takes what the limited buttons leave over. When they are already at RowHeight, the scene
        // keeps its lowest height and the page grows longer than the view.
        AddScene(Math.Max(lowest, room - entries.Count * (height + RowGap)));
        AddParagraph($"<b>{Localization.Translate("AppName")}</b> {Settings.APP_VERSION}", VersionFont, TextAlignment.UpperCenter);
    }

    /// <summary>
    /// The first two entries are unconditional, so the count that Fill divides by is never zero.
    /// </summary>
    static List<(string Key, string Picture, Action Press, string? Caption)> FindEntries()
    {
        var entries = new List<(string, string, Action, string?)>();
        Add("HowToPlay", "tn_chooseanswers", LoadHowToPlay);
        Add("About", "tn_first_screen", LoadAbout);
        if (AppConfig.EnableShareButtons && Lesson.IsSystemSceneExist(SystemLesson.ShareScene))
            Add("ShareGame", "tn_bubble", LoadShareScene);
        if (AppConfig.EnableShareButtons && !Features.HasFlag("hideRateButton") && Lesson.IsSystemSceneExist(SystemLesson.RateScene))
            Add("RateGame", "tn_task", LoadRateScene);
        // A page is listed only if the installation holds a web address for its name. The name
        // itself is the caption, since it has no translation key.
        foreach (string name in Features.GetNames("socialPagesList"))
            if (Installation.Settings["socialPages." + name].AsText() is var address && PlatformAPIs.IsWebAddress(address))
                Add(name, "tn_chat", () => Captcha.AskBeforeLink(address), name);
        return entries;

        void Add(string key, string picture, Action press, string? caption = null) => entries.Add((key, picture, press, caption));
    }

    void AddPictureButton(string key, string picture, Action press, string? caption, float height)
    {
        var button = ButtonS_UI.CreateButtonS(Rows, NextRow(height), ButtonTypes.CustomIcon, new(RowWidth, height),
            ButtonColors.Blue, caption ?? Localization.Translate(key), fontMaxSize: LargestCaption).Named(key, press);
        var icon = Sprite.Create("Picture", button.Object, Assets.Picture("Thumbnails/" + picture));
        // Scales both sides alike, to 78 % of the button's height: on a button of 100, a picture
        // 256 high becomes 78 high.
        icon.Size *= 0.78f * height / icon.Size.Y;
        // Puts the centre 0.6 heights from the left edge: at a width of 600 and a height of 100, x
        // is -240, which is 60 from the edge at -300.
        icon.Object.LocalPosition = new((1.2f * height - RowWidth) / 2, 0.03f * height, -1);
    }

    void AddScene(float height)
    {
        var size = new Vec2(RowWidth, height);
        // The corner is passed as a share of half the shorter side: on a scene of 400 by 200 it is
        // 56 / 200 = 0.28.
        var scene = MeshVisual.Create("Scene", Rows, Mesh.Quad(size, 2 * SceneCorner / Math.Min(size.X, size.Y)), Assets.Picture("Textures/splashDefault"));
        scene.CropToFill();
        scene.Object.LocalPosition = NextRow(height);
    }
}
