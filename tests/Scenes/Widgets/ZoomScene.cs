using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>A picture to look at closely: two fingers, or the wheel and the right mouse button.</summary>
public sealed class ZoomScene : UiScene
{
    protected override void Show(SceneObject root)
    {
        var picture = QenSprite.CreateSpriteFromTexture("goPic_splash", root, new(ScreenWidth - 4 * padding, 0),
            "Textures/splash", isCollider3d: true);
        var zoom = picture.Object.Add<PinchZoom>();
        zoom.Init(-ScreenHeight / 2);
        ButtonS_UI.CreateButtonS(root, new(-60, -420, -50), ButtonTypes.Plus, new Vec2(80, 80))
            .SubscribeOnButtonClick((string _) => zoom.ZoomIn(0.5f));
        ButtonS_UI.CreateButtonS(root, new(60, -420, -50), ButtonTypes.Minus, new Vec2(80, 80))
            .SubscribeOnButtonClick((string _) => zoom.ZoomOut(0.5f));
    }
}
