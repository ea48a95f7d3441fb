using System.Runtime.CompilerServices;
using Quendrix.Brivo2d;
using Quendrix.Packing;

namespace Quendrix.Scenes;

/// <summary>A level without a lesson around it: "Follow the star", or another one of "assets/lessons/levels".</summary>
public class MiniWorldScene : UiScene
{
    public const string Level = "follow_the_star";

    public static string BundleFolder => Path.Join(AppContext.BaseDirectory, "assets", "Preloaded", "lessons", "binaries");

    string level = Level, folder = BundleFolder;

    protected virtual bool HasMenu => false;

    /// <summary>Chooses another level. False when it can't be played; the console says why.</summary>
    public bool Choose(string name)
    {
        (level, folder) = (name, Directory.CreateTempSubdirectory("quendrix-level-").FullName);
        return Packer.PackLevel(Path.Join(Path.GetDirectoryName(ThisFile()), "../../../assets"), name, folder);
    }

    static string ThisFile([CallerFilePath] string file = "") => file;

    protected override void Show(SceneObject root)
    {
        MainController.OnExit = (_, _) => GameLoop.Quit();
        MainController.LoadMiniGame(true, HasMenu, level, folder, false, 0, null);
    }
}
