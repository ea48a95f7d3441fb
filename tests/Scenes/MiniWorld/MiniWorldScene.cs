using Quendrix.Brivo2d;

namespace Quendrix.Scenes;

/// <summary>The level "Follow the star" without a lesson around it.</summary>
public class MiniWorldScene : UiScene
{
    public const string Level = "follow_the_star";

    public static string BundleFolder => Path.Join(AppContext.BaseDirectory, "assets", "Preloaded", "lessons", "binaries");

    protected virtual bool HasMenu => false;

    protected override void Show(SceneObject root)
    {
        MainController.OnExit = (_, _) => GameLoop.Quit();
        MainController.LoadMiniGame(true, HasMenu, Level, BundleFolder, false, 0, null);
    }
}
