/*
 * Create assembles the whole screen in one call: landscape, titled base with a back button,
 * colliders and, when one is given, a framed picture; the back button loads the home screen.
 */
namespace Quendrix;

/// <summary>A screen that is still to be built: its title, perhaps a picture, and the way back.</summary>
public class PlainScreen : ScrollArea
{
    /// <summary>Clear of the partner edition's frame.</summary>
    public static Vec2 Inside => AppConfig.EnableHomeSceneBorder
        ? new(ScreenWidth - 2 * padding, ScreenHeight - 3 * padding)
        : new(ScreenWidth, ScreenHeight);

    public static PlainScreen Create(string name, string title, SceneObject? parent = null, Picture? picture = null)
    {
        var screen = new SceneObject(name).Add<PlainScreen>();
        AddLandscape(screen.Object);
        screen.CreateBaseObj(name, parent ?? objectsTrf, Vec3.Zero, Inside, title, isBackButton: true);
        screen.SetBoxColliders(Inside);
        if (picture is not null) screen.AddPicture(picture);
        return screen;
    }

    void AddPicture(Picture picture)
    {
        const float frame = 20;
        // The shorter side of the screen decides, so the square fits either way up: 1000 by 700
        // gives 462, and the panel of 482 leaves a white rim of 10 on each side.
        float side = 0.66f * Math.Min(ScreenWidth, ScreenHeight);
        var panel = TaskUtils.CreatePanel(Object, new(0, 0, -1), new(side + frame, side + frame), panelColor: QuendrixColors.White);
        var cover = TaskUtils.CreateSpriteQuad(picture, new(side, side), roundEdges: 0.16f);
        cover.Object.SetParent(panel.Object, keepWorld: false);
        // The place counts from the panel's middle, and the small negative Z keeps the picture in
        // front of the panel.
        cover.Object.LocalPosition = new(0, 0, -0.5f);
    }

    protected override void OnBackBtnClick(int id) => LoadHome();
}
