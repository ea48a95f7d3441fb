namespace Quendrix.Scenes;

/// <summary>The account screen as a desktop shows it: the frame, without a page.</summary>
public sealed class AccountPageScene : UiScene
{
    protected override void Show(SceneObject root) => new SceneObject("AccountScene", root).Add<AccountScene>();
}
