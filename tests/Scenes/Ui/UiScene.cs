/*
 * Brings up what the game's controls need and then lets the derived scene fill the screen. Build
 * is sealed, so a scene can change only Show, which receives objectsTrf as its root once the setup
 * is done.
 */
namespace Quendrix.Scenes;

/// <summary>Controls on the ground of the game, in its colours and measures.</summary>
public abstract class UiScene : DemoScene
{
    /// <summary>
    /// The order counts: the theme is updated before its background colour is read for the camera,
    /// and the base objects are made before Show gets their root.
    /// </summary>
    public sealed override void Build()
    {
        AppConfig.Init();
        Features.Init("");
        Localization.UpdateLangugesJson(Assets.Text("texts/languages")!, false);
        Localization.SafeInit("", "", 0);
        Settings.Language = "gb";
        ColorUtils.UpdateColorTheme();
        QuendrixController.InitBaseObjs();
        QuendrixController.InitSafeArea();
        Camera.Main.Clear = ColorUtils.quendrixColors[QuendrixController.QuendrixColors.DefaultBackground];
        new SceneObject("Input").Add<InputS>();
        QuendrixController.InitSound();
        Show(QuendrixController.objectsTrf);
    }

    protected abstract void Show(SceneObject root);

    /// <summary>
    /// The box is one and a half times as high as the letters, so size 18 gives a height of 27.
    /// </summary>
    protected static IQenText Caption(SceneObject root, string text, Vec2 place, float width = 500, float size = 18)
    {
        var caption = UTextCreate.CreateUiTextGO(root, text);
        caption.Init(new(width, size * 1.5f), size, ColorUtils.quendrixColors[QuendrixController.QuendrixColors.White],
            text, TextAlignment.MiddleCenter, new(0.5f, 0.5f));
        caption.gameObj.LocalPosition = new(place.X, place.Y, -1);
        return caption;
    }
}
