namespace Quendrix.Scenes;

/// <summary>The level played from start to finish, to watch and to measure.</summary>
public class MiniWorldRunScene : MiniWorldScene
{
    protected override void Show(SceneObject root)
    {
        base.Show(root);
        new SceneObject("LevelWalker").Add<LevelWalker>();
    }
}
