namespace Quendrix.Scenes;

/// <summary>The landscape behind the home screen. Try it with other shapes: it covers all of them.</summary>
public sealed class BackgroundScene : UiScene
{
    protected override void Show(SceneObject root) =>
        TaskUtils.CreateSpriteInScreen(root, Assets.Picture("Textures/homeBackground")!, TaskUtils.Anchor.LowerCenter, isSafeArea: true);
}
